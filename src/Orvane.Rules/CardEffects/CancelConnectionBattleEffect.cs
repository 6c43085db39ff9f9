using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Cancels the effect that the connection used by the attackers has on the battle, for
/// example that of a river or a pass.</summary>
public sealed class CancelConnectionBattleEffect : BattleEffect
{
    public List<NaturalType> connectionTypes { get; set; } = [];

    protected override void define(Dictionary<string, object?> record) =>
        connectionTypes = createEnumListFromDict(record, "connectionTypes", NaturalType.None) ?? [];

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        bc.regionConnection is { } way && connectionTypes.Contains(way.naturalType);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bc.addModificator(
            forBattle(
                ModificatorEffectType.BattleCancelConnectionEffect,
                ModificatorType.Alteration,
                "CardModificator_CancelConnectionBattle"
            )
        );
        return null;
    }
}
