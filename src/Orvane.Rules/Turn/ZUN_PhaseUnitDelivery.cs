namespace Orvane.Rules;

/// <summary>Units in production come onto the map.</summary>
public partial class ZUN_PhaseUnitDelivery : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.UnitDelivery);
        showNextPhaseButton = false;
        isAIPlayable = false;
    }
}
