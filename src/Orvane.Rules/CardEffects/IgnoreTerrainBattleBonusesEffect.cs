using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Removes the terrain bonus of one side or of both.</summary>
public sealed class IgnoreTerrainBattleBonusesEffect : BattleEffect
{
    public List<CardPlaySide> sides { get; set; } = [];

    protected override void define(Dictionary<string, object?> record) =>
        sides = createEnumListFromDict(record, "sides", CardPlaySide.SideSelf) ?? [];

    protected override bool canChange(BattleController bc, ScenarioController sc) => sides.Count > 0;

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        bool attacks = getCardOwnerRole(sc, bc) == BattleRole.Attacker;
        foreach (var side in sides.Distinct())
            bc.addModificator(
                forBattle(
                    attacks == (side == CardPlaySide.SideSelf)
                        ? ModificatorEffectType.BattleIgnoreAttackerTerrainBonus
                        : ModificatorEffectType.BattleIgnoreDefenderTerrainBonus,
                    ModificatorType.Alteration,
                    "CardModificator_IgnoreTerrain"
                )
            );
        return null;
    }
}
