using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class MoneyAndArrivalTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public void A_player_chooses_where_his_reinforcements_arrive()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.program.userProfile.enableAnimations = false;
        play.expectArrivals(turn: 2);
        play.open<GUIPhaseReinforcements>();
        var choice = hand.find<ArrivalChoice>();
        var confirm = hand.find<NextPhaseButton>(button => button.isInside(choice));
        Assert.False(confirm.isEnabled);
        // Neither the hand of cards nor the log may show behind the panel.
        Assert.Empty(hand.all<Node>(node => node is CardsHand || node is Label && node.isInside(play.scene.hud.log)));

        var places = hand.all<Button>(button => button.isInside(hand.find<PlaceButtons>())).ToList();
        hand.click(places[0]);
        hand.click(hand.button(places[1].text)); // the last choice counts
        hand.tap(Keys.Escape);
        Assert.False(confirm.isEnabled);
        hand.click(hand.button(places[1].text));
        hand.click(confirm);
        hand.runUntil(() => hand.all<ArrivalList>(list => list.isSeen).Any());
        Assert.Equal(2, hand.all<RegionEntry>().Count()); // including the arrivals of the scenario itself
        Assert.Contains(play.sc.phases.the<ZUN_PhaseReinforcement>().results, one => one.result.destinationName == places[1].text);
        Assert.False(play.scene.map.userInteractions);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is GUIPhaseIncome);
    }

    /// <summary>A card that restores units asks which ones before the list of arrivals opens, so that
    /// the keys then work for the list.</summary>
    [Fact]
    public void A_healing_card_asks_before_the_list_of_arrivals_opens()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.program.userProfile.enableAnimations = false;
        play.playUntil(GamePhaseType.LandMovement);
        var (sc, player) = (play.sc, play.sc.players.current!);
        using (hand.stage.loop.hold())
        {
            List<QV_Unit> wounded =
            [
                .. sc.units.Where(unit =>
                    player.owns(unit.nation)
                    && unit.isCombat
                    && unit.hasStatus(UnitStatusType.On_Map)
                    && unit.hasMoveDomain(DomainType.Land)
                ),
            ];
            foreach (var unit in wounded)
                unit.setSteps(1);
            var card = sc.cards.First(card => card.name == "Field Hospital");
            var effect = card.getEffects<HealUnitsEffect>(onlyToApply: false)[0];
            effect.duration = new(CardEffectDurationType.Permanent);
            effect.unitSelection!.combatUnits!.AddRange(wounded);
            (card.side, effect.targetChoice!.choosingSide, card.inHand) = (player.nationSide, player.nationSide, true);
            Assert.True(card.updatePlayableState(sc, null, GamePhaseType.Supply, true));
            card.initForPlay(true, sc.currentTurn, 1, GamePhaseType.Supply, player);
            effect.fromDictionary(
                new()
                {
                    ["id"] = effect.id.ToString(),
                    ["active"] = true,
                    ["applied"] = true,
                },
                fromSave: true
            );
        }
        play.expectArrivals(turn: 2);
        play.open<GUIPhaseReinforcements>();
        hand.click(hand.all<Button>(button => button.isInside(hand.find<PlaceButtons>())).First());
        hand.click(hand.find<NextPhaseButton>(button => button.isInside(hand.find<ArrivalChoice>())));
        hand.runUntil(() => hand.all<TargetChoice>().Any());
        hand.runUntil(
            () =>
            {
                if (hand.all<ArrivalList>(list => list.isSeen).Any())
                    return true;
                HastyCards.dismiss(hand);
                return false;
            },
            30
        );
        Assert.IsType<GUIPhaseReinforcements>(hand.stage.screens.top);
        hand.tap(Keys.Enter);
        hand.runUntil(() => hand.stage.screens.top is GUIPhaseIncome);
    }

    /// <summary>One stack is in the town, the other outside.</summary>
    [Fact]
    public void Reinforcements_can_join_any_stack_of_a_region_by_clicks_on_the_map()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.program.userProfile.enableAnimations = false;
        play.expectArrivals(turn: 2);
        play.sc.phases.the<ZUN_PhaseReinforcement>().properties[^1].destType = ReinforcementDestination.OnFriendlyStack;
        play.open<GUIPhaseReinforcements>();
        var map = play.scene.map;
        var place = map.regionViewFor(play.sc.regions.regionWithName("Velm"))!.position;
        hand.play(() => map.moveTo(place, map.zoom, 0));

        // A click on a stack must not open its panel, because the panel would cover the choice.
        hand.click(map.regionViewFor(play.sc.regions.regionWithName("Velm"))!.unitViews[0]);
        hand.run(.5f);
        Assert.False(play.scene.hud.stack.isSeen);

        string[] joined = [.. Enumerable.Range(0, 3).Select(_ => join())];
        Assert.Equal(["Velm", "Velm, inside"], joined.Distinct().Order());
        Assert.Equal(joined[0], joined[2]);

        string join()
        {
            hand.stage.pointer.moveTo(map.windowPlace(place));
            hand.stage.pointer.press();
            hand.stage.pointer.release();
            hand.run(.5f);
            return hand.find<Button>(button => button.chosen && button.isInside(hand.find<PlaceButtons>())).text;
        }
    }

    /// <summary>The log opens above the units for sale. Escape closes it before it opens the menu.</summary>
    [Fact]
    public void The_log_can_be_read_while_units_are_bought()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhasePurchase>();
        var log = play.scene.hud.log;
        log.toggle();
        hand.run(.5f);
        Assert.True(log.isUnfolded);
        Assert.True(log.windowPoint(log.size).Y < hand.find<UnitList>().windowPoint(Vector2.Zero).Y);
        _ = play.scene.messages.show("Raise a regiment", "Drag it to Osterlee.");
        hand.run(.5f);
        var message = hand.find<InGameStaticMessageCanvas>().children[0];
        Assert.True(log.windowPoint(Vector2.Zero).X > message.windowPoint(message.size).X);
        play.scene.messages.hide();
        hand.run(1);
        hand.tap(Keys.Escape);
        hand.run(.3f);
        Assert.False(log.isUnfolded);
        Assert.IsType<GUIPhasePurchase>(hand.stage.screens.top);
    }

    /// <summary>While units are bought, the map shows the player's workshops. Afterwards it returns to the view that he had.</summary>
    [Fact]
    public void After_the_purchases_the_map_returns_to_its_previous_view()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        hand.run(1);
        var (camera, before) = (play.scene.map.camera, play.scene.map.camera.center);
        play.open<GUIPhasePurchase>();
        hand.run(1);
        Assert.True(Vector2.Distance(before, camera.center) > 20);
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        Assert.Equal(before, camera.center);
    }

    /// <summary>Neither the plate with the name of the phase nor the panels may cover a place where units can be raised.</summary>
    [Theory, InlineData(1600, 900), InlineData(1024, 640)]
    public void No_panel_covers_a_region_where_units_can_be_built(int width, int height)
    {
        using var play = new PlayedProgram(hand);
        hand.stage.resize(width, height);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        hand.run(1);
        hand.click(hand.find<UnitList>(list => list.screen == shelf)[0]);
        hand.run(.2f);
        var workshops = play.scene.map.views.Where(view => view.selectState == RegionState.ProductionAccepted).ToList();
        Assert.NotEmpty(workshops);
        Node[] panels = [hand.find<HUDPhaseLabel>(), hand.find<PlaceButtons>(), hand.find<PurchaseSummary>()];
        foreach (var view in workshops)
        foreach (var panel in panels)
        {
            var covered = new Rect(panel.windowPoint(default), panel.size * hand.stage.scale);
            Assert.False(covered.contains(play.scene.map.windowPlace(view.position)), $"{view.title} is under {panel.GetType().Name}");
        }
    }

    /// <summary>Many players double-click where one click is enough. The second click must neither undo the choice of the unit nor open the
    /// town where it is raised. Others press Enter to confirm the unit, and that must not end the phase.</summary>
    [Fact]
    public void A_unit_can_be_bought_with_double_clicks()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        hand.run(1);
        var unit = hand.find<UnitList>(list => list.screen == shelf)[0];
        hand.doubleClick(unit);
        hand.run(1);
        Assert.True(unit.chosen);
        hand.tap(Keys.Enter);
        Assert.Equal(shelf, hand.stage.screens.top);
        hand.doubleClick(play.scene.map.views.First(view => view.selectState == RegionState.ProductionAccepted).structureView!);
        hand.run(1);
        Assert.True(unit.isGone);
        Assert.Equal(shelf, hand.stage.screens.top);

        // On a slow computer, both clicks may come in the same frame. The unit must not seem to be refused after it was bought.
        hand.click(hand.find<UnitList>(list => list.screen == shelf)[1]);
        hand.point(hand.find<Button>(button => button.isInside(hand.find<PlaceButtons>())));
        for (int click = 0; click < 2; click++)
        {
            hand.stage.pointer.press();
            hand.stage.pointer.release();
        }
        hand.run(.2f);
        Assert.Empty(play.scene.map.notes.children);
    }

    [Fact]
    public void The_units_for_sale_keep_their_places_after_a_purchase()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        var list = hand.find<UnitList>(list => list.screen == shelf);
        var (bought, next) = (list[1], list[2]);
        var place = next.windowCenter;
        hand.click(bought);
        hand.click(hand.find<Button>(button => button.isInside(hand.find<PlaceButtons>())));
        hand.run(.2f);
        Assert.Equal(place, next.windowCenter);
        hand.stage.pointer.moveTo(bought.windowCenter);
        hand.stage.pointer.press();
        hand.stage.pointer.release();
        hand.run(.2f);
        Assert.True(list.chosen.isEmpty);

        // A unit that is taken back returns to its place. When the list is sorted, it is shown from its start, and the empty places go.
        hand.click(hand.find<Button>(button => button.isInside(hand.find<PurchaseSummary>()) && button is not NextPhaseButton));
        Assert.Equal(bought, list[1]);
        hand.click(bought);
        hand.click(hand.find<Button>(button => button.isInside(hand.find<PlaceButtons>())));
        list.reveal(list[list.count - 1].units[0]!);
        hand.run(.5f);
        hand.click(hand.button(L.str("Purchase_SortPrice")));
        hand.run(.5f);
        Assert.False(list.hasPlaceOf(bought.units[0]!));
        Assert.True(list[0].windowPoint(Vector2.Zero).X >= list.windowPoint(Vector2.Zero).X);
    }

    /// <summary>Several units are mostly raised one after the other, with clicks in the same place. So the buttons must not move when one
    /// of them says that the next unit there costs upkeep.</summary>
    [Fact]
    public void Buttons_for_places_do_not_move_when_upkeep_is_added()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        var units = hand.find<UnitList>(list => list.screen == shelf);
        const string town = "Tarnwater, Tarn Keep";
        hand.click(units[0]);
        hand.run(.2f);
        Vector2[] before = [.. buttons().Select(button => button.windowCenter)];
        for (int bought = 0; bought < 5 && !hasUpkeep(); bought++)
        {
            hand.click(buttons().First(button => button.text == town));
            hand.run(.2f);
            hand.click(units[0]);
            hand.run(.2f);
        }
        Assert.True(hasUpkeep());
        Assert.Equal(before, buttons().Select(button => button.windowCenter));

        IEnumerable<Button> buttons() => hand.all<Button>(button => button.isInside(hand.find<PlaceButtons>()));
        bool hasUpkeep() =>
            hand.all<Label>(label => label.isInside(hand.find<PlaceButtons>())).Any(label => label.text.StartsWith("upkeep"));
    }

    [Fact]
    public void Ending_the_purchases_without_buying_anything_needs_an_answer()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        hand.click(hand.button(L.str("Purchase_End_Purchases")));
        Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
        hand.tap(Keys.Escape);
        hand.run(.5f);
        Assert.Equal(shelf, hand.stage.screens.top);

        hand.tap(Keys.Enter);
        Assert.IsType<GUIMessageBox>(hand.stage.screens.top);
        hand.tap(Keys.Enter);
        hand.runUntil(() => play.sc.phases.currentPhaseType != GamePhaseType.Purchase);
    }

    /// <summary>The last lesson about purchases says that new units come too late.</summary>
    [Fact]
    public void Nobody_is_asked_to_buy_units_in_the_last_turn_of_the_tutorial()
    {
        using var play = new PlayedProgram(hand, program => program.userProfile.showTutorialCards = false);
        play.start("new", "Tutorial");
        play.open<GUIPhasePurchase>();
        Assert.True(play.sc.phases.the<ZUN_PhasePurchase>().hasForgottenToBuy(play.sc));
        play.sc.current!.debugSetLastTurn(play.sc.currentTurn);
        hand.tap(Keys.Enter);
        hand.runUntil(() => play.sc.phases.currentPhaseType != GamePhaseType.Purchase);
    }

    [Fact]
    public void Escape_gives_up_the_chosen_unit_before_it_opens_the_menu()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        var units = hand.find<UnitList>(list => list.screen == shelf);
        hand.click(units[0]);
        play.scene.showInfo(units[0].units[0]);
        hand.tap(Keys.Escape);
        Assert.Equal((false, false), (play.scene.hud.info.isShown, units.chosen.isEmpty));
        hand.tap(Keys.Escape);
        hand.run(.1f);
        Assert.True(units.chosen.isEmpty);
        Assert.Empty(hand.all<PlaceButtons>(places => places.isSeen));
        Assert.DoesNotContain(play.scene.map.views, view => view.selectState == RegionState.ProductionAccepted);
        Assert.Equal(shelf, hand.stage.screens.top);
        hand.tap(Keys.Escape);
        Assert.IsType<InGameMenu>(hand.stage.screens.top);
    }

    [Fact]
    public void Towns_can_be_opened_while_units_are_bought()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhasePurchase>();
        hand.run(1);
        var town = play.region("Velm").structure!;
        hand.play(() => play.scene.map.moveTo(play.region("Velm"), Map.zoomMapExamineRegion));
        play.scene.showInfo(town);
        var plate = play.scene.map.regionViewFor(play.region("Velm"))!.structureView!;
        hand.click(plate);
        hand.run(1);
        Assert.IsType<GUIStructureInfos>(hand.stage.screens.top);
        Assert.False(play.scene.hud.info.isShown);
        hand.tap(Keys.Escape);
        hand.run(1);

        // A click on a town opens it, but not while a bought unit is being placed.
        hand.click(hand.find<UnitList>().all<StackCounters>().First());
        hand.click(plate);
        hand.run(1);
        Assert.IsType<GUIPhasePurchase>(hand.stage.screens.top);
    }

    [Fact]
    public void The_list_of_incomes_says_why_a_region_pays_nothing()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var side = play.sc.players.current!.nationSide!;
        QV_Region land = play.sc.regions.regionsFor(side)!.First(region => region.income > 0 && region.structure == null),
            sea = play.sc.regions.regionWithName("Ide Strait")!;
        land.setBombed(land.income);
        sea.nationSide = side;
        sea.setResources(2, 0);
        Assert.True(sea.hasEnemyUnit(side, false));

        play.open<GUIPhaseIncome>();
        hand.click(hand.find<Label>(label => label.text == L.str("Income_Regions")));
        string list = string.Join('\n', hand.all<Label>().Select(label => label.text));
        Assert.Contains($"{L.str(land.name)}: 0 (bombs)", list);
        Assert.Contains("Ide Strait: 0 (enemy ships)", list);
    }

    [Fact]
    public void The_next_phase_button_says_if_cards_can_be_played_first()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseMaintenance>();
        var held = play.sc.players.current!.cardsInHand;
        held.clear();
        Assert.Equal("On to purchases", NextPhaseButton.onTo(play.sc));
        held.addCard(play.sc.cards.First(card => card.name == "War Bonds"));
        Assert.Equal("On to your cards", NextPhaseButton.onTo(play.sc));
    }

    [Fact]
    public void Purchases_that_are_taken_back_cost_nothing()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        foreach (
            var unit in play.sc.units.withSide(play.sc.players.current!.nationSide)!.withCategory(UnitCategoryType.Combat).toUnit().Take(3)
        )
            unit.takeHit(1);
        play.open<GUIPhasePurchase>();
        var phase = play.sc.phases.the<ZUN_PhasePurchase>();
        int before = phase.projectedTreasury();
        buySomething();
        Assert.Equal(before - phase.totalCost(), phase.projectedTreasury());
        Assert.Equal((1, 1, 1), (phase.boughtUnitsList.count, phase.boughtCards, phase.boughtRepair));

        while (
            hand.all<Button>(button => button.isInside(hand.find<PurchaseSummary>()) && button is not NextPhaseButton).FirstOrDefault()
                is { } back
        )
        {
            hand.click(back);
            hand.run(.1f);
        }
        Assert.Equal(before, phase.projectedTreasury());
        Assert.True(phase.boughtUnitsList.isEmpty);
    }

    /// <summary>The phase must not end by itself because the player was in the menu.</summary>
    [Theory, InlineData(1), InlineData(3)]
    public void A_replacement_can_be_taken_back_even_after_leaving_the_war(int bought)
    {
        using var play = new PlayedProgram(hand);
        play.program.userProfile.enableAnimations = false;
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        foreach (
            var one in play.sc.units.withSide(play.sc.players.current!.nationSide)!.withCategory(UnitCategoryType.Combat).toUnit().Take(2)
        )
            one.takeHit(1);
        play.sc.phases.the<ZUN_PhaseReplacement>().replacementBought = bought;
        play.open<GUIPhaseReplacement>();
        if (bought == 1)
            hand.click(hand.find<UnitList>()[0]);
        hand.run(.1f);
        var before = state();

        hand.play(() => play.program.backToMainMenu(withSave: true));
        hand.play(play.program.continueWar);
        hand.runUntil(() => play.phaseScreen != null, 10);
        hand.run(1);
        Assert.IsType<GUIPhaseReplacement>(play.phaseScreen);
        Assert.Equal(before, state());
        hand.click(hand.find<UnitList>()[0]);
        hand.run(.1f);
        Assert.Equal((before.left + 1, before.full - 1), state());

        (int left, int full) state() =>
            (
                play.sc.phases.the<ZUN_PhaseReplacement>().replacementBought,
                hand.all<UnitList>(list => list.screen is GUIPhaseReplacement).Sum(list => list.units.Count(unit => !unit.isWeakened))
            );
    }

    /// <summary>The counter on the map shows only the units outside the town.</summary>
    [Fact]
    public void The_upkeep_list_shows_how_many_units_are_inside_a_town()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        play.sc.players.current!.treasury = 100;
        play.gather(9, "Port Aldane");
        var upkeep = play.open<GUIPhaseMaintenance>();
        var row = hand.find<Choice>(row => row.screen == upkeep && row.all<Label>().Any(label => label.text == "Port Aldane"));
        var town = play.sc.regions.regionWithName("Port Aldane")!.structure!;
        Assert.Contains(row.all<Label>(), label => label.text == L.str("Upkeep_InTown", StackFace.strengthOf(town.toStack)));
    }

    [Fact]
    public void A_click_on_a_unit_in_the_upkeep_list_shows_its_page()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        play.sc.players.current!.treasury = 3;
        var upkeep = play.open<GUIPhaseMaintenance>();
        var unit = hand.find<UnitList>(list => list.screen == upkeep)[0];
        hand.click(unit);
        hand.run(.1f);
        Assert.Equal(unit.units[0], play.scene.hud.info.page?.about);
        Assert.True(play.scene.hud.info.isShown);
    }

    /// <summary>The sum includes the stacks that the remaining money is not enough for.</summary>
    [Fact]
    public void The_sum_of_unpaid_upkeep_is_correct()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        play.sc.players.current!.treasury = 3;
        var upkeep = play.open<GUIPhaseMaintenance>();
        play.press(Keys.Enter, hand.find<NextPhaseButton>(button => button.screen == upkeep));
        hand.run(.2f);
        Assert.Equal(("4", "2 short"), (valueOf("Upkeep_Unpaid"), hand.find<Label>(label => label.text.EndsWith("short")).text));
        // The treasury is charged later, but the bar above must not contradict the window.
        Assert.Equal((3, "2"), (play.sc.players.current!.treasury, valueOf("General_Treasury_Cap")));
        Assert.Equal("2", hand.find<HUDPlayersInfos>().all<HUDFigure>().First().all<Label>().First().text);
        Assert.Contains(hand.all<Label>(), label => label.text.StartsWith("Too dear: all ships") && label.text.EndsWith("3)"));
        Assert.Equal("Pay all aircraft", hand.find<NextPhaseButton>(button => button.screen == upkeep).text.Split("  ")[0]);

        string valueOf(string key) =>
            hand.find<Label>(label => label.text == L.str(key)).parent!.children[1].children.OfType<Label>().First().text;
    }

    /// <summary>Shift and a click choose a range of units, in either direction, but never more than necessary:
    /// the rest of the range is spared.</summary>
    [Fact]
    public void Shift_and_a_click_choose_a_range_of_unpaid_units()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.open<GUIPhaseIncome>();
        play.sc.players.current!.treasury = 0;
        play.gather(25, "Brask");
        var upkeep = play.open<GUIPhaseMaintenance>();
        hand.click(hand.find<Choice>(row => row.screen == upkeep && row.all<Label>().Any(label => label.text == "Brask")));
        var list = hand.find<UnitList>(list => list.screen == upkeep);
        int due = ZUN_PhaseMaintenance.disbandCount(list.units),
            last = list.count - 1;
        Assert.InRange(due, 8, last - 5);

        click(2);
        click(5, shift: true);
        Assert.Equal([2, 3, 4, 5], marked());
        click(3);
        click(last);
        click(0, shift: true);
        Assert.Equal([2, 4, 5, .. Enumerable.Range(last - due + 4, due - 3)], marked());
        Assert.Equal(0, ZUN_PhaseMaintenance.disbandCount(list.units));

        void click(int place, bool shift = false)
        {
            list.reveal(list[place].units[0]!);
            hand.run(.5f);
            if (shift)
                hand.stage.keyboard.press(Keys.LeftShift);
            hand.click(list[place]);
            hand.stage.keyboard.release(Keys.LeftShift);
            hand.run(.1f);
        }

        IEnumerable<int> marked() =>
            Enumerable.Range(0, list.count).Where(place => list[place].units[0]!.hasModificatorEffect(ModificatorEffectType.Disbanded));
    }

    /// <summary>The panel of the stack and the buttons for places are both above the units for sale,
    /// so only one of them may be open.</summary>
    [Fact]
    public void The_stack_panel_and_the_buttons_for_places_are_never_both_open()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        var (map, stack) = (play.scene.map, play.scene.hud.stack);
        hand.click(hand.find<UnitList>(list => list.screen == shelf)[0]);
        var places = hand.find<PlaceButtons>(one => one.screen == shelf);
        hand.play(() =>
        {
            map.selectUnit(map.regionViewFor(play.sc.regions.regionWithName("Osterlee"))!.unitViews[0]);
            return Task.CompletedTask;
        });
        hand.run(.1f);
        Assert.Equal((true, false), (stack.isSeen, places.isSeen));
        hand.click(hand.find<UnitList>(list => list.screen == shelf)[1]);
        hand.run(.1f);
        Assert.Equal((false, true), (stack.isSeen, places.isSeen));
    }

    /// <summary>The chosen unit is placed even where an army hides the ground. The army's own panel must not open,
    /// because it would be in the way.</summary>
    [Fact]
    public void A_click_on_an_army_places_the_chosen_unit_in_its_region()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var shelf = play.open<GUIPhasePurchase>();
        var phase = play.sc.phases.the<ZUN_PhasePurchase>();
        hand.click(hand.find<UnitList>(list => list.screen == shelf)[0]);
        var army = play
            .scene.map.views.Where(view => view.selectState == RegionState.ProductionAccepted)
            .SelectMany(view => view.unitViews)
            .First(counter => counter.owner == play.scene.map.watcher);
        hand.play(() => play.scene.map.moveTo(army.position, play.scene.map.zoom, 0));
        hand.click(army);
        hand.run(.2f);
        Assert.Equal((1, false), (phase.boughtUnitsList.count, play.scene.hud.stack.isSeen));
        Assert.False(army.regionView.production!.isEmpty);
    }

    /// <summary>The two buttons must stay in one line, however many places there are and however long their names.</summary>
    [Theory]
    [InlineData(4, "Orlen Gate")]
    [InlineData(13, "Orlen Gate")]
    [InlineData(14, "Aérodrome de Ruden, garnison")]
    [InlineData(9, "A name that is much too long for any of the buttons in a row")]
    public void The_buttons_for_a_region_and_its_town_are_in_the_same_row(int before, string name)
    {
        var places = new PlaceButtons { width = 950 };
        hand.stage.screens.push(new Screen { children = { places } });
        for (int count = 0; count < before; count++)
        {
            List<QV_Region> regions = [.. Enumerable.Range(0, count).Select(_ => new QV_Region())];
            QV_Region both = new();
            places.show("", regions.Append(both).Append(both).Select(region => (name, (QV_Region?)region, false, (Action)(() => { }))));
            hand.run();
            var buttons = hand.all<Button>(button => button.isInside(places)).TakeLast(2).ToList();
            Assert.Equal(buttons[0].windowCenter.Y, buttons[1].windowCenter.Y);
        }
    }

    void buySomething()
    {
        hand.click(hand.find<UnitList>(list => list.screen is GUIPhasePurchase)[0]);
        hand.click(hand.find<Button>(button => button.isInside(hand.find<PlaceButtons>())));
        hand.run(.1f);
        foreach (var button in hand.all<SaleButton>().ToList())
            hand.click(button);
        hand.run(.1f);
    }

    /// <summary>Leaving the war on any of these screens and continuing it later must change neither money nor units.</summary>
    [Fact]
    public void Leaving_the_war_on_a_money_screen_changes_nothing()
    {
        using var play = new PlayedProgram(hand);
        play.program.userProfile.enableAnimations = false;
        play.start("new");
        leaveOn<GUIPhaseIncome>();
        leaveOn<GUIPhaseMaintenance>();
        leaveOn<GUIPhasePurchase>(buySomething);

        void leaveOn<T>(Action? act = null)
            where T : GUIScene
        {
            play.open<T>();
            act?.Invoke();
            var before = state();
            hand.play(() => play.program.backToMainMenu(withSave: true));
            hand.click(hand.button(L.str("MainMenu_Continue")));
            hand.runUntil(() =>
                play.program.war?.scene is { } && play.phaseScreen != null || play.program.war?.scene?.hud.isAwaitingPlayer == true
            );
            Assert.Equal(before, state());
        }

        (int, int, int) state() =>
            (
                play.sc.players.current!.treasury,
                play.sc.phases.current is ZUN_PhasePurchase purchase ? purchase.projectedTreasury() : 0,
                play.sc.units.withSide(play.sc.players.current.nationSide)!.withStatus(UnitStatusType.On_Map).stepCount
            );
    }
}
