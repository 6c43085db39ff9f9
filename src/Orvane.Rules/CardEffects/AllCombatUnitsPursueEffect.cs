namespace Orvane.Rules;

/// Every combat unit of the winner joins the pursuit.
public sealed class AllCombatUnitsPursueEffect : BattleEffect
{
    protected override bool isTimely(BattleController bc) => bc.canPlayPursuitCards;

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        bc.roleDemoralizedOrInRout() is (BattleRole.Attacker or BattleRole.Defender) and var routed && routed != getCardOwnerRole(sc, bc);

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        if (bc.winnerPlayer?.nationSide is { } winner && winner == card?.side)
            placeForSide(
                bc,
                bc.winner(),
                forBattle(ModificatorEffectType.BattleAllCUCanPursue, ModificatorType.Bonus, "CardModificator_AllCUPursue")
            );
        return null;
    }
}
