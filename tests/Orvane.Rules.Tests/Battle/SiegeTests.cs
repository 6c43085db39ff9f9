namespace Orvane.Rules.Tests;

public class SiegeTests
{
    readonly ScenarioController sc;
    readonly Chronicle seen;
    readonly QV_NationSide red,
        blue;
    Func<Question, bool>? answering;

    public SiegeTests()
    {
        (sc, seen) = Some.duel(answering: question => answering?.Invoke(question) == true, people: "Red");
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
    }

    /// <summary>Creates a region of Red around a fortress of Blue, which is besieged if Red has enough units there.</summary>
    QV_Region besieged(QV_Unit[] outside, params QV_Unit[] inside)
    {
        var region = Some.region(sc, $"Land {sc.regions.count}", red);
        Some.connection(sc, region, Some.region(sc, "Beyond"));
        var fort = Some.structure(sc, region, fort: true);
        fort.nation = blue[0];
        fort.baseSurrenderValue = 4;
        foreach (var unit in outside)
            unit.nation = red[0];
        foreach (var unit in inside)
            unit.nation = blue[0];
        Some.army(sc, region, outside);
        foreach (var unit in inside)
            sc.units.add(unit);
        fort.addStack(Some.stack(inside));
        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
        sc.regions.lastSiegeRegion = region;
        return region;
    }

    static QV_Unit engineer(QV_Unit unit)
    {
        unit.siegeBonus = true;
        return unit;
    }

    static QV_Unit[] many(int count, Func<QV_Unit> unit) => [.. Enumerable.Range(0, count).Select(_ => unit())];

    static QV_Unit gun() => Some.fighter(role: UnitRoleType.Artillery);

    static QV_Unit master() => engineer(Some.leader());

    public static TheoryData<string, int, QV_Unit[], QV_Unit[]> forces =>
        new()
        {
            {
                "engineers and a gun against a master of sieges",
                1 + 2 + 1 - 2,
                [engineer(Some.unit()), engineer(Some.unit()), engineer(Some.unit()), gun()],
                [engineer(Some.unit()), master()]
            },
            { "only two masters of sieges count", 1 + 4, [Some.unit(), Some.unit(), master(), master(), master()], [] },
            {
                "more engineers inside",
                1 - 1,
                [Some.unit(), engineer(Some.unit())],
                [engineer(Some.unit(steps: 1)), engineer(Some.unit(steps: 1))]
            },
            { "a garrison of 4 strength points has enough room", 1, [Some.unit(), Some.unit()], many(2, () => Some.unit()) },
            { "a garrison of 10 strength points is too large", 1 + 2, [Some.unit(), Some.unit()], many(5, () => Some.unit()) },
            { "guns on both sides", 1, [Some.unit(), gun()], [gun()] },
        };

    [Theory]
    [MemberData(nameof(forces))]
    public void The_surrender_value_of_a_fortress_depends_on_the_units_of_both_sides(
        string why,
        int change,
        QV_Unit[] outside,
        QV_Unit[] inside
    )
    {
        besieged(outside, inside).terrain!.siegeModifier = 1;
        var siege = sc.phases.the<ZUN_PhaseSiege>();
        Assert.True(siege.initialize(sc), why);
        siege.updateBonus(sc); // a second update must not change anything
        Assert.Equal(4 + change, siege.surrenderValue);
        Assert.Equal(change - 1, siege.getModificators().Sum(mod => mod.valueAsInt()));

        siege.structure!.addModificator(Some.modificator(ModificatorEffectType.StructureSiegeModifier, 2)); // by a card
        siege.updateBonus(sc);
        Assert.Equal(4 + change + 2, siege.surrenderValue);
        siege.setDiceResult(siege.surrenderValue);
        Assert.True(siege.attackerWon);
    }

