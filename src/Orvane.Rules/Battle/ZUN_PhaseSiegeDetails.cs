namespace Orvane.Rules;

/// <summary>What happened in a siege.</summary>
public partial class ZUN_PhaseSiegeDetails : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.SiegeDetails);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
