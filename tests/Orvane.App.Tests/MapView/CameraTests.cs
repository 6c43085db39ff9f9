using Orvane.Rules;

namespace Orvane.App.Tests;

public class CameraTests
{
    readonly StageHand hand = OpenWar.withoutWindow();
    readonly Map map;

    public CameraTests() => map = new OpenWar(hand, "Velmar").map;

    [Fact]
    public void Zooming_and_dragging_keep_the_point_under_the_pointer()
    {
        hand.play(() => map.moveTo(new(40, 20), 150, 0));
        hand.stage.pointer.moveTo(new(900, 380));
        var held = map.camera.toMap(new(900, 380));
        float before = map.zoom;
        hand.stage.pointer.wheel(5);
        hand.run(1);
        Assert.True(map.zoom < before * .7f);
        near(held, map.camera.toMap(new(900, 380)));

        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(new(700, 500));
        hand.run();
        hand.stage.pointer.release();
        near(held, map.camera.toMap(new(700, 500)));
    }

    /// <summary>In the turns of computers, everything else is soon shown many times as fast.</summary>
    [Theory, InlineData(1), InlineData(12)]
    public void Keys_and_window_edges_scroll_the_map_to_its_limits(float haste)
    {
        hand.stage.clock.haste = haste;
        hand.play(() => map.moveTo(default, 100, 0));
        hand.stage.keyboard.press(Keys.D);
        hand.run(.2f);
        hand.stage.keyboard.release(Keys.D);
        float right = map.camera.center.X;
        Assert.InRange(right, 10, 50);

        hand.stage.pointer.moveTo(new(2, 400));
        hand.run(.2f);
        Assert.True(map.camera.center.X < right - 10);
        hand.run(20);
        float end = map.camera.center.X;
        hand.run(1);
        Assert.Equal(end, map.camera.center.X);
        Assert.True(map.camera.view.x > -800);

        // After a key press the pointer at the edge no longer moves the view.
        hand.tap(Keys.N);
        hand.play(() => map.moveTo(Vector2.Zero));
        hand.run(1);
        near(default, map.camera.center);
    }

    /// <summary>Otherwise a player who only wants to look at another part of the map would open a town, raise a unit there, or choose another
    /// target for a card.</summary>
    [Theory, InlineData(60, false), InlineData(90, true)]
    public void A_player_who_moves_the_map_clicks_nothing_on_it(float far, bool isMovedBack)
    {
        List<object> clicked = [];
        map.onRegionClicked += clicked.Add;
        map.onStructureClicked += clicked.Add;
        map.onUnitStackClicked += clicked.Add;
        hand.play(() => map.moveTo(default, 100, 0));
        RegionView[] inView = [.. map.views.Where(view => map.isInView(view.position, 200))];
        var town = inView.First(view => view.structureView != null).structureView!;
        var name = hand.find<RegionName>(name => inView.Contains(name.regionView));
        RegionAnchorUnitView[] counters = [.. inView.SelectMany(view => view.unitViews)];
        // No phase has begun, so the player's own units cannot be dragged either.
        var (own, enemy) = (counters.First(one => one.owner == map.watcher), counters.First(one => one.owner != map.watcher));
        foreach (Node thing in (ReadOnlySpan<Node>)[name, town, own, enemy])
        {
            hand.point(thing);
            var (start, center) = (hand.stage.pointer.at, map.camera.center);
            hand.stage.pointer.press();
            hand.stage.pointer.moveTo(start + new Vector2(0, far / 2));
            hand.stage.pointer.moveTo(start + new Vector2(0, far));
            hand.run();
            Assert.True(Vector2.Distance(center, map.camera.center) > 5, $"{thing}");
            if (isMovedBack)
                hand.stage.pointer.moveTo(start);
            hand.stage.pointer.release();
            hand.play(() => map.moveTo(default, 100, 0));
        }
        Assert.Empty(clicked);
        Assert.Null(map.selectedUnitView);
        foreach (Node thing in (ReadOnlySpan<Node>)[name, enemy, own, town])
            hand.click(thing);
        Assert.Equal([name.regionView!, enemy, own, town.structure!], clicked);
    }

    /// <summary>No phase has begun, so the player's own units cannot be dragged, and the map moves instead.</summary>
    [Fact]
    public void The_map_follows_a_quick_hand_that_holds_an_army_which_cannot_move()
    {
        hand.play(() => map.moveTo(default, 100, 0));
        hand.point(map.views.SelectMany(view => view.unitViews).First(one => one.owner == map.watcher && map.isInView(one.position, 200)));
        var (start, held) = (hand.stage.pointer.at, map.camera.toMap(hand.stage.pointer.at));
        hand.stage.pointer.press();
        hand.stage.pointer.moveTo(start + new Vector2(-50, 40));
        hand.run();
        near(held, map.camera.toMap(hand.stage.pointer.at));
    }

