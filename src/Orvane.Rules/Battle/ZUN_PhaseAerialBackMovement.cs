namespace Orvane.Rules;

/// <summary>Aircraft return to their bases.</summary>
public partial class ZUN_PhaseAerialBackMovement : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialBackMovement);
        showNextPhaseButton = false;
        cancelInitScene = true;
    }
}
