using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Adds victory points to the result of the battle.</summary>
public sealed class AddToBattleVPEffect : BattleEffect
{
    public int addedValue { get; set; }

    protected override void define(Dictionary<string, object?> record) => addedValue = getInt32FromDict(record, "addedValue", 0);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bc.addModificator(
            forBattle(
                ModificatorEffectType.BattleAddToVP,
                ModificatorType.Alteration,
                "CardModificator_AddToVP",
                addedValue,
                removable: true
            )
        );
        return null;
    }
}