    /// <summary>The map may move by itself during a click. And when the window loses the focus, the player has not released the
    /// button.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_click_counts_for_the_place_that_was_pressed(bool isReleased)
    {
        List<QV_Structure> clicked = [];
        map.onStructureClicked += clicked.Add;
        hand.play(() => map.moveTo(default, 100, 0));
        var town = map.views.First(view => view.structureView != null && map.isInView(view.position, 200)).structureView!;
        hand.point(town);
        hand.stage.pointer.press();
        hand.play(() => map.moveTo(new(60, 0), seconds: .1f));
        if (isReleased)
            hand.stage.pointer.release();
        else
            hand.stage.pointer.cancel();
        Assert.Equal(isReleased ? [town.structure!] : [], clicked);
    }

    /// <summary>The zones for scrolling and the limits of the view depend on the size of the window. When it
    /// changes, the centre of the view stays.</summary>
    [Fact]
    public void Resizing_the_window_keeps_the_centre_of_the_view()
    {
        hand.play(() => map.moveTo(new(50, -30), 120, 0));
        hand.stage.resize(2400, 1000);
        hand.run(.1f);
        near(new(50, -30), map.camera.center);
        Assert.Equal(120, map.zoom);
        hand.stage.pointer.moveTo(new(2000, 500));
        hand.run(1);
        near(new(50, -30), map.camera.center);

        hand.play(() => map.resetCamera(0));
        Assert.InRange(map.pMapLOD, 0, .01f);
    }

    [Theory, InlineData(1600, 900), InlineData(2400, 1000), InlineData(1200, 900)]
    public void The_farthest_zoom_shows_the_whole_map_with_a_margin(int width, int height)
    {
        hand.stage.resize(width, height);
        hand.run(.1f);
        hand.play(() => map.resetCamera(0));
        var (view, chart) = (map.camera.view.size, map.chart.size);
        Assert.InRange(MathF.Min(view.X / chart.X, view.Y / chart.Y), 1.14f, 1.151f);
        near(map.chart.center, map.camera.center);
    }

    /// <summary>A war opens with a view of the player's front. After the map has shown the opponents' moves, it returns to the view that
    /// the player had.</summary>
    [Fact]
    public void A_war_opens_with_a_view_of_the_players_front()
    {
        hand.play(() => map.showFront(0));
        foreach (string name in (ReadOnlySpan<string>)["Sallowfield", "Marrowford", "Brask"])
            Assert.True(map.isInView(map.regionViewFor(map.sc.regions.regionWithName(name))!.position), name);

        var before = map.camera.center;
        hand.play(() => map.leadTo([map.regionViewFor(map.sc.regions.regionWithName("Marrey"))!]));
        hand.run(1);
        Assert.True(Vector2.Distance(before, map.camera.center) > 50);
        hand.play(map.comeBack);
        hand.run(1);
        near(before, map.camera.center);
    }

    /// <summary>Towns, counters and other names may cover only a very small part of a name.</summary>
    [Fact]
    public void Names_on_the_map_are_not_covered()
    {
        foreach (var block in map.blocks)
        foreach (var other in map.blocks.Where(other => other != block && !other.words.isEmpty))
        {
            var words = other.words.moved(other.place);
            Assert.True(block.covered(words) < .12f * words.width * words.height, $"at {other.place}, under {block.place}");
        }
    }

    /// <summary>A second army in a region has a place where it does not cover the first, and hardly any town or name.</summary>
    [Theory, InlineData("Iskerry"), InlineData("Sallowfield"), InlineData("Cape Ide"), InlineData("Port Aldane")]
    public void Two_armies_in_a_region_are_drawn_beside_each_other(string name)
    {
        var view = map.regionViewFor(map.sc.regions.regionWithName(name))!;
        var troops = map.sc.units.Where(unit => unit.nation == view.unitViews[0].units.nation && unit.hasMoveDomain(DomainType.Land));
        map.sc.place(new(troops.Where(unit => !view.unitViews[0].units.contains(unit)).Take(3)), view.region.firstFreeAnchorUnit()!);
        view.updateAnchorsView();
        hand.run(1);
        var size = new Vector2(25, 23);
        Rect[] counters = [.. view.unitViews.Select(counter => new Rect(counter.position - size / 2, size))];
        Assert.Equal(2, counters.Length);
        Assert.True(counters[0].common(counters[1]).isEmpty);
        Assert.All(counters, counter =>
        {
            Assert.True(view.containsPoint(counter.center));
            Assert.InRange(map.blocks.Sum(block => block.hidden(counter)), 0, .15f * size.X * size.Y);
        });
    }

