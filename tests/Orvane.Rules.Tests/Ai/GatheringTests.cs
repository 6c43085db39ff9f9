namespace Orvane.Rules.Tests;

/// <summary>Tests what several leaders or armies can only do together.</summary>
public class GatheringTests
{
    /// <summary>A colonel leads four units, and nobody attacks a stronger enemy.</summary>
    [Theory]
    [InlineData(1, 3, false)]
    [InlineData(3, 3, true)]
    [InlineData(3, 9, false)]
    public void Colonels_in_the_same_region_lead_their_units_together(int colonels, int enemies, bool attack)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Camp", "Field");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        Some.army(sc, road[0], [.. Enumerable.Range(0, colonels).Select(_ => Some.leader(nation: red[0])), .. Some.soldiers(14, red[0])]);
        Some.army(sc, road[1], [Some.leader(nation: blue[0]), .. Some.soldiers(enemies, blue[0])]);
        Assert.Equal(attack, sc.marches((road[0], 9)).Any(order => order.objective == road[1]));
    }

    /// <summary>The enemy is between the two armies.</summary>
    [Theory]
    [InlineData(5, 6, true)]
    [InlineData(5, 30, false)]
    public void Armies_around_a_stronger_enemy_gather(int army, int enemies, bool gather)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "West", "Field", "East");
        Some.connection(sc, road[0], road[2]);
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, blue, red);
        foreach (var camp in new[] { road[0], road[2] })
            Some.army(sc, camp, [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(army, red[0])]);
        Some.army(sc, road[1], [Some.leader(nation: blue[0]), .. Some.soldiers(enemies, blue[0])]);
        Assert.Equal(gather, sc.marches((road[0], 9), (road[2], 9)).Any(order => order.objective != road[1]));
    }

    /// <summary>No unit guards a place that the enemy cannot reach, or that has no value.</summary>
    [Theory]
    [InlineData(3, true, true)]
    [InlineData(3, false, false)]
    [InlineData(0, true, false)]
    public void One_unit_guards_valuable_land_near_an_enemy(int points, bool isEnemyNear, bool guards)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Camp", "Town", "Wood", "Hill", "Far");
        foreach (var region in road)
            region.nationSide = red;
        road[4].nationSide = blue;
        road[1].lossResourcesTension = [new(SideResourcesTensionType.Region, red, goldChange: 0, vpChange: -points, tiChange: 0)];
        Some.army(sc, road[0], Some.soldiers(4, red[0]));
        Some.army(sc, road[isEnemyNear ? 2 : 4], Some.soldiers(4, blue[0]));
        if (isEnemyNear)
            road[2].nationSide = blue;
        Assert.Equal(guards ? 1 : 0, sc.marches((road[0], 9)).Where(order => order.objective == road[1]).Sum(order => order.stack!.count));
    }
}
