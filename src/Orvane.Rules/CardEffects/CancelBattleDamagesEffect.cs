using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Cancels some of the losses that the card's side has to take in the battle, or keeps some of its units from panicking.</summary>
public sealed class CancelBattleDamagesEffect : BattleEffect
{
    public CancelBattleDamagesEffect() => possibleTargetTypes = [CardEffectTargetType.Side];

    public BattleDamageType damageType { get; set; }
    public int numberCancelled { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        damageType = getEnumFromDict(record, "damageType", BattleDamageType.None);
        numberCancelled = getInt32FromDict(record, "numberCanceled", 0);
    }

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        numberCancelled > 0 && damageType != BattleDamageType.None;

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var (effect, key) = damageType switch
        {
            BattleDamageType.StepLoss => (ModificatorEffectType.BattleCancelStepLoss, "CardModificator_CancelStepLosses"),
            BattleDamageType.Panic => (ModificatorEffectType.BattleCancelPanic, "CardModificator_CancelPanics"),
            _ => (ModificatorEffectType.BattleCancelPanicAndLoss, "CardModificator_CancelPanicsAndStepLosses"),
        };
        placeForSide(
            bc,
            getCardOwnerRole(sc, bc),
            forBattle(effect, ModificatorType.Alteration, key, numberCancelled) with
            {
                isInternal = true,
            }
        );
        return null;
    }
}