    /// <summary>Aircraft stand in the middle of the region, and a battle can leave the army anywhere in it.</summary>
    [Fact]
    public void An_army_and_aircraft_both_fit_into_a_small_region()
    {
        var view = map.regionViewFor(map.sc.regions.regionWithName("Iskerry"))!;
        var army = new QV_UnitStack(view.unitViews[0].units);
        map.sc.regions.removeStack(army);
        map.sc.place(new(map.sc.units.Where(unit => unit.mainMoveDomain == DomainType.Air).Take(2)), view.region.firstFreeAnchorUnit()!);
        for (float x = view.bounds.x; x < view.bounds.right; x += 12)
        {
            if (!view.containsPoint(new(x, view.bounds.center.Y)))
                continue;
            map.sc.regions.removeStack(army);
            var place = (RegionAnchorUnit)view.region.addAnchor(RegionAnchorType.UnitsStack);
            place.mapPosition = Map.groundAt(new(x, view.bounds.center.Y));
            place.regionPosition = place.mapPosition - new Vector3(view.region.position, 0);
            map.sc.place(army, place);
            view.updateAnchorsView();
            hand.run(1);
            Assert.All(view.unitViews, counter => Assert.True(view.containsPoint(counter.position), $"{counter.position} from {x}"));
        }
    }

    [Fact]
    public void An_army_and_aircraft_do_not_cover_the_name_of_a_small_island()
    {
        var view = map.regionViewFor(map.sc.regions.regionWithName("Corran"))!;
        map.sc.place(new(map.sc.units.First(unit => unit.mainMoveDomain == DomainType.Air)), view.region.firstFreeAnchorUnit()!);
        view.updateAnchorsView();
        hand.run(1);
        var size = new Vector2(25, 23);
        Assert.Equal(2, view.unitViews.Count);
        Assert.All(view.unitViews, counter =>
            Assert.InRange(map.blocks.Sum(block => block.hidden(new(counter.position - size / 2, size))), 0, .15f * size.X * size.Y)
        );
    }

    /// <summary>A battle can end at any place of a sea, also where the army on a small island has its counter.</summary>
    [Fact]
    public void A_fleet_does_not_cover_the_army_on_an_island()
    {
        var (gulf, army) = (
            map.regionViewFor(map.sc.regions.regionWithName("Ambry Gulf"))!,
            map.regionViewFor(map.sc.regions.regionWithName("Corran"))!.unitViews[0]
        );
        var place = (RegionAnchorUnit)gulf.region.addAnchor(RegionAnchorType.UnitsStack);
        (place.mapPosition, place.regionPosition) = (
            Map.groundAt(army.position),
            Map.groundAt(army.position) - new Vector3(gulf.region.position, 0)
        );
        map.sc.place(new(gulf.unitViews[0].units), place);
        gulf.updateAnchorsView();
        hand.run(1);
        var size = new Vector2(25, 23);
        var common = new Rect(gulf.unitViews[0].position - size / 2, size).common(new(army.position - size / 2, size));
        Assert.True(common.width * common.height < .12f * size.X * size.Y, $"{gulf.unitViews[0].position} on {army.position}");
    }

