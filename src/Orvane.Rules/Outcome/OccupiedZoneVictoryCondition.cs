namespace Orvane.Rules;

/// <summary>Met when a side holds regions of a zone, or listed structures. These places may have to be supplied, and certain units may have
/// to be there.</summary>
public sealed class OccupiedZoneVictoryCondition() : VictoryCondition(VictoryConditionType.OccupiedZone)
{
    public QV_NationSide? occupyingSide { get; set; }
    public LocationType occupiedLocationType { get; set; }
    public ConditionOptionsOperator numOccupiedPlaces { get; set; }
    public int minOccupiedPlaces { get; set; }
    public int maxOccupiedPlaces { get; set; }
    public MapZone? occupiedZone { get; set; }
    public List<QV_Structure> occupiedStructures { get; set; } = [];
    public bool ifUnitsSupplied { get; set; }
    public bool occupyWithSpecifiedUnits { get; set; }
    public List<QV_Unit> occupyingUnits { get; set; } = [];
    public ConditionOptionsOperator numberOccupyingUnits { get; set; }
    public int minOccupyingUnits { get; set; }
    public int maxOccupyingUnits { get; set; }

    protected override void fromDictionaryImpl(Dictionary<string, object?> record)
    {
        occupyingSide = new QV_NationSide(ParserUtil.getGuidFromDict(record, "occupyingSideId", Guid.Empty));
        occupiedLocationType = ParserUtil.getEnumFromDict(record, "occupiedLocationType", occupiedLocationType);
        numOccupiedPlaces = ParserUtil.getEnumFromDict(record, "numberOccupiedPlaces", numOccupiedPlaces);
        minOccupiedPlaces = ParserUtil.getInt32FromDict(record, "minOccupiedPlaces", minOccupiedPlaces);
        maxOccupiedPlaces = ParserUtil.getInt32FromDict(record, "maxOccupiedPlaces", maxOccupiedPlaces);
        if (ParserUtil.has(record, "occupiedZone"))
            occupiedZone = MapZone.from(record, "occupiedZone");
        if (ParserUtil.getGuidListFromDict(record, "occupiedStructures") is { } structures)
            occupiedStructures = structures.ConvertAll(id => new QV_Structure(id));
        ifUnitsSupplied = ParserUtil.getBooleanFromDict(record, "ifUnitsSupplied", ifUnitsSupplied);
        occupyWithSpecifiedUnits = ParserUtil.getBooleanFromDict(record, "occupyWithSpecifiedUnits", occupyWithSpecifiedUnits);
        if (ParserUtil.getGuidListFromDict(record, "occupyingUnits") is { } units)
            occupyingUnits = units.ConvertAll(id => new QV_Unit(id));
        // If the file does not say how the units are counted (for example all, or a minimum), they are counted like the places, because
        // scenarios rely on this.
        numberOccupyingUnits = ParserUtil.getEnumFromDict(record, "numberOccupyingUnits", numOccupiedPlaces);
        minOccupyingUnits = ParserUtil.getInt32FromDict(record, "minOccupyingUnits", minOccupyingUnits);
        maxOccupyingUnits = ParserUtil.getInt32FromDict(record, "maxOccupyingUnits", maxOccupyingUnits);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        occupyingSide = sc.nationSides.registered(occupyingSide);
        occupiedZone?.updateIdModels(sc);
        Placeholder.resolve(occupiedStructures, id => sc.structures[id]);
        Placeholder.resolve(occupyingUnits, id => sc.units[id]);
    }

    protected override bool evaluateImpl(ScenarioController sc)
    {
        if (occupyingSide == null || (occupyWithSpecifiedUnits && occupyingUnits.Count == 0))
            return false;
        if (!ifUnitsSupplied)
            return holdsPlaces(occupyingSide, sc.regions);

        // Regions only store whether they are supplied for the side whose turn it is. So supply is first calculated for
        // the occupying side, and restored afterwards.
        var supply = sc.phases.the<ZUN_PhaseSupply>();
        supply.updateRegions(sc, occupyingSide);
        bool holds = holdsPlaces(occupyingSide, sc.regions);
        supply.updateRegions(sc);
        return holds;
    }

    bool holdsPlaces(QV_NationSide side, QV_RegionController regions) =>
        occupiedLocationType switch
        {
            LocationType.Regions => holdsRegions(side),
            LocationType.Structures => holdsStructures(side, regions),
            _ => false,
        };

    bool holdsRegions(QV_NationSide side)
    {
        var regions = occupiedZone?.regions(DomainType.All).toList ?? [];
        if (regions.Count == 0)
            return false;

        int held = regions.Count(region => side.Equals(region.nationSide) && (!ifUnitsSupplied || region.isSupplied()));
        return enoughPlaces(held, regions.Count)
            && (!occupyWithSpecifiedUnits || enoughUnits(occupyingUnits.Count(unit => occupiedZone!.contains(unit, inclStructure: true))));
    }

    bool holdsStructures(QV_NationSide side, QV_RegionController regions)
    {
        if (occupiedStructures.Count == 0)
            return false;

        var held = occupiedStructures.FindAll(structure =>
            side.contains(structure.nation)
            && regions.withStructure(structure) is { } region
            && (!ifUnitsSupplied || isSupplied(structure, region))
        );
        return enoughPlaces(held.Count, occupiedStructures.Count)
            && (!occupyWithSpecifiedUnits || enoughUnits(occupyingUnits.Count(unit => held.Exists(structure => structure.contains(unit)))));
    }

    // A besieged port is supplied from the sea, unless there is a blockade as well.
    static bool isSupplied(QV_Structure structure, QV_Region region) =>
        structure.hasSiege(withModificators: false)
            ? structure.isPort && !structure.hasBlockade
            : region.isSupplied() && region.nationSide is { } owner && owner.contains(structure.nation);

    bool enoughPlaces(int held, int all) => new OptionsCount(numOccupiedPlaces, minOccupiedPlaces, maxOccupiedPlaces).accepts(held, all);

    bool enoughUnits(int there) =>
        new OptionsCount(numberOccupyingUnits, minOccupyingUnits, maxOccupyingUnits).accepts(there, occupyingUnits.Count);
}
