namespace Orvane.Rules.Tests;

public class BattlePhaseTests
{
    readonly ScenarioController sc;
    readonly Chronicle seen;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region home,
        field,
        rear;
    QV_Region? goal;

    public BattlePhaseTests()
    {
        (sc, seen) = Some.duel(
            answering: question =>
                question is RegionToBreakInto push && push.choose(goal)
                || question is CardToPlay hand && hand.choose(hand.playableCards[0]),
            people: "Red"
        );
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        home = Some.region(sc, "Home", red);
        field = Some.region(sc, "Field", blue);
        rear = Some.region(sc, "Rear", blue);
        Some.connection(sc, home, field);
        Some.connection(sc, field, rear);
    }

    QV_UnitStack army(QV_NationSide side, QV_Region region, params QV_Unit[] units)
    {
        foreach (var unit in units)
            unit.nation = side[0];
        return Some.army(sc, region, units);
    }

    // A unit that never misses and is hardly ever destroyed.
    static QV_Unit veteran(DomainType domain = DomainType.Land) => Some.fighter(domain, factor: 9, moral: 9, steps: 20);

    static QV_Unit recruit(DomainType domain = DomainType.Land) => Some.fighter(domain, factor: 0, moral: 9, steps: 1);

    void meet(QV_Region region, DomainType domain = DomainType.Land)
    {
        army(red, region, veteran(domain), veteran(domain)).cameFrom(home, region);
        army(blue, region, recruit(domain));
        region.setInBattle(true);
    }

    async Task fight(QV_Region region)
    {
        sc.regions.lastBattleRegion = region;
        await Some.play<ZUN_PhaseBattle>(sc);
    }

    [Fact]
    public async Task A_won_region_changes_sides_and_is_paid_only_once()
    {
        meet(field);
        var fallen = field.unitsAllied(blue, false)[0]!;
        fallen.stepsMax = fallen.stepsCurrent = 2;
        (fallen.onKilledVPLoss, fallen.onKilledGoldLoss) = (1, 4);
        fallen.killerSideGains = [new(red, new BasicResources(3, 2))];
        field.lossResourcesTension = [new(SideResourcesTensionType.Region, blue, -5, -1, 0)];
        field.conquestResourcesTension = [new(SideResourcesTensionType.Region, red, 6, 1, 3, applyOnce: true)];
        Some.structure(sc, field).conquestResourcesTension =
        [
            new(SideResourcesTensionType.Structure, red, 10, 0, 1),
            new(SideResourcesTensionType.Structure, red, 20, 0, 0),
        ];
        (blue.treasury, blue.victoryPoints) = (100, 20);
        var promised = BattlePrize.of(field, field.unitsAllied(red, false), field.unitsEnemy(red, false), sc);

        await fight(field);

        var record = Assert.Single(sc.statistics.statisticBattle(sc.currentTurn, sc.players.current, DomainType.Land)!);
        Assert.Equal((red, red), (field.nationSide, sc.nationSides.sideFor(field.structure!.nation)));
        Assert.Equal(1, record.battleVP);
        Assert.Equal((3 + 6 + 30, record.battleVP + 2 + 1), (red.treasury, red.victoryPoints));
        Assert.Equal(new(land: 1, town: 0, largeEnemy: 0, atStake: 0), promised);
        Assert.Equal((100 - 4 - 5, 20 - record.battleVP - 1 - 1), (blue.treasury, blue.victoryPoints));
        Assert.Equal((4, 30), (sc.current!.tensionIndex, record.atkSRTStructure.goldChange));
        var told = seen.events.OfType<BattleEnded>().Single();
        Assert.Equal((red.victoryPoints, blue.victoryPoints - 20), (told.winnerPoints, told.loserPoints));
        Assert.Equal(
            (1, 1, 1),
            (
                count(AchievementStatType.StatBattleDone),
                count(AchievementStatType.StatBattleLandWon),
                count(AchievementStatType.StatKilledUnit)
            )
        );
        Assert.Single(seen.events.OfType<UnitKilled>());
        Assert.Empty(sc.checkPlaces());
    }

