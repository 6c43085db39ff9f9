using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Sets the number of rounds of the battle.</summary>
public sealed class SetNumberOfRoundsEffect : BattleEffect
{
    public int numberOfRounds { get; set; }

    protected override void define(Dictionary<string, object?> record) => numberOfRounds = getInt32FromDict(record, "numRounds", 0);

    protected override bool canChange(BattleController bc, ScenarioController sc) => numberOfRounds > 0;

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bc.addModificator(
            forBattle(
                ModificatorEffectType.BattleSetNumberRounds,
                ModificatorType.Alteration,
                "CardModificator_ChangeNumberRounds",
                numberOfRounds,
                removable: true
            )
        );
        return null;
    }
}
