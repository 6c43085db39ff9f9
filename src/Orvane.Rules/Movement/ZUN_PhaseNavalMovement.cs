namespace Orvane.Rules;

public class ZUN_PhaseNavalMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.NavalMovement, screen: false);
        base.resetImpl(loading);
    }
}
