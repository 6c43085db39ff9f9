namespace Orvane.Rules;

/// <summary>Never played: no turn visits it.</summary>
public class ZUN_PhaseDiplomatic : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Diplomatic);
        showNextPhaseButton = false;
        enabled = false;
    }
}
