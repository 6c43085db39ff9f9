namespace Orvane.Rules.Tests;

/// <summary>Tests which enemies are a danger to a place, and which units are left to face them.</summary>
public class DangerTests
{
    readonly ScenarioController sc = Some.computerWar();

    QV_NationSide red => sc.nationSides[0]!;
    QV_NationSide blue => sc.nationSides[1]!;

    QV_Region[] road(params (string name, QV_NationSide owner)[] places)
    {
        var regions = Some.road(sc, [.. places.Select(place => place.name)]);
        foreach (var (region, place) in regions.Zip(places))
            region.nationSide = place.owner;
        return regions;
    }

    QV_UnitStack army(QV_Region place, QV_NationSide side, int men, LeaderRankType rank = LeaderRankType.Star_2) =>
        Some.army(sc, place, [Some.leader(rank, nation: side[0]), .. Some.soldiers(men, side[0])]);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Borders_to_sides_without_a_player_are_not_guarded(bool isPlayed)
    {
        var free = new QV_NationSide { name = "Free Lands" };
        free.addNation(new QV_Nation { name = "Monks" });
        sc.nationSides.addNationSide(free);
        var land = road(("Home", red), ("Wood", red), ("Abbey", isPlayed ? blue : free));
        army(land[2], land[2].nationSide!, 9);
        army(land[0], red, 6);
        Assert.Equal(isPlayed, sc.marches((land[1], 9)).Any(order => order.objective == land[1]));
    }

    [Theory]
    [InlineData(LeaderRankType.Star_1, true)]
    [InlineData(LeaderRankType.Monarch, false)]
    public void A_leader_joins_units_without_one_but_a_king_avoids_danger(LeaderRankType rank, bool goes)
    {
        var land = road(("Palace", red), ("Front", red), ("Camp", blue));
        red[0]!.capital = land[0];
        var leader = army(land[0], red, 0, rank)[0];
        Some.army(sc, land[1], Some.soldiers(4, red[0]));
        army(land[2], blue, 25, LeaderRankType.Star_3);
        Assert.Equal(goes, sc.marches((land[0], 9)).Any(order => order.stack!.contains(leader)));
    }

    /// <summary>Each regiment by itself would like to join the colonel in the rear.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    public void The_last_unit_of_a_region_stays_when_the_others_leave(int regiments, int leaving)
    {
        var land = road(("Border", blue), ("Town", red), ("Camp", red));
        army(land[0], blue, 9);
        var men = Some.army(sc, land[1], Some.soldiers(regiments, red[0]));
        var colonel = army(land[2], red, 1)[0];
        var operation = sc.awake().operation;
        operation.updateOperationalLeaders();
        foreach (var man in men)
        {
            operation.getAIUnit(man).followers.clear();
            operation.getAIUnit(man).leaderTargetForMerging = colonel;
        }
        operation.operationalLeaders.clear();
        operation.operationalLeaders.addUnit(men);
        operation.updateMergeRequests();
        operation.sendToLeaders();
        Assert.Equal(leaving, sc.moveOrders.orders(GamePhaseType.LandMovement)!.Sum(order => order.stack!.count));
    }

    [Fact]
    public void An_army_threatens_a_forest_only_with_units_that_fit_into_it()
    {
        var land = road(("Forest", red), ("Camp", blue), ("Plain", red));
        (land[0].terrain!.isDifficult, land[0].terrain!.maxCombatUnits) = (true, 10);
        army(land[1], blue, 30, LeaderRankType.Star_3);
        var strategy = sc.awake().strategy;
        Assert.Equal(strategy.strongestNextTo(land[2]) / 3, strategy.strongestNextTo(land[0]), tolerance: 1);
    }

    /// <summary>The fortress in the leader's region has a garrison of two units.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void A_leader_with_only_one_unit_leaves_when_an_army_is_near(int men, bool leaves)
    {
        var land = road(("Rear", red), ("Fort", red), ("Camp", blue));
        var fortress = Some.structure(sc, land[1], fort: true);
        fortress.nation = red[0];
        sc.place(new QV_UnitStack(Some.soldiers(2, red[0])), fortress);
        var leader = army(land[1], red, men)[0];
        Some.army(sc, land[0], Some.soldiers(2, red[0]));
        army(land[2], blue, 12);
        var mind = sc.awake();
        mind.operation.updateOperationalLeaders();
        mind.operation.sendLeaders();
        Assert.Equal(leaves, (sc.moveOrders.orders(GamePhaseType.LandMovement) ?? []).Exists(order => order.stack!.contains(leader)));
    }

    [Fact]
    public void A_transfer_card_moves_a_reserve_to_the_region_in_danger()
    {
        var land = road(("Rear", red), ("Wood", red), ("Front", red), ("Camp", blue));
        var (reserve, _) = (army(land[0], red, 3), army(land[2], red, 6));
        army(land[3], blue, 9);
        var tactic = sc.awake().tactic;
        var armies = land.SelectMany(place => place.anchorUnitsAllied(red)).Select(slot => slot.stacks).Reverse().ToList();
        Assert.True(((QV_UnitStackList)tactic.bestForTransfer(armies)!).contains(reserve, false));
        Assert.Equal(land[2], tactic.bestForTransfer(land[..3]));
    }
}
