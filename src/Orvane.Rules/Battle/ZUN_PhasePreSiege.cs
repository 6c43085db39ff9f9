namespace Orvane.Rules;

/// <summary>The list of sieges.</summary>
public partial class ZUN_PhasePreSiege : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.PreSiege);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
