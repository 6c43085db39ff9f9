namespace Orvane.Rules;

/// <summary>A named part of the map. Its list of regions begins with the additional regions, followed by the regions of its
/// areas.</summary>
public class QV_Theater : QV_CoreModel
{
    public QV_Theater() { }

    public QV_Theater(Guid id)
        : base(id) { }

    public List<string>? areas { get; set; }
    public QV_RegionList? regions { get; set; }
    public bool custom { get; set; }

    public bool contains(QV_Region? region) => regions?.contains(region) ?? false;

    public QV_RegionList? regionsForArea(string? area) =>
        string.IsNullOrEmpty(area) ? null : new(regions?.Where(region => region.areas?.Contains(area) ?? false));

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        areas = ParserUtil.getStringListFromDict(dictionary, "areas", null);
        custom = ParserUtil.getBooleanFromDict(dictionary, "custom", false);
        if (ParserUtil.createModelListFromDict<QV_Region>(dictionary, "additionalRegions") is { } named)
            regions = new(named);
        return true;
    }

    public void updateIdModels(ScenarioController sc)
    {
        regions ??= [];
        regions.updateIdModels(sc);
        foreach (string area in areas ?? [])
        foreach (var region in sc.regions.regionsForArea(area) ?? [])
            if (!regions.contains(region))
                regions.add(region);
    }
}
