namespace Orvane.Rules;

/// <summary>Victors move on.</summary>
public partial class ZUN_PhaseBreakthrough : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Breakthrough);
        showNextPhaseButton = false;
    }
}