    int count(AchievementStatType type) => sc.achievements.statValue(type);

    [Theory]
    [InlineData(DomainType.Land, false, false, GamePhaseType.BattleGroundDetails)]
    [InlineData(DomainType.Land, true, false, GamePhaseType.PreGroundBattle)]
    [InlineData(DomainType.Land, true, true, GamePhaseType.Breakthrough)]
    [InlineData(DomainType.Sea, false, false, GamePhaseType.BattleNavalDetails)]
    [InlineData(DomainType.Sea, true, false, GamePhaseType.PreNavalBattle)]
    public async Task The_next_phase_depends_on_the_battles_that_are_left(
        DomainType domain,
        bool hasAnother,
        bool mayBreakThrough,
        GamePhaseType next
    )
    {
        (field.terrain!.domain, rear.terrain!.domain) = (domain, domain);
        meet(field, domain);
        if (hasAnother)
            meet(rear, domain);
        red.canBreakthrough = mayBreakThrough;
        foreach (var unit in field.unitsAllied(red, false))
            unit.pCanBreakthrough = true;

        await fight(field);

        Assert.Equal(next, sc.phases.overrideNextPhase);
    }

    /// <summary>The leader was aboard a ship, or went down with it, or led in the place of a higher one who had
    /// been wounded in an earlier battle.</summary>
    [Theory]
    [InlineData(DomainType.Sea, "9")]
    [InlineData(DomainType.Sea, "0")]
    [InlineData(DomainType.Land, "9")]
    public async Task A_killed_leader_is_recorded_and_replaced(DomainType domain, string everyDie)
    {
        field.terrain!.domain = domain;
        army(red, field, veteran(domain)).cameFrom(home, field);
        QV_Unit chief = Some.leader(nation: blue[0]),
            heir = Some.leader(nation: blue[0]),
            greater = Some.leader(LeaderRankType.Star_3);
        (chief.convertInto, heir.poolStatus) = (heir, UnitStatusType.Not_Available);
        sc.units.add(heir);
        if (domain == DomainType.Sea)
        {
            var ship = Some.transport(nation: blue[0]);
            ship.stepsCurrent = 1;
            chief.addCombatDomain(domain, 1, 1, canFight: true, isLeader: true);
            chief.addTransportableInDomain(domain);
            army(blue, field, ship);
            sc.units.add(chief);
            Assert.True(ship.addTransportedUnit(chief));
        }
        else
        {
            army(blue, field, recruit(), recruit(), chief, greater);
            greater.stepsCurrent = 1;
            greater.addModificator(Some.modificator(ModificatorEffectType.JustWounded));
        }

        // A 9 misses everybody except a leader, and a 0 always hits.
        sc.phases.the<ZUN_PhaseBattle>()
            .addModificator(
                from(ModificatorEffectType.BattleForceDices, SystemUtil.newGuid()) with
                {
                    strings = [.. Enumerable.Repeat(everyDie, 50)],
                }
            );
        await fight(field);

        var record = sc.statistics.statisticBattleLast(sc.currentTurn, sc.players.current)!;
        Assert.Equal((chief, (domain, everyDie) == (DomainType.Sea, "0")), (record.leaderDef, record.lostAboard?.contains(chief) == true));
        Assert.Equal(heir, seen.events.OfType<LeaderReplaced>().Single().successor);
    }

    [Fact]
    public async Task Each_of_two_defending_sides_pays_only_for_its_own_losses()
    {
        var green = new QV_NationSide { name = "Green", treasury = 10 };
        green.addNation(new QV_Nation { name = "Green" });
        sc.nationSides.addNationSide(green);
        meet(field);
        var fallen = army(green, field, recruit())[0]!;
        fallen.onKilledGoldLoss = 4;
        fallen.killerSideGains = [new(blue, new BasicResources(7, 0)), new(red, new BasicResources(5, 0))];

        await fight(field);

        Assert.Equal((5, 0, 6), (red.treasury, blue.treasury, green.treasury));
    }

