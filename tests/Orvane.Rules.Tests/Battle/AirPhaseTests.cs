namespace Orvane.Rules.Tests;

public class AirPhaseTests
{
    readonly ScenarioController sc;
    readonly Chronicle seen;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region home,
        near,
        enemy;

    public AirPhaseTests()
    {
        (sc, seen) = Some.duel(people: "Red");
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        home = Some.region(sc, "Home", red);
        near = Some.region(sc, "Near", red);
        enemy = Some.region(sc, "Enemy", blue);
        Some.connection(sc, home, near);
        Some.connection(sc, near, enemy);
    }

    QV_Unit plane(string name = "fighter", int factor = 4) => inAir(Some.unit(name, red[0], DomainType.Air, attack: factor));

    static QV_Unit inAir(QV_Unit unit)
    {
        unit.addCombatDomain(
            DomainType.Land,
            unit.combatFactor(DomainType.Air, BattleRole.Attacker, false),
            0,
            canFight: true,
            isLeader: false
        );
        return unit;
    }

    [Fact]
    public async Task Aircraft_return_to_a_base_and_are_lost_if_there_is_none()
    {
        QV_Structure lost = Some.structure(sc, enemy, airport: true),
            open = Some.structure(sc, home, airport: true);
        QV_Unit returning = plane(),
            homeless = plane(),
            helicopter = plane("helicopter"),
            scout = plane("helicopter"),
            called = plane("helicopter");
        (returning.lastHost, homeless.lastHost, called.lastHost, helicopter.isHelicopter, called.isHelicopter) = (
            open,
            lost,
            open,
            true,
            true
        );
        called.addModificator(Some.modificator(ModificatorEffectType.ForceReturnToBase, removable: false));
        Some.army(sc, near, returning, homeless, helicopter, called);
        scout.isHelicopter = true;
        Some.army(sc, enemy, scout).cameFrom(near, enemy);

        var back = await Some.play<ZUN_PhaseAerialBackMovement>(sc);
        Assert.Equal(3, open.unitCount);
        Assert.Equal([home, near], back.movementSummary.Keys);
        Assert.True(near.contains(helicopter, false, false) && near.contains(scout, false, false));
        Assert.False(back.canExecute(sc));

        open.nation = blue[0];
        open.removeStack(open.toStack);
        var stranded = Some.army(sc, near, plane("stranded"));
        await Some.play<ZUN_PhaseAerialBackMovement>(sc);
        Assert.Equal(
            (stranded[0], UnitDamageCause.CannotMoveToOrigin),
            seen.events.OfType<UnitKilled>().Select(dead => (dead.unit, dead.cause)).Single()
        );
    }

    [Fact]
    public async Task A_bomber_that_misses_does_not_undo_the_damage_of_another()
    {
        var nobodys = Some.region(sc, "Island");
        Some.connection(sc, nobodys, near);
        foreach (var target in new[] { enemy, nobodys, near })
            target.setResources(9, 0);
        QV_Unit[] sure = [plane("bomber", 9), plane("bomber", 9), plane("bomber", 9)],
            blind = [plane("bomber", 0)];
        QV_Region[] places = [enemy, nobodys, near];
        for (int i = 0; i < 3; i++)
            Some.army(sc, places[i], sure[i]);
        Some.army(sc, enemy, blind);
        foreach (var unit in sc.units)
            unit.setBombing(true);

        var phase = sc.phases.the<ZUN_PhaseAerialBombing>();
        for (int i = 0; i < 100; i++)
            Assert.True(phase.canExecute(sc));
        Assert.All(sc.units, unit => Assert.True(unit.isBombing));
        await Some.play<ZUN_PhaseAerialBombing>(sc);

        Assert.Equal(3, seen.events.OfType<BombsDropped>().Count());
        Assert.Equal((1, 1, 0), (enemy.bombedCount, nobodys.bombedCount, near.bombedCount));
        Assert.All(sc.units, unit => Assert.False(unit.isBombing));
        Assert.False(phase.canExecute(sc));
    }

