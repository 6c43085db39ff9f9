namespace Orvane.Rules.Tests.Turn;

public class SavedTurnTests : IDisposable
{
    readonly TestFolder folder = Some.folder(shippedAssets: true);

    public SavedTurnTests() => Clock.now = new DateTime(2026, 12, 23, 15, 4, 5);

    public void Dispose()
    {
        Clock.runAgain();
        folder.Dispose();
    }

    // A player with a will: buys what there is, so that something is on its way through the turn.
    static Task buy(QV_Phase phase)
    {
        if (phase is ZUN_PhasePurchase purchase)
        {
            purchase.buyCard();
            purchase.buyRepair();
            foreach (var unit in purchase.buyableUnitsList.toUnit())
                GM.scenarioController.regions.regions.FirstOrDefault(region => purchase.dropBoughtUnit(region, new(unit)) is null);
        }
        return Task.CompletedTask;
    }

    static Table table(Chronicle chronicle)
    {
        var commander = new ScriptedCommander { playing = buy };
        return new Table(chronicle, _ => commander);
    }

    string save(ScenarioController sc, string name)
    {
        string before = sc.scenarioBaseDirPath;
        sc.scenarioBaseDirPath = folder.file("Saves/" + name);
        sc.save(force: true);
        sc.scenarioBaseDirPath = before;
        return folder.file("Saves/" + name);
    }

    static async Task playToTurn(ScenarioController sc, int turn, Chronicle chronicle, Action<GameEvent>? watch = null)
    {
        var loop = new TurnLoop(sc);
        chronicle.whenShown = seen =>
        {
            watch?.Invoke(seen);
            if (seen is PhaseEnded && sc.currentTurn == turn) loop.stopBeforeNext = true;
        };
        await loop.run();
    }

    static void assertSame(string expected, string actual, string when)
    {
        foreach (string file in GameFolder.filesOfEverySave)
            Assert.True(File.ReadAllText(Path.Combine(expected, file)) == File.ReadAllText(Path.Combine(actual, file)), $"{file} differs {when}");
    }

    [Fact]
    public async Task Asking_what_could_be_done_changes_nothing_and_draws_nothing()
    {
        Chronicle chronicle = new();
        var sc = Some.newGame(table: table(chronicle), scenario: "MarrowLine");
        await playToTurn(sc, 3, chronicle);

        string before = save(sc, "before");
        for (int i = 0; i < 100; i++)
        {
            sc.phases.getNextPhase(sc);
            foreach (var phase in sc.phases.phases) phase.canExecute(sc);
        }
        assertSame(before, save(sc, "after"), "after asking");
    }

    [Fact]
    public void A_region_cut_off_is_still_cut_off_after_loading()
    {
        var sc = Some.newGame();
        foreach (var source in sc.regions.regions.Where(region => region.isSupplySource)) source.supplySource!.enabled = false;
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        Assert.DoesNotContain(sc.regions.regions, region => region.isSupplied());

        Assert.DoesNotContain(Some.savedGame(save(sc, "War")).regions.regions, region => region.isSupplied());
    }

    [Fact]
    public void What_is_being_built_stays_ordered_after_loading()
    {
        var sc = Some.newGame();
        sc.players.current!.treasury = 40;
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);
        buy(purchase);
        var ordered = purchase.boughtUnitsList[0]!;

        var loaded = Some.savedGame(save(sc, "War"));
        purchase = loaded.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(loaded);
        Assert.False(purchase.buyableUnitsList.contains(ordered));
        purchase.cancelProduction(loaded, new(loaded.units[ordered.id]));
        Assert.Null(loaded.regions.getProductionRegion(ordered));
    }

    [Fact]
    public Task A_war_saved_at_any_phase_goes_on_as_it_would_have() => saveEverywhere("Tutorial");

    [Fact, Trait("Category", "Slow")]
    public Task So_does_a_bigger_one() => saveEverywhere("MarrowLine");

    async Task saveEverywhere(string scenario)
    {
        Chronicle chronicle = new();
        var sc = Some.newGame(table: table(chronicle), scenario: scenario);
        foreach (var player in sc.players) (player.playerType, player.treasury) = (PlayerType.Human, 40);
        foreach (var unit in sc.units.withStatus(UnitStatusType.On_Map).Where(unit => unit.stepsMax > 1).Take(3)) unit.stepsCurrent = 1;

        // Before each phase, as autosaves are made, and in the middle of it.
        List<string> saves = [];
        await playToTurn(sc, 2, chronicle, seen =>
        {
            if (seen is PhaseBegan or PhaseReady)
                saves.Add(save(sc, $"{saves.Count:00} {sc.phases.currentPhaseType}{(seen is PhaseReady ? " in play" : "")}"));
        });
        string expected = save(sc, "expected");
        Assert.True(saves.Count > 20);

        foreach (string place in saves)
        {
            Chronicle later = new();
            var loaded = Some.savedGame(place, table(later));
            await playToTurn(loaded, 2, later);
            assertSame(expected, save(loaded, "actual"), $"after loading \"{Path.GetFileName(place)}\"");
        }
    }
}
