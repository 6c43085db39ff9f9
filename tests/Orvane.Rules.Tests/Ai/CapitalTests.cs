namespace Orvane.Rules.Tests;

/// <summary>Red has two units in its capital, and behind it an army that would rather take the hill.</summary>
public class CapitalTests
{
    [Theory]
    [InlineData(4, 0, false, "Hill")]
    [InlineData(4, 6, false, "Capital")]
    [InlineData(14, 6, false, "Border")]
    [InlineData(14, 6, true, "Capital")]
    public void An_army_returns_when_the_capital_is_in_danger_or_lost(int army, int enemies, bool isLost, string aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Capital", "Camp", "Hill");
        foreach (var region in road)
            region.nationSide = region == road[0] || region == road[3] ? blue : red;
        road[1].setNation(red[0]);
        red[0]!.capital = road[1];
        if (isLost)
            road[1].nationSide = blue;
        else
            Some.army(sc, road[1], Some.soldiers(2, red[0]));
        if (enemies > 0)
            Some.army(sc, isLost ? road[1] : road[0], Some.soldiers(enemies, blue[0]));
        var general = Some.leader(LeaderRankType.Star_2, nation: red[0]);
        Some.army(sc, road[2], [general, .. Some.soldiers(army, red[0])]);
        Assert.Equal(aim, sc.marches((road[3], 9)).Single(order => order.stack!.contains(general)).objective!.name);
    }

    /// <summary>With the four units that a colonel usually leads, he would be too weak.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_colonel_takes_back_the_capital_with_all_units_next_to_it(bool areSupplied)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Capital", "Camp");
        (road[0].nationSide, road[1].nationSide) = (blue, red);
        road[0].setNation(red[0]);
        red[0]!.capital = road[0];
        Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_1, nation: blue[0]), .. Some.soldiers(5, blue[0])]);
        var army = Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_1, nation: red[0]), .. Some.soldiers(12, red[0])]);
        foreach (var unit in army.Where(_ => !areSupplied))
        {
            unit.isSupplyDependant = true;
            unit.addModificator(Some.modificator(ModificatorEffectType.SupplyPenalty));
        }
        var order = Assert.Single(sc.marches());
        Assert.Equal((road[0], 13), (order.objective, order.stack!.count));
    }

    /// <summary>On one side of the capital is an enemy that its army can only just hold off, on the other side a weak one.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(9, false)]
    public void The_army_of_a_capital_sends_a_part_against_a_weak_neighbour(int enemies, bool goesOut)
    {
        var (sc, road) = threatenedCapital(enemies);
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: road[1].nation), .. Some.soldiers(16, road[1].nation)]);
        var orders = sc.marches((road[1], 9));
        Assert.Equal(goesOut ? ["Field"] : [], orders.Select(order => order.objective!.name));
        Assert.All(orders, party => Assert.InRange(party.stack!.count, 4, 8));
    }

    /// <summary>The enemies have no leader. The army has only one, so units that stayed behind would have none.</summary>
    [Theory]
    [InlineData(16, true)]
    [InlineData(40, false)]
    public void An_army_in_the_capital_attacks_an_enemy_half_as_strong(int enemies, bool goesOut)
    {
        var (sc, road) = threatenedCapital(enemies, atBorder: 0);
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_3, nation: road[1].nation), .. Some.soldiers(19, road[1].nation)]);
        Assert.Equal(goesOut, sc.marches((road[1], 9)).Any(order => order.objective == road[2] && order.stack!.count > 8));
    }

    /// <summary>The army is stronger than every enemy around, but without it the capital could be lost.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(14, false)]
    public void An_army_leaves_the_capital_only_when_it_is_safe_without_it(int atBorder, bool goesOut)
    {
        var (sc, road) = threatenedCapital(5, atBorder);
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_3, nation: road[1].nation), .. Some.soldiers(16, road[1].nation)]);
        Assert.Equal(goesOut, sc.marches((road[2], 9)).Any(order => order.stack!.count > 8));
    }

    /// <summary>A leader can be spared if there is another one with him, or if he has no more than two units himself.</summary>
    [Theory]
    [InlineData(2, 4)]
    [InlineData(1, 2)]
    public void Units_without_a_leader_get_one_that_others_can_spare(int leaders, int men)
    {
        var (sc, road) = threatenedCapital(0);
        var red = road[1].nation;
        road[2].nationSide = road[1].nationSide;
        var second = Some.leader(LeaderRankType.Star_1, nation: red);
        Some.army(sc, road[1], Some.soldiers(16, red));
        Some.army(sc, road[2], [second, .. Some.soldiers(men, red)]);
        if (leaders > 1)
            Some.army(sc, road[2], Some.leader(LeaderRankType.Star_2, nation: red));
        Assert.Equal(road[1], sc.marches((road[2], 9)).Single(order => order.stack!.contains(second)).objective);
    }

    /// <summary>A colonel at the front would like to join the king, who is in the capital or in the camp.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void A_leader_at_the_front_does_not_join_one_in_the_capital(int placeOfKing, bool joins)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Front", "Capital", "Camp");
        foreach (var region in road)
            region.nationSide = red;
        road[1].setNation(red[0]);
        red[0]!.capital = road[1];
        var (king, colonel) = (Some.leader(LeaderRankType.Monarch, nation: red[0]), Some.leader(LeaderRankType.Star_1, nation: red[0]));
        Some.army(sc, road[placeOfKing], [king, .. Some.soldiers(4, red[0])]);
        Some.army(sc, road[0], [colonel, .. Some.soldiers(4, red[0])]);
        var operation = sc.awake().operation;
        operation.updateOperationalLeaders();
        Assert.Equal(joins, operation.mergeStack(king, colonel, out _));
    }

    static (ScenarioController sc, QV_Region[] road) threatenedCapital(int enemiesInField, int atBorder = 14)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Capital", "Field");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, blue);
        road[1].setNation(red[0]);
        red[0]!.capital = road[1];
        Some.army(sc, road[0], Some.soldiers(atBorder, blue[0]));
        Some.army(sc, road[2], Some.soldiers(enemiesInField, blue[0]));
        return (sc, road);
    }
}
