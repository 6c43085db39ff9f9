namespace Orvane.Rules;

/// <summary>One battle is fought.</summary>
public partial class ZUN_PhaseBattle : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Battle);
        showNextPhaseButton = false;
        hideHUD = true;
    }
}