    [Theory]
    [InlineData(9, false, true, false)]
    [InlineData(8, false, null, true)]
    [InlineData(0, false, null, true)]
    [InlineData(-1, false, false, false)]
    [InlineData(9, true, false, false)]
    public async Task A_die_is_rolled_only_if_it_can_decide_the_siege(int value, bool isForbidden, bool? succeeds, bool throwsDie)
    {
        var region = besieged([Some.unit(), Some.unit()]);
        var fort = region.structure!;
        fort.baseSurrenderValue = value;
        // These two modifiers are for Blue's sieges, not for Red's.
        fort.addModificator(Some.modificator(ModificatorEffectType.StructureNoSiege) with { refIds = [blue.id] });
        fort.addModificator(Some.modificator(ModificatorEffectType.StructureSiegeModifier, 5) with { refIds = [blue.id] });
        if (isForbidden)
            fort.addModificator(Some.modificator(ModificatorEffectType.StructureNoSiege));

        var siege = await Some.play<ZUN_PhaseSiege>(sc);

        Assert.Equal(throwsDie, siege.diceResult != null);
        Assert.Equal(succeeds ?? siege.diceResult <= value, siege.attackerWon);
        Assert.Equal(siege.attackerWon, red.contains(fort.nation));
    }

    [Theory]
    [InlineData("Red", true)]
    [InlineData("Blue", false)]
    [InlineData("everybody", true)]
    public void A_card_that_forbids_a_siege_also_opens_the_fortress_to_its_own_side(string besieger, bool isForbidden)
    {
        var region = besieged([Some.unit(), Some.unit()]);
        var fort = region.structure!;
        var relief = Some.stack(Some.unit(nation: blue[0]));
        List<Guid>? named = besieger == "everybody" ? null : [besieger == "Red" ? red.id : blue.id];
        fort.addModificator(Some.modificator(ModificatorEffectType.StructureNoSiege) with { refIds = named });

        Assert.Equal(isForbidden ? 0 : 1, ZUN_PhasePreSiege.siegeList(sc).count);
        Assert.Equal(!isForbidden, fort.isShutOffFor(relief, sc.regions["Beyond"]));
        Assert.True(fort.hasSiege(withModificators: false));
    }

    [Fact]
    public async Task The_besieger_plays_cards_before_the_besieged()
    {
        besieged([Some.unit(), Some.unit()], Some.unit());
        foreach (var player in sc.players)
            Some.card(sc, player, new MarkingEffect());
        List<(BattleRole, QV_Player)> announced = [];
        answering = question =>
        {
            if (question is CardToPlay window)
                announced.Add((seen.events.OfType<SiegeCardsBegan>().Last().role, window.player));
            return false;
        };

        await Some.play<ZUN_PhaseSiege>(sc);

        Assert.Equal([(BattleRole.Attacker, sc.players[0]!), (BattleRole.Defender, sc.players[1]!)], announced);
    }

