namespace Orvane.Rules;

/// <summary>The list of battles at sea.</summary>
public partial class ZUN_PhasePreNavalBattle : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PreNavalBattle);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
