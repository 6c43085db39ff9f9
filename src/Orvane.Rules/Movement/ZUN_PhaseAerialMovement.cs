namespace Orvane.Rules;

/// <summary>Aircraft move out. Interceptions are fought on the way.</summary>
public class ZUN_PhaseAerialMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialMovement, screen: false);
        base.resetImpl(loading);
    }

    // The computer plans its flights when their time has come: only then does it know where the fleets are.
    protected override bool hasOrders(ScenarioController sc) => base.hasOrders(sc) || hasMovableUnits(sc);

    // Who was driven off on the first flight does not fly again.
    protected override void prepare(QV_StackPath order) => order.excludePanickedUnits();

    // Also when all his aircraft were shot down: the enemy's take heart again, and he reads what has become of his own.
    protected override void onMovesRestored(ScenarioController sc)
    {
        sc.units.resetPanics();
        if (sc.phases.the<ZUN_PhaseAerialBattleDetails>().canExecute(sc))
            sc.phases.overrideNextPhase = GamePhaseType.BattleAerialDetails;
    }
}
