using static Orvane.Rules.RegionState;

namespace Orvane.Rules.Tests.Movement;

public class MoveTests
{
    readonly Chronicle seen = new();
    readonly ScenarioController sc;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region port,
        field,
        hill,
        bay,
        ocean,
        cove;

    // On land, Port, Field and Hill are in a row. Port leads to the Bay, and the Bay to the Ocean. Cove has a beach on the Bay.
    public MoveTests()
    {
        sc = Some.war(Some.passingTable(seen), "Red", "Blue");
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        port = Some.region(sc, "Port", red);
        field = Some.region(sc, "Field", blue);
        hill = Some.region(sc, "Hill", blue);
        bay = Some.region(sc, "Bay", null, DomainType.Sea);
        ocean = Some.region(sc, "Ocean", null, DomainType.Sea);
        cove = Some.region(sc, "Cove", blue);
        Some.structure(sc, port, port: true, airport: true);
        Some.connection(sc, port, field);
        Some.connection(sc, field, hill);
        Some.connection(sc, port, bay, LocomotionType.Port);
        Some.connection(sc, bay, ocean, between: NaturalType.Sea);
        Some.connection(sc, bay, cove, between: NaturalType.Beach);
    }

    MovementManager plan(QV_UnitStack units, params QV_Region[] way)
    {
        var plan = new MovementManager(sc);
        Assert.True(plan.startPlanningMove(units, units.mainMoveDomain, ignoreImmobileUnits: true));
        foreach (var region in way)
            plan.add(region);
        return plan;
    }

    QV_Region? place(QV_UnitStack units) => sc.regions.regionWith(units[0], true, true);

