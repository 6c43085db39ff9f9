namespace Orvane.Rules;

/// <summary>One siege is fought.</summary>
public partial class ZUN_PhaseSiege : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Siege);
        showNextPhaseButton = false;
    }
}
