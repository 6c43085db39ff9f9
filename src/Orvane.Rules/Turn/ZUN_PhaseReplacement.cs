namespace Orvane.Rules;

/// <summary>Repairs bring weakened units back to strength.</summary>
public partial class ZUN_PhaseReplacement : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Replacement);
        showNextPhaseButton = false;
        isAIPlayable = false;
        cancelInitScene = false;
    }
}
