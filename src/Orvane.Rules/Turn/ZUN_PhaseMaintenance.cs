namespace Orvane.Rules;

/// <summary>Upkeep is paid, or units are disbanded.</summary>
public partial class ZUN_PhaseMaintenance : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Maintenance);
        showNextPhaseButton = false;
        isAIPlayable = false;
    }
}
