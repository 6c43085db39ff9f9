namespace Orvane.Rules;

/// <summary>The list of battles in the air.</summary>
public partial class ZUN_PhasePreAerialBattle : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PreAerialBattle);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
