namespace Orvane.Rules;

/// <summary>A connection between two regions: what is between them, and how it can be crossed.</summary>
public partial class RegionConnection : ModifiedModel
{
    public RegionConnection() { }

    public RegionConnection(Guid id)
        : base(id) { }

    public NaturalType naturalType { get; set; }
    public LocomotionType pLocomotionType { get; set; }

    /// <summary>The reason for the last cost that was computed with `updateStrings`, as text for the player.</summary>
    public string? lastCostStr { get; set; }

    public bool pIsOneWay { get; set; }
    public QV_Region? regionA
    {
        get;
        set => field = exchangeEnd(field, value);
    }
    public QV_Region? regionB
    {
        get;
        set => field = exchangeEnd(field, value);
    }
    public ConnectionDirectionType connectionDirection { get; set; } = ConnectionDirectionType.None;

    // Regions keep a list of their neighbours, which must be built again when the connection leads to another region.
    QV_Region? exchangeEnd(QV_Region? before, QV_Region? after)
    {
        before?.forgetNeighbours();
        after?.forgetNeighbours();
        regionA?.forgetNeighbours();
        regionB?.forgetNeighbours();
        return after;
    }

    /// <summary>How the connection can be crossed now. The latest card that changes it decides. Without such a card, the value from the
    /// scenario applies.</summary>
    public LocomotionType locomotionType => locomotionWithout(null);

    /// <summary>How the connection could be crossed if this card were not in play. With null all cards count.</summary>
    public LocomotionType locomotionWithout(QV_Card? card)
    {
        for (int i = modificators.count - 1; i >= 0; i--)
            if (
                modificators[i] is { effect: ModificatorEffectType.SetLocomotionType } change
                && card?.getEffect(change.originObjectId) == null
            )
                return change.hasStrings() ? EnumTypes.str2EnumType(change.getString(0), LocomotionType.None) : pLocomotionType;
        return pLocomotionType;
    }

    /// <summary>Whether the connection can be crossed only in its direction. Without a direction it is open both ways,
    /// whatever the scenario or cards say.</summary>
    public bool isOneWay
    {
        get
        {
            if (connectionDirection == ConnectionDirectionType.None)
                return false;
            for (int i = modificators.count - 1; i >= 0; i--)
            {
                if (modificators[i].effect == ModificatorEffectType.OneWayConnectionDisabled)
                    return false;
                if (modificators[i].effect == ModificatorEffectType.OneWayConnectionEnabled)
                    return true;
            }
            return pIsOneWay;
        }
    }

    /// <param name="updateStrings">Updates `lastCostStr` too. Planners on another thread must pass false.</param>
    public float crossCost(QV_UnitStack? stack, bool allowRailroad, bool updateStrings)
    {
        var way =
            allowRailroad && hasRailRoad(stack) ? LocomotionType.RailRoad
            : hasRoad() ? LocomotionType.Road
            : hasBridge() ? LocomotionType.Bridge
            : LocomotionType.None;
        if (updateStrings)
            describe(way);
        return way switch
        {
            LocomotionType.None => SharedData.connectionNaturalMoveCost(naturalType),
            LocomotionType.Road => 0.5f,
            _ => 0,
        };
    }

    void describe(LocomotionType way) =>
        lastCostStr =
            way != LocomotionType.None ? L.str(LocalTypes.locomotionTypeLocaString(way))
            : naturalType != NaturalType.None ? L.str(LocalTypes.naturalTypeLocaString(naturalType))
            : "";

    public bool cancelTerrainCost(QV_UnitStack? stack, bool allowRailroad) => hasRoad() || allowRailroad && hasRailRoad(stack);

    /// <summary>Whether the stack can use a railway on this connection. Both regions must belong to its side.</summary>
    public bool hasRailRoad(QV_UnitStack? stack) => hasRailRoad() && hasSameSide() && regionA!.hasSameSide(stack);

    public bool hasRailRoad() => locomotionType is LocomotionType.RailRoad or LocomotionType.RailRoadBridge;

    public bool hasRoad() => locomotionType is LocomotionType.Road or LocomotionType.RoadBridge;

    public bool hasBridge() => locomotionType is LocomotionType.Bridge or LocomotionType.RailRoadBridge or LocomotionType.RoadBridge;

    public bool hasPort() => locomotionType == LocomotionType.Port;

    public bool hasSameSide() => regionA != null && regionA.hasSameSide(regionB);

    public bool hasDomain(DomainType dA, DomainType dB) =>
        regionA is { domain: var a } && regionB is { domain: var b } && (a == dA && b == dB || a == dB && b == dA);

    public bool contains(QV_Region? region) => region != null && (regionA == region || regionB == region);

    /// <summary>Returns the region at the other end of the connection.</summary>
    public QV_Region? connectedRegion(QV_Region? region) =>
        region == null || regionA == null ? null
        : regionA == region ? regionB
        : regionA;

    public override string ToString() => $"{regionA?.name ?? "null"} <-> {regionB?.name ?? "null"}";
}
