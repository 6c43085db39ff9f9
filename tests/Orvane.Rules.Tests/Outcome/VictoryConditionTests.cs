namespace Orvane.Rules.Tests.Outcome;

public class VictoryConditionTests
{
    [Theory]
    [InlineData(29, false)]
    [InlineData(30, true)]
    public void The_goal_is_reached_with_the_winning_score(int points, bool met)
    {
        var sc = Some.war("A", "B");
        var side = sc.players[0]!.nationSide!;
        (side.winningScore, side.victoryPoints) = (30, points);

        Assert.Equal(met, new GoalVPVictoryCondition { side = side }.evaluate(sc));
    }

    [Theory]
    [InlineData(5, 6, GameOutcomeType.None)]
    [InlineData(6, 6, GameOutcomeType.Won)]
    [InlineData(9, 9, GameOutcomeType.Won)]
    [InlineData(21, null, GameOutcomeType.None)]
    public void Points_win_the_war_only_in_the_turns_of_their_goal(int turn, int? next, GameOutcomeType outcome)
    {
        var sc = Some.war("A", "B", "C");
        var side = sc.players[0]!.nationSide!;
        (side.winningScore, side.victoryPoints) = (30, 30);
        (sc.current!.currentTurn, sc.current.lastTurn) = (turn, 24);
        sc.current.addVictoryCondition(
            new GoalVPVictoryCondition
            {
                side = side,
                evaluationTime = VictoryConditionEvaluationTime.EndSpecifiedTurnsVC,
                evaluationFirstTurn = 6,
                evaluationLastTurn = 20,
            }
        );

        Assert.Equal(next, sc.current.nextTurnToWinByPoints(side));
        sc.updateVictoryConditions();
        Assert.Equal(outcome, sc.current.outcomeType);
    }

    [Fact]
    public void Defeated_and_neutral_sides_cannot_have_the_highest_score()
    {
        var sc = Some.war("A", "B", "C", "Beaten", "Neutral");
        foreach (var (player, points) in sc.players.Zip([12, 12, 9, 15, 20]))
            player.victoryPoints = points;
        sc.players[3]!.setLost();
        sc.players[4]!.nationSide!.neutral = true;

        Assert.Equal(
            [true, true, false, false, false],
            sc.players.Take(5).Select(player => new HighestVPVictoryCondition { side = player.nationSide }.evaluate(sc))
        );
    }

    [Fact]
    public void A_condition_that_was_met_stays_met_unless_a_card_disables_it()
    {
        var sc = Some.war("A");
        var side = sc.players[0]!.nationSide!;
        side.winningScore = 0;
        var goal = new GoalVPVictoryCondition { side = side };
        sc.current!.currentTurn = 4;
        Assert.True(goal.evaluate(sc));

        side.winningScore = 99;
        goal.addModificator(Some.modificator(ModificatorEffectType.DisableVictoryCondition));
        Assert.False(goal.evaluate(sc));
        goal.addModificator(Some.modificator(ModificatorEffectType.EnableVictoryCondition));

        Assert.True(goal.evaluate(sc));
        Assert.Equal(4, goal.turnMet);
    }

    [Fact]
    public void Victory_goals_on_the_map_take_precedence_over_points()
    {
        List<VictoryCondition> all =
        [
            new HighestVPVictoryCondition(),
            new OccupiedZoneVictoryCondition(),
            new GoalVPVictoryCondition(),
            new TensionIndexVictoryCondition(),
        ];

        var first = VictoryCondition.getPrioritaryVC(all);
        Assert.Equal([all[1], all[3]], first);
        Assert.Equal([all[0], all[2]], VictoryCondition.getPrioritaryVC([.. all.Except(first)]));
    }

