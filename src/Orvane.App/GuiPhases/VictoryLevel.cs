namespace Orvane.App;

/// <summary>A text that says how clearly a side has won the war.</summary>
/// <param name="lead">A calculation that explains the percentage in the text: the lead in victory points, divided by the points that were
/// needed to win. Empty if the text contains no percentage.</param>
readonly record struct VictoryLevel(string text, string lead = "")
{
    public static VictoryLevel of(QV_Player winner, ScenarioController sc)
    {
        var scenario = sc.current!;
        if (scenario.outcomeType == GameOutcomeType.WonLastSurvivor)
            return new(L.str("EndGamePanel_LastSurvivor"));
        if (scenario.outcomeType != GameOutcomeType.Won || met(winner, sc) is not { } condition)
            return new("");
        var others = sc.players.playerSortedByHigherScore(false);
        bool isFirst = others.FirstOrDefault() == winner;
        int lead = winner.victoryPoints - (others.FirstOrDefault(player => player != winner)?.victoryPoints ?? 0),
            goal = winner.nationSide!.winningScore;
        bool hasGoal = goal > 0 && scenario.nextTurnToWinByPoints(winner.nationSide) != null;
        float ratio = lead / (float)goal;
        string percent = hasGoal ? $" ({Sums.share(ratio)})" : "",
            inPoints = hasGoal ? L.str(distanceOf(lead), Math.Abs(lead), goal) : "";
        return condition.type switch
        {
            VictoryConditionType.TensionIndex => new(
                L.str("EndGamePanel_DiploPoli")
                    + (
                        string.IsNullOrEmpty(scenario.tensionIndexName)
                            ? ""
                            : $" ({L.told(scenario.tensionIndexName)} {scenario.tensionIndex})"
                    )
            ),
            VictoryConditionType.OccupiedZone or VictoryConditionType.EliminatedUnits => new(
                $"{L.str("EndGamePanel_Strategic")}{percent}{(isFirst ? "" : $", {L.str("EndGamePanel_Pyrrhic")}")}",
                inPoints
            ),
            VictoryConditionType.HighestVP or VictoryConditionType.GoalVP => new(
                L.str(hasGoal ? labelOf(ratio) : "EndGamePanel_OnPoints") + percent,
                inPoints
            ),
            _ => new(""),
        };
    }

    static VictoryCondition? met(QV_Player winner, ScenarioController sc) =>
        sc.current!.winningConditions?.Find(condition => sc.players.with(condition.side) == winner);

    static string distanceOf(int lead) =>
        lead switch
        {
            0 => "EndGamePanel_Level",
            1 => "EndGamePanel_Ahead_One",
            > 1 => "EndGamePanel_Ahead",
            -1 => "EndGamePanel_Behind_One",
            _ => "EndGamePanel_Behind",
        };

    static string labelOf(float ratio) =>
        ratio switch
        {
            <= .25f => "EndGamePanel_Marginal",
            <= .5f => "EndGamePanel_Minor",
            <= .75f => "EndGamePanel_Major",
            _ => "EndGamePanel_Decisive",
        };
}
