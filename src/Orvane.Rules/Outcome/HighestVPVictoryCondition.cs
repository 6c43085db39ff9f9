namespace Orvane.Rules;

/// <summary>Met by the player with the most victory points among those still in the war. If several players share the highest score, each
/// of them meets the condition.</summary>
public sealed class HighestVPVictoryCondition : VictoryCondition
{
    public HighestVPVictoryCondition()
        : base(VictoryConditionType.HighestVP)
    {
        outcomeType = PlayerOutcomeType.Wins;
        evaluationTime = VictoryConditionEvaluationTime.EndGameVC;
        description = "VictoryCondition_HighestVPs";
    }

    protected override bool evaluateImpl(ScenarioController sc)
    {
        if (sc.players.with(side) is not { } player || !competes(player))
            return false;
        foreach (var other in sc.players)
            if (competes(other) && other.victoryPoints > player.victoryPoints)
                return false;
        return true;
    }

    // Neutral and disabled players cannot win. If one of them had the highest score, nobody would win and the war would never end.
    static bool competes(QV_Player player) => !player.hasLost && !player.neutral && player.playerType != PlayerType.Disabled;
}
