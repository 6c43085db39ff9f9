using System.Text.Json.Nodes;

namespace Orvane.Rules.Tests;

public class SavedGameTests : IDisposable
{
    readonly TestFolder folder = Some.folder(shippedAssets: true);

    // Stops the clock, because equal saves would otherwise differ in their dates.
    public SavedGameTests() => Clock.now = new DateTime(2026, 12, 23, 15, 4, 5);

    public void Dispose()
    {
        Clock.runAgain();
        folder.Dispose();
    }

    string save(ScenarioController sc, string name)
    {
        sc.scenarioBaseDirPath = folder.file("Saves/" + name);
        sc.save(force: false);
        return sc.scenarioBaseDirPath;
    }

    [Theory]
    [InlineData("Tutorial")]
    [InlineData("MarrowLine")]
    [InlineData("EmberCoast")]
    public void A_war_saved_loaded_and_saved_again_is_the_same_war(string scenario)
    {
        // Ember Coast does not ship with the game. Its victory conditions have no ids.
        if (scenario == "EmberCoast")
            SystemUtil.copyDir(
                Path.Combine(PathGameData.assetsRoot, "..", "tests", "Wars", scenario),
                PathGameData.pathToScenario(scenario),
                copySubDirs: false,
                overwriteFiles: false,
                deleteDestFirst: false
            );
        var sc = Some.newGame(scenario: scenario);
        string first = save(sc, "1");

        for (int i = 2; i <= 6; i++)
        {
            string again = save(Some.savedGame(folder.file($"Saves/{i - 1}")), $"{i}");
            assertSame(first, again);
        }
    }

