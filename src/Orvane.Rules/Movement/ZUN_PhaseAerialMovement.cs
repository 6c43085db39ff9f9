namespace Orvane.Rules;

/// <summary>Aircraft move out.</summary>
public partial class ZUN_PhaseAerialMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialMovement, screen: false);
        base.resetImpl(loading);
    }
}
