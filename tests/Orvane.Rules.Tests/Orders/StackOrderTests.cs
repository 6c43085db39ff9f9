namespace Orvane.Rules.Tests.Orders;

public class StackOrderTests
{
    readonly Chronicle seen = new();
    readonly ScenarioController sc;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region port,
        field,
        bay;
    readonly QV_Structure town;

    public StackOrderTests()
    {
        sc = Some.war(Some.passingTable(seen), "Red", "Blue");
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        (red.canEntrench, sc.players.current!.playerType) = (true, PlayerType.Human);
        port = Some.region(sc, "Port", red);
        field = Some.region(sc, "Field", blue);
        bay = Some.region(sc, "Bay", null, DomainType.Sea);
        town = Some.structure(sc, port, port: true, airport: true);
        Some.connection(sc, port, field);
        Some.connection(sc, port, bay, LocomotionType.Port);
        sc.phases.setPhase(GamePhaseType.LandMovement);
    }

    List<StackOrder> offered(QV_UnitStack stack, params QV_Unit[] chosen) => StackOrder.offered(new(sc, stack, Some.stack(chosen)));

    T order<T>(QV_UnitStack stack, params QV_Unit[] chosen)
        where T : StackOrder => Assert.Single(offered(stack, chosen).OfType<T>());

    string names(QV_UnitStack stack, params QV_Unit[] chosen) =>
        string.Join(' ', offered(stack, chosen).Select(order => order.GetType().Name.Replace("Order", "")));

    QV_Unit spy(string name, QV_Nation? nation)
    {
        var spy = Some.unit(name, nation);
        spy.hasCamouflage = true;
        return spy;
    }

    void allIsWell() => Assert.Empty(sc.checkPlaces());

    [Fact]
    public void Each_phase_offers_the_orders_that_concern_its_units()
    {
        QV_Unit a = Some.unit("a", red[0]),
            b = Some.unit("b", red[0]),
            bomber = Some.unit("bomber", red[0], DomainType.Air),
            other = Some.unit("other", red[0], DomainType.Air);
        bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
        QV_UnitStack army = Some.army(sc, port, a, b),
            spies = Some.army(sc, port, spy("c", red[0]), spy("d", red[0])),
            flight = Some.army(sc, field, bomber, other),
            fleet = Some.army(sc, bay, Some.unit("x", red[0], DomainType.Sea), Some.unit("y", red[0], DomainType.Sea)),
            enemies = Some.army(sc, field, Some.unit("enemy", blue[0]));

        Assert.Equal(
            ["Entrench", "Entrench Split Disband", "Entrench Disband", "Entrench Camouflage", "", "", ""],
            (string[])[names(army), names(army, a), names(army, a, b), names(spies), names(flight, bomber), names(fleet), names(enemies)]
        );
        sc.phases.setPhase(GamePhaseType.AerialMovement);
        Assert.Equal(
            ["Bombing", "Bombing Split Disband", "Split Disband"],
            (string[])[names(flight), names(flight, bomber), names(flight, other)]
        );
        // The order is refused until units without bombs are left out.
        Assert.Equal("Order_BombersAlone", order<BombingOrder>(flight).refusal);
        Assert.Null(order<BombingOrder>(flight, bomber).refusal);
        sc.phases.setPhase(GamePhaseType.NavalMovement);
        Assert.Equal(["Split Disband", ""], (string[])[names(fleet, fleet[0]!), names(army, a)]);
        sc.phases.setPhase(GamePhaseType.Supply);
        Assert.Equal("", names(fleet, fleet[0]!));
    }

    [Fact]
    public async Task A_stack_can_dig_in_be_split_and_disband_a_part()
    {
        QV_Unit general = Some.leader(nation: red[0]),
            a = Some.unit("a", red[0]),
            b = Some.unit("b", red[0]);
        var army = Some.army(sc, port, general, a, b);
        Assert.True(await order<EntrenchOrder>(army).carryOut());
        Assert.True(army.isEntrenched());
        Assert.Equal("Order_IsEntrenched", order<EntrenchOrder>(army).refusal);

        Assert.True(await order<SplitOrder>(army, a).carryOut());
        Assert.Equal([2, 1], port.unitsAnchors().Where(slot => slot.unitCount > 0).Select(slot => slot.unitCount));
        Assert.True(a.isEntrenched());

        var rest = Some.stack(general, b);
        Assert.Equal("Order_LeadersStay", order<DisbandOrder>(rest, general, b).refusal);
        var disband = order<DisbandOrder>(rest, b);
        Assert.True(await disband.carryOut());
        // If a player presses the button twice, there is no unit left for the second press.
        Assert.False(await disband.carryOut());
        Assert.Equal(UnitDamageCause.VoluntaryDisband, Assert.Single(seen.events.OfType<UnitKilled>()).cause);
        Assert.False(port.contains(b, true, true));
        allIsWell();
    }

