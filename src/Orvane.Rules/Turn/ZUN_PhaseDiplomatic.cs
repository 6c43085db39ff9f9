namespace Orvane.Rules;

/// Never played: no turn visits it.
public class ZUN_PhaseDiplomatic : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Diplomatic);
        showNextPhaseButton = false;
        enabled = false;
    }
}
