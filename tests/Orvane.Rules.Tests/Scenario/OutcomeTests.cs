namespace Orvane.Rules.Tests;

public class OutcomeTests
{
    sealed class Met(VictoryConditionType type) : VictoryCondition(type)
    {
        protected override bool evaluateImpl(ScenarioController sc) => true;
    }

    // Each entry names a side, with W for a goal reached, H for the highest score, or L for a loss.
    [Theory]
    [InlineData("Red:W", 9, 5, GameOutcomeType.Won, "Red")]
    [InlineData("Red:W Blue:W", 9, 5, GameOutcomeType.Won, "Red")]
    [InlineData("Red:W Blue:H", 9, 12, GameOutcomeType.Won, "Blue")]
    [InlineData("Red:H Blue:H", 12, 12, GameOutcomeType.Draw, "Red Blue")]
    [InlineData("Red:H Blue:H", 10, 12, GameOutcomeType.Won, "Blue")]
    [InlineData("Red:L Green:L Red:W", 9, 5, GameOutcomeType.WonLastSurvivor, "Blue")]
    [InlineData("Red:L Green:L Blue:L", 9, 5, GameOutcomeType.AllPlayersLost, "")]
    [InlineData("Green:L", 9, 5, GameOutcomeType.None, "")]
    public void Conditions_that_are_met_together_decide_the_outcome(string met, int red, int blue, GameOutcomeType outcome, string winners)
    {
        var sc = Some.war("Red", "Blue", "Green");
        (sc.players[0]!.victoryPoints, sc.players[1]!.victoryPoints) = (red, blue);

        sc.updateOutcomeStatus([.. met.Split(' ').Select(condition(sc))]);

        Assert.Equal(outcome, sc.current!.outcomeType);
        Assert.Equal(winners, string.Join(' ', sc.players.winners.Select(player => player.name)));
        if (outcome is GameOutcomeType.Won or GameOutcomeType.Draw)
            Assert.Equal(3, sc.players.winnersCount + sc.players.loosersCount);
    }

    [Fact]
    public void The_defeat_of_a_neutral_side_does_not_prevent_a_victory()
    {
        var sc = Some.war("Red", "Blue", "Marsh");
        sc.nationSides[2]!.neutral = true;

        sc.updateOutcomeStatus([.. new[] { "Marsh:L", "Red:L" }.Select(condition(sc))]);

        Assert.Equal((GameOutcomeType.WonLastSurvivor, "Blue"), (sc.current!.outcomeType, sc.players.winners.Single().name));
    }

    [Fact]
    public void If_the_leading_side_loses_in_the_last_turn_the_next_one_wins()
    {
        var sc = Some.war("Red", "Blue", "Green");
        (sc.players[0]!.victoryPoints, sc.players[1]!.victoryPoints, sc.current!.currentTurn) = (9, 5, sc.current.lastTurn);
        sc.current.addVictoryCondition(
            new Met(VictoryConditionType.TensionIndex)
            {
                outcomeType = PlayerOutcomeType.Loses,
                side = sc.nationSides[0],
                evaluationTime = VictoryConditionEvaluationTime.EndEachTurnVC,
            }
        );
        foreach (var player in sc.players)
            sc.current.addVictoryCondition(new HighestVPVictoryCondition { side = player.nationSide });
        sc.updateVictoryConditions();
        Assert.Equal((GameOutcomeType.Won, "Blue"), (sc.current.outcomeType, sc.players.winners.Single().name));
    }

    static Func<string, VictoryCondition> condition(ScenarioController sc) =>
        text => new Met(text[^1] == 'H' ? VictoryConditionType.HighestVP : VictoryConditionType.GoalVP)
        {
            outcomeType = text[^1] == 'L' ? PlayerOutcomeType.Loses : PlayerOutcomeType.Wins,
            side = sc.nationSides.sideFor(text[..^2]),
        };

    [Fact]
    public void Gold_from_conquests_is_added_up_by_side_before_it_is_paid()
    {
        var sc = Some.war("Red", "Blue");
        sc.players[0]!.treasury = 1;

        Assert.True(sc.players.updateTreasury([change(0, 3), change(1, 2), change(0, -5)]));
        Assert.False(sc.players.updateTreasury([change(0, 3), change(0, -3)]));

        Assert.Equal((0, 2), (sc.players[0]!.treasury, sc.players[1]!.treasury));

        // Each record has an object of its own for its side, like records that are read from a file.
        SideResourcesTension change(int side, int gold) =>
            new(SideResourcesTensionType.Region, new QV_NationSide(sc.nationSides[side]!.id), gold, 0, 0, false, false);
    }
}