    [Fact]
    public async Task Disbanding_a_ship_also_reports_the_units_aboard()
    {
        sc.phases.setPhase(GamePhaseType.NavalMovement);
        QV_Unit guard = Some.passenger(name: "guard", nation: red[0]),
            ship = Some.transport(2, red[0], "ship");
        var fleet = Some.army(sc, bay, ship);
        sc.units.add(guard);
        Assert.True(ship.addTransportedUnit(guard));
        Assert.True(await order<DisbandOrder>(fleet, ship).carryOut());
        Assert.Equal([ship, guard], Assert.Single(seen.events.OfType<OrderCarriedOut>()).units.toUnit());
    }

    /// <summary>When a battle is coming, the units that can fight leave the town, and the others stay inside.</summary>
    [Fact]
    public async Task An_order_works_for_units_inside_and_outside_a_town()
    {
        QV_Unit inside = Some.unit("inside", red[0]),
            before = Some.unit("before", red[0]);
        Some.army(sc, port, before);
        sc.units.add(inside);
        town.addStack(Some.stack(inside));
        var both = Some.stack(inside, before);
        Assert.True(await order<DisbandOrder>(both, inside, before).carryOut());
        Assert.Equal(0, port.units(true).count);
        allIsWell();
    }

    [Fact]
    public async Task An_order_that_comes_too_late_changes_nothing()
    {
        QV_Unit a = Some.unit("a", red[0]),
            b = Some.unit("b", red[0]);
        var army = Some.army(sc, port, a, b);
        StackOrder[] late = [order<EntrenchOrder>(army), order<SplitOrder>(army, a), order<DisbandOrder>(army, b)];
        Assert.True(new MovementManager(sc).move(army, field));
        foreach (var one in late)
            Assert.False(await one.carryOut());
        Assert.Equal((false, 2), (army.isEntrenched(), field.unitsAllied(red, false).count));
        allIsWell();
    }

    [Fact]
    public async Task A_hidden_stack_that_shows_itself_takes_its_region_or_attacks()
    {
        var alone = Some.army(sc, field, spy("alone", red[0]));
        alone.setHidden(true);
        Assert.True(await order<CamouflageOrder>(alone).carryOut());
        Assert.Equal((red, false), (field.nationSide, alone.isHidden()));
        Assert.Equal("Order_JustRevealed", order<CamouflageOrder>(alone).refusal);

        Some.army(sc, port, Some.unit("enemy", blue[0]));
        var among = Some.army(sc, port, spy("among", red[0]));
        among.setHidden(true);
        Assert.Equal("Movement_Stack_Leader_Needed", order<CamouflageOrder>(among).refusal);
        Assert.False(await order<CamouflageOrder>(among).carryOut());
        Assert.True(among.isHidden());

        (among[0]!.keepCamouflageOnAttack, among[0]!.canBeDropped) = (true, true);
        Assert.True(await order<HiddenAttackOrder>(among).carryOut());
        Assert.Equal((true, true), (port.isInBattle, among.isHidden()));
        Assert.Equal("Order_BattleWaits", order<HiddenAttackOrder>(among).refusal);
    }

    [Fact]
    public async Task Bombers_leave_a_battle_and_return_if_the_order_is_undone()
    {
        sc.phases.setPhase(GamePhaseType.AerialMovement);
        var bomber = Some.unit("bomber", red[0], DomainType.Air);
        bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
        var flight = Some.army(sc, field, bomber);
        Some.army(sc, field, Some.unit("enemy", blue[0]));
        sc.regions.startBattle(field, flight);

        var bombing = order<BombingOrder>(flight);
        Assert.True(await bombing.carryOut());
        Assert.Equal((true, true, false), (bombing.isUndo, bomber.isBombing, field.isInBattle));
        Assert.True(await bombing.carryOut());
        Assert.Equal((false, true), (bomber.isBombing, field.isInBattle));
    }

