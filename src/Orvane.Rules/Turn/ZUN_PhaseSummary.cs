namespace Orvane.Rules;

/// <summary>What happened since the player's last turn.</summary>
public partial class ZUN_PhaseSummary : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Summary);
        showNextPhaseButton = false;
    }
}