    /// <summary>The strait is narrow, and the sign of the battle takes room between the fleets.</summary>
    [Fact]
    public void Fleets_in_a_battle_stay_on_the_water()
    {
        var hand = OpenWar.withoutWindow();
        var war = new OpenWar("Tutorial", hand, "Velmar");
        var strait = war.region("Ide Strait");
        war.sc.place(new(war.region("Ambry Gulf").unitViews[0].units), strait.region.firstFreeAnchorUnit()!);
        strait.region.setInBattle(true);
        strait.updateAnchorsView();
        hand.run(1);
        Assert.Equal(2, strait.unitViews.Count);
        foreach (var fleet in strait.unitViews)
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(-10, -9), new(10, -9), new(-10, 9), new(10, 9)])
            Assert.True(strait.containsPoint(fleet.position + corner), $"{fleet.position + corner}");
    }

    /// <summary>A fleet that is half on the coast would look like an army, and a sea's name is hard to
    /// read if it runs across the coast.</summary>
    [Theory]
    [InlineData("Tutorial", SystemLanguage.English), InlineData("Tutorial", SystemLanguage.French)]
    [InlineData("MarrowLine", SystemLanguage.English), InlineData("MarrowLine", SystemLanguage.French)]
    public void Fleets_and_names_of_seas_do_not_overlap_the_coast(string war, SystemLanguage language)
    {
        LocalizeManager.seat(new(language));
        var map = new OpenWar(war, OpenWar.withoutWindow(), "Velmar").map;
        Vector2[][] lands = [.. map.views.Where(view => view.isLand).Select(view => view.outline)];
        foreach (var block in map.blocks.Where(block => !block.isLand))
        {
            var box = (block.isSeaName ? block.words : block.counters).grow(-2).moved(block.place);
            for (float x = 0; x <= 1; x += .1f)
            for (float y = 0; y <= 1; y += .25f)
                Assert.DoesNotContain(lands, land => Outline.contains(land, box.corner + box.size * new Vector2(x, y)));
        }
    }

    /// <summary>If a name or a counter would hide the mark of a connection, the mark is drawn a little farther along the border.</summary>
    [Fact]
    public void Marks_of_connections_are_not_hidden_by_names_or_counters()
    {
        foreach (var region in map.regionViews.OfType<RegionView>().Where(region => region.isLand))
        {
            region.setChosen(true);
            foreach (var mark in map.crossings.children.OfType<IconDisc>())
            {
                var size = new Vector2(24 * Terrain.pixel);
                float hidden = map.regionViews.Sum(other => other!.covered(new(mark.position - size / 2, size)));
                Assert.True(hidden < .25f * size.X * size.Y, $"a way out of {region.region.name} at {mark.position}");
            }
            region.setChosen(false);
        }
    }

    [Theory, InlineData(130), InlineData(Map.zoomMapMin)]
    public void The_icon_of_a_supply_source_is_beside_its_town_at_every_zoom(float zoom)
    {
        hand.play(() => map.moveTo(Vector2.Zero, zoom, 0));
        hand.run();
        IconDisc[] icons = [.. map.towns.children.SelectMany(node => node.children).OfType<IconDisc>()];
        foreach (var view in map.views.Where(view => view.region.isSupplySource))
        {
            var corner = view.structureView!.windowPoint(new(0, view.structureView.size.Y));
            Assert.Contains(icons, icon => Vector2.Distance(icon.windowPoint(icon.size), corner) < 10);
        }
    }

    [Theory, InlineData(130), InlineData(Map.zoomMapMin)]
    public void The_number_of_a_target_is_beside_the_icons_of_its_town_at_every_zoom(float zoom)
    {
        hand.play(() => map.moveTo(Vector2.Zero, zoom, 0));
        hand.run();
        var towns = map.views.Select(view => view.structureView).OfType<RegionAnchorStructureView>().ToList();
        new TargetMarks(map).show(towns.Select(town => (Target.of(town.structure!, map.sc, null), new Choice())), _ => { });
        hand.run();
        NumberDisc[] numbers = [.. hand.all<NumberDisc>()];
        Assert.Equal(towns.Count, numbers.Length);
        for (int i = 0; i < towns.Count; i++)
        {
            var icons = towns[i].children[0].children[0];
            var beside = icons.windowPoint(new(-NumberDisc.radius - 3, icons.size.Y / 2));
            Assert.InRange(Vector2.Distance(numbers[i].windowCenter, beside), 0, 10);
        }
    }

    /// <summary>Half of the name of this small island is on the water.</summary>
    [Theory, InlineData(130), InlineData(Map.zoomMapMin)]
    public void Every_letter_of_a_name_belongs_to_the_named_region(float zoom)
    {
        var island = map.regionViewFor(map.sc.regions.regionWithName("Cape Ide"))!;
        hand.play(() => map.moveTo(island.position, zoom, 0));
        hand.run();
        var name = hand.all<RegionName>().First(name => name.regionView == island);
        foreach (float part in (ReadOnlySpan<float>)[.05f, .25f, .5f, .75f, .95f])
            Assert.Equal("Cape Ide", regionAt(part, .5f));
        Assert.Equal("Cape Waters", regionAt(.05f, 1.5f));

        string? regionAt(float x, float y)
        {
            hand.stage.pointer.moveTo(name.windowPoint(name.size * new Vector2(x, y)));
            hand.run();
            return map.regionUnderMouse?.title;
        }
    }

    [Fact]
    public void The_zoom_limits_are_never_reversed_on_a_small_map()
    {
        map.chart = new(-20, -20, 40, 40);
        hand.stage.resize(1500, 900);
        hand.run();
        Assert.Equal(Map.zoomMapMin, SharedData.zoomMapMax);
        Assert.Equal(1, map.pMapLOD);
        hand.stage.pointer.wheel(3);
        hand.run(1);
        Assert.Equal(Map.zoomMapMin, map.zoom);
    }

    static void near(Vector2 wanted, Vector2 found) => Assert.True(Vector2.Distance(wanted, found) < .5f, $"{found} instead of {wanted}");
}
