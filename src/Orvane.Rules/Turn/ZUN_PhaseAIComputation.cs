namespace Orvane.Rules;

/// <summary>The computer plans its turn.</summary>
public partial class ZUN_PhaseAIComputation : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AIComputation, screen: false);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
