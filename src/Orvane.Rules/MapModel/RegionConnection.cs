namespace Orvane.Rules;

/// <summary>What lies between two regions and how it is crossed.</summary>
public partial class RegionConnection : QV_CoreModel
{
    public NaturalType naturalType { get; set; }
    public LocomotionType pLocomotionType { get; set; }
    public string? lastDebugCostStr { get; set; }
    public string? lastCostStr { get; set; }
    public bool pIsOneWay { get; set; }
    public QV_Region? regionA { get; set; }
    public QV_Region? regionB { get; set; }
    public ConnectionDirectionType connectionDirection { get; set; } = ConnectionDirectionType.None;
    public ModificatorList? modificators { get; set; }

    public RegionConnection() => throw new NotImplementedException();
    public RegionConnection(Guid id) => throw new NotImplementedException();

    /// <summary>The way of crossing in force: a card may have changed the stored one.</summary>
    public LocomotionType locomotionType => throw new NotImplementedException();
    public bool isOneWay => throw new NotImplementedException();
    public float crossCost(QV_UnitStack? stack, bool allowRailroad, bool updateStrings) => throw new NotImplementedException();
    public bool cancelTerrainCost(QV_UnitStack? stack, bool allowRailroad) => throw new NotImplementedException();
    public bool hasRailRoad(QV_UnitStack? stack) => throw new NotImplementedException();
    public bool hasRailRoad() => throw new NotImplementedException();
    public bool hasRoad() => throw new NotImplementedException();
    public bool hasBridge() => throw new NotImplementedException();
    public bool hasPort() => throw new NotImplementedException();
    public bool hasSameSide() => throw new NotImplementedException();
    public bool hasSameDomain() => throw new NotImplementedException();
    public bool hasDomain(DomainType dA, DomainType dB) => throw new NotImplementedException();
    public bool contains(QV_Region? region) => throw new NotImplementedException();
    public QV_Region? connectedRegion(QV_Region? region) => throw new NotImplementedException();
    public void connect(QV_Region region, QV_Region toRegion) => throw new NotImplementedException();

    public void addModificator(Modificator modificator) => throw new NotImplementedException();
    public void addModificators(ModificatorList? list) => throw new NotImplementedException();
    public void removeModificator(Modificator modificator, bool force) => throw new NotImplementedException();
    public void removeModificators(Guid originId, bool force) => throw new NotImplementedException();
    public void removeModificators(ModificatorEffectType type, bool force) => throw new NotImplementedException();
    public void clearBonus() => throw new NotImplementedException();
    public ModificatorList getModificators() => throw new NotImplementedException();
}
