namespace Orvane.Rules.Tests;

/// <summary>An army has an enemy in front of it, and is tempted to go elsewhere.</summary>
public class FrontTests
{
    /// <summary>If the army left, the enemy in the field would take its place. An army that could stop this leaves only for something of
    /// greater value.</summary>
    [Theory]
    [InlineData(6, 6, true, 1, false)]
    [InlineData(6, 6, true, 5, true)]
    [InlineData(6, 6, false, 1, true)]
    [InlineData(9, 3, true, 1, true)]
    [InlineData(6, 20, true, 1, true)]
    public void An_army_does_not_leave_its_place_to_the_enemy(int army, int enemies, bool isThreatened, int pointsOfTown, bool leaves)
    {
        var (sc, road) = betweenTwoEnemies(army, isThreatened ? enemies : 0, pointsOfTown);
        Assert.Equal(leaves, sc.marches((road[2], 9)).Any(order => order.stack!.hasLeader(false)));
    }

    /// <summary>The army leaves its place if the enemy's king is in the town, the war is nearly over,
    /// or the enemy is about to win it.</summary>
    [Theory]
    [InlineData(LeaderRankType.Monarch, 99, 11, true)]
    [InlineData(LeaderRankType.Star_1, 99, 11, false)]
    [InlineData(LeaderRankType.Star_1, 3, 11, true)]
    [InlineData(LeaderRankType.Star_1, 99, 2, true)]
    public void An_army_leaves_its_place_for_a_decisive_goal(LeaderRankType rank, int lastTurn, int pointsMissing, bool goes)
    {
        var (sc, road) = betweenTwoEnemies(6, 6, pointsOfTown: 1);
        sc.current!.lastTurn = lastTurn;
        (sc.nationSides[1]!.winningScore, sc.players[1]!.victoryPoints) = (20, 20 - pointsMissing);
        sc.current.addDefaultVictoryConditions(sc);
        Some.army(sc, road[2], Some.leader(rank, nation: road[2].nationSide![0]));
        Assert.Equal(goes, sc.marches((road[2], 9)).Any(order => order.stack!.hasLeader(false)));
    }

    /// <summary>The army has waited for an enemy who did not come. If the war was saved in between, the result must be the same.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_army_waits_for_the_same_enemy_only_once(bool isSaved)
    {
        var (sc, road) = betweenTwoEnemies(army: 6, enemies: 6, pointsOfTown: 1);
        Assert.DoesNotContain(sc.marches((road[2], 9)), order => order.stack!.hasLeader(false));
        var mind = sc.players[0]!.aiMind!;
        if (isSaved)
        {
            var memory = mind.memory();
            mind.tactic.recall([]);
            mind.recall(memory);
        }
        sc.moveOrders.forget();
        sc.current!.currentTurn++;
        mind.update();
        Assert.Contains(sc.moveOrders.orders(GamePhaseType.LandMovement)!, order =>
            order.objective == road[2] && order.stack!.hasLeader(false)
        );
    }

    [Fact]
    public void An_army_that_waits_for_an_enemy_still_waits_after_loading()
    {
        var (sc, road) = betweenTwoEnemies(army: 6, enemies: 6, pointsOfTown: 1);
        sc.marches((road[2], 9));
        var mind = sc.players[0]!.aiMind!;
        mind.recall(mind.memory());
        sc.moveOrders.forget();
        mind.update();
        Assert.DoesNotContain(sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [], order => order.stack!.hasLeader(false));
    }

    /// <summary>Another army attacks the enemy in front. If that attack may fail, the enemy could then march in.</summary>
    [Theory]
    [InlineData(10, false)]
    [InlineData(16, true)]
    public void An_army_does_not_rely_on_an_attack_that_may_fail(int attackers, bool leaves)
    {
        var (sc, road) = betweenTwoEnemies(army: 6, enemies: 6, pointsOfTown: 1);
        var red = sc.nationSides[0]!;
        var flank = Some.region(sc, "Flank", red);
        Some.connection(sc, flank, road[0]);
        Some.army(sc, flank, [Some.leader(LeaderRankType.Star_3, nation: red[0]), .. Some.soldiers(attackers, red[0])]);
        var marches = sc.marches((road[0], 9), (road[2], 9));
        Assert.Contains(marches, order => order.start == flank && order.objective == road[0]);
        Assert.Equal(leaves, marches.Any(order => order.start == road[1] && order.objective == road[2] && order.stack!.hasLeader(false)));
    }

    /// <summary>With a second leader, a part of the army could attack.</summary>
    [Theory]
    [InlineData(14, true)]
    [InlineData(6, false)]
    public void A_large_army_near_the_enemy_gets_a_second_leader(int army, bool comes)
    {
        var (sc, road) = betweenTwoEnemies(army, enemies: 20, pointsOfTown: 1);
        var red = sc.nationSides[0]!;
        road[2].nationSide = red;
        var (first, second) = (Some.leader(LeaderRankType.Star_2, nation: red[0]), Some.leader(nation: red[0]));
        Some.army(sc, road[2], [first, second, .. Some.soldiers(4, red[0])]);
        Assert.Equal(
            comes,
            sc.marches((road[1], 9), (road[2], 9)).Any(order => order.objective == road[1] && order.stack!.contains(second))
        );
    }

    static (ScenarioController sc, QV_Region[] road) betweenTwoEnemies(int army, int enemies, int pointsOfTown)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Field", "Camp", "Town");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, blue);
        road[1].lossResourcesTension = [worth(red, -3)];
        road[2].conquestResourcesTension = [worth(red, pointsOfTown)];
        sc.current!.lastTurn = 99;
        if (enemies > 0)
            Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: blue[0]), .. Some.soldiers(enemies, blue[0])]);
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(army, red[0])]);
        return (sc, road);
    }

    static SideResourcesTension worth(QV_NationSide side, int points) =>
        new(SideResourcesTensionType.Region, side, goldChange: 0, vpChange: points, tiChange: 0);

    /// <summary>Units on the peak find no supplies there. Only a road could bring them some.</summary>
    [Theory]
    [InlineData(LocomotionType.None, 0)]
    [InlineData(LocomotionType.Road, 4)]
    public void Armies_avoid_regions_where_they_would_have_no_supply(LocomotionType way, int marching)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (home, peak) = (Some.region(sc, "Home", red), Some.region(sc, "Peak", blue));
        Some.connection(sc, home, peak, way);
        peak.terrain!.allowSupply = false;
        home.setSupplied(true);
        Some.army(sc, peak, Some.soldiers(1, blue[0]));
        Some.army(sc, home, [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(4, red[0])]);
        Assert.Equal(marching, sc.marches((peak, 9)).Where(order => order.objective == peak).Sum(order => order.stack!.count));
    }
}
