using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes a side lose additional strength points, either before the next shots or when the side is next hit.</summary>
public sealed class ExtraBattleLossEffect : BattleEffect
{
    public bool onlyIfNormalLosses { get; set; }
    public CardPlaySide targetSide { get; set; } = CardPlaySide.SideOpponent;
    public int numberSteps { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        onlyIfNormalLosses = getBooleanFromDict(record, "ifNormalLosses", false);
        targetSide = getEnumFromDict(record, "targetSide", CardPlaySide.SideOpponent);
        numberSteps = getInt32FromDict(record, "numSteps", 0);
    }

    protected override bool canChange(BattleController bc, ScenarioController sc) => numberSteps != 0;

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var effect = onlyIfNormalLosses
            ? ModificatorEffectType.BattleExtraStepLossesConditional
            : ModificatorEffectType.BattleExtraStepLosses;
        placeForSide(
            bc,
            getBattleRole(targetSide, sc, bc),
            forBattle(effect, ModificatorType.Malus, "CardModificator_BattleExtraStepLosses", numberSteps, removable: true)
        );
        return null;
    }
}