    void allIsWell() => Assert.Empty(sc.checkPlaces());

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Units_that_enter_their_own_fort_take_its_region_unless_hidden(bool isHidden)
    {
        var fort = Some.structure(sc, field, fort: true);
        fort.nation = red[0];
        var spy = Some.unit("spy", red[0]);
        (spy.hasCamouflage, spy.hidden) = (true, isHidden);
        var spies = Some.army(sc, port, spy);
        Assert.True(await plan(spies, field).carryOut(fort));
        Assert.Equal((isHidden ? blue : red, false, fort), (field.nationSide, spy.hidden, spies.structureStackIsIn));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Submarines_avoid_a_battle_only_where_they_can_hide(bool canHide)
    {
        var boat = Some.unit("boat", red[0], DomainType.Sea);
        (boat.hasCamouflage, boat.hidden) = (true, true);
        var boats = Some.army(sc, bay, boat);
        Some.army(sc, ocean, Some.unit("cruiser", blue[0], DomainType.Sea));
        if (!canHide)
            ocean.addModificator(
                new(ModificatorEffectType.RegionForbidCamouflage, default, default, "", 0, isInternal: false) { refIds = [boat.id] }
            );
        Assert.True(await plan(boats, ocean).carryOut(ocean));
        Assert.Equal((ocean, canHide, !canHide), (place(boats), boat.hidden, ocean.isInBattle));
    }

    [Fact]
    public void A_submarine_that_joins_other_ships_is_no_longer_hidden()
    {
        var submarine = Some.unit("submarine", red[0], DomainType.Sea);
        (submarine.hasCamouflage, submarine.hidden) = (true, true);
        var fleet = Some.army(sc, ocean, Some.unit("cruiser", red[0], DomainType.Sea));
        Assert.True(plan(Some.army(sc, bay, submarine), ocean).endPlanningMove(fleet));
        Assert.False(submarine.hidden);
    }

    [Fact]
    public async Task Slots_that_were_made_for_a_march_are_removed_afterwards()
    {
        var army = Some.army(sc, port, Some.leader(nation: red[0]), Some.unit("a", red[0]));
        foreach (var region in new[] { field, port, field, hill })
        {
            army.resetMove();
            Assert.True(await plan(army, region).carryOut(region, new(1, 2, 0)));
        }
        Assert.Equal(field, army[0]!.previousRegion); // where its last turn began
        sc.phases.setPhase(GamePhaseType.LandMovement);
        sc.phases.current.endExecute(sc);
        Assert.Equal([1, 1, 2], new[] { port, field, hill }.Select(region => region.unitsAnchors().Count));
        allIsWell();
    }

    [Fact]
    public async Task Ships_in_port_do_not_come_ashore_to_fight()
    {
        var town = Some.structure(sc, field, port: true);
        var cruiser = Some.unit("cruiser", blue[0], DomainType.Sea);
        cruiser.addCombatDomain(DomainType.Land, 5, 5, canFight: true, isLeader: false);
        sc.units.add(cruiser);
        town.addStack(Some.stack(cruiser));
        var army = Some.army(sc, port, Some.leader(nation: red[0]), Some.unit("a", red[0]));

        Assert.True(await plan(army, field).carryOut(field));

        // A battle without an enemy would keep the army there for ever.
        Assert.Equal((false, red, true), (field.isInBattle, field.nationSide, red.contains(town.nation)));
        Assert.True(cruiser.isDead);
    }

    [Fact]
    public async Task A_march_takes_empty_land_on_its_path()
    {
        var army = Some.army(sc, port, Some.unit("a", red[0]), Some.unit("b", red[0]));
        army.setEntrenched(true);
        Assert.True(await plan(army, field, hill).carryOut(hill));

        Assert.Equal(hill, place(army));
        Assert.All([field, hill], region => Assert.Equal(red, region.nationSide));
        Assert.Equal((1, false), (army.moveRange(true), army.isEntrenched()));
        Assert.Equal(
            ["StackMoved Port Field", "RegionTaken Field", "StackMoved Field Hill", "RegionTaken Hill"],
            seen.events.Select(one =>
                one switch
                {
                    StackMoved moved => $"StackMoved {string.Join(' ', moved.path.Select(region => region.name))}",
                    RegionTaken taken => $"RegionTaken {taken.region.name}",
                    _ => one.GetType().Name,
                }
            )
        );
        allIsWell();
    }

    /// <summary>Before a march the player reads whether supply will reach its goal over the land that it takes.</summary>
    [Fact]
    public async Task A_march_takes_no_land_where_its_side_already_has_aircraft()
    {
        Some.army(sc, field, Some.unit("plane", red[0], DomainType.Air));
        var march = plan(Some.army(sc, port, Some.unit(nation: red[0])), field, hill);
        Assert.Equal([hill], march.path!.prizes());
        Assert.True(await march.carryOut(hill));
        Assert.Equal((blue, red), (field.nationSide, hill.nationSide));
    }

    [Fact]
    public void Stepping_back_shortens_a_planned_path()
    {
        var plan = this.plan(Some.army(sc, port, Some.unit(nation: red[0])), field, hill, field);
        Assert.Equal([port, field], plan.path!.items());
        Assert.Equal(1, plan.path.moveCount);

        Assert.Equal(MoveSelectedInvalidConnection, plan.add(cove));
        Assert.Equal([port, field, cove], plan.path.items());
        Assert.Equal(MoveSelectedConquer, plan.add(hill));
        Assert.Equal([port, field, hill], plan.path.items());

        Assert.Equal(MoveSelectedPass, plan.add(port));
        Assert.Equal([port], plan.path.items());
    }

    [Fact]
    public void A_move_that_cannot_be_made_changes_nothing()
    {
        var army = Some.army(sc, port, Some.unit(nation: red[0]));
        Some.army(sc, field, Some.unit(nation: blue[0]));
        Assert.False(plan(army, field).endPlanningMove(field));
        Assert.False(plan(army, field).endPlanningMove(hill));
        Assert.Equal(port, place(army));
        Assert.False(army.hasMoved());
        allIsWell();
    }

    [Fact]
    public void An_army_that_meets_an_enemy_is_held_in_a_battle()
    {
        var army = Some.army(sc, port, Some.leader(nation: red[0]), Some.unit(nation: red[0]));
        Some.army(sc, field, Some.unit(nation: blue[0]));
        var march = plan(army, field, hill);
        Assert.Equal(MoveSelectedCrossedEnemy, march.state);
        Assert.Equal(MoveSelectedBattle, march.add(field));
        Assert.True(march.endPlanningMove(field));

        Assert.True(field.isInBattle);
        Assert.Equal(blue, field.nationSide);
        Assert.Equal(port, army.lastMovementPathPreLastItem()); // where a beaten army goes back to
        Assert.False(new MovementManager(sc).startPlanningMove(army, DomainType.Land, true));
        allIsWell();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_one_army_attacks_unless_a_card_lets_another_join(bool hasCard)
    {
        Some.army(sc, field, Some.unit(nation: blue[0]));
        MovementManager march() => plan(Some.army(sc, port, Some.leader(nation: red[0]), Some.unit(nation: red[0])), field);
        Assert.True(march().endPlanningMove(field));
        if (hasCard)
            field.addModificator(Some.modificator(ModificatorEffectType.RegionMultiStackAttack, 1));

        Assert.Equal(hasCard, march().endPlanningMove(field));
        Assert.Equal(MoveSelectedRegionInBattle, march().state);
    }

    [Fact]
    public void A_large_army_overruns_a_small_one_and_marches_on()
    {
        var army = Some.army(sc, port, [.. Enumerable.Range(1, 8).Select(i => Some.unit($"{i}", red[0]))]);
        var victim = Some.unit("victim", blue[0]);
        Some.army(sc, field, victim);
        Assert.True(plan(army, field, hill).endPlanningMove(hill));

        Assert.Equal(hill, place(army));
        Assert.False(victim.hasStatus(UnitStatusType.On_Map));
        Assert.Equal((red, false), (field.nationSide, field.isInBattle));
        allIsWell();
    }

    [Fact]
    public void A_large_garrison_overruns_a_small_enemy_outside_its_town()
    {
        var garrison = Some.army(sc, port, [.. Enumerable.Range(1, 8).Select(i => Some.unit($"{i}", red[0]))]);
        sc.place(garrison, port.structure!);
        var victim = Some.unit("victim", blue[0]);
        Some.army(sc, port, victim);
        port.nationSide = blue;
        var march = plan(garrison, field);
        Assert.Equal([port, field], march.path!.prizes());
        Assert.True(march.endPlanningMove(field));
        Assert.Equal((field, red, false), (place(garrison), port.nationSide, victim.hasStatus(UnitStatusType.On_Map)));
    }

    /// <summary>The garrison is inside its town, and not in the open like other victims. If two other sides fight in the region, it is in
    /// both places.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public async Task The_report_of_overrun_enemies_names_the_garrison_of_an_open_town(bool marchesOn, bool isInBattle)
    {
        var guard = Some.unit("guard", blue[0]);
        sc.units.add(guard);
        Some.structure(sc, field).addStack(Some.stack(guard));
        if (isInBattle)
            field.openBattle();
        var army = Some.army(sc, port, [.. Enumerable.Range(1, 8).Select(i => Some.unit($"{i}", red[0]))]);
        var goal = marchesOn ? hill : field;
        Assert.True(await (marchesOn ? plan(army, field, hill) : plan(army, field)).carryOut(goal));
        Assert.Equal("guard", Assert.Single(seen.events.OfType<StackOverran>()).victims.toString(", "));
    }

    [Fact]
    public void A_passing_fleet_sinks_unarmed_ships()
    {
        var strait = Some.region(sc, "Strait", null, DomainType.Sea);
        Some.connection(sc, ocean, strait, between: NaturalType.Sea);
        var merchant = Some.unit("merchant", blue[0], DomainType.Sea);
        merchant.category = UnitCategoryType.Support;
        Some.army(sc, ocean, merchant);
        var fleet = Some.army(sc, bay, Some.unit("frigate", red[0], DomainType.Sea));
        Assert.True(plan(fleet, ocean, strait).endPlanningMove(strait));
        Assert.Equal((strait, false), (place(fleet), merchant.hasStatus(UnitStatusType.On_Map)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Overrunning_the_besiegers_ends_a_siege_at_once(bool marchesOn)
    {
        var fort = Some.structure(sc, field, fort: true);
        fort.nation = red[0];
        Some.army(sc, field, Some.unit("one", blue[0]), Some.unit("two", blue[0]));
        fort.setSiege(ZUN_PhaseSiege.isInSiege(field, sc));
        Assert.True(fort.hasSiege(withModificators: false));

        var army = Some.army(sc, port, [.. Enumerable.Range(1, 16).Select(i => Some.unit($"{i}", red[0]))]);
        Assert.True((marchesOn ? plan(army, field, hill) : plan(army, field)).endPlanningMove(marchesOn ? hill : field));
        Assert.False(fort.hasSiege(withModificators: false));
    }

    [Fact]
    public void An_army_that_overruns_a_region_besieges_its_fort()
    {
        var fort = Some.structure(sc, field, fort: true);
        Some.army(sc, field, Some.unit(nation: blue[0]));
        var bomber = Some.unit("bomber", red[0], DomainType.Air);
        bomber.addCombatDomain(DomainType.Land, 5, 5, canFight: true, isLeader: false);
        Assert.True(plan(Some.army(sc, port, bomber), field).endPlanningMove(field));
        Assert.True(field.isInBattle);

        var army = Some.army(sc, port, [.. Enumerable.Range(1, 8).Select(i => Some.unit($"{i}", red[0]))]);
        Assert.True(plan(army, field).endPlanningMove(field));
        Assert.Equal((false, true), (field.isInBattle, fort.hasSiege(withModificators: false)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Enemy_aircraft_above_a_fort_do_not_prevent_its_siege(bool joins)
    {
        var fort = Some.structure(sc, field, fort: true);
        field.nationSide = red;
        Some.army(sc, field, Some.unit("scout", blue[0], DomainType.Air));
        var outpost = Some.army(sc, field, Some.unit("outpost", red[0]));
        var army = Some.army(sc, port, Some.leader(nation: red[0]), Some.unit("one", red[0]), Some.unit("two", red[0]));
        Assert.True(joins ? plan(army, field).endPlanningMove(outpost) : plan(army, field).endPlanningMove(field));
        Assert.Equal((false, true), (field.isInBattle, fort.hasSiege(withModificators: false)));
    }

    [Fact]
    public void Stacks_of_the_same_side_can_be_joined_and_split()
    {
        var first = Some.army(sc, port, Some.unit("first", red[0]));
        var second = Some.army(sc, port, Some.unit("second", red[0]));
        var enemy = Some.army(sc, field, Some.unit("enemy", blue[0]));
        Assert.True(plan(second).endPlanningMove(first));
        var together = port.unitAnchor(first)!;
        Assert.True(together.contains(second, false));

        Assert.Equal(AnchorInteractionType.None, MovementManager.allowedInteraction(first, enemy, out string reason));
        Assert.Equal(L.str("Movement_Fusion_Invalid_Enemy"), reason);
        allIsWell();

        var apart = port.split(together, second);
        Assert.Equal((first, second), (together.toStack, apart.toStack));
        Assert.Same(together, port.split(together, first));
        allIsWell();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Units_without_moves_can_still_join_others_in_their_region(bool inTown)
    {
        QV_Unit fresh = Some.unit("fresh", red[0]),
            tired = Some.unit("tired", red[0]);
        tired.emptyMove();
        var army = Some.army(sc, port, fresh, tired);
        var friends = Some.army(sc, port, Some.unit("friend", red[0]));
        Assert.True(inTown ? plan(army).endPlanningMove(port.structure) : plan(army).endPlanningMove(friends));
        Assert.True((inTown ? port.structure!.toStack : port.unitAnchor(friends)!.toStack).contains(army));
    }

    [Fact]
    public void Troops_embark_in_a_port_and_landing_ends_their_move()
    {
        var ship = Some.army(sc, bay, Some.transport(2, red[0]));
        var troops = Some.army(sc, port, Some.passenger(1, "one", red[0]), Some.passenger(1, "two", red[0]));
        var boarding = plan(troops, bay);
        Assert.Equal(MoveSelectedPassEmbark, boarding.state);
        Assert.True(boarding.endPlanningMove(bay));
        Assert.Equal(troops, ship[0]!.transportedUnits);
        Assert.Equal(0, troops.moveRange(true));
        allIsWell();

        troops.resetMove();
        var landing = plan(troops, cove);
        Assert.True(landing.path!.disembark);
        Assert.Equal(MoveSelectedInvalidDomain, landing.add(bay));
        Assert.Equal(MoveSelectedConquer, landing.add(cove));
        Some.connection(sc, cove, hill);
        Some.connection(sc, bay, hill, between: NaturalType.Beach);
        Assert.Equal(MoveSelectedInvalidDisembark, landing.add(hill));
        Assert.Equal(MoveSelectedConquer, landing.add(cove));
        Assert.True(landing.endPlanningMove(cove));
        Assert.Equal((cove, red, 0), (place(troops), cove.nationSide, troops.moveRange(true)));
        Assert.Equal(0, ship[0]!.transportedCount);
        allIsWell();
    }

    /// <summary>A report of a victory without victims would tell the player where the submarine is.</summary>
    [Fact]
    public async Task Troops_that_land_beside_a_hidden_submarine_overrun_nobody()
    {
        var submarine = Some.unit("submarine", blue[0], DomainType.Sea);
        submarine.hidden = submarine.hasCamouflage = true;
        Some.army(sc, bay, submarine);
        var troops = Some.stack([.. Enumerable.Range(1, 8).Select(i => Some.passenger(1, $"{i}", red[0]))]);
        foreach (var unit in troops)
            sc.units.add(unit);
        Some.army(sc, bay, Some.transport(8, red[0])).transportUnits(troops);
        Assert.True(await plan(troops, cove).carryOut(cove));
        Assert.Equal((cove, true), (place(troops), submarine.hidden));
        Assert.Empty(seen.events.OfType<StackOverran>());
    }

    [Fact]
    public async Task A_waiting_order_is_checked_again_before_it_is_carried_out()
    {
        var army = Some.army(sc, port, Some.unit(nation: red[0]));
        var (first, second) = (plan(army, field), plan(army, field, hill));
        Assert.True(await first.carryOut(field));
        Assert.False(await second.carryOut(hill));
        Assert.Equal(field, place(army));

        var third = plan(army, hill);
        Some.army(sc, hill, Some.unit(nation: blue[0]));
        Assert.False(await third.carryOut(hill));
        allIsWell();
    }

    [Fact]
    public void Units_without_room_aboard_stay_ashore()
    {
        // Each of the two ships has room for 3, so it can take only one of the units, which need 2 each.
        Some.army(sc, bay, Some.transport(3, red[0], "one"), Some.transport(3, red[0], "two"));
        var troops = Some.army(sc, port, [.. "abc".Select(name => Some.passenger(2, $"{name}", red[0]))]);
        var boarding = plan(troops, bay);
        Assert.True(boarding.unitsWillBeLeftBehind);
        boarding.endPlanningMove(bay);
        Assert.Equal(1, port.units(false).count);
        Assert.Equal(0, bay.units(false).withMoveDomain(DomainType.Land).count);
        allIsWell();
    }

    [Fact]
    public void A_fleet_can_enter_and_leave_only_ports_of_its_own_side()
    {
        var (ship, marines) = (Some.transport(2, red[0]), Some.passenger(1, "marines", red[0]));
        sc.units.add(marines);
        ship.addTransportedUnit(marines);
        var fleet = Some.army(sc, ocean, Some.unit("frigate", red[0], DomainType.Sea), ship);
        Assert.True(plan(fleet, bay, port).endPlanningMove(port));
        Assert.True(port.structure!.toStack.contains(fleet));
        Assert.True(marines.insideStructure);
        allIsWell();

        fleet.resetMove();
        var leaving = plan(fleet, bay, ocean);
        Assert.Equal([MoveSelectedPass, MoveSelectedPassFromPort, MoveSelectedPass], Enumerable.Range(0, 3).Select(leaving.path!.state));
        Assert.True(leaving.endPlanningMove(ocean));
        Assert.Equal((ocean, 2), (place(fleet), fleet.moveRange(true)));
        Assert.False(fleet.insideStructure);
        allIsWell();

        fleet.resetMove();
        port.structure.nation = blue[0];
        port.nationSide = blue;
        Assert.True(MovementManager.selectionStateCannotPass(plan(fleet, bay, port).state));
    }

    [Fact]
    public void A_fleet_can_enter_its_port_although_there_is_another_port_on_the_same_sea()
    {
        var other = Some.structure(sc, field, port: true);
        Some.connection(sc, field, bay, LocomotionType.Port);
        var fleet = Some.army(sc, ocean, Some.unit("frigate", red[0], DomainType.Sea));
        var home = plan(fleet, bay, port);
        Assert.Equal(MoveSelectedBlockade, home.path!.state(1));
        Assert.True(home.endPlanningMove(port));
        Assert.Equal(port.structure, fleet.structureStackIsIn);

        (other.nation, field.nationSide) = (red[0], red);
        Assert.True(plan(fleet, bay, field).endPlanningMove(field));
        Assert.Equal(other, fleet.structureStackIsIn);
        allIsWell();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_port_that_a_card_has_closed_keeps_fleets_out(bool overThePort)
    {
        var fleet = Some.army(sc, bay, Some.unit("frigate", red[0], DomainType.Sea));
        port.structure!.addModificator(Some.modificator(ModificatorEffectType.StructureCloseAccess) with { refIds = [red.id] });
        var entering = plan(fleet, port);
        Assert.False(overThePort ? entering.endPlanningMove(port.structure) : entering.endPlanningMove(port));
        Assert.Equal((bay, false), (place(fleet), fleet.insideStructure));
    }

    [Theory]
    [InlineData("plane from afar", false)]
    [InlineData("spy from afar", false)]
    [InlineData("spy before the walls", true)]
    [InlineData("ship", true)]
    [InlineData("troops aboard", true)]
    [InlineData("plane sent home", true)]
    public void Besiegers_stop_units_that_come_by_land_or_air(string who, bool getsIn)
    {
        var town = port.structure!;
        var friends = Some.army(sc, port, Some.unit("watch", red[0]));
        sc.place(friends, town);
        var spy = Some.unit("spy", red[0]);
        (spy.hasCamouflage, spy.hidden) = (true, true);
        var comers = who switch
        {
            "ship" => Some.army(sc, bay, Some.unit("frigate", red[0], DomainType.Sea)),
            "troops aboard" => Some.army(sc, port, Some.passenger(1, "one", red[0])),
            _ => Some.army(
                sc,
                who.Contains("before") ? port : field,
                who.Contains("spy") ? spy : Some.unit("plane", red[0], DomainType.Air)
            ),
        };
        if (who == "troops aboard")
        {
            Some.army(sc, bay, Some.transport(2, red[0]));
            Assert.True(plan(comers, bay).endPlanningMove(bay));
            comers.resetMove();
        }
        town.setSiege(true);

        if (who == "plane sent home")
            Assert.True(new MovementManager(sc) { forceMove = true }.move(comers, [field, port], town));
        else
        {
            var march = plan(comers, place(comers) == port ? [] : [port]);
            Assert.Equal(!getsIn, march.isShutOffBySiege(town));
            Assert.Equal(getsIn, march.endPlanningMove(town));
            if (comers.mainMoveDomain == DomainType.Land && !getsIn)
                Assert.Equal(
                    (AnchorInteractionType.None, true),
                    (MovementManager.allowedInteraction(comers, friends, out string why), why != "")
                );
        }
        Assert.Equal(getsIn, comers.insideStructure);
        allIsWell();
    }

    [Fact]
    public void A_besieged_garrison_must_beat_the_besiegers_before_it_leaves()
    {
        var garrison = Some.army(sc, port, Some.leader(nation: red[0]), Some.unit("watch", red[0]));
        sc.place(garrison, port.structure!);
        Some.army(sc, port, Some.unit("one", blue[0]), Some.unit("two", blue[0]));
        var march = plan(garrison, field);
        Assert.Equal(L.str("Movement_BesiegedFirst"), march.stateMessage(field));
        Assert.Equal(MoveSelectedBattle, march.add(port));
        Assert.True(march.endPlanningMove(port));
        Assert.True(port.isInBattle);
    }

    [Fact]
    public void Returning_aircraft_find_their_old_host_or_a_new_one_or_are_lost()
    {
        var carrier = Some.unit("carrier", red[0], DomainType.Sea);
        (carrier.isAircraftCarrier, carrier.transportCapacity) = (true, 1);
        carrier.addTransportableDomain(DomainType.Air);
        Some.army(sc, bay, carrier);
        QV_Unit plane(string name)
        {
            var plane = Some.unit(name, red[0], DomainType.Air, range: 9);
            plane.addTransportableInDomain(DomainType.Sea);
            plane.lastTransporter = carrier;
            return plane;
        }
        var planes = Some.army(sc, hill, plane("first"), plane("second"));

        var gone = new MovementManager(sc).moveToOrigin(planes);
        Assert.Equal([bay, port], gone.Keys.OrderBy(region => region.name));
        Assert.Equal((1, 1), (carrier.transportedCount, port.structure!.unitCount));
        allIsWell();

        port.structure.nation = blue[0];
        var lost = Some.army(sc, hill, plane("third"));
        Assert.Empty(new MovementManager(sc).moveToOrigin(lost));
        Assert.True(lost.isDead());
        sc.removeDeadUnits();
        allIsWell();
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void Aircraft_avoid_a_base_closed_by_a_card_if_there_is_another(bool hasOther, bool isAboveHome)
    {
        QV_Structure home = port.structure!,
            strip = Some.structure(sc, cove, airport: true);
        strip.nation = (hasOther ? red : blue)[0];
        home.addModificator(Some.modificator(ModificatorEffectType.StructureCloseAccess) with { refIds = [red.id] });
        var plane = Some.unit("plane", red[0], DomainType.Air, range: 9);
        plane.lastStructure = home;

        new MovementManager(sc).moveToOrigin(Some.army(sc, isAboveHome ? port : bay, plane));
        Assert.Equal((false, hasOther ? strip : home), (plane.isDead, plane.lastStructure));
        allIsWell();
    }
}
