namespace Orvane.Rules;

/// <summary>Closes a player's turn.</summary>
public partial class ZUN_PhaseEndTurn : QV_Phase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.EndTurn);
        showNextPhaseButton = true;
        isAIPlayable = false;
    }
}
