using Orvane.Rules;

namespace Orvane.App.Tests;

public class MapAudienceTests
{
    readonly StageHand hand = OpenWar.withoutWindow();
    readonly OpenWar war;

    public MapAudienceTests()
    {
        war = new(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
    }

    /// <summary>The rules have already moved the stack. The map then shows the move, region by region.</summary>
    [Fact]
    public void A_move_is_shown_along_its_path_and_ends_at_its_goal()
    {
        var (from, to) = (war.region("Osterlee"), war.region("Velm"));
        var units = from.unitViews[0].units;
        var start = from.unitViews[0].position;
        Assert.True(new MovementManager(war.sc).move(units, new QV_RegionList([to.region])));
        Assert.NotNull(from.unitViewFor(units));

        float travelled = 0;
        hand.afterFrame = () =>
        {
            foreach (var mover in war.map.effects.children.OfType<CounterFace>())
                travelled = MathF.Max(travelled, Vector2.Distance(mover.position, start));
        };
        hand.play(() => war.sc.table.show());
        Assert.True(travelled > 30);
        Assert.Empty(war.map.effects.children.OfType<CounterFace>());
        Assert.Null(from.unitViewFor(units));
        Assert.NotNull(to.unitViewFor(units));
    }

    [Fact]
    public void The_map_scrolls_to_units_that_a_card_has_moved()
    {
        var (map, goal) = (war.map, war.region("Marl Fens"));
        hand.play(() => map.moveTo(war.region("Orlen Pass").position, Map.zoomMapMin, 0));
        Assert.False(map.isInView(goal.position));
        var army = war.region("Brask").unitViews[0].units;
        var order = new Reinforcement(map.watcher!, new(army), new QV_RegionList(goal.region), war.sc.currentTurn, null, true, false);
        hand.play(() => new TeleportManager(war.sc).run(order));
        Assert.True(map.isInView(goal.position));
        Assert.NotNull(goal.unitViewFor(army));
    }

    [Fact]
    public void Every_refused_move_has_the_same_colour_and_pointer()
    {
        var refused = StateLook.colorForState(RegionState.DropRefused);
        Assert.All(SharedData.regionSelectionStateFail(), state =>
            Assert.Equal((refused, CursorType.Forbidden), (StateLook.colorForState(state), StateLook.cursorForState(state, fusion: true)))
        );
        Assert.Null(StateLook.colorForState((RegionState)50));
    }

    [Fact]
    public void A_move_inside_the_fog_is_not_shown()
    {
        var hidden = war.map.regionViews.First(view =>
            view!.isUnderFOW
            && view.region.neighbours.Any(near => war.map.regionViewFor(near)!.isUnderFOW && near.domain == view.region.domain)
        )!;
        var goal = hidden.region.neighbours.First(near => war.map.regionViewFor(near)!.isUnderFOW && near.domain == hidden.region.domain);
        var unit = war.sc.units.First(unit =>
            unit.isCombat && unit.mainMoveDomain == hidden.region.domain && unit.nation?.name == "Sorrin"
        );
        war.sc.place(new(unit), hidden.region.firstFreeAnchorUnit()!);
        war.map.updateRegionsAnchors();

        Assert.True(new MovementManager(war.sc) { forceMove = true }.move(new(unit), new QV_RegionList([goal])));
        war.sc.table.tell(new MoveOrdered(new(hidden.region, goal, new(unit))));
        int seen = 0;
        hand.afterFrame = () =>
            seen +=
                war.map.effects.children.Count
                + war.map.arrows.children.OfType<MapArrow>().Count()
                + (war.map.anchorUnitView(unit) is { visible: true, alpha: > 0 } ? 1 : 0);
        hand.play(() => war.sc.table.show());
        hand.run(1);
        Assert.Equal(0, seen);
        Assert.NotNull(war.map.regionViewFor(goal)!.unitViewFor(unit));
    }

    /// <summary>When the player is attacked in another player's turn, the map shows him the place, and
    /// afterwards the view that he had before.</summary>
    [Theory, InlineData("Brask", true), InlineData("Ansgate", false)]
    public void The_map_scrolls_only_to_battles_in_which_the_player_is_attacked(string place, bool concerns)
    {
        var (map, sc) = (war.map, war.sc);
        sc.players.current = sc.players.with("Sorrin");
        hand.play(() => map.moveTo(war.region("Sund Water").position, Map.zoomMapMin, 0));
        var before = map.camera.center;
        PhaseBegan begins(GamePhaseType phase) => new(sc.phases[phase]!, sc.players.current!);
        hand.play(() => map.audience.show([new BattleChosen(war.region(place).region)]));
        hand.play(() => map.audience.show([begins(GamePhaseType.Battle)]));
        Assert.Equal(concerns, map.isInView(war.region(place).position));

        hand.play(() => map.audience.show([begins(GamePhaseType.PreGroundBattle)]));
        hand.run(1.5f);
        Assert.InRange(Vector2.Distance(before, map.camera.center), 0, 2);
    }

    /// <summary>The map moves only to marches that may concern the player. He can watch the others by himself.</summary>
    [Theory, InlineData("Marrowford", "Iskerry", true), InlineData("Corrant", "Tollen", false)]
    public void The_map_scrolls_only_to_marches_that_end_near_the_players_land_or_units(string from, string to, bool concerns)
    {
        var (map, sc) = (war.map, war.sc);
        sc.players.current = sc.players.with("Sorrin");
        hand.play(() => map.moveTo(war.region("Sund Water").position, Map.zoomMapMin, 0));
        var before = map.camera.center;
        var way = new QV_StackPath(war.region(from).region, war.region(to).region, war.region(from).unitViews[0].units);
        hand.play(() => map.audience.show([new MoveOrdered(way)]));
        Assert.Equal(concerns, Vector2.Distance(before, map.camera.center) > 2);
    }

    /// <summary>One stack leaves and the next one sees the region again, so the fog may appear and disappear within one frame.</summary>
    [Fact]
    public void A_counter_stays_visible_if_fog_covers_it_for_one_frame()
    {
        var view = war.map.regionViews.First(view =>
            view is { isUnderFOW: false } && view.unitViews.Any(stack => stack.owner != war.map.watcher)
        )!;
        var counter = view.unitViews.First(stack => stack.owner != war.map.watcher);
        view.applyFOW(true);
        view.removeFOW(true);
        hand.run(1);
        Assert.Equal((true, 1), (counter.visible, counter.alpha));
        view.applyFOW(true);
        hand.run(.1f);
        view.removeFOW(false);
        hand.run(1);
        Assert.Equal((true, 1), (counter.visible, counter.alpha));
    }

    [Fact]
    public void Taken_regions_change_colour_and_dead_units_disappear()
    {
        var (marrowford, sorrin) = (war.region("Marrowford"), war.region("Marrowford").owner);
        var velmar = war.map.watcher!;
        var army = marrowford.unitViews[0].units;
        war.sc.units.killStack(army, UnitDamageCause.Debug, default);
        war.sc.removeDeadUnits();
        war.sc.changeNationality(marrowford.region, velmar);
        Assert.Equal(sorrin, marrowford.owner);
        Assert.NotEmpty(marrowford.unitViews);

        hand.play(() => war.sc.table.show());
        Assert.Equal(velmar, marrowford.owner);
        Assert.Null(marrowford.unitViewFor(army));
    }

    [Fact]
    public void Cards_change_the_roads_and_railways_on_the_map()
    {
        var (roads, railways) = ways();
        play("New Track");
        Assert.Equal((roads - 1, railways + 1), ways());
        var mud = play("Mud and Snow");
        Assert.NotEqual((roads - 1, railways + 1), ways());
        foreach (var effect in mud.mainEffects!)
            effect.deactivate(war.sc, null);
        hand.play(() => war.map.audience.show([new CardsLeftPlay([mud])]));
        Assert.Equal((roads - 1, railways + 1), ways());

        (int roads, int railways) ways() => (count(GroundOrder.roads), count(GroundOrder.railways));

        int count(int order) => war.map.ground.children.Count(line => line is MapLine && line.order == order);

        QV_Card play(string name)
        {
            var card = war.sc.cards.First(card => card.name == name);
            foreach (var effect in card.mainEffects!)
                hand.play(() => new CardPlay(war.sc).applySingleEffect(effect));
            hand.play(() => war.sc.table.show());
            return card;
        }
    }

    [Fact]
    public void A_visual_effect_reports_its_end_exactly_once()
    {
        int calls = 0;
        VisualEffects.dust(war.map, default, () => calls++);
        hand.run(2);
        Assert.Equal(1, calls);
        VisualEffects.dust(war.map, default, () => calls++);
        hand.run(.1f);
        hand.stage.screens.top!.close();
        hand.run(2);
        Assert.Equal(2, calls);
    }
}
