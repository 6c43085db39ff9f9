namespace Orvane.Rules;

/// <summary>Every combat unit of the card's side joins the pursuit, if it is the enemy who runs.</summary>
public sealed class AllCombatUnitsPursueEffect : BattleEffect
{
    protected override bool isTimely(BattleController bc) => bc.canPlayPursuitCards;

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        getOpponentRole(sc, bc) is not BattleRole.None and var enemy && enemy == bc.roleDemoralizedOrInRout();

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        placeForSide(
            bc,
            getCardOwnerRole(sc, bc),
            forBattle(ModificatorEffectType.BattleAllCUCanPursue, ModificatorType.Bonus, "CardModificator_AllCUPursue")
        );
        return null;
    }
}
