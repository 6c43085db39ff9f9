using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class StackPlayTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    (PlayedProgram, OpenWar) begin(GamePhaseType phase)
    {
        var play = new PlayedProgram(hand, program => program.userProfile.enableAnimations = false);
        play.start("new");
        play.playUntil(phase);
        return (play, new(hand, play.scene));
    }

    IEnumerable<string> orders => hand.all<UnitActionButton>().Select(button => button.all<Label>().First().text);

    void press(string order) => hand.click(hand.find<UnitActionButton>(button => button.all<Label>().First().text == order));

    void allIsWell(PlayedProgram play) => Assert.Empty(play.sc.checkPlaces());

    [Fact]
    public void A_part_of_a_stack_can_march_away_and_come_back()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var home = war.region("Osterlee");
        hand.click(home.unitViews[0]);
        var all = home.unitViews[0].units;
        Assert.Equal(["Dig in"], orders);

        // Chooses two of the five units, and moves them without the rest.
        var entries = hand.all<StackCounters>().ToArray();
        var part = new QV_UnitStack([entries[2].units[0]!, entries[3].units[0]!]);
        hand.click(entries[2]);
        hand.click(entries[3]);
        Assert.Equal(["Dig in", "Split off", "Disband"], orders);
        hand.point(entries[2]);
        hand.stage.pointer.press();
        war.pull(war.map.windowPlace(home.position));
        war.pull(war.map.windowPlace(war.region("Velm").position + new Vector2(4, 8)));
        hand.stage.pointer.release();
        hand.run(2);
        Assert.True(war.region("Velm").region.contains(part, true, false));
        Assert.Equal(all.count - 2, play.scene.hud.stack.all<StackCounters>().Count());

        // Splits off one more unit with the keys alone. It then joins the stack again.
        hand.tap(Keys.Tab);
        while (hand.stage.keyboard.focus is not StackCounters)
            hand.tap(Keys.Tab);
        hand.tap(Keys.Enter);
        press("Split off");
        Assert.Equal(2, home.unitViews.Count);
        hand.drag(home.unitViews[1], home.unitViews[0]);
        hand.run(1);
        Assert.Single(home.unitViews);
        allIsWell(play);
    }

    /// <summary>Many new players click the place to which they want to march.</summary>
    [Fact]
    public void A_click_on_a_place_within_reach_says_that_units_must_be_dragged()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var own = war.region("Osterlee").unitViews[0];
        Assert.False(isTold(() => hand.click(own)));
        Assert.True(isTold(() => war.clickFields("Iskerry")));
        Assert.True(isTold(() => hand.click(hand.find<RegionAnchorStructureView>(town => town.regionView == war.region("Iskerry")))));
        Assert.True(isTold(() => hand.click(war.region("Iskerry").unitViews[0])));

        bool isTold(Action click)
        {
            hand.click(war.region("Sallowfield").unitViews[0]);
            hand.run(5);
            click();
            return hand.all<Label>().Any(label => label.text == L.str("March_DragHere"));
        }
    }

    /// <summary>On its way from the panel the pointer crosses regions that the player does not mean. Only a
    /// bend in its way means a detour.</summary>
    [Theory]
    [InlineData("Iskerry, Marrowford", "Sallowfield, Marrowford")]
    [InlineData("Iskerry, Osterlee", "Sallowfield, Osterlee")]
    [InlineData("Osterlee, Velm, Ruden", "Sallowfield, Osterlee, Velm, Ruden")]
    [InlineData("Iskerry, Sallowfield, Brask, Velm", "Sallowfield, Brask, Velm")]
    public void Units_dragged_from_the_panel_take_the_direct_path(string drawn, string marched)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        hand.click(war.region("Sallowfield").unitViews[0]);
        hand.run(1);
        var entries = hand.all<StackCounters>().Take(3).ToArray();
        foreach (var entry in entries)
            hand.click(entry);
        hand.point(entries[0]);
        hand.stage.pointer.press();
        foreach (string name in drawn.Split(", "))
            war.pull(war.map.windowPlace(war.region(name).position + new Vector2(4, 8)));
        hand.stage.pointer.release();
        hand.run(3);
        Assert.Equal(marched, string.Join(", ", entries[0].units[0]!.lastMovementPath?.Select(region => region.name) ?? []));
        allIsWell(play);
    }

    /// <summary>The camera moves to the stack while the panel of its units opens over the map.</summary>
    [Theory, InlineData("MarrowLine"), InlineData("Tutorial")]
    public void The_panel_of_a_stack_does_not_cover_the_next_stack(string scenario)
    {
        using var play = new PlayedProgram(hand);
        play.start("new", scenario);
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        var (map, panel) = (play.scene.map, play.scene.hud.stack);
        for (int i = 0; i < 8; i++)
        {
            hand.play(() => map.resetCamera(0));
            hand.tap(Keys.N);
            hand.run(1);
            var place = map.windowPlace(map.selectedUnitView!.position);
            var covered = new Rect(panel.windowPoint(Vector2.Zero), panel.size * hand.stage.scale).grow(20);
            Assert.True(map.isInView(map.selectedUnitView.position, 40), $"{map.selectedUnitView.regionView.region.name} at {place}");
            Assert.False(covered.contains(place), $"{map.selectedUnitView.regionView.region.name} at {place} under {covered}");
        }
    }

    [Fact]
    public void The_panel_of_a_stack_becomes_narrower_with_the_window()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        play.gather(12, "Brask");
        war.map.selectUnit(war.region("Brask").unitViews[0]);
        hand.run(.5f);
        hand.stage.resize(1024, 640);
        hand.run();
        var (panel, button) = (play.scene.hud.stack, play.scene.hud.nextPhaseButton);
        Assert.True(panel.windowPoint(panel.size).X < button.windowPoint(default).X);
    }

    /// <summary>Wherever the chosen stack is in the window, it must become visible beside the panel of its units and the info window. A
    /// second click moves nothing, and when both are closed the map has its old limits again.</summary>
    [Theory, InlineData(1600, 900), InlineData(1024, 640)]
    public void The_map_scrolls_until_no_panel_covers_the_chosen_stack(int width, int height)
    {
        using var play = new PlayedProgram(hand);
        hand.stage.resize(width, height);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(2);
        var (map, hud, window) = (play.scene.map, play.scene.hud, new Vector2(width, height));
        var end = farthest();
        foreach (string name in (ReadOnlySpan<string>)["Osterlee", "Eastering", "Brask"])
        foreach (var part in (ReadOnlySpan<Vector2>)[new(.1f, .9f), new(.6f, .9f), new(.75f, .75f), new(.9f, .5f), new(.9f, .2f)])
        {
            var counter = map.regionViewFor(play.sc.regions.regionWithName(name))!.unitViews[0];
            hand.play(() => map.moveTo(counter.position, 100, 0));
            hand.play(() => map.moveTo(counter.position + map.camera.center - map.camera.toMap(window * part), null, 0));
            hand.click(counter);
            hand.run(1);
            isSeen();
            hand.click(counter, PointerButton.Right);
            hand.run(1);
            isSeen();
            var before = map.camera.center;
            hand.click(counter);
            hand.run(1);
            Assert.Equal(before, map.camera.center);
            while (hud.closeTopmost())
                hand.run(1);
            // The map moves back only when the pointer has left it.
            hand.stage.pointer.moveTo(new(-1));
            hand.run(1);
            Assert.Equal(end, farthest());

            void isSeen()
            {
                var place = map.windowPlace(counter.position);
                Assert.True(map.isInView(counter.position, 20), $"{name} from {part} at {place}");
                foreach (Node panel in (ReadOnlySpan<Node>)[hud.stack, hud.info])
                    Assert.False(
                        panel.visible && new Rect(panel.windowPoint(default), panel.size * hand.stage.scale).grow(20).contains(place),
                        $"{name} from {part} at {place} under {panel.name}"
                    );
            }
        }

        Vector2 farthest() => map.correctCameraPosition(new(9999), 100);
    }

    /// <summary>The panel of the units opens where the stack is not, so the map need not move the stack away from the pointer.</summary>
    [Theory, InlineData(.3f), InlineData(.5f), InlineData(.8f)]
    public void A_stack_can_be_dragged_from_where_it_was_clicked(float height)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var (home, map) = (war.region("Osterlee"), war.map);
        var place = new Vector2(500, 900 * height);
        hand.play(() => map.moveTo(home.unitViews[0].position + map.camera.center - map.camera.toMap(place), null, 0));
        var army = home.unitViews[0].units;
        hand.click(home.unitViews[0]);
        hand.run(1);
        Assert.True(play.scene.hud.stack.isSeen);
        hand.stage.pointer.press();
        war.pull(map.windowPlace(war.region("Velm").position + new Vector2(4, 8)));
        hand.stage.pointer.release();
        hand.run(2);
        Assert.True(war.region("Velm").region.contains(army, true, false));
    }

    /// <summary>The panel grows when a ship is chosen, to show the units aboard. A click beside the first one must still hit the next
    /// ship.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_units_in_the_panel_stay_under_the_pointer_when_a_ship_is_chosen(bool isAbove)
    {
        var (play, war) = begin(GamePhaseType.NavalMovement);
        using var _ = play;
        var panel = play.scene.hud.stack;
        war.map.selectUnit(war.region("Ambry Gulf").unitViews[0]);
        panel.isAbove = isAbove;
        hand.run(.5f);
        var ship = panel.all<StackCounters>().First(entry => entry.units[0]!.isTransport);
        var (place, height) = (ship.windowCenter, panel.size.Y);
        hand.click(ship);
        hand.run(.1f);
        Assert.True(panel.size.Y > height);
        Assert.Equal(place, ship.windowCenter);
    }

    [Fact]
    public void The_advice_for_a_small_fleet_does_not_cover_the_buttons()
    {
        using var play = new PlayedProgram(hand, program => program.userProfile.language = SystemLanguage.French);
        play.start("new");
        play.playUntil(GamePhaseType.NavalMovement);
        var war = new OpenWar(hand, play.scene);
        var fleet = war.region("Ambry Gulf").unitViews[0].units.toUnit();
        // Two ships are left: one that fights on land too, and a transport.
        play.sc.place(new(fleet.Where((_, i) => i is not (1 or 5))), war.region("Port Aldane").region.structure!);
        war.map.updateRegionsAnchors();
        war.map.selectUnit(war.region("Ambry Gulf").unitViews[0]);
        hand.run(.5f);
        hand.click(hand.all<StackCounters>().Last());
        hand.run(.5f);

        var advice = play.scene.hud.stack.all<Label>().First(label => label.text.Contains("Glissez-la"));
        var beside = play.scene.hud.stack.all<Button>().First(button => button.visible);
        Assert.True(advice.size.Y <= 50, $"it is {advice.size.Y} high");
        Assert.True(advice.windowCenter.X + advice.size.X / 2 <= beside.windowCenter.X - beside.size.X / 2);
    }

    [Fact]
    public void The_map_says_that_cards_must_be_played_before_marches()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.goOnUntil(
            () => hand.stage.screens.top is GUICards && play.sc.phases.currentPhaseType == GamePhaseType.LandMovement,
            "a card can be played before the marches"
        );
        hand.run(1);
        var war = new OpenWar(hand, play.scene);
        war.march(war.region("Osterlee").unitViews[0], "Velm");
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("March_AfterCards"));
    }

    [Fact]
    public void Orders_say_why_they_are_refused_and_disbanding_asks_first()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        hand.click(war.region("Osterlee").unitViews[0]);
        press("Dig in");
        var trench = hand.find<UnitActionButton>();
        Assert.Equal((false, "already dug in"), (trench.enabled, trench.all<Label>().Last().text));

        var entries = hand.all<StackCounters>().ToArray();
        var last = entries[^1].units[0]!;
        hand.click(entries[^1]);
        press("Disband");
        hand.tap(Keys.Escape);
        Assert.False(last.isDead);
        press("Disband");
        hand.tap(Keys.Enter);
        hand.run(.5f);
        Assert.Equal((entries.Length - 1, false), (hand.all<StackCounters>().Count(), last.hasStatus(UnitStatusType.On_Map)));
        Assert.Contains(play.scene.hud.log.texts, text => text.StartsWith("Disbanded: "));
        allIsWell(play);
    }

    [Fact]
    public void The_next_stack_button_skips_stacks_that_were_put_aside()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var phase = (ZUN_MovementPhase)play.sc.phases.current;
        var button = hand.find<StackCycleButton>();
        HashSet<RegionAnchorUnitView> wanted = [.. phase.notMovedUnits!.Select(war.map.anchorUnitView).OfType<RegionAnchorUnitView>()],
            shown = [];
        for (int i = 0; i < wanted.Count; i++)
        {
            hand.click(button);
            shown.Add(war.map.selectedUnitView!);
        }
        Assert.True(wanted.SetEquals(shown));
        Assert.Contains($"{wanted.Count} ", button.text);

        // Players who use only the keys have the focus on the button.
        var aside = war.map.selectedUnitView!;
        hand.stage.keyboard.focusOn(button, show: true);
        hand.tap(Keys.Space);
        for (int i = 0; i < wanted.Count; i++)
        {
            Assert.NotEqual(aside, war.map.selectedUnitView);
            hand.click(button);
        }
    }

    /// <summary>A stack that has marched or been put aside keeps its place in the list, so that the button does
    /// not begin again with the first.</summary>
    [Fact]
    public void The_next_stack_button_keeps_its_order_after_a_march()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var button = hand.find<StackCycleButton>();
        List<RegionAnchorUnitView> order = [next(), next(), next(), next(), next(), next(), next()];
        while (next() != order[0]) { }
        next();

        hand.tap(Keys.Space);
        Assert.Equal(order[2], war.map.selectedUnitView);
        war.march(order[2], L.str(order[2].regionView.region.neighbours.First(near => near.nationSide == war.map.watcher).name));
        Assert.Equal(order[3], next());

        RegionAnchorUnitView next()
        {
            hand.click(button);
            return war.map.selectedUnitView!;
        }
    }

    [Fact]
    public void The_next_stack_button_shows_all_regions_that_aircraft_can_reach()
    {
        var (play, war) = begin(GamePhaseType.AerialMovement);
        using var _ = play;
        hand.click(hand.find<StackCycleButton>());
        hand.run(1);
        Assert.Contains(war.map.views, view => view.isReached);
        Assert.All(war.map.views.Where(view => view.isReached), view => Assert.True(war.map.isInView(view.position, room: 0), view.title));
    }

    /// <summary>A player who answers questions with Return but marches with the mouse uses Return for the main button, so the focus must
    /// not move to the button for the next stack.</summary>
    [Theory, InlineData(Keys.Enter, false), InlineData(Keys.Tab, true)]
    public void The_next_stack_button_gets_the_focus_only_if_the_player_uses_keys(Keys key, bool isLed)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        hand.tap(key);
        play.scene.hud.openMovement((ZUN_MovementPhase)play.sc.phases.current);
        Assert.Equal(isLed, hand.find<StackCycleButton>().isFocused);
    }

    [Fact]
    public void The_space_bar_chooses_a_stack_even_when_none_is_chosen()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        hand.tap(Keys.Space);
        var first = war.map.selectedUnitView;
        Assert.NotNull(first);
        hand.tap(Keys.Escape);
        hand.tap(Keys.Space);
        Assert.True(war.map.selectedUnitView is { } next && next != first);
    }

    /// <summary>When keys lead a march, no pointer scrolls the map. The map itself must keep the end of the path
    /// visible above the panel of the stack.</summary>
    [Theory, InlineData(Keys.Down, .5f), InlineData(Keys.Up, .8f)]
    public void The_end_of_a_path_that_is_drawn_by_keys_stays_visible(Keys way, float height)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var (army, map, panel) = (war.region("Osterlee").unitViews[0], war.map, play.scene.hud.stack);
        hand.play(() => map.moveTo(army.position + map.camera.center - map.camera.toMap(new(500, 900 * height)), null, 0));
        hand.click(army);
        hand.run(1);
        for (int steps = 0; steps < 3; steps++)
        {
            hand.tap(way, shift: true);
            hand.run(1);
            var head = map.views.Single(view => view.title == hand.find<LoadTip>().all<Label>().First().text);
            Assert.True(map.isInView(head.position, 0), head.title);
            Assert.False(panel.area.contains(panel.ownPoint(map.windowPlace(head.position))), head.title);
        }
    }

    [Fact]
    public void A_stack_that_digs_in_awaits_no_more_orders()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        int waiting() => int.Parse(hand.find<StackCycleButton>().text.Split(' ')[0]);
        int before = waiting();
        foreach (string name in (string[])["Osterlee", "Sallowfield", "Brask"])
        {
            hand.click(war.region(name).unitViews[0]);
            hand.run(.5f);
            press("Dig in");
            hand.run(.5f);
            Assert.Equal(--before, waiting());
        }
    }

    [Fact]
    public void The_next_stack_button_counts_stacks_that_are_split_or_joined()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var home = war.region("Osterlee");
        string told() => hand.find<StackCycleButton>().text;
        int before = int.Parse(told().Split(' ')[0]);

        hand.click(home.unitViews[0]);
        hand.click(hand.all<StackCounters>().ElementAt(2));
        press("Split off");
        hand.run(1);
        Assert.Equal(2, home.unitViews.Count);
        Assert.StartsWith($"{before + 1} ", told());
        hand.drag(home.unitViews[1], home.unitViews[0]);
        hand.run(1);
        Assert.Single(home.unitViews);
        Assert.StartsWith($"{before} ", told());
    }

    [Fact]
    public void Bombers_on_their_airfield_show_on_the_map_that_they_will_bomb()
    {
        var (play, war) = begin(GamePhaseType.AerialMovement);
        using var _ = play;
        var counter = bombersAtHome(war);
        using (hand.stage.loop.hold())
            war.map.selectUnit(counter);
        hand.run(.5f);
        hand.click(hand.all<StackCounters>().First(entry => entry.units[0]!.canGoBombing()));
        bool tellsOfBombs() => counter.tags.Any(tag => tag.icon == Icons.path("bombing"));
        Assert.False(tellsOfBombs());
        press("Drop bombs");
        hand.run(.1f);
        // The second press of a double click must not cancel the order.
        hand.stage.pointer.press();
        hand.stage.pointer.release();
        hand.run(.5f);
        Assert.True(tellsOfBombs());
    }

    /// <summary>Stann Heights earns nothing, so no bombs fall there. The player must be told, otherwise
    /// he would wait for them in vain.</summary>
    [Theory]
    [InlineData("Marrowford", "the whole stack", "Velmar bombs Marrowford")]
    [InlineData("Stann Heights", "this region earns nothing", "1st Bombers: no bombs dropped, Stann Heights earns nothing.")]
    public void The_log_reports_the_result_of_a_bombing_order(string target, string note, string outcome)
    {
        var (play, war) = begin(GamePhaseType.AerialMovement);
        using var _ = play;
        using (hand.stage.loop.hold())
            war.map.selectUnit(bombersAtHome(war));
        hand.run(.5f);
        var bombers = hand.all<StackCounters>().First(entry => entry.units[0]!.canGoBombing());
        hand.click(bombers);
        hand.point(bombers);
        hand.stage.pointer.press();
        war.pull(war.map.windowPlace(war.region(target).position + new Vector2(4, 8)));
        hand.stage.pointer.release();
        hand.run(2);

        hand.click(war.region(target).unitViews.First(view => view.owner == war.map.watcher));
        Assert.Contains(hand.find<UnitActionButton>().all<Label>(), label => label.text == note);
        press("Drop bombs");
        hand.run(.5f);
        play.playUntil(GamePhaseType.AerialDefenseMovement);
        Assert.Contains(play.scene.hud.all<GameLogStrip>().Single().texts, text => text.StartsWith(outcome, StringComparison.Ordinal));
    }

    static RegionAnchorUnitView bombersAtHome(OpenWar war) =>
        war
            .map.views.SelectMany(view => view.unitViews)
            .First(view =>
                view.owner == war.map.watcher && view.host is QV_Structure && view.units.toUnit().Exists(unit => unit.canGoBombing())
            );

    [Fact]
    public void A_new_note_over_a_region_replaces_the_old_one()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var home = war.region("Osterlee");
        string[] told() => [.. war.map.notes.all<Label>().Select(label => label.text)];

        war.map.tell(home, "The guns of the town fire at the flight.");
        war.map.tell(home, "Nobody falls.", goesOn: true);
        Assert.Equal(["The guns of the town fire at the flight.\nNobody falls."], told());
        war.map.tell(home, "No way leads there.");
        Assert.Equal(["No way leads there."], told());
        hand.run(4);
        Assert.Empty(told());
    }

    /// <summary>Two drops may be refused one after the other. At the edge of the window there is less room for their texts.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Notes_over_neighbouring_regions_do_not_cover_each_other(bool isAtEdge)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var home = war.region("Osterlee");
        hand.play(() => war.map.moveTo(home.position + new Vector2(0, isAtEdge ? 140 : 0), 150, 0));
        foreach (var view in home.region.neighbours.Select(war.map.regionViewFor).Prepend(home))
            war.map.tell(view!, "They cannot go there, because their moves do not suffice for the great river and the hills behind it.");
        hand.run();
        Rect[] notes = [.. war.map.notes.children.Select(note => new Rect(note.position, note.size))];
        Assert.InRange(notes.Length, 3, 9);
        for (int i = 0; i < notes.Length; i++)
            Assert.DoesNotContain(notes[..i], other => other.meets(notes[i]));
    }

    /// <summary>Otherwise the player could read only a part of the text, or not see the units in the panel.</summary>
    [Theory, InlineData(1280, 720), InlineData(1024, 640)]
    public void Notes_over_the_map_and_open_panels_do_not_cover_each_other(int width, int height)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        hand.stage.resize(width, height);
        hand.play(() =>
            play.scene.messages.show(
                "A fuller purse",
                "Your regions and towns pay you crowns each turn. With them you raise new regiments."
            )
        );
        hand.click(war.region("Sallowfield").unitViews[0]);
        hand.run(1);
        Node[] panels = [hand.find<InGameStaticMessageCanvas>().children[0], hand.find<UnitStackViewer>(), hand.find<HUDPhaseLabel>()];
        foreach (var view in war.map.views)
        {
            war.map.notes.children.clear();
            war.map.tell(view, "This region is not yours.");
            hand.run();
            var note = place(war.map.notes.children[0]);
            Assert.All(panels, panel => Assert.False(note.meets(place(panel)), $"{view.title}: {note} meets {panel}"));
        }

        static Rect place(Node node) => new(node.windowPoint(default), node.windowPoint(node.size) - node.windowPoint(default));
    }

    [Fact]
    public void A_page_that_was_read_over_a_screen_can_be_reopened_on_the_map()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        hand.click(war.region("Port Aldane").structureView!);
        var troops = hand.all<StackCounters>().First();
        hand.click(troops, PointerButton.Right);
        hand.tap(Keys.Escape);
        hand.run(.5f);
        Assert.False(play.scene.hud.info.isShown);

        hand.click(hand.find<Button>(button => button.tip == L.str("Info_Open")));
        Assert.Equal((true, troops.units[0]), (play.scene.hud.info.isShown, play.scene.hud.info.page!.about));
    }

    [Fact]
    public void In_a_town_troops_go_aboard_and_ashore_with_mouse_and_keys()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        var town = war.region("Port Aldane").region.structure!;
        var ship = war.region("Ambry Gulf").unitViews[0].units.toUnit().Find(unit => unit.isTransport)!;
        play.sc.place(new QV_UnitStack(ship), town);
        hand.click(war.region("Port Aldane").structureView!);
        var screen = Assert.IsType<GUIStructureInfos>(hand.stage.screens.top);
        StackCounters entry(QV_Unit unit) => screen.all<StackCounters>().First(one => one.units.contains(unit));
        var troops = screen.all<StackCounters>().First().units[0]!;

        hand.drag(entry(troops), entry(ship));
        hand.run(.5f);
        Assert.Equal((1, false), (ship.transportedCount, screen.all<StackCounters>().Any(one => one.units.contains(troops))));
        allIsWell(play);

        hand.click(entry(ship));
        hand.click(hand.button("Send ashore"));
        Assert.Equal(0, ship.transportedCount);
        hand.click(entry(troops));
        hand.click(hand.button("Take aboard"));
        Assert.Equal(1, ship.transportedCount);
        allIsWell(play);
        hand.tap(Keys.Enter);
        hand.run(.5f);
        Assert.IsType<GameScene>(hand.stage.screens.top);
    }

    [Fact]
    public void The_info_window_reveals_nothing_that_the_fog_hides()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        string[] rows(object about)
        {
            play.scene.showInfo(about);
            return [.. play.scene.hud.info.page!.rows.Select(row => row.label)];
        }
        Assert.Contains("Ships in port", rows(war.region("Port Aldane").region.structure!));
        Assert.DoesNotContain("Ships in port", rows(war.region("Port Merrow").region.structure!));

        hand.click(war.region("Osterlee").unitViews[0]);
        hand.click(hand.all<StackCounters>().Last(), PointerButton.Right);
        Assert.Equal(hand.all<StackCounters>().Last().units[0], play.scene.hud.info.page!.about);
    }

    [Fact]
    public void Every_page_first_shows_what_a_town_is_worth_to_its_reader()
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        string[] shown() => [.. play.scene.hud.info.all<Label>().Select(label => label.text)];
        hand.click(war.region("Port Aldane").structureView!, PointerButton.Right);
        Assert.Contains(L.str("Info_IfLost", "Velmar"), shown());
        hand.click(war.region("Iskerry").structureView!);
        Assert.Contains(L.str("Info_IfTaken", "Velmar"), shown());

        war.region("Iskerry").region.structure!.nation = war.region("Port Aldane").region.structure!.nation;
        play.scene.hud.info.update();
        Assert.Contains(L.str("Info_IfLost", "Velmar"), shown());
    }

    /// <summary>Cards speak of areas: "1 extra crown for every 2 regions you hold in the heartland and on the Ambry coast". The page
    /// of a region must name its area.</summary>
    [Theory]
    [InlineData("Osterlee", "Velmar, in the heartland"), InlineData("Sunderby", "Velmar, on the Ambry coast")]
    [InlineData("Brask", "Velmar"), InlineData("Skarn Deep", "")]
    public void The_page_of_a_region_names_its_area(string region, string place)
    {
        var (play, war) = begin(GamePhaseType.LandMovement);
        using var _ = play;
        play.scene.showInfo(war.region(region).region);
        Assert.Equal(place, play.scene.hud.info.page!.place);
    }

    [Fact]
    public void Units_in_production_can_be_taken_back_on_the_map()
    {
        using var play = new PlayedProgram(hand, program => program.userProfile.enableAnimations = false);
        play.start("new");
        play.open<GUIPhasePurchase>();
        var phase = (ZUN_PhasePurchase)play.sc.phases.current;
        var war = new OpenWar(hand, play.scene);
        // In a region without a town, a unit that is being built has a mark of its own on the map.
        var region = war.region("Farrow");
        region.region.addAnchor(RegionAnchorType.Production);
        var unit = phase.buyableUnitsList.First(unit => phase.canBeDropped(region.region, new(unit)));
        Assert.Null(phase.dropBoughtUnit(region.region, new(unit)));
        region.updateAnchorsView();
        hand.play(() => war.map.moveTo(region.position));
        hand.click(hand.all<ProductionMark>().First(mark => mark.units.contains(unit)));
        hand.click(play.scene.hud.stack.all<StackCounters>().First());
        press("Stop building");
        hand.tap(Keys.Enter);
        hand.run(.5f);
        Assert.Equal((false, true), (unit.isInProduction, phase.buyableUnitsList.contains(unit)));
        Assert.False(play.scene.hud.stack.visible);
        Assert.Empty(hand.all<ProductionMark>());
    }

    /// <summary>Whatever is dragged anywhere, and however the drag ends, every unit must be in exactly one place.</summary>
    [Theory]
    [InlineData(GamePhaseType.NavalMovement, 5)]
    [InlineData(GamePhaseType.LandMovement, 7)]
    public void No_drag_ever_loses_or_doubles_a_unit(GamePhaseType phase, int seed)
    {
        var (play, war) = begin(phase);
        using var _ = play;
        var chance = new Random(seed);
        var living = play.sc.units.Where(unit => unit.hasStatus(UnitStatusType.On_Map)).ToHashSet();
        var places = living.Select(unit => play.sc.regions.regionWith(unit, true, true)).ToArray();
        for (int i = 0; i < 60; i++)
        {
            var own = war
                .map.views.SelectMany(view => view.unitViews)
                .Where(view => view.owner == war.map.watcher && view.units.hasMoveDomain(play.sc.phases.currentMoveDomain))
                .ToArray();
            var stack = any(own);
            // Brings the regions around the stack into view.
            hand.play(() => war.map.moveTo(stack.position, null, 0));
            using (hand.stage.loop.hold())
            {
                war.map.selectUnit(stack);
                if (chance.Next(8) == 0)
                    play.scene.hud.openNextTown();
            }
            hand.run(.5f);
            foreach (var entry in hand.all<StackCounters>().Where(_ => chance.Next(3) == 0).ToArray())
                hand.click(entry);
            Node[] sources = [stack, .. hand.all<StackCounters>(), .. hand.all<LoadCounter>()];
            hand.point(any(sources));
            hand.stage.pointer.press();
            var near = war.map.regionViewFor(any([.. stack.regionView.region.neighbours]))!;
            Node?[] goals = [any(sources), .. near.unitViews, near.structureView, null];
            war.pull(war.map.windowPlace(stack.regionView.position));
            war.pull(any(goals) is { stage: not null } goal ? goal.windowCenter : war.map.windowPlace(near.position));
            switch (chance.Next(5))
            {
                case 0:
                    hand.tap(Keys.Escape);
                    break;
                case 1:
                    hand.stage.pointer.moveTo(new(-300));
                    break;
            }
            hand.stage.pointer.release();
            hand.run(.1f);
            hand.runUntil(() => !war.map.isMoving);
            while (hand.stage.screens.top is not GameScene)
            {
                hand.tap(Keys.Escape);
                hand.run(.1f);
            }
            Assert.Empty(play.sc.checkPlaces());
            Assert.Null(hand.stage.pointer.carried);
        }
        Assert.All(living, unit => Assert.True(unit.hasStatus(UnitStatusType.On_Map)));
        Assert.InRange(living.Zip(places).Count(one => play.sc.regions.regionWith(one.First, true, true) != one.Second), 3, 200);

        T any<T>(IReadOnlyList<T> all) => all[chance.Next(all.Count)];
    }
}

static class Parts
{
    public static IEnumerable<T> all<T>(this Node above)
        where T : Node => above.visible ? above.children.SelectMany(child => child.all<T>()).Concat(above is T found ? [found] : []) : [];
}
