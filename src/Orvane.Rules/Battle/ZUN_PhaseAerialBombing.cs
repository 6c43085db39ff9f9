namespace Orvane.Rules;

/// <summary>Bombers strike what produces.</summary>
public partial class ZUN_PhaseAerialBombing : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialBombing, screen: false);
        showNextPhaseButton = false;
    }
}
