namespace Orvane.Rules;

/// <summary>Credits the income of the turn.</summary>
public partial class ZUN_PhaseIncome : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Income);
        showNextPhaseButton = false;
    }
}
