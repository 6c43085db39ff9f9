namespace Orvane.Rules;

/// <summary>Deals the cards that were bought.</summary>
public partial class ZUN_PhasePurchaseCards : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PurchaseCards, screen: false);
        showNextPhaseButton = true;
        showTitle = false;
    }
}
