namespace Orvane.Rules;

/// <summary>Land units move.</summary>
public partial class ZUN_PhaseLandMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.LandMovement, screen: false);
        base.resetImpl(loading);
    }
}
