using Orvane.Rules;

namespace Orvane.App.Tests;

public class MarchTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    [Fact]
    public void A_stack_is_led_over_three_regions_and_another_goes_aboard_a_ship()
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

    /// <summary>Without this warning the player would notice only two turns later that his units are not supplied.</summary>
    [Theory]
    [InlineData(true, "Hethe", "Greyfell")]
    [InlineData(false, "Hethe", "Orlen Pass")]
    public void It_is_told_before_the_march_where_no_supply_comes(bool isHungry, params string[] way)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(6);
        war.draw(war.region("Velm").unitViews[0], way);
        Assert.Equal(isHungry, tip.Contains(L.str("March_NoSupply")));
    }

    /// <summary>Guns and fighters in the same region are two dangers, and each may end the flight.</summary>
    [Fact]
    public void A_flight_reads_of_guns_and_fighters_in_the_same_region()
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

    /// <summary>Nobody leads in place of a wounded marshal, and no second army may help his. Both were learned only in a defeat.</summary>
    [Fact]
    public void An_attack_under_a_wounded_leader_is_warned_of()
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

    /// <summary>Nobody sees who is inside a town without walls, but they come out and fight.</summary>
    [Fact]
    public void An_attack_on_a_garrison_does_not_count_on_knowing_it()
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
    public void Whoever_gathers_too_many_reads_what_they_cost()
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
    public void Whoever_leaves_a_land_alone_reads_what_it_is_worth()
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
    public void Whoever_leaves_a_port_alone_is_warned_of_an_enemy_fleet_nearby()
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
    public void The_beads_of_a_march_lie_on_its_shaft_beside_the_counters(params string[] way)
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
    public void A_march_that_is_cut_short_leaves_everybody_where_they_were(string how)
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
    public void A_garrison_stays_where_it_is_unless_it_is_led_into_the_open()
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
        var open = Outline.strew(home.outline, 12, 8, 0).MaxBy(place => Vector2.Distance(place, home.structureView!.position));
        Assert.Contains(L.str("March_ComesOut"), letGoOver(war, war.map.windowPlace(open)));
        Assert.False(town.contains(army[0]));
        Assert.True(home.region.contains(army, false, false));
        Assert.Empty(war.sc.checkPlaces());
    }

    [Theory]
    [InlineData("Movement_Structure_Access_Closed")]
    [InlineData("Movement_Structure_Besieged")]
    public void A_closed_town_lets_nobody_in_nor_onto_its_fields(string why)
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
    public void An_army_in_a_battle_stays_and_says_so()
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
    public void A_march_takes_the_cheapest_way_unless_another_is_drawn(string from, string drawn, string marched)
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
    public void Whoever_takes_too_dear_steps_reads_of_the_railway()
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.LandMovement);
        leadByKeys(war, "Velm", "Ruden", "Quellmark", "Eastering");
        Assert.Contains(L.str("March_WayByRail", "Ruden", 0), tip);
    }

    /// <summary>Many coasts can be reached only from some of the seas beside them, which the map does not show.</summary>
    [Fact]
    public void A_fleet_with_troops_aboard_reads_where_they_can_land()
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

    /// <summary>The armies beside Farrow are neutral and never attack. If an enemy keeps the kind of its units secret, the warning would
    /// reveal its leader.</summary>
    [Theory, InlineData("Farrow", false, false), InlineData("Sallowfield", false, true), InlineData("Sallowfield", true, false)]
    public void Whoever_sends_troops_without_a_leader_to_the_front_is_warned(string goal, bool isEnemySecret, bool isWarned)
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

    /// <summary>Beaten attackers go back to where they came from, also if others have filled that region since.</summary>
    [Fact]
    public void Whoever_fills_the_region_behind_an_attack_is_warned()
    {
        var war = new OpenWar(hand, "Sorrin");
        war.playUntil(GamePhaseType.LandMovement, "Sorrin");
        war.march(war.region("Iskerry").unitViews[0], "Sallowfield");
        Assert.True(war.region("Sallowfield").region.isInBattle);
        war.draw(war.region("Marrowford").unitViews[0], "Iskerry");
        Assert.Contains(L.str("March_NoWayBack", 2), tip);
    }

    /// <summary>Everybody sees the counter of a hidden stack, but not what it is. If arriving ships find it, the whole fleet in that sea has
    /// to fight and cannot leave.</summary>
    [Fact]
    public void Whoever_sails_to_a_hidden_enemy_is_warned_of_a_battle()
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

        // Hidden ships pass each other.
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
    public void Whoever_has_no_moves_left_reads_what_stood_in_his_way()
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
    public void A_fleet_reads_what_keeps_it_from_a_sea_and_sees_the_way_there(string goal, string why, params string[] over)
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

    /// <summary>Ships find no port at Sallowfield. The port of Ide belongs to others, and so does the land around the last one.</summary>
    [Theory]
    [InlineData("Sallowfield", "Movement_Sea_Invalid_NaturalType_Land"), InlineData("Cape Ide", "March_PortOfOthers")]
    [InlineData("Port Aldane", "March_PortCutOff")]
    public void A_fleet_reads_why_it_cannot_go_ashore(string goal, string why)
    {
        var war = new OpenWar(hand, "Velmar");
        war.playUntil(GamePhaseType.NavalMovement);
        if (why == "March_PortCutOff")
            war.region(goal).region.nationSide = war.sc.nationSides.First(side => side.name == "Sorrin");
        war.draw(war.region("Ambry Gulf").unitViews[0], goal);
        Assert.EndsWith(L.str(why), tip);
    }

    [Fact]
    public void A_bought_unit_is_let_go_only_where_the_region_says_yes()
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
