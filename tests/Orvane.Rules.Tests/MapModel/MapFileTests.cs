namespace Orvane.Rules.Tests;

public class MapFileTests
{
    // A scenario as in its files: Aln (Reds) and Bree (Blues) are connected by rail, and there is a port in Aln.
    const string redSide = "10000000-0000-0000-0000-000000000001",
        blueSide = "10000000-0000-0000-0000-000000000002";
    const string redNation = "20000000-0000-0000-0000-000000000001",
        blueNation = "20000000-0000-0000-0000-000000000002";
    const string aln = "30000000-0000-0000-0000-000000000001",
        bree = "30000000-0000-0000-0000-000000000002";
    const string land = "40000000-0000-0000-0000-000000000001",
        town = "50000000-0000-0000-0000-000000000001";
    const string unit = "60000000-0000-0000-0000-00000000000";

    const string regionsFile = $$"""
        {"regions": [
          {"id": "{{aln}}", "name": "Aln", "enabled": true, "sideId": "{{redSide}}", "terrainId": "{{land}}", "areas": ["West"],
           "position": {"x": 1, "y": 2, "z": 9}, "commonResourcesProductionIncome": 3, "yearConquest": 1900, "selection": "MoveSelectedCrush",
           "connections": ["70000000-0000-0000-0000-000000000009"],
           "bonus": {"bonusList": [{"effectType": "RegionIncomeChange", "value": 1}]},
           "sideGains": [{"sideId": "{{blueSide}}", "goldChange": 5, "applyOnce": true}, {"sideId": "{{blueSide}}", "goldChange": 7, "applyOnce": true}],
           "sideGainsEndGame": [{"sideId": "{{blueSide}}", "pvChange": 4}],
           "anchors": [
             {"id": "80000000-0000-0000-0000-000000000001", "type": "UnitsStackA", "position": {"x": 3, "y": 4}, "isDefaultAnchor": false,
              "units": [["{{unit}}1", "{{unit}}2"], ["{{unit}}3", "{{unit}}8"]]},
             {"type": "UnitsAirStackB", "enabled": false, "units": [["{{unit}}4"]]},
             {"type": "Structure", "structureId": "{{town}}"}, {"type": "NationFlag"}, {"type": "Nonsense"}]},
          {"id": "{{bree}}", "name": "Bree", "enabled": true, "sideId": "{{blueSide}}", "terrainId": "{{land}}", "areas": ["West", "East"]},
          {"id": "30000000-0000-0000-0000-000000000003", "name": "Lost", "enabled": true, "connections": ["70000000-0000-0000-0000-000000000001"]},
          {"name": "without id"}],
         "connections": [{"id": "70000000-0000-0000-0000-000000000001", "regionA": "{{aln}}", "regionB": "{{bree}}",
           "locomotionType": "RailRoad", "naturalType": "BigRiver", "direction": "AtoB", "isOneWay": true}]}
        """;

    const string structuresFile = $$"""
        {"structures": [{"id": "{{town}}", "name": "Harbour", "isPort": true, "maxDefensePoints": 4, "cityIcon": "../../secret.png",
          "mainBackgroundImage": "walls.png", "hasSiege": true, "unitsId": [["{{unit}}5", "{{unit}}6", "{{unit}}7"]]}]}
        """;

    static Dictionary<string, object?> parse(string text) => ParserUtil.load(System.Text.Encoding.UTF8.GetBytes(text))!;

    const string nationsFile = $$"""
        {"nationSides": [
          {"id": "{{redSide}}", "name": "Reds", "mainNation": "{{redNation}}", "nations": [{"id": "{{redNation}}", "mapFlagTexture": "red.png"}]},
          {"id": "{{blueSide}}", "name": "Blues", "mainNation": "{{blueNation}}", "nations": [{"id": "{{blueNation}}", "mapFlagTexture": "blue.png"}]}]}
        """;

    static ScenarioController begin(Dictionary<string, object?>? savedMap = null, Dictionary<string, object?>? savedStructures = null)
    {
        var sc = new ScenarioController();
        GM.seat(sc);
        sc.nationSides.fromDictionary(parse(nationsFile));
        for (int i = 1; i <= 7; i++)
        {
            var one = Some.unit($"unit {i}");
            one.id = new Guid(unit + i);
            sc.units.add(one);
        }
        sc.terrains.fromDictionary(parse($$"""{"terraintypes": [{"id": "{{land}}", "domain": "Land", "moveCost": 2}]}"""));
        sc.regions.fromDictionary(parse(regionsFile));
        sc.regionsConnections.fromDictionary(parse(regionsFile));
        sc.structures.fromDictionary(parse(structuresFile));

        if (savedMap != null)
            Assert.True(sc.regions.fromDictionary(savedMap) && sc.regionsConnections.fromDictionary(savedMap));
        if (savedStructures != null)
            Assert.True(sc.structures.fromDictionary(savedStructures));

        foreach (CoreController registry in new CoreController[] { sc.nationSides, sc.structures, sc.regions, sc.regionsConnections })
            registry.updateIdModels(sc);
        return sc;
    }

    static Dictionary<string, object?> savedMap(ScenarioController sc) =>
        parse(
            ParserUtil.encode(
                new()
                {
                    ["regions"] = sc.regions.toDictionary()["regions"],
                    ["connections"] = sc.regionsConnections.toDictionary()["connections"],
                }
            )
        );

