namespace Orvane.Rules;

/// <summary>The side reaches its winning score.</summary>
public sealed class GoalVPVictoryCondition : VictoryCondition
{
    public GoalVPVictoryCondition()
        : base(VictoryConditionType.GoalVP)
    {
        outcomeType = PlayerOutcomeType.Wins;
        evaluationTime = VictoryConditionEvaluationTime.EndEachTurnVC;
        description = "VictoryCondition_GoalVPs";
    }

    protected override bool evaluateImpl(ScenarioController sc) =>
        side != null && sc.players.with(side) is { } player && player.victoryPoints >= side.winningScore;
}
