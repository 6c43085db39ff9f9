namespace Orvane.Rules;

public partial class QV_ScenarioModel
{
    List<VictoryCondition>? conditions;

    public GameOutcomeType outcomeType { get; set; } = GameOutcomeType.None;

    /// <summary>The conditions by which players have won. Those by which they have lost are in `loosingConditions`.</summary>
    public List<VictoryCondition>? winningConditions { get; set; }
    public List<VictoryCondition>? loosingConditions { get; set; }

    public int victoryConditionCount => conditions?.Count ?? 0;

    public VictoryCondition[]? victoryConditionsArray() => conditions?.ToArray();

    public VictoryCondition? victoryCondition(Guid id) => conditions?.Find(condition => condition.id == id);

    public List<VictoryCondition> victoryConditions(VictoryConditionType type) =>
        [.. (conditions ?? []).Where(condition => condition.type == type)];

    /// <summary>The first turn, from this one on, at whose end the side wins if it has its `winningScore`. Null if points do not win the war
    /// for it.</summary>
    public int? nextTurnToWinByPoints(QV_NationSide side) =>
        victoryConditions(VictoryConditionType.GoalVP)
            .Where(goal => goal.side == side && goal.enabled)
            .Min(goal => goal.nextCheck(currentTurn, lastTurn));

    /// <summary>Whether the side would lose the war at this tension.</summary>
    public bool isLostAt(int tension, QV_NationSide side) =>
        victoryConditions(VictoryConditionType.TensionIndex)
            .OfType<TensionIndexVictoryCondition>()
            .Any(condition =>
                condition.side == side && condition is { enabled: true, outcomeType: PlayerOutcomeType.Loses } && condition.isMetAt(tension)
            );

    /// <summary>Whether the side would lose the war if all these units were lost.</summary>
    public bool isLostWithout(QV_UnitStack fallen, QV_NationSide side, ScenarioController sc) =>
        victoryConditions(VictoryConditionType.EliminatedUnits)
            .OfType<EliminatedUnitsVictoryCondition>()
            .Any(condition =>
                condition.side == side
                && condition is { enabled: true, outcomeType: PlayerOutcomeType.Loses }
                && condition.isMetWithout(fallen, sc)
            );

    public void addVictoryCondition(VictoryCondition? victoryCondition)
    {
        if (victoryCondition == null || this.victoryCondition(victoryCondition.id) != null)
            return;
        (conditions ??= []).Add(victoryCondition);
    }

    /// <summary>Adds the usual ways to win if the scenario does not define them: every side that plays can reach its winning
    /// score, or have the highest score.</summary>
    public void addDefaultVictoryConditions(ScenarioController? sc)
    {
        if (sc == null)
            return;
        if (victoryConditions(VictoryConditionType.GoalVP).Count == 0)
            addForEachPlayer(sc, player => new GoalVPVictoryCondition
            {
                name = $"Player {player.name} reaches {player.nationSide!.winningScore} VPs",
            });
        if (victoryConditions(VictoryConditionType.HighestVP).Count == 0)
            addForEachPlayer(sc, player => new HighestVPVictoryCondition { name = $"Player {player.name} has higher VP score" });
    }

    void addForEachPlayer(ScenarioController sc, Func<QV_Player, VictoryCondition> make)
    {
        foreach (var player in sc.players.Where(player => player is { nationSide: not null, neutral: false }))
        {
            var condition = make(player);
            condition.side = player.nationSide;
            condition.setEnabled(true);
            addVictoryCondition(condition);
        }
    }
}