    [Fact]
    public async Task A_fallen_fortress_brings_its_points_once_and_its_garrison_is_lost()
    {
        QV_Unit guard = Some.unit(),
            chief = Some.leader(),
            heir = Some.leader();
        chief.convertInto = heir;
        guard.onKilledVPLoss = 2;
        var region = besieged([Some.unit(), Some.unit()], guard, chief);
        heir.nation = blue[0];
        heir.poolStatus = UnitStatusType.Not_Available;
        sc.units.add(heir);
        var fort = region.structure!;
        fort.baseSurrenderValue = 9;
        fort.addModificator(Some.modificator(ModificatorEffectType.StructureSiegeModifier, 2, removable: false)); // by a card
        (fort.won, fort.losing) = (new(0, 3), new(0, -1));
        fort.conquestResourcesTension =
        [
            new(SideResourcesTensionType.Structure, red, 5, 1, 2),
            new(SideResourcesTensionType.Structure, red, 2, 0, 0),
        ];
        blue.victoryPoints = 10;

        await Some.play<ZUN_PhaseSiege>(sc);

        Assert.Equal((7, 3 + 1 + 1), (red.treasury, red.victoryPoints));
        Assert.Equal(10 - 1 - 1 - 2, blue.victoryPoints);
        Assert.Equal(2, sc.current!.tensionIndex);
        var record = Assert.Single(sc.statistics.statisticSiege(sc.currentTurn, sc.players.current)!);
        Assert.Equal((true, 2, 7), (record.isSuccess, record.deathCountDefender, record.atkResourcesTensionChanges.goldChange));
        Assert.Equal((0, false, 0), (fort.unitCount, fort.hasSiege(false), fort.getModificators().count));
        Assert.Equal(2, seen.events.OfType<UnitKilled>().Count());
        Assert.Single(seen.events.OfType<LeaderReplaced>());
        Assert.Equal(GamePhaseType.SiegeDetails, sc.phases.overrideNextPhase);
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public async Task Each_siege_is_resolved_only_once_in_a_turn()
    {
        QV_Region first = besieged([Some.unit(), Some.unit()]),
            second = besieged([Some.unit(), Some.unit()]),
            thinned = besieged([Some.unit(), Some.unit()]);
        foreach (var region in new[] { first, second })
            region.structure!.baseSurrenderValue = -1;
        // Removes a unit, as a card may do, and does not update the siege.
        thinned.unitsAnchors()[0].stacks[0]!.removeAt(1)!.poolStatus = UnitStatusType.In_Force_Pool;

        Assert.Equal([first, second], ZUN_PhasePreSiege.siegeList(sc));
        List<GamePhaseType> named = [];
        for (int i = 0; i < 2; i++)
        {
            await Some.play<ZUN_PhasePreSiege>(sc);
            named.Add(sc.phases.overrideNextPhase);
            await Some.play<ZUN_PhaseSiege>(sc);
            named.Add(sc.phases.overrideNextPhase);
        }

        Assert.Equal([GamePhaseType.Siege, GamePhaseType.PreSiege, GamePhaseType.Siege, GamePhaseType.SiegeDetails], named);
        Assert.Equal(
            [first, second],
            seen.events.OfType<SiegeDecided>().Zip(sc.statistics.statisticSiege(1, sc.players.current)!, (_, record) => record.region)
        );
    }

    [Fact]
    public void A_siege_ends_when_too_few_besiegers_are_left()
    {
        var region = besieged([Some.unit(), Some.unit()]);
        ZUN_PhaseSiege.liftAbandoned(sc);
        Assert.True(region.structure!.hasSiege(true));

        sc.units.killUnit(region.units(false)[0], UnitDamageCause.LackOfSupply, region.id);
        sc.removeDeadUnits();
        ZUN_PhaseSiege.liftAbandoned(sc);
        Assert.False(region.structure.hasSiege(true));
    }

    [Fact]
    public void The_siege_of_a_fortified_port_needs_a_blockade_too()
    {
        var region = besieged([Some.unit(), Some.unit()]);
        var sea = Some.region(sc, "Bay", domain: DomainType.Sea);
        Some.connection(sc, region, sea, LocomotionType.Port);
        region.structure!.isPort = true;
        sc.current!.sRule_siegeNeedsBlockade = true;
        Assert.True(ZUN_PhaseSiege.isInSiegeIfBlockade(region, sc));

        var fleet = Some.stack(Some.unit(nation: red[0], domain: DomainType.Sea));
        Assert.Equal([region], ZUN_PhaseSiege.simulateBlockade(sea, fleet, sc, out _));
        Assert.Empty(sea.units(false));

        sea.placeStack(fleet);
        ZUN_PhaseSiege.updateBlockades(sea, sc);
        Assert.Equal((true, true), (region.structure.hasBlockade, region.structure.hasSiege(true)));

        QV_Unit boat = Some.unit(nation: blue[0], domain: DomainType.Sea),
            diver = Some.unit(nation: blue[0], domain: DomainType.Sea);
        diver.hasCamouflage = true;
        diver.hidden = true;
        ZUN_PhaseSiege.simulateBlockade(sea, Some.stack(boat), sc, out var broken);
        ZUN_PhaseSiege.simulateBlockade(sea, Some.stack(diver), sc, out var unbroken);
        Assert.Equal([region], broken);
        Assert.Empty(unbroken!);
    }
}
