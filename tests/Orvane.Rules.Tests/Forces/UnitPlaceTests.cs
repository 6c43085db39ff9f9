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

    [Fact]
    public void A_unit_that_the_scenario_has_got_since_the_save_is_not_in_that_war()
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame(scenario: "MarrowLine");
        var newcomers = sc.units.withStatus(UnitStatusType.On_Map).toUnit().FindAll(unit => unit.shortName.Contains("Guns"));
        sc.scenarioBaseDirPath = folder.file("Saves/Old");
        sc.save(force: false);
        foreach (string file in Directory.GetFiles(sc.scenarioBaseDirPath))
            File.WriteAllText(
                file,
                newcomers.Aggregate(File.ReadAllText(file), (text, unit) => text.Replace($"{unit.id}", $"{Guid.Empty}"))
            );

        var loaded = Some.savedGame(sc.scenarioBaseDirPath);
        Assert.NotEmpty(newcomers);
        Assert.Empty(loaded.checkPlaces());
        Assert.All(newcomers, unit => Assert.False(loaded.units[unit.id]!.hasStatus(UnitStatusType.On_Map)));
    }
}
