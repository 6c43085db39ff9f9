namespace Orvane.Rules;

/// <summary>Aircraft move, and fight interceptions on the way.</summary>
public class ZUN_PhaseAerialMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialMovement, screen: false);
        base.resetImpl(loading);
    }

    // The computer plans its flights only when this phase begins, because earlier it does not know where the fleets will be.
    protected override bool hasOrders(ScenarioController sc) => base.hasOrders(sc) || hasMovableUnits(sc);

    // Aircraft that were driven off on their first flight do not fly again.
    protected override void prepare(QV_StackPath order) => order.excludePanickedUnits();

    // Ends all panic and opens the report, even when all the player's aircraft were shot down: enemy aircraft must recover from panic too,
    // and the player has to see the report.
    protected override void onMovesRestored(ScenarioController sc)
    {
        sc.units.resetPanics();
        if (sc.phases.the<ZUN_PhaseAerialBattleDetails>().canExecute(sc))
            sc.phases.overrideNextPhase = GamePhaseType.BattleAerialDetails;
    }
}
