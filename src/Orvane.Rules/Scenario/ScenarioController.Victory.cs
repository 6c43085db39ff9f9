namespace Orvane.Rules;

public partial class ScenarioController
{
    public bool hasNewLoosingConditions =>
        current?.loosingConditions?.Exists(condition => condition.turnMet == current.currentTurn) ?? false;

    /// <summary>Checks all conditions that are due. Those with the highest priority are applied first, until the war is decided.</summary>
    public void updateVictoryConditions()
    {
        if (current == null)
        {
            Debugger.Log("(this.current == null)");
            return;
        }
        if (current.outcomeType != GameOutcomeType.None)
            return;

        var met = newlyMet();
        while (met.Count > 0 && current.outcomeType == GameOutcomeType.None)
        {
            var first = VictoryCondition.getPrioritaryVC(met);
            met.RemoveAll(first.Contains);
            updateOutcomeStatus(first);
            // If the player with the highest score has just lost, another player now has the highest score and can win. So the conditions
            // are checked again. Otherwise the war would never end on the last turn.
            met.AddRange(newlyMet());
        }
    }

    List<VictoryCondition> newlyMet() =>
        [
            .. (current!.victoryConditionsArray() ?? [])
                .Where(condition => condition.turnMet == -1 && condition.isDue(current.currentTurn, current.lastTurn))
                .Where(condition => condition.evaluate(this)),
        ];

    public void updateOutcomeStatus(List<VictoryCondition>? conditions)
    {
        if (current == null || conditions is null or { Count: 0 } || current.outcomeType != GameOutcomeType.None)
            return;

        var candidates = applyDefeats(conditions);
        if (players.notLoosingPlayers.Length == 0)
            current.outcomeType = GameOutcomeType.AllPlayersLost;
        else if (players.notLoosingPlayers is [var survivor])
        {
            current.outcomeType = GameOutcomeType.WonLastSurvivor;
            survivor.setWon();
        }
        else if (candidates.Count > 0)
            applyVictories(candidates);
    }

    /// <summary>Eliminates players who meet a losing condition. Returns the winning conditions that are left.</summary>
    List<VictoryCondition> applyDefeats(List<VictoryCondition> conditions)
    {
        var lost = current!.loosingConditions ??= [];
        List<VictoryCondition> candidates = [];
        foreach (var condition in conditions)
        {
            if (players.with(condition.side) is not { } player)
                continue;
            if (condition.outcomeType == PlayerOutcomeType.Loses)
            {
                lost.Add(condition);
                player.eliminate();
                player.hasJustLost = true;
            }
            else if (condition.outcomeType == PlayerOutcomeType.Wins && !player.hasLost)
                candidates.Add(condition);
        }
        return candidates;
    }

    void applyVictories(List<VictoryCondition> candidates)
    {
        // The highest score takes priority over all other ways to win that were met at the same time.
        bool byScore = candidates.Exists(condition => isByScore(condition) && players.with(condition.side) is { hasLost: false });
        players.resetPlayersWinState();
        current!.winningConditions = [];
        foreach (var condition in candidates)
        {
            if (isByScore(condition) != byScore || players.with(condition.side) is not { hasLost: false } winner)
                continue;
            current.winningConditions.Add(condition);
            winner.setWon();
        }

        var winners = players.winners;
        int best = winners.Select(winner => winner.victoryPoints).DefaultIfEmpty().Max();
        foreach (var beaten in winners.Where(winner => winner.victoryPoints < best))
            beaten.setLost();

        if (players.winnersCount == 0)
            return;
        current.outcomeType = players.winnersCount == 1 ? GameOutcomeType.Won : GameOutcomeType.Draw;
        foreach (var player in players)
            if (!player.hasWon)
                player.setLost();
    }

    static bool isByScore(VictoryCondition condition) => condition.type == VictoryConditionType.HighestVP;
}
