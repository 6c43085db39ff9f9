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

    static Table table(Chronicle chronicle)
    {
        var commander = new RestlessCommander(() => GM.scenarioController);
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
            if (seen is PhaseEnded && sc.currentTurn == turn)
                loop.stopBeforeNext = true;
        };
        await loop.run();
    }

    static void assertSame(string expected, string actual, string when)
    {
        foreach (string file in GameFolder.filesOfEverySave)
            Assert.True(
                File.ReadAllText(Path.Combine(expected, file)) == File.ReadAllText(Path.Combine(actual, file)),
                $"{file} differs {when}"
            );
    }

    [Fact]
    public async Task Asking_for_possible_moves_does_not_change_the_war()
    {
        string silent = await war("silent", _ => { }),
            curious = await war("curious", askEverything);
        assertSame(silent, curious, "after asking");

        async Task<string> war(string name, Action<ScenarioController> ask)
        {
            Chronicle chronicle = new();
            var sc = Some.newGame(table: table(chronicle), scenario: "MarrowLine");
            sc.current!.match.id = sc.current.id; // every match has an id of its own
            foreach (var player in sc.players)
                player.playerType = PlayerType.Human;
            await playToTurn(sc, 4, chronicle, seen =>
            {
                if (seen is PhaseBegan or PhaseReady)
                    ask(sc);
            });
            return save(sc, name);
        }
    }

    // Asks the questions that tooltips, planners and the map may ask at any moment.
    static void askEverything(ScenarioController sc)
    {
        sc.phases.getNextPhase(sc);
        foreach (var phase in sc.phases.phases)
            phase.canExecute(sc);
        foreach (var region in sc.regions.regions)
        {
            foreach (var side in sc.nationSides)
                region.simulateChangeNationality(sc.nationSides, side, true);
            foreach (var slot in region.unitsAnchors())
                ZUN_PathFinding.regionStatesForStackMovement(slot.toStack);
        }
    }

    [Fact]
    public void Regions_without_supply_are_still_without_it_after_loading()
    {
        var sc = Some.newGame();
        foreach (var source in sc.regions.regions.Where(region => region.isSupplySource))
            source.supplySource!.enabled = false;
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        Assert.DoesNotContain(sc.regions.regions, region => region.isSupplied());

        Assert.DoesNotContain(Some.savedGame(save(sc, "War")).regions.regions, region => region.isSupplied());
    }

    [Fact]
    public void Purchases_are_kept_after_loading()
    {
        var sc = Some.newGame();
        sc.players.current!.treasury = 40;
        var purchase = sc.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(sc);
        var ordered = purchase
            .buyableUnitsList.toUnit()
            .First(unit => sc.regions.regions.Any(region => purchase.dropBoughtUnit(region, new(unit)) == null));

        purchase.addRepair(2);
        purchase.addBoughtCard(1);
        purchase.planner.pPreviousBudgetRest = 3;
        int left = purchase.projectedTreasury();

        var loaded = Some.savedGame(save(sc, "War"));
        purchase = loaded.phases.the<ZUN_PhasePurchase>();
        purchase.initialize(loaded);
        Assert.Equal((2, 1, left), (purchase.boughtRepair, purchase.boughtCards, purchase.projectedTreasury()));
        Assert.Equal(3, purchase.planner.pPreviousBudgetRest);
        Assert.False(purchase.buyableUnitsList.contains(ordered));
        purchase.cancelProduction(loaded, new(loaded.units[ordered.id]));
        Assert.Null(loaded.regions.getProductionRegion(ordered));
    }

    [Fact]
    public void Units_and_cards_keep_their_order_after_loading()
    {
        var sc = Some.newGame(scenario: "MarrowLine");
        foreach (var slot in sc.regions.regions.SelectMany(region => region.unitsAnchors()))
            if (!slot.free)
                slot.setStack(new(slot.toStack.Reverse()));
        foreach (var structure in sc.structures)
            structure.setStack(new(structure.toStack));
        foreach (var player in sc.players)
        {
            while (player.cardsInHandCount < 3 && player.drawCard(false) != null) { }
            player.cardsInHand = new(player.cardsInHand.OrderByDescending(sc.cards.toList.IndexOf));
        }

        Assert.Equal(order(sc), order(Some.savedGame(save(sc, "War"))));

        static IEnumerable<Guid> order(ScenarioController sc) =>
            sc
                .regions.regions.SelectMany(region => region.units(true))
                .Select(unit => unit.id)
                .Concat(sc.players.SelectMany(player => player.cardsInHand).Select(card => card.id))
                .ToList();
    }

    [Fact]
    public Task A_small_war_saved_in_any_phase_continues_the_same_way() => saveEverywhere("Tutorial");

    [Fact, Trait("Category", "Slow")]
    public Task A_large_war_saved_in_any_phase_continues_the_same_way() => saveEverywhere("MarrowLine");

    /// <summary>Reports every question that does not come from an order of the player.</summary>
    sealed class SavingCommander(ICommander commander) : ICommander
    {
        bool isAtWork;

        public Action<Question> asked { get; set; } = _ => { };

        public async Task play(QV_Phase phase)
        {
            isAtWork = true;
            await commander.play(phase);
            isAtWork = false;
        }

        public Task answer(Question question)
        {
            if (!isAtWork)
                asked(question);
            return commander.answer(question);
        }
    }

    async Task saveEverywhere(string scenario)
    {
        Chronicle chronicle = new();
        var commander = new SavingCommander(new RestlessCommander(() => GM.scenarioController));
        var sc = Some.newGame(table: new Table(chronicle, _ => commander), scenario: scenario);
        foreach (var player in sc.players)
        {
            (player.playerType, player.treasury) = (PlayerType.Human, 40);
            // Fills the hand, so that the player has to discard after the next card.
            while (player.cardsInHandCount < player.cardsInHandMaxCount && player.drawCard(false) != null) { }
        }
        foreach (var unit in sc.units.withStatus(UnitStatusType.On_Map).Where(unit => unit.stepsMax > 1).Take(3))
            unit.stepsCurrent = 1;

        // Saves the war before each phase, as autosaves do, in the middle of it, and at every question outside a battle, for example
        // between two cards or while units arrive. Battles are left out, because one that was broken off is chosen and fought again.
        const int turns = 3;
        List<string> saves = [];
        commander.asked = question =>
        {
            if (sc.cards.cardPlayLock == 0 && !sc.phases.isInFight)
                saves.Add(save(sc, $"{saves.Count:00} {sc.phases.currentPhaseType}, {question.GetType().Name}"));
        };
        await playToTurn(sc, turns, chronicle, seen =>
        {
            if (seen is PhaseBegan || seen is PhaseReady && sc.phases.currentPhaseType is not (GamePhaseType.Battle or GamePhaseType.Siege))
                saves.Add(save(sc, $"{saves.Count:00} {sc.phases.currentPhaseType}{(seen is PhaseReady ? " in play" : "")}"));
        });
        string expected = save(sc, "expected");
        Assert.True(saves.Count > 20);
        Assert.Contains(saves, place => place.EndsWith(nameof(CardToPlay)));
        // In the tutorial no hand ever becomes too large.
        Assert.True(scenario == "Tutorial" || saves.Exists(place => place.EndsWith(nameof(CardsToDiscard))));

        foreach (string place in saves)
        {
            Chronicle later = new();
            var loaded = Some.savedGame(place, table(later));
            await playToTurn(loaded, turns, later);
            assertSame(expected, save(loaded, "actual"), $"after loading \"{Path.GetFileName(place)}\"");
        }
    }
}
