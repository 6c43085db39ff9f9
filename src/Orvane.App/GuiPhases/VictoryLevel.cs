namespace Orvane.App;

/// <summary>How clearly the one winner has won, in words.</summary>
static class VictoryLevel
{
    public static string of(QV_Player winner, ScenarioController sc)
    {
        var scenario = sc.current!;
        if (scenario.outcomeType == GameOutcomeType.WonLastSurvivor)
            return L.str("EndGamePanel_LastSurvivor");
        if (scenario.outcomeType != GameOutcomeType.Won || met(winner, sc) is not { } condition)
            return "";
        var others = sc.players.playerSortedByHigherScore(false);
        bool isFirst = others.FirstOrDefault() == winner;
        int next = others.FirstOrDefault(player => player != winner)?.victoryPoints ?? 0;
        int lead = winner.victoryPoints - next;
        float ratio = lead / (float)winner.nationSide!.winningScore;
        string percent = Sums.share(ratio);
        return condition.type switch
        {
            VictoryConditionType.TensionIndex => L.str("EndGamePanel_DiploPoli")
                + (string.IsNullOrEmpty(scenario.tensionIndexName) ? "" : $" ({L.str(scenario.tensionIndexName)} {scenario.tensionIndex})"),
            VictoryConditionType.OccupiedZone or VictoryConditionType.EliminatedUnits =>
                $"{L.str("EndGamePanel_Strategic")} ({percent}{(isFirst ? "" : $" - {L.str("EndGamePanel_Pyrrhic")}")}){inPoints(lead)}",
            VictoryConditionType.HighestVP or VictoryConditionType.GoalVP => $"{L.str(labelOf(ratio))} ({percent}){inPoints(lead)}",
            _ => "",
        };
    }

    /// <summary>The share alone would look like a mark.</summary>
    static string inPoints(int lead) =>
        lead switch
        {
            0 => "",
            1 => $", {L.str("EndGamePanel_PointAhead")}",
            > 0 => $", {L.str("EndGamePanel_PointsAhead", lead)}",
            -1 => $", {L.str("EndGamePanel_PointBehind")}",
            _ => $", {L.str("EndGamePanel_PointsBehind", -lead)}",
        };

    static VictoryCondition? met(QV_Player winner, ScenarioController sc) =>
        sc.current!.winningConditions?.Find(condition => sc.players.with(condition.side) == winner);

    static string labelOf(float ratio) =>
        ratio switch
        {
            <= .25f => "EndGamePanel_Marginal",
            <= .5f => "EndGamePanel_Minor",
            <= .75f => "EndGamePanel_Major",
            _ => "EndGamePanel_Decisive",
        };
}