    [Fact]
    public async Task A_siege_continues_after_an_air_attack_is_called_off()
    {
        sc.phases.setPhase(GamePhaseType.AerialMovement);
        var fort = Some.structure(sc, field, fort: true);
        fort.nation = red[0];
        Some.army(sc, field, Some.unit("one", blue[0]), Some.unit("two", blue[0]));
        fort.setSiege(true);
        QV_Unit bomber = Some.unit("bomber", red[0], DomainType.Air),
            other = Some.unit("other", red[0], DomainType.Air);
        bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
        var flight = Some.army(sc, field, bomber, other);
        sc.regions.startBattle(field, flight);

        Assert.True(await order<DisbandOrder>(flight, other).carryOut());
        Assert.True(await order<BombingOrder>(Some.stack(bomber)).carryOut());
        Assert.Equal((false, true), (field.isInBattle, fort.hasSiege(withModificators: false)));
    }

    [Fact]
    public async Task A_region_won_because_bombers_leave_the_battle_is_paid_for()
    {
        sc.phases.setPhase(GamePhaseType.AerialMovement);
        field.conquestResourcesTension = [new(SideResourcesTensionType.Region, red, 5, 0, 0)];
        var bomber = Some.unit("bomber", red[0], DomainType.Air);
        bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
        var flight = Some.army(sc, field, bomber);
        Some.army(sc, field, Some.unit("army", red[0]));
        field.setInBattle(true);

        Assert.True(await order<BombingOrder>(flight).carryOut());
        Assert.Equal((red, 5), (field.nationSide, sc.players.current!.treasury));
    }

    [Fact]
    public async Task A_group_in_which_only_some_helicopters_return_gets_no_order()
    {
        sc.phases.setPhase(GamePhaseType.AerialMovement);
        QV_Unit a = Some.unit("a", red[0], DomainType.Air),
            b = Some.unit("b", red[0], DomainType.Air);
        a.isHelicopter = b.isHelicopter = true;
        var flight = Some.army(sc, port, a, b);
        Assert.True(await order<HelicopterOrder>(flight, a).carryOut());
        Assert.Equal((true, false), (a.mustReturnToBase, b.mustReturnToBase));
        Assert.Equal("Order_Mixed", order<HelicopterOrder>(flight).refusal);
        Assert.True(await order<HelicopterOrder>(flight, a).carryOut());
        Assert.False(a.mustReturnToBase);
    }

    [Fact]
    public async Task In_a_port_a_group_goes_aboard_whole_or_stays_ashore()
    {
        QV_Unit a = Some.passenger(name: "a", nation: red[0]),
            b = Some.passenger(name: "b", nation: red[0]),
            boat = Some.transport(1, red[0], "boat"),
            ship = Some.transport(2, red[0], "ship");
        foreach (var unit in (QV_Unit[])[a, b, boat, ship])
            sc.units.add(unit);
        town.addStack(Some.stack(a, b, boat, ship));
        var both = Some.stack(a, b);
        both.setEntrenched(true); // dug in outside the town in an earlier turn

        Assert.Equal("Movement_Cannot_Load_Stack_In_Destination_Host", HarbourOrders.refusesBoarding(both, boat));
        sc.phases.setPhase(GamePhaseType.Purchase);
        Assert.False(await HarbourOrders.board(sc, both, ship));
        sc.phases.setPhase(GamePhaseType.LandMovement);
        Assert.False(await HarbourOrders.board(sc, both, boat));
        Assert.True(await HarbourOrders.board(sc, both, ship));
        Assert.Equal((2, 2, 0), (ship.transportedCount, town.unitCount, a.moveRange(true)));
        Assert.False(both.isEntrenched());
        allIsWell();

        a.resetMove();
        Assert.True(await HarbourOrders.goAshore(sc, Some.stack(a), town));
        Assert.Equal(0, a.moveRange(true));
        Assert.False(await HarbourOrders.goAshore(sc, Some.stack(a), town));
        Assert.Equal((1, 3), (ship.transportedCount, town.unitCount));
        allIsWell();

        port.openBattle();
        Assert.True(await HarbourOrders.goAshore(sc, Some.stack(b), town));
        Assert.True(port.unitsAllied(red, false).contains(b));
    }
}
