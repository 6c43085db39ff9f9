using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Changes the treasury of a side once, or its income as long as the effect lasts.</summary>
public sealed class SideIncomeChangeEffect : CardEffect
{
    public SideIncomeChangeEffect()
    {
        canBeAppliedInBattle = true;
        instantaneous = true;
        possibleTargetTypes = [CardEffectTargetType.Side];
    }

    public QV_NationSide? targetSide { get; set; }
    public bool applyToTreasury { get; set; }

    public bool isRegularIncome => spansSeveralTurns;

    protected override void define(Dictionary<string, object?> record)
    {
        targetSide = Placeholder.from<QV_NationSide>(record, "sideId");
        applyToTreasury = getBooleanFromDict(record, "applyToTreasury", false);
    }

    protected override void updateIdModelsImpl(ScenarioController sc) => targetSide = sc.nationSides.registered(targetSide);

    protected override bool canBeAppliedImpl(ScenarioController sc, BattleController? bc, CardEffectTargetType prevTargetType) =>
        targetSide != null && hasDuration && valueChange != null;

    protected override List<CardEffectGUIFeedback>? applyImpl(ScenarioController sc, BattleController? bc)
    {
        // Regular changes and percentages of the income are applied by the income phase, not by this effect.
        bool isPercentage = valueChange!.type is CardEffectValueChangeType.AddPercentage or CardEffectValueChangeType.RandomAddPercentage;
        if (isRegularIncome || (isPercentage && !applyToTreasury))
            return null;

        int amount = valueChange.getModificatorValue(isPercentage ? targetSide!.treasury : 0);
        if (amount == 0)
            return null;
        if (sc.phases.currentPhaseType == GamePhaseType.Income && targetSide!.Equals(sc.players.current?.nationSide))
            sc.phases.the<ZUN_PhaseIncome>().addPrePhaseCardIncomeDetails(card, amount);
        targetSide!.treasury += amount;
        return
        [
            new(
                CardEffectGUIFeedbackType.TreasuryChange,
                new List<QV_NationSide> { targetSide },
                amount,
                valueChange.type == CardEffectValueChangeType.RandomAdd ? 1 : 0,
                this
            ),
        ];
    }
}
