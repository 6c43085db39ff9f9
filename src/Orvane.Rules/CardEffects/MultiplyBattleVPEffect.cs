using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Multiplies the victory points of the battle.</summary>
public sealed class MultiplyBattleVPEffect : BattleEffect
{
    public int multiplier { get; set; } = 1;

    protected override void define(Dictionary<string, object?> record) => multiplier = getInt32FromDict(record, "multiplier", 0);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bc.addModificator(
            forBattle(
                ModificatorEffectType.BattleMultiplyVP,
                ModificatorType.Alteration,
                "CardModificator_MultiplyVP",
                multiplier,
                removable: true
            )
        );
        return null;
    }
}
