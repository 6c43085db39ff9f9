namespace Orvane.Rules;

/// <summary>Units, repairs and cards are bought.</summary>
public partial class ZUN_PhasePurchase : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Purchase);
        showNextPhaseButton = false;
        isAIPlayable = false;
        cancelInitScene = false;
    }
}
