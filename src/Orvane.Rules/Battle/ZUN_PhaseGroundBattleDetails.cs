namespace Orvane.Rules;

/// <summary>What happened in a land battle.</summary>
public partial class ZUN_PhaseGroundBattleDetails : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.BattleGroundDetails);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
