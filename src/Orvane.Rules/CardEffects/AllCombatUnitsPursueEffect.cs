namespace Orvane.Rules;

/// <summary>Lets all combat units of the card's side pursue if the enemy flees.</summary>
public sealed class AllCombatUnitsPursueEffect : PursuitEffect
{
    public override bool isForPursuers => true;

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
