namespace Orvane.Rules;

/// <summary>The list of battles on land.</summary>
public partial class ZUN_PhasePreGroundBattle : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PreGroundBattle);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
