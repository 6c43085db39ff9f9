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
    public void No_two_units_of_a_side_have_the_same_short_name()
    {
        var sc = Some.newGame(scenario: "MarrowLine");
        Assert.Equal([], sc.units.CountBy(unit => (sc.nationSides.sideFor(unit.nation)?.name, unit.shortName)).Where(one => one.Value > 1));
    }

    [Fact]
    public void Units_that_are_saved_aboard_a_ship_can_land_after_loading()
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame(scenario: "MarrowLine");
        var (ship, passenger) = harbour(sc);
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
    [InlineData("00000000-0000-0000-0000-000000000000", false)]
    [InlineData("5f0e7a11-0000-4000-8000-0000000000aa", false)] // the scenario no longer has the unit with this id
    [InlineData("5f0e7a11-0000-4000-8000-0000000000aa", true)]
    public void An_old_save_ignores_units_that_were_added_or_removed_since(string inTheSave, bool carriesSomebody)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame(scenario: "MarrowLine");
        var (ship, passenger) = harbour(sc);
        if (carriesSomebody)
            Assert.Empty(sc.place(Some.stack(passenger), ship));
        sc.scenarioBaseDirPath = folder.file("Saves/Old");
        sc.save(force: false);
        foreach (string file in Directory.GetFiles(sc.scenarioBaseDirPath))
            File.WriteAllText(file, File.ReadAllText(file).Replace($"{ship.id}", inTheSave));

        var loaded = Some.savedGame(sc.scenarioBaseDirPath);
        Assert.Empty(loaded.checkPlaces());
        Assert.Equal(
            (false, !carriesSomebody),
            (loaded.units[ship.id]!.hasStatus(UnitStatusType.On_Map), loaded.units[passenger.id]!.hasStatus(UnitStatusType.On_Map))
        );
        Assert.Equal(sc.units.count, loaded.units.count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the town still exists, but is no longer a port
    public void Units_from_a_town_that_no_longer_exists_can_be_bought_again(bool isLost)
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame(scenario: "MarrowLine");
        var (ship, passenger) = harbour(sc);
        Assert.Empty(sc.place(Some.stack(passenger), ship));
        var town = sc.structures.First(town => town.isPort == isLost && sc.regions.withStructure(town) != null && town.unitCount == 0);
        bool isPort = town.isPort;
        town.isPort = true;
        Assert.Empty(sc.place(Some.stack(ship), town));
        town.isPort = isPort;
        sc.scenarioBaseDirPath = folder.file("Saves/Old");
        sc.save(force: false);
        if (isLost)
            foreach (string file in Directory.GetFiles(sc.scenarioBaseDirPath))
                File.WriteAllText(file, File.ReadAllText(file).Replace($"{town.id}", "5f0e7a11-0000-4000-8000-0000000000aa"));

        var loaded = Some.savedGame(sc.scenarioBaseDirPath);

        Assert.Empty(loaded.checkPlaces());
        Assert.Equal(sc.structures.count, loaded.structures.count);
        foreach (var unit in (QV_Unit[])[loaded.units[ship.id]!, loaded.units[passenger.id]!])
            Assert.Equal((unit.canBeBought, false), (unit.hasStatus(UnitStatusType.In_Force_Pool), unit.insideHost));
    }

    static (QV_Unit ship, QV_Unit passenger) harbour(ScenarioController sc)
    {
        var units = sc.units.withStatus(UnitStatusType.On_Map);
        var ship = units.First(unit => unit.transportCapacity > 0 && unit.transportedUnits is not { isEmpty: false });
        return (ship, units.First(unit => unit.nation == ship.nation && ship.canTransport(unit)));
    }
}
