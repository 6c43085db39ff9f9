namespace Orvane.Rules;

/// <summary>Nobody still in the war has more victory points; players who are level all meet it.</summary>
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

    // A neutral or disabled player can win nothing: leading the table, it would keep the war from ever ending.
    static bool competes(QV_Player player) => !player.hasLost && !player.neutral && player.playerType != PlayerType.Disabled;
}
