using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Restores weakened units to full strength. As long as the effect lasts, this happens again in every reinforcement phase of its
/// side.</summary>
public sealed class HealUnitsEffect : ZoneEffect
{
    public HealUnitsEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    public bool allUnitsInZone { get; set; }
    public bool unitsMustBeSupplied { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        allUnitsInZone = getBooleanFromDict(record, "allUnitsInZone", false);
        unitsMustBeSupplied = getBooleanFromDict(record, "mustBeSupplied", false);
        restrictedToZone = getBooleanFromDict(record, "restrZone", false);
        if (has(record, "zone"))
            restrictionZone = MapZone.from(record, "zone");
    }

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (lacksZone || !hasDuration)
            return false;
        var units = allUnitsInZone ? restrictionZone?.units(true) : unitSelection?.units().withStatus(UnitStatusType.On_Map).weakened();
        possibleTargets = units
            ?.withCategory(UnitCategoryType.Combat)
            .withSide(card?.side)
            ?.toUnit()
            .FindAll(unit => !unitsMustBeSupplied || unit.isSupplied());
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => chooseTargets("CardsGUI_Heal");

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var healed = getModelsToModify().FindAll(unit => unit.stepsCurrent != unit.stepsMax);
        foreach (var unit in healed)
            unit.fillMaxSteps();
        return [new(CardEffectGUIFeedbackType.UnitsHealed, healed, this)];
    }
}
