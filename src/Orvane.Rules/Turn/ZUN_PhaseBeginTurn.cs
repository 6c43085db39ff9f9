namespace Orvane.Rules;

/// <summary>Opens a player's turn.</summary>
public partial class ZUN_PhaseBeginTurn : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.BeginTurn);
        showNextPhaseButton = false;
        showTitle = false;
    }
}
