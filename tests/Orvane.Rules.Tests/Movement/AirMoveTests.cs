namespace Orvane.Rules.Tests.Movement;

public class AirMoveTests
{
    readonly Chronicle seen = new();
    readonly ScenarioController sc;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region airfield,
        front,
        target;

    public AirMoveTests()
    {
        sc = Some.war(Some.passingTable(seen), "Red", "Blue");
        SystemUtil.initRNG(3);
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        airfield = Some.region(sc, "Airfield", red);
        front = Some.region(sc, "Front", blue);
        target = Some.region(sc, "Target", blue);
        Some.structure(sc, airfield, airport: true);
        Some.connection(sc, airfield, front);
        Some.connection(sc, front, target);
        (sc.settings.debugMode, sc.settings.airInterceptionAlwaysSuccess) = (true, true);
    }

    QV_UnitStack flight(int planes, int factor)
    {
        var units = Enumerable.Range(1, planes).Select(i => plane(red, factor)).ToArray();
        var flight = Some.army(sc, airfield, units);
        sc.place(flight, airfield.structure!);
        return flight;
    }

    static QV_Unit plane(QV_NationSide side, int factor)
    {
        var plane = Some.fighter(DomainType.Air, factor);
        (plane.nation, plane.isAirInterceptor) = (side[0], true);
        return plane;
    }

    // An anti-aircraft unit of Blue, with this strength against aircraft.
    QV_Unit gun(int factor)
    {
        var gun = Some.fighter();
        (gun.nation, gun.isAntiAircraft) = (blue[0], true);
        gun.addCombatDomain(DomainType.Air, factor, factor, canFight: true, isLeader: false);
        return gun;
    }

    Task<bool> fly(QV_UnitStack flight, params QV_Region[] way)
    {
        var plan = new MovementManager(sc);
        plan.startPlanningMove(flight, DomainType.Air, true);
        foreach (var region in way)
            plan.add(region);
        return plan.carryOut(way[^1]);
    }

