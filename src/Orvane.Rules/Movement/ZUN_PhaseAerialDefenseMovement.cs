namespace Orvane.Rules;

/// <summary>Aircraft change base for the defence.</summary>
public partial class ZUN_PhaseAerialDefenseMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialDefenseMovement, screen: false);
        base.resetImpl(loading);
    }
}