    [Fact]
    public async Task Bombers_that_cannot_bomb_are_called_off_and_named()
    {
        near.setResources(9, 0);
        QV_Unit overOwnLand = plane("bomber"),
            overNothing = plane("bomber"),
            drivenHome = plane("bomber"),
            shotDown = plane("bomber");
        Some.army(sc, near, overOwnLand);
        Some.army(sc, enemy, overNothing);
        Some.army(sc, enemy, shotDown);
        sc.units.add(drivenHome);
        Some.structure(sc, home, airport: true).addUnit(drivenHome);
        foreach (var unit in sc.units)
            unit.setBombing(true);
        sc.units.killUnit(shotDown, UnitDamageCause.Combat, enemy.id);
        sc.removeDeadUnits();

        sc.phases.pCurrentOrderIndex = sc.phases.orderIndexOf(GamePhaseType.PreSiege);
        sc.phases.nextPhase(sc);
        await sc.table.show();

        Assert.Equal(GamePhaseType.AerialBackMovement, sc.phases.currentPhaseType);
        Assert.Equal(
            [(overOwnLand, near), (overNothing, enemy), (drivenHome, null)],
            seen.events.OfType<BombsKept>().Select(kept => (kept.bombers[0], kept.region))
        );
        Assert.All(sc.units, unit => Assert.False(unit.isBombing));
    }

    [Theory]
    [InlineData("own land with a base", true)]
    [InlineData("own land where nobody stands", false)]
    [InlineData("own land with an army", true)]
    [InlineData("own land with an army and enemies", false)]
    [InlineData("own land with a base of the enemy and his guns", false)]
    [InlineData("enemy land with an army", false)]
    public void Aircraft_defend_only_regions_that_can_be_held(string place, bool expected)
    {
        var region = place.StartsWith("own", StringComparison.Ordinal) ? near : enemy;
        if (place.Contains("army"))
            Some.army(sc, region, Some.unit(nation: red[0]));
        if (place.Contains("enemies"))
            Some.army(sc, region, Some.unit(nation: blue[0]));
        if (place.Contains("base"))
            Some.structure(sc, region, airport: true);
        if (place.Contains("guns"))
        {
            var gun = Some.unit(nation: blue[0]);
            gun.isAntiAircraft = true;
            sc.units.add(gun);
            region.structure!.nation = blue[0];
            region.structure.addUnit(gun);
            Some.army(sc, region, Some.unit(nation: red[0]));
        }
        Assert.Equal(expected, ZUN_PhaseAerialDefenseMovement.regionCanBeDefended(region, red));
    }

    [Fact]
    public async Task A_ban_on_flying_skips_the_phase_and_shows_its_card_once()
    {
        var card = Some.card(sc, sc.players[1]!, new MarkingEffect());
        Some.army(sc, near, plane(), Some.unit(nation: red[0]));
        red.addModificator(
            new Modificator(
                ModificatorEffectType.NoAirMove,
                ModificatorType.Malus,
                ModificatorDurationType.Permanent,
                "",
                0,
                GamePhaseType.None,
                card.mainEffects![0].id,
                false
            )
        );
        sc.phases.pCurrentOrderIndex = sc.phases.orderIndexOf(GamePhaseType.NavalMovement);

        for (int i = 0; i < 100; i++)
            Assert.Equal(GamePhaseType.LandMovement, sc.phases.getNextPhase(sc)!.type);
        Assert.Equal(0, sc.cards.recentlyActiveCards.count);
        sc.phases.nextPhase(sc);
        sc.cards.shakeRecentlyActiveCards(sc.table);
        await sc.table.show();

        Assert.Equal([card], Assert.Single(seen.events.OfType<CardsShaken>()).cards);
    }

    [Fact]
    public async Task Orders_of_a_computer_for_dead_or_moved_units_are_skipped()
    {
        sc.players.current = sc.players[1];
        QV_UnitStack moving = Some.army(sc, enemy, Some.unit(nation: blue[0])),
            dead = Some.army(sc, enemy, Some.unit(nation: blue[0]));
        var land = sc.phases.the<ZUN_PhaseLandMovement>();
        Assert.False(land.canExecute(sc));
        foreach (var stack in new[] { dead, moving, moving })
            GM.sc.moveOrders.addOrder(new QV_StackPath(enemy, near, stack), GamePhaseType.LandMovement);
        sc.units.killStack(dead, UnitDamageCause.Debug, Guid.Empty);

        await Some.play<ZUN_PhaseLandMovement>(sc);

        Assert.Equal((near, blue), (sc.regions.regionWith(moving[0], false, false), near.nationSide));
        Assert.Single(seen.events.OfType<StackMoved>());
        Assert.Empty(GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!);
        Assert.False(moving.hasMoved());
    }
}
