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
        Assert.Empty(sc.checkPlaces());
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
    public async Task Losing_the_last_aircraft_ends_the_fright_of_the_others_and_is_reported_all_the_same()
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
    public async Task Nobody_is_met_on_a_forced_flight_or_while_the_defence_is_prepared()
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
    public void A_patrol_reaches_places_behind_those_where_it_cannot_stay()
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
    public void What_is_closed_to_aircraft_stays_so(GamePhaseType phase)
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
    public void Who_arrives_may_find_hidden_enemies_and_has_one_try(bool success)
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
    }
}