    [Fact]
    public void An_army_takes_the_field_if_its_enemy_dies_without_supply()
    {
        meet(field);
        sc.units.killStack(field.unitsAllied(blue, false), UnitDamageCause.LackOfSupply, field.id);
        sc.removeDeadUnits();

        ZUN_PhaseSiege.liftAbandoned(sc);

        Assert.Equal((false, red), (field.isInBattle, field.nationSide));
    }

    [Fact]
    public async Task A_breakthrough_card_still_works_right_after_its_battle()
    {
        meet(field);
        foreach (var unit in field.unitsAllied(red, false))
            unit.pCanBreakthrough = true;
        Some.card(sc, sc.players.with(red)!, new AllowBreakthroughEffect { duration = new(CardEffectDurationType.ThisBattle) });

        await fight(field);

        Assert.Equal((GamePhaseType.Breakthrough, false), (sc.phases.overrideNextPhase, red.canBreakthrough));
    }

    [Fact]
    public async Task A_fleet_that_wins_a_battle_outside_a_port_blockades_it()
    {
        field.terrain!.domain = DomainType.Sea;
        var harbour = Some.region(sc, "Harbour", blue);
        var port = Some.structure(sc, harbour, port: true);
        Some.connection(sc, harbour, field, LocomotionType.Port);
        meet(field, DomainType.Sea);
        ZUN_PhaseSiege.updateBlockades(field, sc);
        Assert.False(port.hasBlockade);

        await fight(field);

        Assert.True(port.hasBlockade);
    }

    [Fact]
    public async Task A_battle_removes_only_its_own_modifiers()
    {
        meet(field);
        Guid lateCard = SystemUtil.newGuid(),
            otherCard = SystemUtil.newGuid();
        var units = field.unitsAllied(red, false);
        QV_Unit late = units[0]!,
            banned = army(red, field, veteran())[0]!;
        foreach (var effect in new[] { ModificatorEffectType.UnitIgnoredForBattleFirstTurn, ModificatorEffectType.UnitIgnoredForBattle })
            late.addModificator(from(effect, lateCard));
        banned.addModificator(from(ModificatorEffectType.UnitIgnoredForBattle, otherCard));
        var survivor = units[1]!;
        survivor.addModificator(from(ModificatorEffectType.MoralModifier, otherCard, GamePhaseType.Battle));
        survivor.addModificator(from(ModificatorEffectType.LandAttackModifierFirstRound, otherCard, GamePhaseType.Battle));

        await fight(field);

        Assert.DoesNotContain(late.modificatorList, mod => mod.originObjectId == lateCard);
        Assert.Equal([otherCard], banned.modificatorList.Select(mod => mod.originObjectId));
        Assert.Equal([ModificatorEffectType.MoralModifier], survivor.modificatorList.Select(mod => mod.effect));
    }

    [Fact]
    public void Modifiers_that_cards_add_to_the_phase_apply_to_its_battles()
    {
        meet(field);
        meet(rear);
        var phase = sc.phases.the<ZUN_PhaseBattle>();
        phase.addModificator(from(ModificatorEffectType.BattleFirstRoundAttackChange, SystemUtil.newGuid()));
        phase.addModificator(from(ModificatorEffectType.BattleForceDices, SystemUtil.newGuid()) with { strings = ["3", "7"] });

        foreach (var (region, dice) in new[] { (field, "3 7"), (rear, "") })
        {
            sc.regions.lastBattleRegion = region;
            Assert.True(phase.initialize(sc));
            Assert.True(phase.battleCtlr!.getModificators().hasEffect(ModificatorEffectType.BattleFirstRoundAttackChange));
            Assert.Equal(dice != "", phase.battleCtlr.hasForcedDiceResult);
            if (dice != "")
                Assert.Equal(dice, $"{phase.battleCtlr.throwDie()} {phase.battleCtlr.throwDie()}");
            phase.reset(false);
        }
    }

    static Modificator from(ModificatorEffectType effect, Guid card, GamePhaseType phase = GamePhaseType.None) =>
        new(effect, ModificatorType.Alteration, ModificatorDurationType.Permanent, "", 1d, phase, card, false) { removable = false };

