namespace Orvane.Rules;

/// <summary>Met when the side's victory points reach its `winningScore`.</summary>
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
