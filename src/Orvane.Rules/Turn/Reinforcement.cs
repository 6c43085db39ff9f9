namespace Orvane.Rules;

/// <summary>A scheduled arrival of units for a side. With `teleport` it moves units that are already on the map.</summary>
public partial class Reinforcement
{
    public QV_NationSide? side { get; set; }
    public int turnNumber { get; set; }
    public List<QV_Unit>? units { get; set; }
    public bool initiallyAltered { get; set; }
    public QV_Unit? targetLeader { get; set; }
    public QV_Unit? targetUnit { get; set; }
    public bool replaceTarget { get; set; }
    public bool onlyWithTarget { get; set; }
    public ReinforcementDestination destType { get; set; }
    public QV_Region? destRegion { get; set; }
    public QV_StructureList? destStructures { get; set; }
    public string destArea { get; set; } = "";
    public QV_RegionList? destRegions { get; set; }
    public QV_Nation? destNation { get; set; }
    public ChoiceType destChoice { get; set; } = ChoiceType.NoChoice;
    public bool ifRegionControlled { get; set; }
    public bool ifRegionHasStructure { get; set; }
    public bool destMustBeSupplied { get; set; }
    public bool destMustBeEnnemyFree { get; set; }
    public StructureTypeCondOption structureType { get; set; }
    public bool arrivesInRegionStructure { get; set; }
    public bool tensionIndexCondition { get; set; }
    public bool victoryPointsCondition { get; set; }
    public bool controlCondition { get; set; }
    public int minTensionIndex { get; set; }
    public int maxTensionIndex { get; set; }
    public int minVictoryPoints { get; set; }
    public int maxVictoryPoints { get; set; }
    public QV_NationSide? controllingSide { get; set; }
    public QV_Nation? controllingNation { get; set; }
    public MapZone? controlledZone { get; set; }
    public ConditionOptionsOperator numRegionsToControl { get; set; }
    public int minRegionsControlled { get; set; }
    public int maxRegionsControlled { get; set; }
    public List<QV_Structure>? controlledStructures { get; set; }
    public ConditionOptionsOperator numStructuresToControl { get; set; }
    public int minStructuresControlled { get; set; }
    public int maxStructuresControlled { get; set; }

    /// <summary>Whether the last call of `canBeApplied` found a destination. Also false when the units join a unit on the map, because they
    /// then need no destination.</summary>
    public bool applyable { get; set; }

    public bool teleport { get; set; }
    public bool destroyRejectedUnits { get; set; }
    public QV_Card? card { get; set; }
    public CardEffect? cardEffect { get; set; }

    /// <summary>Whether the reinforcement was created during the game. Only these are saved, because the
    /// others are in the scenario's files.</summary>
    public bool additional { get; set; }

    public Reinforcement() { }

    /// <summary>Returns a copy with lists of its own, which contain the same objects. Requests for a destination are not copied,
    /// and a request for units is shared.</summary>
    public Reinforcement copy()
    {
        var twin = (Reinforcement)MemberwiseClone();
        twin.units = units == null ? null : [.. units];
        twin.destStructures = listOf(destStructures);
        twin.destRegions = listOf(destRegions);
        twin.suitableStructures = listOf(suitableStructures);
        twin.suitableRegions = listOf(suitableRegions);
        twin.controlledStructures = controlledStructures == null ? null : [.. controlledStructures];
        twin.controlledZone = controlledZone == null ? null : new(controlledZone);
        (twin.regionRequest, twin.stackRequest, twin.structureRequest) = (null, null, null);
        return twin;
    }

    static QV_RegionList? listOf(QV_RegionList? list) => list is { count: > 0 } ? new(list) : null;

    static QV_StructureList? listOf(QV_StructureList? list) => list is { count: > 0 } ? new(list) : null;

    public void setDestinationType(ReinforcementDestination type) => destType = type;

    public void delay(int turns) => turnNumber += turns;

    /// <summary>The units that will arrive. If the player or a card chooses some of the units, these are the chosen ones, and all units
    /// until that choice is complete. Units that are already on the map are left out, unless `teleport` moves them.</summary>
    public QV_UnitStack actualUnits
    {
        get
        {
            var arriving = unitRequest is { hasEnoughItems: true, numSelected: > 0 } choice
                ? new QV_UnitStack(choice.selection.Where(belongsHere))
                : new QV_UnitStack(units);
            return (teleport ? arriving : arriving.withoutStatus(UnitStatusType.On_Map)).withSide(side) ?? new();
        }
    }

    // The reinforcements that `splitByDomain` returns share one choice of units, so each of them takes only its own units from it.
    bool belongsHere(QV_Unit unit) => units?.Contains(unit) == true;

    /// <summary>Returns one reinforcement for each domain in which the units move.</summary>
    public List<Reinforcement> splitByDomain()
    {
        var domains = new QV_UnitStack(units).mainMoveDomains;
        if (domains.Count < 2)
            return [this];
        return domains.ConvertAll(domain =>
        {
            var part = copy();
            part.keepUnitsForDomain(domain);
            return part;
        });
    }

    public void keepUnitsForDomain(DomainType domain)
    {
        if (domain != DomainType.All)
            units?.RemoveAll(unit => domain == DomainType.None || unit.mainMoveDomain != domain);
    }

    public override string ToString() => $"[ReinforcementProperties: units={actualUnits}, destType={destType}";
}
