using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Cancels the pursuit. The fleeing side may have to lose some strength points for this.</summary>
public sealed class CancelPursuitEffect : PursuitEffect
{
    public bool inExchangeOfStepLosses { get; set; }
    public int stepLossesCost { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        inExchangeOfStepLosses = getBooleanFromDict(record, "exchangeLife", false);
        stepLossesCost = getInt32FromDict(record, "stepCost", 0);
    }

    public override bool isForPursuers => false;

    // A side cannot cancel its own pursuit.
    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        stepLossesCost >= 0 && getOpponentRole(sc, bc) != bc.lastSideInRout;

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bc.addModificator(
            forBattle(
                ModificatorEffectType.BattleCancelPursuit,
                ModificatorType.Alteration,
                "CardModificator_CancelPursuit",
                inExchangeOfStepLosses ? stepLossesCost : 0
            )
        );
        return new(CardEffectGUIFeedbackType.StopBattleCardPlay, this);
    }
}
