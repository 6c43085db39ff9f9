namespace Orvane.Rules.Tests;

public class BreakthroughTests
{
    [Theory]
    [InlineData(true, "Beyond")]
    [InlineData(false, "Field")]
    public void A_breakthrough_goes_into_enemy_land_and_never_back(bool isOpenBeyond, string aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Field", "Beyond");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, red, blue);
        road[0].strategicImportance = 9;
        var riders = Some.army(sc, road[1], Some.soldiers(2, red[0]));
        var phase = new ZUN_PhaseBreakthrough();
        phase.validRegions.add(road[0]);
        if (isOpenBeyond)
            phase.validRegions.add(road[2]);
        sc.awake().operation.updateUnits();
        Assert.Equal(aim, new PhaseBreakthroughAI(phase).breakthrough(sc, road[1], riders)!.name);
    }
}
