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
        var sc = Some.newGame(scenario: "MarrowLine");
        var units = sc.units.withStatus(UnitStatusType.On_Map);
        var ship = units.First(unit => unit.transportCapacity > 0 && unit.transportedUnits is not { isEmpty: false });
        var passenger = units.First(unit => unit.nation == ship.nation && ship.canTransport(unit));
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

    [Theory]
    [InlineData("00000000-0000-0000-0000-000000000000")]
    [InlineData("5f0e7a11-0000-4000-8000-0000000000aa")] // what the save calls so the scenario no longer has
    public void A_unit_that_the_scenario_has_got_or_lost_since_the_save_is_not_in_that_war(string inTheSave)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame(scenario: "MarrowLine");
        var guns = sc.units.withStatus(UnitStatusType.On_Map).toUnit().First(unit => unit.shortName.Contains("Guns"));
        sc.scenarioBaseDirPath = folder.file("Saves/Old");
        sc.save(force: false);
        foreach (string file in Directory.GetFiles(sc.scenarioBaseDirPath))
            File.WriteAllText(file, File.ReadAllText(file).Replace($"{guns.id}", inTheSave));

        var loaded = Some.savedGame(sc.scenarioBaseDirPath);
        Assert.Empty(loaded.checkPlaces());
        Assert.False(loaded.units[guns.id]!.hasStatus(UnitStatusType.On_Map));
        Assert.Equal(sc.units.count, loaded.units.count);
    }
}
