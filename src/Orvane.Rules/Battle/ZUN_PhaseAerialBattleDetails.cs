namespace Orvane.Rules;

/// <summary>What happened in an air battle.</summary>
public partial class ZUN_PhaseAerialBattleDetails : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.BattleAerialDetails);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
