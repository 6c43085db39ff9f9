namespace Orvane.Rules;

/// <summary>The places where an effect acts or where units must be: regions, structures or stacks.</summary>
public sealed partial class LocationSelection
{
    public LocationType type { get; private set; }
    public MapZone? zone { get; private set; }
    public StructureSelection? structureSelection { get; private set; }
    public StackSelection? stackSelection { get; private set; }
    public bool mustBeSupplied { get; private set; }
    public bool mustBeControlled { get; private set; }
    public bool mustBeEnnemyFree { get; private set; }

    /// <summary>Reads the selection with this key. Null if there is none.</summary>
    public static LocationSelection? from(Dictionary<string, object?>? holder, string key)
    {
        var selection = new LocationSelection();
        return selection.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(holder, key)) ? selection : null;
    }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        type = EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dictionary, "locationType", ""), LocationType.None);
        if (record("zone") is { } zoneRecord)
            (zone = new()).fromDictionary(zoneRecord);
        if (record("structures") is { } structuresRecord)
            (structureSelection = new()).fromDictionary(structuresRecord);
        if (record("stacks") is { } stacksRecord)
            (stackSelection = new()).fromDictionary(stacksRecord);
        if (type is LocationType.Regions or LocationType.Structures)
        {
            mustBeSupplied = ParserUtil.getBooleanFromDict(dictionary, "mustBeSupplied", false);
            mustBeControlled = ParserUtil.getBooleanFromDict(dictionary, "mustBeControlled", false);
            mustBeEnnemyFree = ParserUtil.getBooleanFromDict(dictionary, "mustBeEnnemyFree", false);
        }
        return true;

        Dictionary<string, object?>? record(string key) => ParserUtil.getFromDict<Dictionary<string, object?>>(dictionary, key);
    }

    public void updateIdModels(ScenarioController? sc)
    {
        if (sc == null)
            return;
        stackSelection?.updateIdModels(sc);
        structureSelection?.updateIdModels(sc);
        zone?.updateIdModels(sc);
    }

    /// <summary>The selected regions. Empty if the selection is of another type, null if it needs a side and none is given.</summary>
    public QV_RegionList? regions(QV_NationSide? side) =>
        type == LocationType.Regions && zone != null ? filterRegions(zone.regions(DomainType.All), side) : new();

    /// <summary>The selected structures. Empty if the selection is of another type, null if it needs a side and none is given.</summary>
    public QV_StructureList? structures(QV_NationSide? side, QV_RegionController? rc)
    {
        var listed = type == LocationType.Structures && structureSelection != null ? structureSelection.structures() : new();
        return listed.count > 0 ? filterStructures(listed, side, rc) : listed;
    }

    public int count(QV_RegionController? rc, QV_NationSide? side) =>
        type switch
        {
            LocationType.Stacks => stackSelection?.count(rc, side) ?? 0,
            LocationType.Structures => structures(side, rc)?.count ?? 0,
            LocationType.Regions => regions(side)?.count ?? 0,
            _ => 0,
        };

    /// <summary>The selected regions or structures.</summary>
    public List<QV_CoreModel> places(QV_NationSide? side, QV_RegionController? rc) =>
        type switch
        {
            LocationType.Regions => [.. regions(side) ?? new()],
            LocationType.Structures => [.. structures(side, rc) ?? new()],
            _ => [],
        };

    /// <summary>Returns a request to choose some of these places.</summary>
    public UserSelectionRequest requestFor(List<QV_CoreModel> places, QV_NationSide? side, int min, int max, string title) =>
        type == LocationType.Regions
            ? new RegionSelectionRequest(places.Cast<QV_Region>(), side, min, max, title)
            : new StructureSelectionRequest(places.Cast<QV_Structure>(), side, min, max, title);

    public QV_RegionList? filterRegions(QV_RegionList? inList, QV_NationSide? side)
    {
        if (inList == null)
            return null;
        if (!mustBeSupplied && !mustBeControlled && !mustBeEnnemyFree)
            return inList.clone();
        return side == null
            ? null
            : new(
                inList.Where(region =>
                    (!mustBeSupplied || (side.Equals(region.nationSide) && region.isSupplied()))
                    && (!mustBeControlled || side.Equals(region.nationSide))
                    && (!mustBeEnnemyFree || !region.hasEnemyUnit(side, false))
                )
            );
    }

    public QV_StructureList? filterStructures(QV_StructureList? inList, QV_NationSide? side, QV_RegionController? rc)
    {
        if (inList == null || inList.count == 0)
            return null;
        if (!mustBeSupplied && !mustBeControlled)
            return inList.clone();
        return side == null || (mustBeSupplied && rc == null)
            ? null
            : new(
                inList.Where(structure =>
                    (!mustBeSupplied || isSupplied(structure, rc!)) && (!mustBeControlled || side.contains(structure.nation))
                )
            );
    }

    // A besieged port is supplied by sea, unless it is blockaded.
    static bool isSupplied(QV_Structure structure, QV_RegionController rc) =>
        rc.withStructure(structure) is { } region
        && (structure.hasSiege(false) ? structure is { isPort: true, hasBlockade: false } : region.isSupplied());

    public override string ToString() =>
        $"[LocationSelection: type={type}, zone={zone}, structures={structureSelection}, stacks={stackSelection}, "
        + $"mustBeSupplied={mustBeSupplied}, mustBeControlled={mustBeControlled}, mustBeEnnemyFree={mustBeEnnemyFree}]";
}