    static Dictionary<string, object?> savedStructures(ScenarioController sc) => parse(ParserUtil.encode(sc.structures.toDictionary()));

    [Fact]
    public void The_map_is_read_from_the_files_of_the_scenario()
    {
        var sc = begin();
        QV_Region west = sc.regions["Aln"]!,
            east = sc.regions["Bree"]!;

        Assert.Equal(3, sc.regions.count);
        Assert.Equal((true, false), (west.playable, sc.regions["Lost"]!.playable));
        Assert.Equal([east], west.connectedRegions);
        Assert.Equal((2f, 4, RegionState.MoveSelectedCrush), (west.moveCost, west.income, west.selection));
        Assert.Equal("red.png", west.nationFlag!.flag);
        Assert.Equal([west, east], sc.regions.regionsForArea("West"));

        Assert.Equal(4, west.anchors.count);
        var slot = west.unitsAnchors()[0];
        Assert.Equal(
            (true, RegionAnchorType.UnitsStack, new System.Numerics.Vector3(3, 4, -1)),
            (slot.isDefaultAnchor, slot.type, slot.mapPosition)
        );
        Assert.Equal(["unit 1, unit 2, unit 3"], slot.stacks.Select(stack => stack.toString(", ")));
        Assert.True(west.unitsAnchors()[1].free);

        var port = west.structure!;
        Assert.Equal(sc.nationSides[0]!.mainNation, port.nation);
        Assert.Equal(("", "walls.png", 3), (port.cityIcon, port.mainBackgroundImage, port.unitCount));
    }

    [Fact]
    public void A_save_restores_all_changes_to_the_map()
    {
        var sc = begin();
        var (west, blues) = (sc.regions["Aln"]!, sc.nationSides[1]!);
        west.removeModificators(ModificatorEffectType.RegionIncomeChange, force: true);
        west.changeNationality(sc, blues, 1914, includeStructure: false);
        west.structure!.setSiege(false);
        west.structure.addStack(Some.stack(sc.units[new Guid(unit + 4)]!, sc.units[new Guid(unit + 5)]!));
        west.outOfStructure(sc.units[new Guid(unit + 4)]!);
        west.setInBattle(true);
        west.connections![0]
            .addModificator(Some.modificator(ModificatorEffectType.SetLocomotionType, removable: false) with { strings = ["Road"] });

        var loaded = begin(savedMap(sc), savedStructures(sc));
        var again = loaded.regions["Aln"]!;

        Assert.Equal(ParserUtil.encode(savedMap(sc)), ParserUtil.encode(savedMap(loaded)));
        Assert.Equal(ParserUtil.encode(savedStructures(sc)), ParserUtil.encode(savedStructures(loaded)));
        Assert.Equal((loaded.nationSides[1]!, 3, 1914, true), (again.nationSide!, again.income, again.yearConquest, again.isInBattle));
        Assert.Equal((false, 2), (again.structure!.hasSiege(false), again.structure.unitCount));
        Assert.True(again.unitAnchor(Some.stack(loaded.units[new Guid(unit + 4)]!)) is { isHosted: true });
        Assert.True(again.connections![0] is { isOneWay: true, locomotionType: LocomotionType.Road, modificators.count: 1 });

        // Of the two gains that are paid once, the first was paid and the second is still to come.
        Assert.Equal([true, false], again.conquestResourcesTension!.Select(gain => gain.applied));
        Assert.True(again.hasEndGameResources(true));
    }

    [Fact]
    public void A_slot_whose_units_are_all_aboard_ships_is_still_saved()
    {
        var sc = begin();
        var slot = sc.regions["Aln"]!.unitsAnchors()[0];
        foreach (var unit in slot.toStack)
            unit.insideTransport = true;

        var again = begin(savedMap(sc), savedStructures(sc)).regions["Aln"]!.unitsAnchors()[0];

        Assert.Equal((slot.id, false, 0), (again.id, again.enabled, again.unitCount));
    }

    [Fact]
    public void A_theatre_lists_additional_regions_first_and_none_twice()
    {
        var sc = begin();
        sc.theaters.fromDictionary(
            parse(
                $$"""
                {"theatres": [{"id": "90000000-0000-0000-0000-000000000001", "name": "Front", "areas": ["West", "East"], "additionalRegions": ["{{bree}}", "{{land}}"]}]}
                """
            )
        );
        sc.theaters.updateIdModels(sc);

        Assert.Equal("Bree, Aln", sc.theaters["Front"]!.regions!.ToString());
        Assert.False(sc.theaters.fromDictionary(sc.theaters.toDictionary()));
        Assert.Single(sc.theaters[sc.regions["Aln"]]);
    }

    [Fact]
    public void A_loaded_game_knows_which_regions_have_no_supply()
    {
        using var folder = Some.folder(shippedAssets: true);
        var sc = Some.newGame();
        foreach (var region in sc.regions)
            region.isSupplySource = false;
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        Assert.Contains(sc.regions, region => !region.isSupplied());

        sc.scenarioBaseDirPath = folder.file("Saves/War");
        sc.save(force: false);
        var loaded = Some.savedGame(sc.scenarioBaseDirPath);

        Assert.Equal(sc.regions.Select(region => region.isSupplied()), loaded.regions.Select(region => region.isSupplied()));
    }
}