    [Fact]
    public void Held_regions_count_only_with_the_required_units()
    {
        var sc = Some.war("A", "B");
        var (a, b) = (sc.players[0]!.nationSide!, sc.players[1]!.nationSide!);
        var regions = new[] { a, a, a, b }.Select((side, i) => Some.region(sc, $"Region {i}", side)).ToList();
        var guard = Some.unit(nation: a.mainNation);
        sc.units.add(guard);
        regions[0].addStack(Some.stack(guard), a);

        Assert.True(held(2, 3, guard));
        Assert.False(held(1, 2, guard));
        Assert.False(held(2, 3, Some.unit("elsewhere", a.mainNation)));

        bool held(int min, int max, QV_Unit needed)
        {
            if (sc.units[needed.id] == null)
                sc.units.add(needed);
            var condition = new OccupiedZoneVictoryCondition();
            condition.fromDictionary(
                new()
                {
                    ["id"] = Guid.NewGuid().ToString(),
                    ["occupyingSideId"] = a.id.ToString(),
                    ["occupiedLocationType"] = "Regions",
                    ["numberOccupiedPlaces"] = "InRange",
                    ["minOccupiedPlaces"] = min,
                    ["maxOccupiedPlaces"] = max,
                    ["occupiedZone"] = new Dictionary<string, object?>
                    {
                        ["zoneType"] = "Regions",
                        ["regions"] = regions.ConvertAll(region => (object?)region.id.ToString()),
                    },
                    ["occupyWithSpecifiedUnits"] = true,
                    ["occupyingUnits"] = new List<object?> { needed.id.ToString() },
                    ["numberOccupyingUnits"] = "AllOptions",
                }
            );
            condition.updateIdModels(sc);
            return condition.evaluate(sc);
        }
    }

    [Theory]
    [InlineData("Regions", true)]
    [InlineData("Regions", false)]
    [InlineData("Structures", true)]
    [InlineData("Structures", false)]
    public void The_supply_of_a_held_place_is_checked_for_its_own_side(string kind, bool reached)
    {
        var sc = Some.war("A", "B");
        var a = sc.nationSides[0]!;
        QV_Region source = Some.region(sc, "Source", a),
            goal = Some.region(sc, "Goal", a);
        source.isSupplySource = true;
        source.supplySource!.addAllowedSide(a);
        Some.structure(sc, goal);
        if (reached)
            Some.connection(sc, source, goal);
        sc.players.current = sc.players[1];
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);

        var condition = new OccupiedZoneVictoryCondition();
        condition.fromDictionary(
            new()
            {
                ["id"] = Guid.NewGuid().ToString(),
                ["occupyingSideId"] = a.id.ToString(),
                ["occupiedLocationType"] = kind,
                ["occupiedZone"] = new Dictionary<string, object?>
                {
                    ["zoneType"] = "Regions",
                    ["regions"] = new List<object?> { goal.id.ToString() },
                },
                ["occupiedStructures"] = new List<object?> { goal.structure!.id.ToString() },
                ["ifUnitsSupplied"] = true,
            }
        );
        condition.updateIdModels(sc);

        Assert.Equal(reached, condition.evaluate(sc));
        Assert.False(goal.isSupplied()); // the goal is not supplied for the side whose turn it is
    }

    [Fact]
    public void A_nation_is_eliminated_when_its_last_unit_has_left_the_map()
    {
        var sc = Some.war("A", "B", "C");
        var last = Some.unit(nation: sc.nationSides[1]!.mainNation);
        sc.units.add(last);
        var condition = new EliminatedUnitsVictoryCondition
        {
            eliminationType = VictoryConditionEliminationType.NationsElimination,
            eliminatedNations = [sc.nationSides[1]!.mainNation!, sc.nationSides[2]!.mainNation!],
        };

        Assert.False(condition.evaluate(sc));
        last.poolStatus = UnitStatusType.In_Force_Pool;
        Assert.True(condition.evaluate(sc));
    }

    [Fact]
    public void A_save_restores_the_state_of_a_victory_condition_but_not_its_rules()
    {
        var condition = new TensionIndexVictoryCondition();
        condition.fromDictionary(
            new()
            {
                ["id"] = Guid.NewGuid().ToString(),
                ["tiComparison"] = "LessThanOrEqual",
                ["tiThreshold"] = 3,
            }
        );
        condition.fromDictionary(
            new()
            {
                ["id"] = condition.id.ToString(),
                ["tiThreshold"] = 8,
                ["turnMet"] = 2,
                ["enabled"] = false,
            }
        );

        Assert.Equal((3, 2, false), (condition.tiThreshold, condition.turnMet, condition.enabled));
    }
}
