namespace Orvane.Rules;

/// <summary>What happened in a sea battle.</summary>
public partial class ZUN_PhaseNavalBattleDetails : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.BattleNavalDetails);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
