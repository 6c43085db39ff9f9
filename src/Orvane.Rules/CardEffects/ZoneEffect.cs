using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>An effect that may be restricted to a zone of the map.</summary>
public abstract class ZoneEffect : CardEffect
{
    public bool restrictedToZone { get; set; }
    public MapZone? restrictionZone { get; set; }

    protected bool lacksZone => restrictedToZone && restrictionZone == null;

    /// <summary>The zone to which the effect is restricted. Null if it applies to the whole map.</summary>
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

    /// <summary>The selected units in the zone, including those in structures. Without a zone, the selected units on the map.</summary>
    protected List<QV_Unit> selectedInZone() =>
        unitSelection == null ? []
        : wantedZone is { } zone ? zone.filterUnits(unitSelection.units().toUnit(), true)!
        : unitSelection.units().withStatus(UnitStatusType.On_Map).toUnit();

    /// <summary>The selected units in the zone, including those in structures. Without a zone all selected units,
    /// even those that are not on the map.</summary>
    protected List<QV_Unit>? selectedAnywhere()
    {
        var units = unitSelection?.units().toUnit();
        return wantedZone is { } zone ? zone.filterUnits(units, true) : units;
    }

    protected List<QV_UnitStackList> stacksInZone(ScenarioController sc) => stackSelection?.stacks(sc.regions, null, wantedZone) ?? [];
}