    static void assertSame(string expected, string actual)
    {
        foreach (string file in GameFolder.allFiles)
            Assert.Equal(text(expected, file), text(actual, file));

        static string text(string game, string file) =>
            File.Exists(Path.Combine(game, file)) ? File.ReadAllText(Path.Combine(game, file)) : "none";
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Effects_of_a_card_end_if_the_scenario_no_longer_has_it(bool isLost)
    {
        var sc = Some.newGame(scenario: "MarrowLine");
        var card = sc.cards.First(card => card.getEffects<SeeOpponentsHandEffect>(false).Count > 0);
        var effect = card.getEffects<SeeOpponentsHandEffect>(false)[0];
        effect.apply(sc, null);
        var region = sc.regions.regions[0];
        region.addModificator(Some.modificator(ModificatorEffectType.RegionIncomeChange) with { originObjectId = effect.id });
        string saved = save(sc, "1"),
            file = Path.Combine(saved, PathGameData.cardsDataFileName);
        if (isLost)
            File.WriteAllText(file, File.ReadAllText(file).Replace($"{card.id}", $"{Guid.NewGuid()}"));

        var loaded = Some.savedGame(saved);

        Assert.Equal(!isLost, loaded.regions[region.id]!.modificators.Any(mark => mark.originObjectId == effect.id));
        Assert.Equal(sc.cards.count, loaded.cards.count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_garrison_that_was_saved_outside_its_town_is_put_back_inside(bool hasCompany)
    {
        var sc = Some.newGame(scenario: "MarrowLine");
        var town = sc.structures.First(town => !town.isFortification && town.toStack.Any(unit => unit.mainMoveDomain == DomainType.Land));
        var region = sc.regions.withStructure(town)!;
        int outside = region.units(false).count,
            inside = town.unitCount;
        var slot = region.outOfStructure(town.toStack)!;
        if (hasCompany)
            sc.place(
                new QV_UnitStack(
                    sc.units.First(unit => unit.nation == town.nation && !unit.insideHost && !region.contains(unit, true, true))
                ),
                slot
            );

        var loaded = Some.savedGame(save(sc, "Old"));

        Assert.Empty(loaded.checkPlaces());
        region = loaded.regions[region.id]!;
        Assert.Equal((outside + (hasCompany ? 1 : 0), inside), (region.units(false).count, region.structure!.unitCount));
    }

    /// <summary>The scenario now has another nation or region in its place. For the save this is as if
    /// it named one that does not exist.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_save_can_be_loaded_after_a_nation_or_region_was_replaced(bool isNation)
    {
        var sc = Some.newGame();
        var army = sc.units.First(unit => unit.poolStatus == UnitStatusType.On_Map && !unit.insideHost);
        var region = sc.regions.regionWith(army, false, false)!;
        var gone = isNation ? army.nation!.id : region.id;
        int ways = region.connections!.Length;
        string saved = save(sc, "War");
        foreach (string file in Directory.GetFiles(saved, "*.json"))
            File.WriteAllText(file, File.ReadAllText(file).Replace($"{gone}", "12121212-3434-5656-7878-909090909090"));

        var gap = ScenarioGap.between(saved, PathGameData.pathToScenario("Tutorial"));
        Assert.Equal((isNation ? 1 : 0, isNation ? 0 : 1), (gap.nations.Count, gap.regions.Count));
        var loaded = Some.savedGame(saved);
        Assert.Empty(loaded.checkPlaces());
        Assert.Equal(ways, loaded.regions[region.id]!.connections!.Length);
        Assert.Null(loaded.regions.regionWith(loaded.units[army.id], true, true));
    }

    [Fact]
    public async Task A_war_that_is_saved_in_any_phase_is_loaded_unchanged()
    {
        var commander = new RestlessCommander(() => GM.sc);
        var chronicle = new Chronicle();
        var table = new Table(chronicle, _ => commander);
        var sc = Some.newGame(seed: 2, table, "MarrowLine");
        var loop = new TurnLoop(sc);
        List<string> saves = [];
        chronicle.whenShown = seen =>
        {
            if (seen is PhaseBegan began)
                saves.Add(save(sc, $"{saves.Count} {began.phase.type}"));
            loop.stopBeforeNext |= seen is PhaseEnded && sc.currentTurn == 2;
        };
        await loop.run();

        foreach (string game in saves.Where((_, place) => place % 7 == 0))
            assertSame(game, save(Some.savedGame(game, table), Path.GetFileName(game) + " again"));
    }

    [Fact]
    public async Task A_game_in_which_a_computer_is_planning_is_not_saved()
    {
        var sc = Some.newGame();
        sc.scenarioBaseDirPath = folder.file("Saves/War");
        await sc.table.think(_ => Assert.Throws<IOException>(() => sc.save(force: true)));
        sc.save(force: true);
    }

    [Fact]
    public async Task A_game_in_which_a_battle_is_being_fought_is_not_saved()
    {
        bool isFighting = false,
            isRefused = false;
        var seen = new Chronicle();
        ScenarioController? sc = null;
        sc = Some.newGame(4, new Table(seen, player => new ComputerCommander(sc!, player)), "MarrowLine");
        sc.gameStartedEvent();
        sc.scenarioBaseDirPath = folder.file("Saves/War");
        var loop = new TurnLoop(sc);
        seen.whenShown = told =>
        {
            if (told is not BattleBegan || isFighting)
                return;
            isFighting = loop.stopBeforeNext = true;
            isRefused = Assert.Throws<IOException>(() => sc.save(force: true)).Message.Contains("battle");
        };
        await loop.run();
        Assert.True(isFighting && isRefused);
        Assert.False(Directory.Exists(sc.scenarioBaseDirPath));
    }

    [Fact]
    public void The_same_seed_begins_the_same_war()
    {
        Assert.Equal(begun(5), begun(5));
        Assert.NotEqual(begun(5), begun(6));

        string begun(int seed)
        {
            var sc = Some.newGame(seed);
            sc.current!.match.id = Guid.Empty; // every match has an id of its own
            string game = folder.file("Saves/War");
            sc.scenarioBaseDirPath = game;
            sc.save(force: true);
            return string.Concat(GameFolder.filesOfEverySave.Select(file => File.ReadAllText(Path.Combine(game, file))));
        }
    }

    [Fact]
    public void New_conditions_for_defeat_do_not_count_in_an_old_save()
    {
        var sc = Some.newGame(scenario: "MarrowLine");
        var islands = sc.current!.victoryConditionsArray()!.Single(one => one.description == "VictoryCondition_Islands");
        string war = save(sc, "War"),
            file = Path.Combine(war, PathGameData.scenarioDataFileName);
        var saved = JsonNode.Parse(File.ReadAllText(file))!;
        var known = saved["scenario"]!["victoryConditions"]!.AsArray();
        known.Remove(known.Single(one => (string)one!["id"]! == islands.id.ToString()));
        File.WriteAllText(file, saved.ToJsonString());

        var off = Some.savedGame(war).current!.victoryConditionsArray()!.Where(one => !one.enabled);

        Assert.Equal(["VictoryCondition_Islands", "VictoryCondition_Masters"], off.Select(one => one.description).Order());
    }

    /// <summary>The war may have been saved with another edition of the scenario. In old ones, points win in every turn.</summary>
    [Theory]
    [InlineData("this", 6)]
    [InlineData("another", 6)]
    [InlineData("an old", 1)]
    public void A_saved_war_keeps_the_first_turn_in_which_points_win(string edition, int firstTurn)
    {
        string war = save(Some.newGame(scenario: "MarrowLine"), "War"),
            file = Path.Combine(war, PathGameData.scenarioDataFileName);
        var saved = JsonNode.Parse(File.ReadAllText(file))!;
        foreach (var goal in saved["scenario"]!["victoryConditions"]!.AsArray().Where(one => (string?)one!["type"] == "GoalVP"))
        {
            if (edition != "this")
                goal!["id"] = Guid.NewGuid().ToString();
            if (edition == "an old")
                goal!["evaluation"] = "EndEachTurnVC";
        }
        File.WriteAllText(file, saved.ToJsonString());

        // The war is loaded, saved and loaded again, as in a match by e-mail.
        var loaded = Some.savedGame(save(Some.savedGame(war), "Again"));

        Assert.All(loaded.players, player => Assert.Equal(firstTurn, loaded.current!.nextTurnToWinByPoints(player.nationSide!)));
    }

    [Fact]
    public void Values_that_have_fallen_to_zero_stay_zero_after_loading()
    {
        var sc = Some.newGame();
        var scenario = sc.current!;
        foreach (var player in sc.players)
            (player.treasury, player.victoryPoints) = (0, 0);
        sc.players[0]!.playerType = PlayerType.Human;
        (scenario.initialTensionIndex, scenario.tensionIndex) = (5, 0);
        var goals = scenario.victoryConditions(VictoryConditionType.GoalVP);
        goals[0]
            .addModificator(
                new Modificator(
                    ModificatorEffectType.DisableVictoryCondition,
                    ModificatorType.Alteration,
                    ModificatorDurationType.Permanent,
                    "",
                    1,
                    false
                )
            );
        var side = sc.nationSides[0]!;
        side.addModificator(
            new Modificator(ModificatorEffectType.AllowBreakthrough, ModificatorType.Bonus, ModificatorDurationType.Permanent, "", 1, false)
        );
        var unit = sc.units.units[0];
        unit.canBeBought = !unit.canBeBought;
        int conditions = scenario.victoryConditionCount;
        SystemUtil.randomRange(1, 6); // so that some random numbers were drawn before the save

        string folder = save(sc, "War");
        QV_ScenarioModel? listed = null;
        long ids = sc.chance.idDraws;
        Assert.True(ScenarioController.loadScenarioFile(Path.Combine(folder, PathGameData.scenarioDataFileName), ref listed));
        Assert.Equal(ids, sc.chance.idDraws); // reading the list of saves must change nothing
        int next = SystemUtil.randomRange(1, 1_000_000);
        var loaded = Some.savedGame(folder);

        Assert.All(loaded.players, player => Assert.Equal((0, 0), (player.treasury, player.victoryPoints)));
        Assert.Equal([PlayerType.Human, PlayerType.Computer], loaded.players.Select(player => player.playerType));
        Assert.Equal(0, loaded.current!.tensionIndex);
        Assert.Equal(conditions, loaded.current.victoryConditionCount);
        Assert.False(loaded.current.victoryCondition(goals[0].id)!.enabled);
        Assert.Equal(1, loaded.nationSides[side.id]!.getModificators().count);
        Assert.Equal(unit.canBeBought, loaded.units[unit.id]!.canBeBought);
        Assert.Equal(next, SystemUtil.randomRange(1, 1_000_000));
    }
}
