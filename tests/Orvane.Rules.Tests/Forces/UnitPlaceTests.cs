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

    [Fact]
    public void Who_is_aboard_when_the_war_is_saved_can_land_after_it_is_loaded()
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame();
        QV_Unit passenger = sc.units.withStatus(UnitStatusType.On_Map).First(unit => unit.hasMoveDomain(DomainType.Land));
        var ship = Some.transport(9, passenger.nation);
        sc.units.add(ship);
        sc.regions.regionWith(passenger, true, false)!.placeStack(Some.stack(ship));
        passenger.addTransportableInDomain(DomainType.Sea);
        Assert.Empty(sc.place(Some.stack(passenger), ship));

        sc.scenarioBaseDirPath = folder.file("Saves/Sea");
        sc.save(force: false);
        var loaded = Some.savedGame(sc.scenarioBaseDirPath);

        Assert.Empty(loaded.checkPlaces());
        var aboard = loaded.units[passenger.id]!;
        Assert.Equal(ship.id, loaded.units.getTransporter(aboard)?.id);
        loaded.place(Some.stack(aboard), loaded.regions.regions[0].placeStack(Some.stack()));
        Assert.False(aboard.insideTransport);
        Assert.Empty(loaded.checkPlaces());
    }
}