    [Fact]
    public async Task Guns_fire_first_then_fighters_attack_and_survivors_fly_on()
    {
        Some.army(sc, front, gun(0));
        Some.army(sc, front, plane(blue, 0));
        var squadron = flight(4, 9);
        Assert.True(await fly(squadron, front, target));

        Assert.Equal([true, false], seen.events.OfType<StackIntercepted>().Select(one => one.byGuns));
        Assert.Equal(2, sc.statistics.statisticBattle(sc.currentTurn, sc.players.current!, DomainType.Air)?.Count);
        Assert.Equal(squadron.withoutPanic().withStatus(UnitStatusType.On_Map).count, target.units(false).count);
        Assert.Equal(blue, target.nationSide);
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task Aircraft_that_only_lose_strength_points_fly_on_and_the_report_says_so()
    {
        var hunter = plane(blue, SharedData.diceMaxValue);
        hunter.successAttackIsLoss = true;
        Some.army(sc, front, hunter);
        var squadron = flight(1, 0);
        Assert.True(await fly(squadron, front, target));

        Assert.Equal((1, squadron), (squadron[0]!.stepsCurrent, target.units(false)));
        Assert.EndsWith(L.str("Battle_Aerial_Survival_Proceeding", red.name), seen.events.OfType<StackIntercepted>().Single().text);
    }

    [Fact]
    public async Task When_every_aircraft_panics_all_fly_home()
    {
        Some.army(sc, front, [.. Enumerable.Range(1, 12).Select(_ => gun(10))]);
        var squadron = flight(2, 1);
        Assert.True(await fly(squadron, front, target));

        Assert.Equal(squadron, airfield.structure!.toStack.commonUnits(squadron));
        Assert.Empty(target.units(false));
        string told = seen.events.OfType<StackIntercepted>().Single().text;
        Assert.StartsWith(L.str("Battle_Aerial_Guns", front.name, blue.name), told);
        Assert.Contains("2", told);
        var back = seen.events.OfType<AircraftTurnedBack>().Single();
        Assert.Equal((2, airfield), (back.aircraft.count, back.home));
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task A_defeated_patrol_returns_to_its_airfield()
    {
        var home = Some.structure(sc, target, airport: true);
        var patrol = plane(blue, 0);
        (patrol.stepsMax, patrol.stepsCurrent, patrol.lastStructure) = (99, 99, home);
        Some.army(sc, front, patrol);
        Assert.True(await fly(flight(4, 9), front));
        Assert.True(home.contains(patrol));
    }

    [Fact]
    public async Task An_air_battle_is_reported_even_if_no_attacker_is_left()
    {
        Some.structure(sc, front, airport: true);
        var hunters = Some.army(sc, front, [.. Enumerable.Range(1, 3).Select(_ => plane(blue, SharedData.diceMaxValue))]);
        sc.place(hunters, front.structure!);
        foreach (var hunter in hunters)
            hunter.successAttackIsLoss = true;
        var last = flight(1, SharedData.diceMaxValue);
        last[0]!.successAttackIsPanic = true;
        sc.phases.setPhase(GamePhaseType.AerialMovement);
        Assert.True(await fly(last, front));
        Assert.Equal((0, 1), (last.withStatus(UnitStatusType.On_Map).count, hunters.panicCount()));

        sc.phases.current.endExecute(sc);

        Assert.Equal((0, GamePhaseType.BattleAerialDetails), (hunters.panicCount(), sc.phases.overrideNextPhase));
    }

    [Fact]
    public async Task Forced_and_defensive_flights_are_not_intercepted()
    {
        Some.army(sc, front, gun(9));
        var squadron = flight(1, 1);
        Assert.True(new MovementManager(sc) { forceMove = true }.move(squadron, [front]));
        sc.phases.setPhase(GamePhaseType.AerialDefenseMovement);
        squadron.resetMove();
        Assert.True(await fly(squadron, airfield));
        Assert.Empty(seen.events.OfType<StackIntercepted>());
    }

    [Fact]
    public void A_patrol_can_fly_past_regions_where_it_cannot_stay()
    {
        target.nationSide = red;
        Some.army(sc, target, Some.unit("below", red[0]));
        sc.phases.setPhase(GamePhaseType.AerialDefenseMovement);
        var (place, way) = Assert.Single(((ZUN_MovementPhase)sc.phases.current).planMove(flight(1, 1), sc).reach());
        Assert.Equal((target, 2), (place, way.moveCount));
    }

    [Theory]
    [InlineData(GamePhaseType.AerialMovement)]
    [InlineData(GamePhaseType.AerialDefenseMovement)]
    public void Aircraft_cannot_enter_regions_that_are_closed_to_them(GamePhaseType phase)
    {
        var squadron = flight(1, 1);
        (front.nationSide, front.pForbiddenUnits) = (red, new(squadron));
        Some.army(sc, front, Some.unit("below", red[0]));
        sc.phases.setPhase(phase);
        var plan = ((ZUN_MovementPhase)sc.phases.current).planMove(squadron, sc);
        Assert.Equal(RegionState.MoveUnitNotAccepted, plan.add(front));
        Assert.False(plan.canEndIn(front));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_arriving_army_searches_once_for_hidden_enemies(bool success)
    {
        (sc.settings.reconAlwaysSuccess, sc.settings.reconNeverSuccess) = (success, !success);
        var ambush = Some.unit("ambush", blue[0]);
        ambush.hidden = ambush.hasCamouflage = true;
        Some.army(sc, front, ambush);
        var army = Some.army(sc, airfield, Some.leader(nation: red[0]), Some.unit("scout", red[0]));
        Assert.True(new MovementManager(sc).move(army, [front]));

        Assert.Equal((success, !success), (front.isInBattle, ambush.hidden));
        Assert.Equal(
            success ? [] : army.toGuid(),
            front.modificatorWith(ModificatorEffectType.ReconTestDone).SelectMany(done => done.refIds!)
        );
        Assert.Equal(success ? blue : red, front.nationSide);
        if (success)
            return;
        (sc.settings.reconAlwaysSuccess, sc.settings.reconNeverSuccess) = (true, false);
        Assert.True(new MovementManager(sc).move(army, [airfield]) && new MovementManager(sc).move(army, [front]));
        Assert.True(ambush.hidden);
    }
}
