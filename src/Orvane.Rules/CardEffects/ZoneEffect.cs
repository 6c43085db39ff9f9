using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>An effect that may be restricted to a zone of the map.</summary>
public abstract class ZoneEffect : CardEffect
{
    public bool restrictedToZone { get; set; }
    public MapZone? restrictionZone { get; set; }

    protected bool lacksZone => restrictedToZone && restrictionZone == null;

    /// <summary>None when the whole map will do.</summary>
    protected MapZone? wantedZone => restrictedToZone ? restrictionZone : null;
    protected List<Guid>? wantedRegionIds => wantedZone?.regions(DomainType.All).toList.ConvertAll(region => region.id);

    protected override void define(Dictionary<string, object?> record) => defineZone(record, "restrZone");

    protected void defineZone(Dictionary<string, object?> record, string restrictionKey)
    {
        restrictedToZone = getBooleanFromDict(record, restrictionKey, false);
        if (restrictedToZone && has(record, "zone"))
            restrictionZone = MapZone.from(record, "zone");
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => restrictionZone?.updateIdModels(sc);

    /// <summary>The selected units that stand in the zone, in its structures too; without a zone those on the map.</summary>
    protected List<QV_Unit> selectedInZone() =>
        unitSelection == null ? []
        : wantedZone is { } zone ? zone.filterUnits(unitSelection.units().toUnit(), true)!
        : unitSelection.units().withStatus(UnitStatusType.On_Map).toUnit();

    /// <summary>The same, but without a zone also those that are not on the map.</summary>
    protected List<QV_Unit>? selectedAnywhere()
    {
        var units = unitSelection?.units().toUnit();
        return wantedZone is { } zone ? zone.filterUnits(units, true) : units;
    }

    protected List<QV_UnitStackList> stacksInZone(ScenarioController sc) => stackSelection?.stacks(sc.regions, null, wantedZone) ?? [];
}
