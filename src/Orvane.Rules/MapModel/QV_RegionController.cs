namespace Orvane.Rules;

/// <summary>Every region of the game. Searches answer null, not an empty list, when nothing matches.</summary>
public partial class QV_RegionController : CoreController
{
    public QV_Region? currentSelected { get; set; }
    public QV_Region? lastBattleRegion { get; set; }
    public QV_Region? lastSiegeRegion { get; set; }

    /// <summary>The regions in file order, kept ready: for inner loops, never to be written to.</summary>
    public QV_Region[] regions => throw new NotImplementedException();

    public int count => throw new NotImplementedException();
    public QV_RegionList toRegionList => throw new NotImplementedException();
    public List<QV_Region> toList => throw new NotImplementedException();
    public bool contains(QV_Region? region) => throw new NotImplementedException();
    public QV_Region? this[Guid id] => throw new NotImplementedException();
    public QV_Region? this[int index] => throw new NotImplementedException();
    public int this[QV_Region? region] => throw new NotImplementedException();
    public QV_Region? this[string name] => throw new NotImplementedException();
    public QV_Region? regionAtIndex(int index) => throw new NotImplementedException();
    public QV_Region? regionWithName(string name) => throw new NotImplementedException();
    public QV_Region? regionWithTerrainName(string terrainName) => throw new NotImplementedException();
    public QV_RegionList? regionsForArea(string? areaName) => throw new NotImplementedException();
    public List<string> areas() => throw new NotImplementedException();
    public QV_RegionList? regionsFor(QV_Nation? nation) => throw new NotImplementedException();
    public QV_RegionList? regionsFor(QV_NationSide? side) => throw new NotImplementedException();
    public QV_RegionList? regionsFor(QV_Player? player) => throw new NotImplementedException();
    public int countFor(QV_Player? player) => throw new NotImplementedException();
    public QV_RegionList? withDomain(DomainType domain) => throw new NotImplementedException();
    public QV_RegionList? withAnchor(RegionAnchorType type) => throw new NotImplementedException();
    public QV_RegionList? regionsWithAnchor(RegionAnchorType type, QV_NationSide? side) => throw new NotImplementedException();
    public QV_RegionList? withUnitAlliedSide(QV_NationSide? side, bool inStructure) => throw new NotImplementedException();
    public QV_RegionList? withUnitEnemySide(QV_NationSide? side, bool inStructure) => throw new NotImplementedException();
    public QV_RegionList? regionsAllowingProduction(QV_Unit? unit) => throw new NotImplementedException();
    public List<RegionAnchorProduction>? productionAnchorsFor(QV_NationSide? side, bool enabledOnly) => throw new NotImplementedException();
    public bool unitHasProductionPlaces(QV_Unit? unit) => throw new NotImplementedException();
    public QV_Region? getProductionRegion(QV_Unit? unit) => throw new NotImplementedException();
    public QV_Region? regionWith(QV_Unit? unit, bool inStructure, bool includeTransported) => throw new NotImplementedException();
    public QV_Region? withStack(QV_UnitStack? stack, bool inStructure, bool includeTransported) => throw new NotImplementedException();
    public QV_Region? withStructure(QV_Structure? structure) => throw new NotImplementedException();
    public QV_UnitStackList regionsStacksFor(QV_NationSide? side, bool inStructureUnits) => throw new NotImplementedException();
    public QV_UnitStackList regionsStacksNotFor(QV_NationSide? side, bool inStructureUnits) => throw new NotImplementedException();
    public QV_RegionList getRegionListFromGuidList(IEnumerable<Guid>? guids) => throw new NotImplementedException();
    /// <summary>For each region of the second list that touches the first: the regions it touches.</summary>
    public Dictionary<QV_Region, QV_RegionList>? connectedRegions(QV_RegionList? regionsA, QV_RegionList? regionsB) => throw new NotImplementedException();
    public QV_RegionList? battleList(DomainType domain, QV_Player? currentPlayer) => throw new NotImplementedException();
    public QV_RegionList? siegeList(bool withModificators) => throw new NotImplementedException();
    public QV_RegionList? siegeList(QV_NationSide? side, bool withModificators) => throw new NotImplementedException();

    public void selectRegion(QV_Region region, bool exclusive) => throw new NotImplementedException();
    public void unselectAllRegions() => throw new NotImplementedException();
    public void setBattleRegion(QV_Region? region) => throw new NotImplementedException();
    public void removeStack(QV_UnitStack? stack) => throw new NotImplementedException();
    /// <summary>Marks the battle that a stack begins by ending its move here; a garrison that can fight comes out.</summary>
    public void startBattle(QV_Region? region, QV_UnitStack? movingStack) => throw new NotImplementedException();
    public void cancelBattle(QV_Region? region, QV_UnitStack? movingStack) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
}