    [Fact]
    public async Task A_breakthrough_needs_room_in_its_goal()
    {
        meet(field);
        var attackers = field.unitsAllied(red, false);
        attackers[0]!.pCanBreakthrough = attackers[1]!.pCanAccompanyBreakthrough = true;
        var hills = Some.region(sc, "Hills", red);
        var swamp = Some.region(sc, "Swamp");
        foreach (var next in new[] { hills, swamp })
            Some.connection(sc, field, next);
        swamp.terrain!.forbidBreakthrough = true;
        (hills.terrain!.isDifficult, hills.terrain.maxCombatUnits) = (true, 4);
        army(red, hills, Some.unit(), Some.unit(), Some.unit());
        await fight(field);

        var phase = sc.phases.the<ZUN_PhaseBreakthrough>();
        sc.phases.setPhase(phase.type);
        Assert.True(phase.initialize(sc));
        Assert.DoesNotContain(hills, phase.validRegions);
        phase.removeBreakthroughUnit(attackers[1]);
        Assert.Contains(hills, phase.validRegions);
        Assert.DoesNotContain(swamp, phase.validRegions);
        phase.addBreakthroughUnit(attackers[1]);
        Assert.DoesNotContain(hills, phase.validRegions);
        phase.removeBreakthroughUnit(attackers[1]);
        phase.removeBreakthroughUnit(attackers[0]);
        phase.addBreakthroughUnit(attackers[1]);
        Assert.True(phase.breakthroughStack.isEmpty, "a unit that may only accompany others cannot break through alone");
        Assert.True(
            new RegionToBreakInto(sc.players.current!, phase).choose(hills),
            "without units, a click on any region ends the breakthrough"
        );

        foreach (var next in new[] { home, rear })
            next.terrain!.forbidBreakthrough = true;
        Assert.True(phase.initialize(sc), "there is room for one of the units in the hills");
        hills.terrain.forbidBreakthrough = true;
        Assert.False(phase.initialize(sc), "the player is not asked for a region if there is none to choose");
    }

    [Fact]
    public async Task Aircraft_lost_in_a_breakthrough_can_be_bought_again_at_once()
    {
        meet(field);
        red.canBreakthrough = true;
        army(red, field, Some.leader());
        foreach (var unit in field.unitsAllied(red, false))
            unit.pCanBreakthrough = true;
        var plane = Some.fighter(DomainType.Air);
        (plane.nation, plane.canBeBought) = (blue[0], true);
        sc.units.add(plane);
        Some.structure(sc, rear, airport: true).addUnit(plane);
        await fight(field);

        goal = rear;
        await Some.play<ZUN_PhaseBreakthrough>(sc);

        Assert.Equal((red, UnitStatusType.In_Force_Pool), (rear.nationSide, plane.poolStatus));
    }

    [Fact]
    public async Task A_second_battle_ends_a_breakthrough()
    {
        meet(field);
        red.canBreakthrough = true;
        army(red, field, Some.leader());
        var attackers = field.unitsAllied(red, false);
        foreach (var unit in attackers)
            unit.pCanBreakthrough = true;
        army(blue, rear, Some.fighter(factor: 3), Some.fighter(factor: 3), Some.fighter(factor: 3));
        await fight(field);

        goal = field;
        await Some.play<ZUN_PhaseBreakthrough>(sc);
        Assert.Equal(0, count(AchievementStatType.StatBreathroughDone)); // the units have stayed where they were
        goal = rear;
        await Some.play<ZUN_PhaseBreakthrough>(sc);
        Assert.Equal(1, count(AchievementStatType.StatBreathroughDone));
        Assert.Equal((GamePhaseType.PreGroundBattle, true), (sc.phases.overrideNextPhase, rear.isInBattle));
        Assert.Empty(sc.checkPlaces());

        await fight(rear);
        Assert.Equal((GamePhaseType.BattleGroundDetails, red), (sc.phases.overrideNextPhase, rear.nationSide));
        Assert.True(sc.statistics.statisticBattleLast(sc.currentTurn, sc.players.current)!.isBreakthrough);
        Assert.All(attackers, unit => Assert.True(unit.canBreakthrough));
    }
}
