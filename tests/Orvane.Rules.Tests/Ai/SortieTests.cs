namespace Orvane.Rules.Tests;

/// <summary>Red values its home more than anything else, so its army would stay there.</summary>
public class SortieTests
{
    static IEnumerable<QV_StackPath> ordersOf(
        int army,
        int enemies,
        int leaders,
        bool likesMoving = true,
        int room = 99,
        NaturalType between = NaturalType.None
    )
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Field");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        (road[1].terrain!.isDifficult, road[1].terrain!.maxCombatUnits) = (room < 99, room);
        road[0].connectionWith(road[1])!.naturalType = between;
        Some.army(
            sc,
            road[0],
            [
                .. Enumerable.Range(0, leaders).Select(_ => Some.leader(LeaderRankType.Star_2, nation: red[0])),
                .. Some.soldiers(army, red[0]),
            ]
        );
        if (enemies > 0)
            Some.army(sc, road[1], Some.soldiers(enemies, blue[0]));
        var mind = sc.awake();
        var wishes = new AI_Profile();
        wishes.regionInterestPoints[road[0].id] = 9;
        mind.behaviour.applyAIProfileTo(wishes, null);
        if (!likesMoving)
            wishes.aiRole.weightLikeMoving = 0;
        mind.update();
        return sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [];
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(12, false)]
    public void An_army_attacks_a_much_weaker_enemy(int enemies, bool goesOut) =>
        Assert.Equal(goesOut ? ["Field"] : [], ordersOf(9, enemies, leaders: 1).Select(order => order.objective!.name));

    [Theory]
    [InlineData(NaturalType.None, true)]
    [InlineData(NaturalType.BigRiver, false)]
    public void A_river_in_front_of_the_enemy_can_prevent_an_attack(NaturalType between, bool goesOut) =>
        Assert.Equal(goesOut, ordersOf(9, 10, leaders: 1, between: between).Any());

    /// <summary>A part of the army needs less superiority than the whole army would, since the rest stays behind it.</summary>
    [Theory]
    [InlineData(3, 5)]
    [InlineData(5, 5)]
    [InlineData(6, 0)]
    public void An_army_that_is_too_large_for_a_region_sends_only_a_part(int enemies, int leaving) =>
        Assert.Equal(leaving, ordersOf(20, enemies, leaders: 1, room: 5).Sum(order => order.stack!.count));

    /// <summary>The units that have no room there need a leader too.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(99, 2)]
    public void Only_one_leader_goes_with_a_part_of_the_army(int room, int leaders) =>
        Assert.Equal(leaders, ordersOf(20, 3, leaders: 2, room: room).Single().stack!.Count(unit => unit.isLeader));

    [Theory]
    [InlineData(3, 1)]
    [InlineData(2, 0)]
    public void A_single_unit_takes_a_region_that_is_not_defended(int army, int leaving) =>
        Assert.Equal(leaving, ordersOf(army, 0, leaders: 0).Sum(order => order.stack!.count));

    [Fact]
    public void A_role_that_avoids_moving_takes_no_undefended_region() => Assert.Empty(ordersOf(3, 0, leaders: 0, likesMoving: false));
}
