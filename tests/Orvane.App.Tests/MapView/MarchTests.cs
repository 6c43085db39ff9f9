using Orvane.Rules;

namespace Orvane.App.Tests;

public class MarchTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public void Stacks_can_be_dragged_over_several_regions_and_onto_a_ship()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);

        var train = war.region("Osterlee").unitViews[0].units;
        war.march(war.region("Osterlee").unitViews[0], "Velm", "Ruden", "Farrow");
        Assert.True(war.sc.regions.regionWithName("Farrow")!.contains(train, false, false));
        Assert.NotNull(war.region("Farrow").unitViewFor(train));
        Assert.Null(war.region("Osterlee").unitViewFor(train));

        var troops = war.region("Port Aldane").unitViews[0].units;
        var fleet = war.region("Ambry Gulf").unitViews[0];
        war.draw(war.region("Port Aldane").unitViews[0]);
        war.pull(fleet.windowCenter);
        hand.stage.pointer.release();
        hand.run(4);
        Assert.True(fleet.units.contains(troops, true));
        Assert.False(war.region("Port Aldane").region.contains(troops, false, false));

        war.pass();
        Assert.Empty(war.sc.checkPlaces());
    }

    /// <summary>Going aboard uses up all moves, but a landing is possible without any.</summary>
    [Fact]
    public void Troops_that_have_just_gone_aboard_can_be_dragged_ashore()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var (port, gulf) = (war.region("Port Aldane"), war.region("Ambry Gulf"));
        var troops = port.unitViews[0].units;
        war.draw(port.unitViews[0]);
        war.pull(gulf.unitViews[0].windowCenter);
        Assert.Contains(L.str("March_Aboard"), tip);
        hand.stage.pointer.release();
        hand.run(4);
        Assert.True(gulf.region.contains(troops, false, true));

        war.march(gulf.unitViewFor(troops)!, "Iskerry");
        Assert.True(war.region("Iskerry").region.contains(troops, false, false));
        Assert.Null(gulf.unitViewFor(troops));
    }

    /// <summary>Only one sea leads to the island. The player must know it before the troops go aboard.</summary>
    [Fact]
    public void The_tip_names_the_sea_from_which_troops_can_land_on_an_island()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        war.draw(war.region("Port Aldane").unitViews[0], "Corran");
        Assert.Contains(L.str("March_Landings", "Outer Ambry"), tip);
    }

    /// <summary>Without this warning the player would notice only two turns later that his units are not supplied.</summary>
    [Theory]
    [InlineData(true, "Hethe", "Greyfell")]
    [InlineData(false, "Hethe", "Orlen Pass")]
    public void The_tip_warns_of_a_march_to_a_region_without_supply(bool isHungry, params string[] way)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        war.draw(war.region("Velm").unitViews[0], way);
        Assert.Equal(isHungry, tip.Contains(L.str("March_NoSupply")));
    }

    /// <summary>Guns and fighters in the same region are two dangers, and each may end the flight.</summary>
    [Fact]
    public void The_tip_of_a_flight_warns_of_both_guns_and_fighters()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.AerialMovement);
        var field = war.region("Marrowford").region;
        foreach (string home in (string[])["Ansgate", "Corrant"])
        {
            var town = war.region(home).region.structure!;
            var guard = town.toStack.First(unit => unit.isAntiAircraft || unit.isAirInterceptor);
            town.removeUnit(guard);
            field.placeStack(new(guard));
        }
        var flight = war.region("Ruden").region.structure!.toStack.withMainMoveDomain(DomainType.Air);
        var march = March.of(flight, war.map)!;
        war.map.carry(march);
        foreach (string name in (string[])["Velm", "Brask", "Marrowford"])
            march.step(war.region(name));
        Assert.Contains(L.str("Movement_AntiAircraft_Presence"), tip);
        Assert.Contains(L.str("Movement_Possible_Interception"), tip);
        march.step(war.region("Tollen"));
        Assert.Contains(L.str("March_GunsOnWay", "Marrowford"), tip);
        Assert.Contains(L.str("March_FightersOnWay", "Marrowford"), tip);
    }

    /// <summary>No other leader takes the place of a wounded marshal, and no second army may join the attack. Without this tip the player
    /// would learn both only from a defeat.</summary>
    [Fact]
    public void The_tip_of_an_attack_warns_of_a_wounded_leader()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        var army = war.region("Sallowfield").unitViews[0];
        war.draw(army, "Marrowford");
        Assert.Contains("hills +1, great river +2 in round 1, leaders −2, artillery +1", tip.Replace('\u00A0', ' '));
        Assert.DoesNotContain("wounded", tip);
        hand.stage.pointer.cancel();

        army.units.leader()!.stepsCurrent--;
        war.draw(army, "Marrowford");
        Assert.Contains(L.str("Battle_LeaderWounded", "Marshal Hale"), tip);
        Assert.Contains(L.str("Movement_OneArmyAttacks"), tip);
        hand.stage.pointer.cancel();

        var twoColumns = ModificatorEffectType.RegionMultiStackAttackLateSkip;
        war.region("Marrowford")
            .region.addModificator(new(twoColumns, ModificatorType.Bonus, ModificatorDurationType.NextPhase, "", 1, false));
        war.draw(army, "Marrowford");
        Assert.DoesNotContain(L.str("Movement_OneArmyAttacks"), tip);
    }

    /// <summary>The army crossed the river when it came to its fortress, not when it attacks the besiegers.</summary>
    [Fact]
    public void The_tip_of_an_attack_from_a_fortress_counts_no_river()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var view = war.region("Velm");
        var (army, velm) = (view.unitViews[0].units, view.region);
        var across = velm.neighbours.First(near => velm.connectionWith(near)!.naturalType == NaturalType.LittleRiver);
        war.sc.place(army, velm.structure!);
        army.resetLastMovementPath();
        army.addLastMovementPath(new([across, velm]));
        var besiegers = war.region("Marrowford").unitViews[0].units;
        war.sc.place(besiegers, (RegionAnchorUnit)velm.addAnchor(RegionAnchorType.UnitsStack));
        view.updateAnchorsView();
        war.draw(view.unitViewFor(army)!);
        war.pull(view.unitViewFor(besiegers)!.windowCenter);
        Assert.Contains("leaders", tip);
        Assert.DoesNotContain("river", tip);
    }

    /// <summary>Opponents cannot see the units inside a town without walls, but these units come out and fight.</summary>
    [Fact]
    public void The_tip_of_an_attack_reveals_nothing_about_a_garrison()
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.LandMovement, "Sorrin");
        hand.run(6);
        var goal = war.region("Brask").region;
        war.sc.place(goal.unitsAnchors()[0].toStack, goal.structure!);
        war.draw(war.region("Marrowford").unitViews[0], "Brask");
        Assert.Contains(L.str("Battle_Ahead_Secret"), tip);
        Assert.DoesNotContain(L.str("Battle_Ahead_Leaders"), tip);
    }

    /// <summary>Two sides may defend a region together. The text must not reveal the leader of the one that keeps its units secret.</summary>
    [Fact]
    public void The_tip_of_an_attack_keeps_the_secret_of_a_second_enemy()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var guest = war.region("Corran").unitViews[0];
        guest.owner!.anonymousUnits = true;
        var units = guest.units;
        war.sc.regions.removeStack(units);
        war.region("Iskerry").region.placeStack(units);
        war.draw(war.region("Sallowfield").unitViews[0], "Iskerry");
        Assert.Contains(L.str("Battle_Ahead_Secret"), tip);
    }

    /// <summary>The enemy at the goal must stay visible, at any zoom and from any side.</summary>
    [Theory]
    [InlineData("Sallowfield", "Marrowford"), InlineData("Brask", "Marrowford"), InlineData("Orlen Pass", "Stann Heights")]
    [InlineData("Sallowfield", "Iskerry")]
    public void The_tip_of_a_march_leaves_its_goal_visible(string from, string goal)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        foreach (float zoom in (float[])[SharedData.zoomMapMax, 110])
        {
            hand.play(() => war.map.moveTo(war.region(goal).position, zoom, 0));
            hand.run();
            war.draw(war.region(from).unitViews[0], goal);
            hand.run();
            var shown = hand.find<LoadTip>();
            Assert.All(war.region(goal).unitViews, counter => Assert.False(place(shown).meets(place(counter)), $"hidden at {zoom}"));
            hand.stage.pointer.cancel();
        }
    }

    [Fact]
    public void The_tip_of_a_march_names_the_upkeep_that_a_large_stack_adds()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        war.march(war.region("Osterlee").unitViews[0], "Sallowfield");
        war.draw(war.region("Brask").unitViews[0], "Velm");
        Assert.DoesNotContain(L.str("March_Upkeep", 2), tip);
        war.draw(war.region("Brask").unitViews[0], "Sallowfield");
        Assert.Contains(L.str("March_Upkeep", 2), tip);
    }

    /// <summary>The tip must name what the player would lose at home, not only what he can win.</summary>
    [Fact]
    public void The_tip_names_the_value_of_a_region_left_undefended()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        war.draw(war.region("Sallowfield").unitViews[0], "Osterlee");
        Assert.Contains(L.str("March_NobodyStays", "Sallowfield", Icons.withStars(L.str("Worth_Lost", "★ −5"))), tip);
        war.draw(war.region("Osterlee").unitViews[0], "Sallowfield");
        Assert.DoesNotContain("left undefended", tip);
    }

    [Fact]
    public void The_tip_warns_of_an_undefended_port_near_an_enemy_fleet()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        war.draw(war.region("Port Aldane").unitViews[0], "Osterlee");
        Assert.Contains("Port Aldane is left undefended", tip);
        hand.tap(Keys.Escape);
        hand.stage.pointer.release();

        foreach (var sea in war.sc.regions.Where(region => region.domain == DomainType.Sea))
            war.sc.regions.removeStack(sea.unitsEnemy(war.map.watcher, false));
        war.draw(war.region("Port Aldane").unitViews[0], "Osterlee");
        Assert.Contains("Osterlee", tip);
        Assert.DoesNotContain("left undefended", tip);
    }

    /// <summary>The cost of each border is shown on the arrow, and no counter may hide it at any zoom.</summary>
    [Theory]
    [InlineData("Sallowfield", "Iskerry"), InlineData("Velm", "Ruden", "Farrow"), InlineData("Quellmark", "Lowmere")]
    public void The_costs_on_the_arrow_of_a_march_are_not_covered(params string[] way)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        war.draw(war.region("Osterlee").unitViews[0], way);
        var arrow = war.map.arrows.children.OfType<MapArrow>().Single();
        Bead[] beads = [.. war.map.crossings.children.OfType<Bead>()];
        Assert.Equal(way.Length, beads.Length);
        foreach (float zoom in (float[])[SharedData.zoomMapMax, 110, Map.zoomMapMin])
        {
            war.map.camera.reach = zoom;
            hand.stage.layout();
            var shaft = Outline.curve([.. arrow.path], 1);
            var tip = war.map.windowPlace(arrow.path[^1]);
            Assert.DoesNotContain(war.map.views.SelectMany(view => view.unitViews), view => view.visible && place(view).contains(tip));
            foreach (var bead in beads)
            {
                Assert.True(shaft.Min(point => Vector2.Distance(point, bead.position)) < 1, $"beside the shaft at {zoom}");
                var covered = war
                    .map.views.SelectMany(view => view.unitViews)
                    .Where(counter => counter.visible)
                    .Sum(counter => common(counter, bead));
                Assert.True(covered < .2f, $"{covered:P0} hidden at {zoom}");
            }
        }
        hand.stage.pointer.cancel();
    }

    /// <summary>The part of the second node that the first one covers, from 0 to 1.</summary>
    static float common(Node above, Node below)
    {
        var both = place(above).common(place(below));
        return both.width * both.height / (place(below).width * place(below).height);
    }

    static Rect place(Node node) => new(node.windowPoint(Vector2.Zero), node.windowPoint(node.size) - node.windowPoint(Vector2.Zero));

    [Theory]
    [InlineData("window")]
    [InlineData("escape")]
    [InlineData("phase")]
    public void A_cancelled_march_moves_no_unit(string how)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var (home, units) = (war.region("Osterlee"), war.region("Osterlee").unitViews[0].units);
        war.draw(home.unitViews[0], "Velm");
        Assert.True(war.map.isCarrying);

        if (how == "window")
            hand.stage.pointer.moveTo(new(-400, 2000));
        if (how == "escape")
            hand.stage.pointer.cancel();
        if (how == "phase")
            war.pass();
        hand.run();
        hand.stage.pointer.release();
        hand.run(2);

        Assert.False(war.map.isCarrying);
        Assert.True(home.region.contains(units, false, false));
        Assert.NotNull(home.unitViewFor(units));
        Assert.All(war.map.regionViews, view => Assert.Equal(RegionState.None, view!.selectState));
        Assert.Empty(war.sc.checkPlaces());
    }

    string tip =>
        string.Join('\n', hand.all<LoadTip>().SelectMany(tip => hand.all<Label>(label => label.isInside(tip))).Select(label => label.text));

    /// <summary>Releases the stack at this place. Returns the tip that was shown just before.</summary>
    string letGoOver(OpenWar war, Vector2 place)
    {
        war.pull(place);
        string promised = tip;
        hand.stage.pointer.release();
        hand.run();
        hand.runUntil(() => !war.map.isMoving, what: "they have arrived");
        hand.run(1);
        return promised;
    }

    /// <summary>A small movement of the hand by mistake must not move a garrison: it
    /// leaves its town only for open ground, and the tip says so.</summary>
    [Fact]
    public void A_garrison_leaves_its_town_only_if_it_is_dropped_on_open_ground()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var home = war.region("Velm");
        var army = home.unitViews[0].units;
        war.draw(home.unitViews[0]);
        Assert.Contains(L.str("Movement_Load_In_Structure"), letGoOver(war, home.structureView!.windowCenter));
        var town = home.region.structure!;
        Assert.True(town.contains(army[0]));

        foreach (bool ontoTown in (bool[])[false, true])
        {
            var counter = home.unitViewFor(army)!;
            war.draw(counter);
            var place = ontoTown ? home.structureView!.windowCenter : counter.windowCenter + new Vector2(7, 3);
            Assert.Contains(L.str(ontoTown ? "Unit_Drop_Already_In_Structure" : "March_Stays"), letGoOver(war, place));
            Assert.True(town.contains(army[0]));
        }

        war.draw(home.unitViewFor(army)!);
        var open = Outline
            .strew(home.outline, 12, 8, 0)
            .Select(war.map.windowPlace)
            .Where(place => !home.unitViews.Any(view => view.covers(view.ownPoint(place))))
            .MaxBy(place => Vector2.Distance(place, home.structureView!.windowCenter));
        Assert.Contains(L.str("March_ComesOut"), letGoOver(war, open));
        Assert.False(town.contains(army[0]));
        Assert.True(home.region.contains(army, false, false));
        Assert.Empty(war.sc.checkPlaces());
    }

    /// <summary>A large stack looks like a pile of counters, and its strength extends beyond the corner of the first one.</summary>
    [Theory, InlineData(52, -4), InlineData(50, 49)]
    public void A_click_on_the_edge_of_a_large_stack_selects_it(float x, float y)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        var army = war.region("Sallowfield").unitViews[0];
        hand.stage.pointer.moveTo(army.windowPoint(new(x, y)));
        hand.stage.pointer.press();
        hand.stage.pointer.release();
        Assert.Same(army, war.map.selectedUnitView);
    }

    /// <summary>If it were not selected, the next order could go to the stack that was selected before.</summary>
    [Fact]
    public void A_stack_dropped_on_its_own_counter_is_selected()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var (other, stack) = (war.region("Velm").unitViews[0], war.region("Osterlee").unitViews[0]);
        hand.click(other);
        Assert.Equal(other, war.map.selectedUnitView);

        war.draw(stack, "Velm");
        war.pull(stack.windowCenter + new Vector2(7, 3));
        hand.stage.pointer.release();
        hand.run(1);
        Assert.Equal(stack, war.map.selectedUnitView);
        Assert.True(stack.chosen);
        Assert.False(other.chosen);
    }

    [Theory]
    [InlineData("Movement_Structure_Access_Closed")]
    [InlineData("Movement_Structure_Besieged")]
    public void A_stack_dropped_on_a_closed_town_does_not_move(string why)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var (home, goal) = (war.region("Osterlee"), war.region("Velm"));
        var (army, town) = (home.unitViews[0].units, goal.region.structure!);
        if (why == "Movement_Structure_Besieged")
            town.setSiege(true);
        else
            town.addModificator(
                new(ModificatorEffectType.StructureCloseAccess, ModificatorType.Malus, ModificatorDurationType.Permanent, "", 0, false)
                {
                    refIds = [war.sc.players.current!.nationSide!.id],
                }
            );
        war.draw(home.unitViews[0]);
        Assert.Contains(L.str(why, goal.structureView!.title), letGoOver(war, goal.structureView.windowCenter));
        Assert.True(home.region.contains(army, false, false));
        // After a quick drop the player has not read the tip, so the map tells it too.
        Assert.Contains(hand.all<Label>(), label => label.text.Contains(L.str(why, goal.structureView.title)));
    }

    [Fact]
    public void The_map_says_why_an_army_in_a_battle_cannot_move()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var army = war.region("Sallowfield").unitViews[0].units;
        war.march(war.region("Sallowfield").unitViews[0], "Marrowford");
        Assert.True(war.region("Marrowford").region.isInBattle);
        war.draw(war.region("Marrowford").unitViewFor(army)!, "Sallowfield");
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("March_HeldByBattle"));
        Assert.False(war.map.isCarrying);
    }

    /// <summary>A dragged stack takes the cheapest path to its goal. Only if the player draws a
    /// bend does it follow the drawn path.</summary>
    [Theory]
    [InlineData("Ansgate", "Corrant", "Ansgate, Vessary, Corrant")]
    [InlineData("Ansgate", "Tollen, Corrant", "Ansgate, Tollen, Corrant")]
    [InlineData("Corrant", "Keldry", "Corrant, Vessary, Ansgate, Port Merrow, Keldry")]
    [InlineData("Corrant", "Tollen, Grenmoor, Norholt", "Corrant, Vessary, Ansgate, Upper Ansel, Norholt")]
    [InlineData("Keldry Roads", "Hollin Sea", "Keldry Roads, Western Deep, Pellan Sea, Hollin Sea")]
    public void A_march_takes_the_cheapest_path_unless_the_player_draws_another(string from, string drawn, string marched)
    {
        var war = new OpenWar(hand, "Sorrin");
        bool isAtSea = war.region(from).region.domain == DomainType.Sea;
        war.playUntil(isAtSea ? GamePhaseType.NavalMovement : GamePhaseType.LandMovement, "Sorrin");
        var army = war.region(from).unitViews[0].units;
        war.march(war.region(from).unitViews[0], drawn.Split(", "));
        Assert.Equal(marched, string.Join(", ", army[0]!.lastMovementPath?.Select(region => region.name) ?? []));
    }

    void leadByKeys(OpenWar war, string from, params string[] way)
    {
        var march = March.of(war.region(from).unitViews[0].units, war.map)!;
        war.map.carry(march);
        foreach (string name in way)
            march.step(war.region(name));
    }

    [Fact]
    public void The_tip_of_a_costly_march_points_out_the_railway()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        leadByKeys(war, "Velm", "Ruden", "Quellmark", "Eastering");
        Assert.Contains(L.str("March_WayByRail", "Ruden", 0), tip);
    }

    /// <summary>Many coasts can be reached only from some of the seas beside them, which the map does not show.</summary>
    [Fact]
    public void The_tip_of_a_fleet_names_coasts_where_its_troops_can_land()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.NavalMovement);
        var fleet = war.region("Ambry Gulf").unitViews[0];
        war.draw(fleet, "Outer Ambry");
        Assert.DoesNotContain("Corran", tip);
        hand.tap(Keys.Escape);
        hand.stage.pointer.release();

        var troops = war.region("Port Aldane").unitViews[0].units.toUnit().First(unit => unit.isCombat);
        war.sc.regions.removeStack(new(troops));
        fleet.units.transportUnits(new(troops));
        war.draw(fleet, "Outer Ambry");
        Assert.Contains("Corran", tip);
    }

    /// <summary>Ships sail far, so another fleet could join the first one before the attack, even from a port on the other side of a
    /// sea.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_tip_of_a_naval_attack_warns_if_another_fleet_could_attack_too(bool canMove)
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.NavalMovement, "Sorrin");
        var others = war.region("Keldry Roads").unitViews[0].units;
        war.sc.place(others, war.region("Port Merrow").region.structure!);
        if (!canMove)
            others.emptyMove();
        war.draw(war.region("Cape Waters").unitViews[0], "Ide Strait");
        Assert.Equal(canMove, tip.Contains(L.str("Movement_OneFleetAttacks")));
    }

    /// <summary>Two fleets in one sea cannot attack together, so the player must know whether they have joined.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_tip_says_whether_a_fleet_joins_the_one_that_is_there(bool comesFromPort)
    {
        var war = new OpenWar(hand, "Dask");
        war.playUntil(GamePhaseType.NavalMovement, "Dask");
        var (start, goal) = (war.region("Dunnock Sound"), war.region("Ide Strait"));
        var fleet = start.unitViews[0].units;
        if (comesFromPort)
        {
            start = war.region("Daskar");
            war.sc.place(fleet, start.region.structure!);
            war.map.updateRegionsAnchors();
            hand.run(1);
        }
        war.draw(start.unitViewFor(fleet)!, comesFromPort ? ["Ide Strait"] : ["Hollin Sea", "Ide Strait"]);
        Assert.Contains(L.str("March_Unjoined"), tip);
        war.pull(goal.unitViews[0].windowCenter);
        Assert.Contains(L.str("Movement_Join"), tip);
        Assert.DoesNotContain(L.str("March_Unjoined"), tip);
    }

    /// <summary>The player needs to know whether fewer units would find room. An armoured train never does.</summary>
    [Theory]
    [InlineData("Brask", 0, "March_NoRoomAboard")]
    [InlineData("Brask", 6, "March_NoRoomAboard")]
    [InlineData("Brask", 8, "Movement_Invalid_Embark_No_Transport_Capacity")]
    [InlineData("Osterlee", 0, "Movement_Domain_Invalid")]
    public void The_tip_says_why_an_army_cannot_go_aboard(string army, int load, string why)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var ships = war.region("Ambry Gulf").unitViews[0].units.withTransportCapacity();
        war.sc.regions.removeStack(new(ships[1]));
        ships[0]!.addVirtualLoad(load);
        var troops = war.region(army).unitViews[0].units;
        var port = war.region("Port Aldane");
        war.sc.regions.removeStack(troops);
        war.sc.regions.removeStack(port.unitViews[0].units);
        port.region.placeStack(troops);
        war.map.updateRegionsAnchors();
        hand.run(1);
        leadByKeys(war, "Port Aldane", "Ambry Gulf");
        Assert.Contains(L.str(why), tip);
    }

    /// <summary>A player who drags units out of a panel often touches other regions before the sea. No ship can be boarded from
    /// Sallowfield.</summary>
    [Fact]
    public void The_tip_says_why_an_army_in_port_cannot_go_aboard_even_if_the_pointer_comes_from_elsewhere()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        foreach (var ship in war.region("Ambry Gulf").unitViews[0].units.withTransportCapacity())
            ship.addVirtualLoad(ship.transportCapacity);
        war.draw(war.region("Port Aldane").unitViews[0], "Sallowfield", "Ambry Gulf");
        Assert.Contains(L.str("Movement_Invalid_Embark_No_Transport_Capacity"), tip);
    }

    /// <summary>Marrowford has no coast. The beach of Iskerry is near, but an army is already there.</summary>
    [Fact]
    public void The_tip_names_the_coast_that_has_no_room_for_an_army_on_its_way_aboard()
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.LandMovement, "Sorrin");
        var fleet = war.region("Keldry Roads").unitViews[0].units;
        war.sc.regions.removeStack(fleet);
        war.region("Ambry Gulf").region.placeStack(fleet);
        war.draw(war.region("Marrowford").unitViews[0], "Iskerry", "Ambry Gulf");
        Assert.Contains(L.str("March_CoastFull", "Iskerry", 7), tip);
    }

    /// <summary>The armies beside Farrow are neutral and never attack. If an enemy keeps the kind of its units secret, the warning would
    /// reveal its leader.</summary>
    [Theory, InlineData("Farrow", false, false), InlineData("Sallowfield", false, true), InlineData("Sallowfield", true, false)]
    public void The_tip_warns_of_troops_without_a_leader_at_the_front(string goal, bool isEnemySecret, bool isWarned)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        war.region("Iskerry").unitViews[0].owner!.anonymousUnits = isEnemySecret;
        var (army, there) = (war.region("Osterlee").unitViews[0].units, war.region(goal).region);
        foreach (var leader in army.toUnit().Concat(there.unitsAllied(war.map.watcher, true).toUnit()).Where(unit => unit.isLeader))
            war.sc.regions.removeStack(new(leader));
        war.map.updateRegionsAnchors();
        hand.run(1);
        war.draw(war.region("Osterlee").unitViews[0], goal);
        Assert.True(isWarned == tip.Contains(L.str("March_NobodyLeads")), tip);
    }

    /// <summary>An army of Sorrin with a leader stands beside Sallowfield.</summary>
    [Fact]
    public void The_tip_warns_of_a_leader_who_leaves_troops_at_the_front()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var front = war.region("Sallowfield");
        string warning = L.str("March_LeaderGone", "Sallowfield");
        war.draw(front.unitViews[0], "Osterlee");
        Assert.DoesNotContain(warning, tip);
        hand.tap(Keys.Escape);
        hand.stage.pointer.release();

        QV_UnitStack leaders = new(front.unitViews[0].units.Where(unit => unit.isLeader));
        war.sc.regions.removeStack(leaders);
        front.region.placeStack(leaders);
        war.map.updateRegionsAnchors();
        hand.run(1);
        war.draw(front.unitViewFor(leaders[0])!, "Osterlee");
        Assert.Contains(warning, tip);
    }

    /// <summary>A hidden army can stay beside an enemy town. The units in that town are secret, and do not belong to the army.</summary>
    [Fact]
    public void Warnings_about_leaders_do_not_depend_on_the_garrison_of_an_enemy_town()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        var town = war.region("Corrant").region.structure!;
        var enemies = war.region("Iskerry").unitViews[0].units;
        QV_UnitStack army = new(war.region("Sallowfield").unitViews[0].units);
        foreach (var unit in army)
            unit.hasCamouflage = true;
        army.setHidden(true);
        garrison(enemies.First(unit => unit.isCombat));
        draw(army, "Corrant", "Tollen");
        Assert.Contains(L.str("March_Possible"), tip);
        Assert.DoesNotContain(L.str("March_LeaderGone", "Corrant"), tip);
        hand.tap(Keys.Escape);
        hand.stage.pointer.release();

        war.sc.regions.removeStack(army);
        garrison(enemies.First(unit => unit.isLeader));
        draw(new(army.Where(unit => !unit.isLeader)), "Tollen", "Corrant");
        Assert.Contains(L.str("March_NobodyLeads"), tip);

        void garrison(QV_Unit unit)
        {
            war.sc.regions.removeStack(new(unit));
            Assert.True(town.addUnit(unit));
        }

        void draw(QV_UnitStack units, string from, string to)
        {
            war.sc.regions.removeStack(units);
            war.region(from).region.placeStack(units);
            war.map.updateRegionsAnchors();
            hand.run(1);
            war.draw(war.region(from).unitViewFor(units[0])!, to);
        }
    }

    /// <summary>A leader inside a fortress does not lead the army outside it. If he joins that army, there is nothing to warn of.</summary>
    [Fact]
    public void The_tip_warns_of_a_leader_who_goes_into_a_fortress_and_not_to_the_army_outside()
    {
        var war = new OpenWar(hand, "Dask");
        war.playUntil(GamePhaseType.LandMovement, "Dask");
        var (home, goal) = (war.region("Dunnock"), war.region("Daskar"));
        war.sc.regions.removeStack(new(home.unitViews[0].units.Where(unit => !unit.isLeader)));
        war.sc.regions.removeStack(new(goal.unitViews[0].units.Where(unit => unit.isLeader)));
        war.map.updateRegionsAnchors();
        hand.run(1);
        string warning = L.str("March_LeaderInside");
        war.draw(home.unitViews[0]);
        war.pull(goal.unitViews[0].windowCenter);
        Assert.Contains(L.str("Movement_Join"), tip);
        Assert.DoesNotContain(warning, tip);
        war.pull(goal.structureView!.windowCenter);
        Assert.Contains(warning, tip);

        hand.stage.pointer.release();
        hand.run(4);
        Assert.Contains(hand.all<Label>(), label => label.text == warning);
    }

    /// <summary>Beaten attackers go back to the region from which they came, even if other units have filled it since.</summary>
    [Fact]
    public void The_tip_warns_of_a_march_that_blocks_a_retreat()
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.LandMovement, "Sorrin");
        war.march(war.region("Iskerry").unitViews[0], "Sallowfield");
        Assert.True(war.region("Sallowfield").region.isInBattle);
        war.draw(war.region("Marrowford").unitViews[0]);
        string warning = L.str("March_NoWayBack", 2);
        var goal = war.region("Iskerry");
        // Units in a town take up no room outside it.
        war.pull(goal.structureView!.windowCenter);
        Assert.Contains(L.str("Movement_Load_In_Structure"), tip);
        Assert.DoesNotContain(warning, tip);
        var open = Outline.strew(goal.outline, 12, 8, 0).MaxBy(place => Vector2.Distance(place, goal.structureView.position));
        war.pull(war.map.windowPlace(open));
        Assert.Contains(warning, tip);

        // After a quick drop the player has not read the tip, so the map tells it too, long enough to read it.
        hand.stage.pointer.release();
        hand.run(4);
        Assert.Empty(hand.all<LoadTip>());
        Assert.Contains(hand.all<Label>(), label => label.text == warning);
    }

    /// <summary>Everybody sees the counter of a hidden stack, but not what it is. If arriving ships find it, the whole fleet in that sea has
    /// to fight and cannot leave.</summary>
    [Fact]
    public void The_tip_warns_a_fleet_of_hidden_enemy_ships()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.NavalMovement);
        var enemies = war.region("Ide Strait").region.unitsEnemy(war.map.watcher, false);
        foreach (var ship in enemies)
            ship.hasCamouflage = true;
        enemies.setHidden(true);
        var fleet = war.region("Ambry Gulf").unitViews[0];
        war.draw(fleet, "Ide Strait");
        Assert.Contains(L.str("March_HiddenEnemy"), tip);

        // Two hidden fleets do not meet, so there is no warning.
        hand.tap(Keys.Escape);
        hand.stage.pointer.release();
        foreach (var ship in fleet.units)
            ship.hasCamouflage = true;
        fleet.units.setHidden(true);
        war.draw(fleet, "Ide Strait");
        Assert.DoesNotContain(L.str("March_HiddenEnemy"), tip);
    }

    /// <summary>The tip must name the obstacle even if the last region within reach has no border with the goal.</summary>
    [Fact]
    public void The_tip_names_the_obstacle_when_the_moves_run_out()
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.LandMovement, "Sorrin");
        war.draw(war.region("Iskerry").unitViews[0], "Marrowford", "Tollen", "Grenmoor");
        Assert.Contains(L.str("March_Surcharge", "forest +1"), tip);
        Assert.Contains(L.str("March_HeldBack", "3rd Heavy Guns"), tip);
    }

    /// <summary>The fleet is dragged straight over land, to a sea behind an enemy fleet or to one at the other end of the map.</summary>
    [Theory]
    [InlineData("Ambry Gulf", "Movement_Barred", "Merrow Bay", "Ide Strait")]
    [InlineData("Sund Water", "Movement_No_More_Remaining_Moves", "Merrow Bay", "Ide Strait", "Ambry Gulf", "Outer Ambry")]
    public void The_tip_says_why_a_fleet_cannot_reach_a_sea(string goal, string why, params string[] over)
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.NavalMovement, "Sorrin");
        war.draw(war.region("Keldry Roads").unitViews[0], goal);
        Assert.EndsWith(L.str(why, L.str("Ide Strait")), tip);
        var arrow = war.map.arrows.children.OfType<MapArrow>().Single();
        string[] way = ["Keldry Roads", .. over, goal];
        foreach (var (from, to) in way.Zip(way.Skip(1)))
            Assert.Contains(war.map.crossing(war.region(from), war.region(to)), arrow.path);
    }

    /// <summary>Another path leads there through half the map, so "too far" would explain nothing to the player.</summary>
    [Fact]
    public void The_tip_says_why_a_fleet_cannot_cross_into_the_next_sea()
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.NavalMovement, "Sorrin");
        var (from, goal) = (war.region("Keldry Roads"), war.region("Merrow Bay").region);
        var way = from.region.connectionWith(goal)!;
        way.pIsOneWay = true;
        way.connectionDirection = way.regionA == goal ? ConnectionDirectionType.AtoB : ConnectionDirectionType.BToA;
        war.draw(from.unitViews[0], "Merrow Bay");
        Assert.EndsWith(L.str("Movement_Connection_Wrong_Way"), tip);
    }

    /// <summary>Sallowfield has no port, and the port of Cape Ide belongs to another side. Port Aldane is the player's own port, but an
    /// enemy holds the land around it.</summary>
    [Theory]
    [InlineData("Sallowfield", "Movement_Sea_Invalid_NaturalType_Land"), InlineData("Cape Ide", "March_PortOfOthers")]
    [InlineData("Port Aldane", "March_PortCutOff")]
    public void The_tip_says_why_a_fleet_cannot_go_ashore(string goal, string why)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.NavalMovement);
        if (why == "March_PortCutOff")
            war.region(goal).region.nationSide = war.sc.nationSides.First(side => side.name == "Sorrin");
        war.draw(war.region("Ambry Gulf").unitViews[0], goal);
        Assert.EndsWith(L.str(why), tip);
    }

    [Fact]
    public void A_bought_unit_can_be_dropped_only_in_an_allowed_region()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        List<string> dropped = [];
        var shop = new UnitList
        {
            size = new(1200, 160),
            lifted = units =>
                war.map.carry(
                    new RegionLoad(war.map, units)
                    {
                        judge = region =>
                            (region.name == "Velm" ? RegionState.ProductionAccepted : RegionState.ProductionRefused, "because"),
                        dropped = region =>
                        {
                            dropped.Add(region.name);
                            return true;
                        },
                    }
                ),
        };
        shop.show(war.region("Osterlee").unitViews[0].units);
        hand.stage.screens.top!.children.Add(shop);
        war.region("Brask").setSelectState(RegionState.SupplyOk);

        foreach (string goal in (string[])["Osterlee", "Velm"])
        {
            hand.point(shop[0]);
            hand.stage.pointer.press();
            war.pull(war.map.windowPlace(war.region(goal).position));
            Assert.Equal(RegionState.ProductionAccepted, war.region("Velm").selectState);
            Assert.Contains(
                "because",
                hand.find<LoadTip>().children.SelectMany(part => part.children.Append(part)).OfType<Label>().Select(label => label.text)
            );
            hand.stage.pointer.release();
            hand.run();
        }
        Assert.Equal(["Velm"], dropped);
        Assert.Equal((RegionState.None, RegionState.SupplyOk), (war.region("Velm").selectState, war.region("Brask").selectState));
    }

    [Fact]
    public void The_map_names_its_places_in_the_language_of_the_player()
    {
        LocalizeManager.seat(new(SystemLanguage.French));
        _ = new OpenWar(hand, "Velmar");
        string[] written = [.. hand.all<Label>().Select(label => label.text)];
        Assert.Contains("HAUTES HERBES", written);
        Assert.Contains("Golfe d’Ambry", written);
        Assert.DoesNotContain("Ambry Gulf", written);
    }
}
