using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Sends units out of a zone and forbids them to enter it, or allows them to enter it again.</summary>
public sealed class AllowUnitsInZoneEffect : CardEffect
{
    public AllowUnitsInZoneEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public ForbidAction action { get; set; }

    /// <summary>Whether all units of the war are affected. Units that are created later are not.</summary>
    public bool allUnits { get; set; }
    public MapZone? zone { get; set; }
    public List<SideDestinationArea>? destinations { get; set; }

    bool forbids => action == ForbidAction.Forbid;

    protected override void define(Dictionary<string, object?> record)
    {
        action = getEnumFromDict(record, "action", ForbidAction.None);
        allUnits = getBooleanFromDict(record, "allUnits", false);
        if (has(record, "zone"))
            zone = MapZone.from(record, "zone");
        if (forbids)
            destinations = SetLocationControlEffect.destinationsIn(record);
    }

    protected override void updateIdModelsImpl(ScenarioController sc)
    {
        zone?.updateIdModels(sc);
        foreach (var destination in destinations ?? [])
            destination.updateIdModels(sc);
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (zone == null || !hasDuration || action == ForbidAction.None)
            return false;
        possibleTargets = allUnits ? null : unitSelection?.units().toUnit();
        return allUnits || possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var units = allUnits ? sc.units.toStack().toUnit() : getModelsToModify();
        var regions = zone!.regions(DomainType.All).toList;
        var (effect, key) = forbids
            ? (ModificatorEffectType.ForbidUnits, "CardModificator_ForbidUnits")
            : (ModificatorEffectType.AllowUnits, "CardModificator_AllowUnits");
        place(regions, modificator(effect, ModificatorType.Alteration, key) with { refIds = units.ConvertAll(unit => unit.id) });

        List<CardEffectGUIFeedback> shown = [new(shownAs(forbids), regions, regions.Count, this)];
        if (forbids)
            shown.AddRange(expel(zone.filterUnits(units, true)!, sc));
        return shown;
    }

    List<CardEffectGUIFeedback> expel(List<QV_Unit> units, ScenarioController sc)
    {
        var orders = new TeleportOrders(sc, card);
        orders.toAreas(new QV_UnitStack(units), destinations);
        return [.. teleports(orders.made), .. killUnits(sc, orders.rejected)];
    }

    static CardEffectGUIFeedbackType shownAs(bool forbidden) =>
        forbidden ? CardEffectGUIFeedbackType.ForbiddenRegions : CardEffectGUIFeedbackType.AllowedRegions;

    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc) =>
        [new(shownAs(!forbids), modifiedModels, this)];
}
