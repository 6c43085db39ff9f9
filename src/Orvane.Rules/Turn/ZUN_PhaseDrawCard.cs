namespace Orvane.Rules;

/// <summary>Deals the cards of the turn.</summary>
public partial class ZUN_PhaseDrawCard : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.DrawCard, screen: false);
        showNextPhaseButton = true;
    }
}
