namespace Orvane.Rules.Tests.MapModel;

public class FogOfWarTests
{
    // A row of regions, each connected to the next. The first belongs to Red, and a stack of Red is in the third.
    readonly ScenarioController sc = Some.war("Red", "Blue");
    readonly QV_Region[] row;
    readonly QV_NationSide red;
    readonly QV_UnitStack scouts;

    public FogOfWarTests()
    {
        red = sc.nationSides[0]!;
        row = [.. Enumerable.Range(0, 7).Select(i => Some.region(sc, $"{i}", i == 0 ? red : null))];
        for (int i = 1; i < row.Length; i++)
            Some.connection(sc, row[i - 1], row[i]);
        (red.fowType, red.fowViewRange) = (FOWType.StacksStructures, 1);
        scouts = new(Some.unit(nation: red[0]));
        row[2].placeStack(scouts);
    }

    string seen(QV_UnitStack? moving = null, QV_Region? passing = null) =>
        string.Concat(FogOfWar.getVisibleRegions(sc.regions, red, moving, passing)!.Select(region => region.name).Order());

    [Fact]
    public void A_side_sees_around_its_stacks_and_towns_and_where_it_fights()
    {
        Assert.Equal("123", seen());
        red.fowType = FOWType.StacksStructuresRegions;
        Assert.Equal("0123", seen());
        (red.fowType, red.fowViewRange) = (FOWType.StacksStructures, 2);
        Assert.Equal("01234", seen());
        row[4].infiniteFOWDistance = true;
        Assert.Equal("0123", seen());

        Some.structure(sc, row[6]).nation = red[0];
        Assert.Equal("012356", seen());
        red.fowType = FOWType.None;
        Assert.Equal("0123456", seen());
    }

    [Fact]
    public void A_moving_stack_sees_only_around_the_region_it_passes()
    {
        Assert.Equal("456", seen(scouts, row[5]));
        row[2].placeStack(new(Some.unit(nation: red[0])));
        Assert.Equal("123456", seen(scouts, row[5]));
    }
}
