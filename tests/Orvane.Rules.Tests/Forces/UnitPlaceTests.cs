namespace Orvane.Rules.Tests;

public class UnitPlaceTests
{
    [Theory]
    [InlineData("Tutorial")]
    [InlineData("MarrowLine")]
    public void Every_unit_of_a_new_war_has_its_place(string scenario)
    {
        var sc = new ScenarioController();
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, scenario)));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        Assert.True(sc.loadNewGame());

        Assert.Empty(sc.checkPlaces());
        Assert.NotEmpty(sc.units.withStatus(UnitStatusType.On_Map));
    }
}
