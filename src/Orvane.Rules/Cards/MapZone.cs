namespace Orvane.Rules;

/// <summary>A part of the map, defined by a list of regions, areas or theatres. It may be empty.</summary>
public sealed class MapZone
{
    public MapZoneType zoneType { get; private set; } = MapZoneType.Empty;

    // The type of the zone decides which of these lists are set. The other lists are null.
    QV_RegionList? pRegions;
    List<string>? areas;
    QV_RegionList? areaRegions;
    List<QV_Theater>? theatres;

    public MapZone() { }

    public MapZone(MapZoneType type) => begin(type);

    public MapZone(MapZone? zone)
    {
        if (zone == null)
            return;
        zoneType = zone.zoneType;
        pRegions = zone.pRegions?.clone();
        areas = zone.areas?.ToList();
        areaRegions = zone.areaRegions?.clone();
        theatres = zone.theatres?.ToList();
    }

    /// <summary>Reads the zone with this key. Returns an empty zone if there is none.</summary>
    public static MapZone from(Dictionary<string, object?>? holder, string key)
    {
        var zone = new MapZone();
        zone.fromDictionary(ParserUtil.getFromDict<Dictionary<string, object?>>(holder, key));
        return zone;
    }

    void begin(MapZoneType type)
    {
        zoneType = type;
        pRegions = type == MapZoneType.Regions ? new() : null;
        areas = type == MapZoneType.Areas ? [] : null;
        areaRegions = type == MapZoneType.Areas ? new() : null;
        theatres = type == MapZoneType.Theatres ? [] : null;
    }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        begin(EnumTypes.str2EnumType(ParserUtil.getStringFromDict(dictionary, "zoneType", ""), MapZoneType.Empty));
        if (pRegions != null)
            pRegions = new(ParserUtil.createModelListFromDict<QV_Region>(dictionary, "regions"));
        if (areas != null)
            areas = ParserUtil.getStringListFromDict(dictionary, "areas", areas);
        if (theatres != null)
            theatres = ParserUtil.createModelListFromDict(dictionary, "theatres", theatres);
        return true;
    }

    public Dictionary<string, object?> toDictionary()
    {
        Dictionary<string, object?> dictionary = new() { ["zoneType"] = zoneType.ToString() };
        if (pRegions != null)
            dictionary["regions"] = pRegions.toList.ConvertAll(region => (object?)region.id.ToString());
        if (theatres != null)
            dictionary["theatres"] = theatres.ConvertAll(theatre => (object?)theatre.id.ToString());
        if (areas != null)
            dictionary["areas"] = areas.ConvertAll(area => (object?)area);
        return dictionary;
    }

    public void updateIdModels(ScenarioController sc)
    {
        pRegions?.updateIdModels(sc);
        Placeholder.resolve(theatres, id => sc.theaters[id]);
        foreach (string area in areas ?? [])
        foreach (var region in sc.regions.regionsForArea(area)?.toList ?? [])
            if (!areaRegions!.contains(region))
                areaRegions.add(region);
    }

    /// <summary>Returns those regions of the zone that belong to this domain, in a new list.</summary>
    public QV_RegionList regions(DomainType domain)
    {
        IEnumerable<QV_Region> all = zoneType switch
        {
            MapZoneType.Regions => pRegions!,
            MapZoneType.Areas => areaRegions!,
            MapZoneType.Theatres => theatres!.SelectMany(theatre => theatre.regions?.toList ?? []).Distinct(),
            _ => [],
        };
        return new(domain == DomainType.All ? all : all.Where(region => region.domain == domain));
    }

    public int count => regions(DomainType.All).count;

    public bool contains(QV_Region? r) => r != null && regions(DomainType.All).contains(r);

    public bool contains(QV_Unit? u, bool inclStructure) => u != null && numUnitsContained([u], inclStructure) == 1;

    public bool contains(List<QV_Unit>? units, bool inclStructure) =>
        units is { Count: > 0 } && numUnitsContained(units, inclStructure) == units.Count;

    public int numUnitsContained(List<QV_Unit>? units, bool inclStructure) => filterUnits(units, inclStructure)?.Count ?? 0;

    /// <summary>Returns the units that are in the zone, region by region.</summary>
    public List<QV_Unit>? filterUnits(List<QV_Unit>? units, bool inclStructure) =>
        units == null ? null : Places.inside(units, regions(DomainType.All), (region, unit) => region.contains(unit, inclStructure, false));

    public QV_UnitStack units(bool inclStructure)
    {
        var all = new QV_UnitStack();
        foreach (var region in regions(DomainType.All))
            all.addUnit(region.units(inclStructure));
        return all;
    }

    /// <summary>Adds regions to a zone that is defined by a list of regions. Does nothing for other zones.</summary>
    public void addRegions(QV_RegionList? list)
    {
        foreach (var region in list?.toList ?? [])
            if (pRegions?.contains(region) == false)
                pRegions.add(region);
    }

    public override string ToString() =>
        $"[MapZone: zoneType={zoneType}, regions={pRegions?.count}, areas={areas?.Count}, areaRegions={areaRegions?.count}, theatres={theatres?.Count}]";
}
