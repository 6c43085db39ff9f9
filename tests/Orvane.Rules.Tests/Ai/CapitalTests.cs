namespace Orvane.Rules.Tests;

/// <summary>Red has two men in its capital, and an army behind it that would rather go to the hill.</summary>
public class CapitalTests
{
    [Theory]
    [InlineData(4, 0, false, "Hill")]
    [InlineData(4, 6, false, "Capital")]
    [InlineData(14, 6, false, "Border")]
    [InlineData(14, 6, true, "Capital")]
    public void An_army_comes_when_the_capital_is_in_danger_or_lost(int army, int enemies, bool isLost, string aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Capital", "Camp", "Hill");
        foreach (var region in road)
            region.nationSide = region == road[0] ? blue : red;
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
}
