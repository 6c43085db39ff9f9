namespace Orvane.Rules;

/// <summary>Makes units more expensive or cheaper.</summary>
public sealed class SetUnitCostEffect : CardEffect
{
    public SetUnitCostEffect() => possibleTargetTypes = [CardEffectTargetType.Units];

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType)
    {
        if (!hasDuration || valueChange is null or { type: CardEffectValueChangeType.None })
            return false;
        possibleTargets = unitSelection?.units().toUnit();
        return possibleTargets is { Count: > 0 };
    }

    protected override List<UserSelectionRequest>? initImpl(IList? previousTargets) => takeAll();

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        var (effect, shownAs) = valueChange!.type switch
        {
            CardEffectValueChangeType.Add or CardEffectValueChangeType.RandomAdd => (
                ModificatorEffectType.UnitProdCostAdd,
                CardEffectGUIFeedbackType.UnitCostChangedAdd
            ),
            CardEffectValueChangeType.AddPercentage or CardEffectValueChangeType.RandomAddPercentage => (
                ModificatorEffectType.UnitProdCostAddPercent,
                CardEffectGUIFeedbackType.UnitCostChangedPercent
            ),
            _ => (ModificatorEffectType.UnitProdCostSet, CardEffectGUIFeedbackType.UnitCostChangedSet),
        };
        int value = valueChange.getValue();
        var units = getModelsToModify();
        place(units, modificator(effect, value > 0 ? ModificatorType.Malus : ModificatorType.Bonus, "CardModificator_SetUnitCost", value));
        return [new(shownAs, units, value, this)];
    }
}
