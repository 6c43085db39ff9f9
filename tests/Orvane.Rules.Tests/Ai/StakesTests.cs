namespace Orvane.Rules.Tests;

/// <summary>Tests that an army gives up its own aims for what decides the whole war.</summary>
public class StakesTests
{
    /// <summary>Red would like to go to the hill, which belongs to Blue or to a side without a player.</summary>
    [Theory]
    [InlineData(false, 0, true)]
    [InlineData(true, 0, false)]
    [InlineData(true, 1, true)]
    [InlineData(true, 3, false)]
    public void A_side_avoids_attacks_whose_tension_would_lose_it_the_war(bool isFeared, int tensionOfBluesHill, bool goes)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var free = new QV_NationSide { name = "Free Lands" };
        sc.nationSides.addNationSide(free);
        var road = Some.road(sc, "Home", "Hill");
        (road[0].nationSide, road[1].nationSide) = (red, tensionOfBluesHill > 0 ? blue : free);
        road[1].conquestResourcesTension =
        [
            new(SideResourcesTensionType.Region, red, goldChange: 0, vpChange: 0, tiChange: Math.Max(1, tensionOfBluesHill)),
        ];
        sc.current!.usesTensionIndex = true;
        sc.current.tensionIndex = 3;
        if (isFeared)
            sc.current.addVictoryCondition(alarm(red));
        Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(6, red[0])]);
        Assert.Equal(goes, sc.marches((road[1], 9)).Any());
    }

    /// <summary>Red and Green are computer players, and Red would like to go to Blue's hill.</summary>
    [Theory]
    [InlineData(1, PlayerType.Human, 0, "", true)]
    [InlineData(2, PlayerType.Human, 0, "", false)]
    [InlineData(3, PlayerType.Human, 0, "", true)]
    [InlineData(2, PlayerType.Human, 20, "", true)]
    [InlineData(2, PlayerType.Computer, 0, "", true)]
    [InlineData(2, PlayerType.Human, 0, "lies before the capital", true)]
    [InlineData(2, PlayerType.Human, 0, "has a fortress that holds out", true)]
    [InlineData(2, PlayerType.Human, 0, "brings the last points", true)]
    public void Computers_take_turns_attacking_a_human_player_who_is_behind(
        int turn,
        PlayerType blues,
        int bluesPoints,
        string theHill,
        bool goes
    )
    {
        var sc = Some.computerWar();
        var (red, blue, green) = (sc.nationSides[0]!, sc.nationSides[1]!, new QV_NationSide { name = "Green" });
        sc.nationSides.addNationSide(green);
        sc.players.addPlayer(new QV_Player { nationSide = green });
        sc.current!.currentTurn = turn;
        sc.players[1]!.playerType = blues;
        sc.players[0]!.addVictoryPoints(10);
        sc.players[1]!.addVictoryPoints(bluesPoints);
        sc.players[2]!.addVictoryPoints(10);
        var road = Some.road(sc, "Home", "Hill");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        if (theHill == "lies before the capital")
            red.mainNation!.capital = road[0];
        if (theHill == "has a fortress that holds out")
            Some.structure(sc, road[1], fort: true).nation = red[0];
        if (theHill == "brings the last points")
        {
            (red.winningScore, blue.winningScore, green.winningScore) = (13, 90, 90);
            road[1].conquestResourcesTension = [new(SideResourcesTensionType.Region, red, goldChange: 0, vpChange: 3, tiChange: 0)];
            sc.current.addDefaultVictoryConditions(sc);
        }
        Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(6, red[0])]);
        Assert.Equal(goes, sc.marches((road[1], 9)).Any());
    }

    static TensionIndexVictoryCondition alarm(QV_NationSide side)
    {
        var condition = new TensionIndexVictoryCondition
        {
            side = side,
            outcomeType = PlayerOutcomeType.Loses,
            tiComparison = ValueComparison.GreaterThanOrEqual,
            tiThreshold = 6,
        };
        condition.setEnabled(true);
        return condition;
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void A_computer_plays_no_card_that_loses_it_the_war(int tension, bool plays)
    {
        var (sc, _) = Some.cardGame();
        var player = sc.players.current = sc.players[1]!;
        (sc.current!.usesTensionIndex, sc.current.tensionIndex) = (true, tension);
        sc.current.addVictoryCondition(alarm(player.nationSide!));
        Some.card(
            sc,
            player,
            new TensionIndexChangeEffect
            {
                valueChange = new() { type = CardEffectValueChangeType.Add, value = 2 },
            }
        ).aiPriority = 100;
        sc.phases.setPhase(GamePhaseType.Income);
        sc.cards.updatePlayableCards(player, sc, null, GamePhaseType.Income);
        var ai = new CardsAI(player, sc);
        ai.initSession(sc.phases.current, null);
        Assert.Equal(plays, ai.selectCardToPlay() != null);
    }

    /// <summary>The leader would like to go to the hill. Behind it is an enemy.</summary>
    [Theory]
    [InlineData(LeaderRankType.Star_3, true)]
    [InlineData(LeaderRankType.Monarch, false)]
    public void A_king_avoids_regions_that_his_army_could_not_hold(LeaderRankType rank, bool goes)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Hill", "Camp");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, red, blue);
        Some.army(sc, road[0], [Some.leader(rank, nation: red[0]), .. Some.soldiers(5, red[0])]);
        Some.army(sc, road[2], Some.soldiers(18, blue[0]));
        Assert.Equal(goes, sc.marches((road[1], 9)).Any());
    }

    /// <summary>Red would lose the war if both leaders died.</summary>
    [Theory]
    [InlineData(6, false)]
    [InlineData(0, true)]
    public void Two_leaders_who_must_not_both_die_separate_if_enough_units_stay(int staying, bool together)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Camp", "Field");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        var (king, marshal) = (Some.leader(LeaderRankType.Monarch, nation: red[0]), Some.leader(LeaderRankType.Star_3, nation: red[0]));
        var bothFallen = new EliminatedUnitsVictoryCondition
        {
            side = red,
            outcomeType = PlayerOutcomeType.Loses,
            eliminationType = VictoryConditionEliminationType.UnitsElimination,
            eliminatedUnits = [king, marshal],
            numEliminatedUnits = ConditionOptionsOperator.AllOptions,
        };
        bothFallen.setEnabled(true);
        sc.current!.addVictoryCondition(bothFallen);
        QV_Unit[] army = [king, marshal, .. Some.soldiers(6, red[0])];
        Some.army(sc, road[0], [.. army, .. Some.soldiers(staying, red[0])]);
        Some.army(sc, road[1], Some.soldiers(2, blue[0]));
        var mind = sc.awake();
        var attack = new QV_StackPath(road[0], road[1], new QV_UnitStack(army));
        attack.updateSelectionStatesAndCost();
        sc.moveOrders.addOrder(attack, GamePhaseType.LandMovement);
        mind.tactic.keepApart();

        Assert.True(attack.stack!.contains(king));
        Assert.Equal(together, attack.stack.contains(marshal));
    }

    /// <summary>Red needs three more points to win. The army would rather go home, but has to hold its camp against the town.</summary>
    [Theory]
    [InlineData(4, 13, true, "Town")]
    [InlineData(4, 13, false, null)]
    [InlineData(2, 13, true, null)]
    [InlineData(4, 16, true, null)]
    public void An_army_attacks_for_the_last_points_needed_to_win(int pointsOfTown, int enemies, bool mayMove, string? aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Camp", "Town");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, red, blue);
        road[2].conquestResourcesTension = [new(SideResourcesTensionType.Region, red, goldChange: 0, vpChange: pointsOfTown, tiChange: 0)];
        (red.winningScore, sc.players[0]!.victoryPoints) = (20, 17);
        sc.current!.addDefaultVictoryConditions(sc);
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(10, red[0])]);
        Some.army(sc, road[2], Some.soldiers(enemies, blue[0]));
        if (!mayMove)
            sc.players[0]!.aiMind!.behaviour.aiRoles[AI_Behaviour.defaultRole].weightLikeMoving = 0;
        Assert.Equal(aim, sc.marches((road[0], 9)).SingleOrDefault()?.objective!.name);
    }

    /// <summary>The army would rather go home. Blue holds the town next to it, and wins the war with fifty points.</summary>
    [Theory]
    [InlineData(12, DifficultyLevelType.Expert, "Town")]
    [InlineData(13, DifficultyLevelType.Expert, null)]
    [InlineData(12, DifficultyLevelType.Basic, null)]
    public void Only_the_best_computer_players_attack_a_side_that_is_close_to_winning(
        int pointsMissing,
        DifficultyLevelType level,
        string? aim
    )
    {
        var sc = Some.computerWar(level);
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Camp", "Town");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, red, blue);
        (blue.winningScore, sc.players[1]!.victoryPoints) = (50, 50 - pointsMissing);
        sc.current!.addDefaultVictoryConditions(sc);
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(10, red[0])]);
        Some.army(sc, road[2], Some.soldiers(13, blue[0]));
        Assert.Equal(aim, sc.marches((road[0], 9)).SingleOrDefault()?.objective!.name);
    }

    /// <summary>The units would rather go home. Next to them is land of Blue that nobody defends.</summary>
    [Theory]
    [InlineData(8, "Field")]
    [InlineData(30, "Home")]
    public void Units_take_undefended_land_from_a_side_that_is_about_to_win(int pointsMissing, string aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Home", "Camp", "Field");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide, road[3].nationSide) = (blue, red, red, blue);
        (blue.winningScore, sc.players[1]!.victoryPoints) = (50, 50 - pointsMissing);
        sc.current!.addDefaultVictoryConditions(sc);
        Some.army(sc, road[0], Some.soldiers(6, blue[0]));
        Some.army(sc, road[2], Some.soldiers(2, red[0]));
        Assert.Contains(sc.marches((road[1], 9)), order => order.objective!.name == aim);
    }
}
