namespace Orvane.Rules.Tests.Movement;

public class MovementPhaseTests
{
    [Fact]
    public async Task The_game_notices_when_all_units_or_none_have_moved()
    {
        var seen = new Chronicle();
        var sc = Some.war(Some.passingTable(seen), "Red", "Blue");
        var red = sc.nationSides[0]!;
        sc.players.current!.playerType = PlayerType.Human;
        QV_Region here = Some.region(sc, "Here", red),
            there = Some.region(sc, "There", red),
            field = Some.region(sc, "Field", red);
        Some.connection(sc, here, there);
        var first = Some.army(sc, here, Some.unit("first", red[0]));
        var second = Some.army(sc, here, Some.unit("second", red[0]));
        QV_Unit engaged = Some.unit("engaged", red[0]),
            spy = Some.unit("spy", red[0]),
            bunker = Some.unit("bunker", red[0]);
        (spy.hasCamouflage, spy.hidden, bunker.isBunker) = (true, true, true);
        Some.army(sc, field, engaged, spy);
        Some.army(sc, here, bunker);
        field.setInBattle(true);

        Assert.Equal(
            ["first", "second", "spy"],
            ZUN_MovementPhase.withMovableUnits(sc.units.withDomain(DomainType.Land), sc).Select(unit => unit.name)
        );
        sc.placeInPool(new(spy));

        sc.phases.setPhase(GamePhaseType.LandMovement);
        var phase = (ZUN_MovementPhase)sc.phases.current;
        Assert.True(phase.initialize(sc));
        Assert.True(phase.nobodyHasMoved);
        foreach (var army in new[] { first, second })
        {
            Assert.Empty(seen.events.OfType<AllUnitsMoved>());
            var plan = phase.planMove(army, sc);
            plan.add(there);
            Assert.True(await plan.carryOut(there));
            Assert.False(phase.nobodyHasMoved);
        }
        Assert.Single(seen.events.OfType<AllUnitsMoved>());
    }

    [Fact]
    public async Task A_stack_that_was_put_aside_can_still_move()
    {
        var sc = Some.war(Some.passingTable(), "Red", "Blue");
        var red = sc.nationSides[0]!;
        sc.players.current!.playerType = PlayerType.Human;
        QV_Region here = Some.region(sc, "Here", red),
            there = Some.region(sc, "There", red);
        Some.connection(sc, here, there);
        var army = Some.army(sc, here, Some.unit("army", red[0]));
        Some.army(sc, here, Some.unit("other", red[0]));
        sc.phases.setPhase(GamePhaseType.LandMovement);
        var phase = (ZUN_MovementPhase)sc.phases.current;
        Assert.True(phase.initialize(sc));

        phase.putAside(army, sc);
        Assert.Equal((1, true), (phase.notMovedUnits!.count, phase.nobodyHasMoved));
        var saved = phase.toDictionary();
        var plan = phase.planMove(army, sc);
        plan.add(there);
        Assert.True(await plan.carryOut(there));
        Assert.False(phase.nobodyHasMoved);

        phase.reset(loading: true);
        phase.fromDictionary(saved);
        Assert.True(phase.initialize(sc));
        Assert.True(phase.nobodyHasMoved);
        phase.putAside(new(phase.notMovedUnits!), sc);
        Assert.False(phase.nobodyHasMoved);
    }

    /// <summary>A lesson that leads a unit along an arrow, continued from a save. Without an arrow the phase can end at once.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public async Task A_lesson_continues_if_the_remaining_units_cannot_move(bool isLed)
    {
        var sc = Some.war("Red");
        sc.current!.tutorial = true;
        sc.players.current!.playerType = PlayerType.Human;
        var red = sc.nationSides[0]!;
        QV_Region here = Some.region(sc, "Here", red),
            there = Some.region(sc, "There", red);
        QV_Region sea = Some.region(sc, "Sea", domain: DomainType.Sea),
            deep = Some.region(sc, "Deep", domain: DomainType.Sea);
        Some.connection(sc, here, there);
        Some.connection(sc, sea, deep, between: NaturalType.Sea);
        var army = Some.army(sc, here, Some.unit("army", red[0]));
        var (ship, aboard) = (Some.transport(2, red[0]), Some.passenger(1, "aboard", red[0]));
        Some.army(sc, sea, ship);
        sc.units.add(aboard);
        ship.addTransportedUnit(aboard);
        Assert.Equal(2, ZUN_MovementPhase.withMovableUnits(sc.units.withDomain(DomainType.Land), sc).count);

        sc.phases.setPhase(GamePhaseType.LandMovement);
        var phase = (ZUN_MovementPhase)sc.phases.current;
        phase.fromDictionary(
            new()
            {
                ["waitingUnits"] = new List<object?> { army[0]!.id.ToString(), aboard.id.ToString() },
                ["isLed"] = isLed,
            }
        );
        Assert.True(phase.initialize(sc));
        Assert.Equal((!isLed, isLed), (phase.showNextPhaseButton, phase.toDictionary()["isLed"]));
        var plan = phase.planMove(army, sc);
        plan.add(there);
        Assert.True(await plan.carryOut(there));
        Assert.True(phase.showNextPhaseButton);
    }
}
