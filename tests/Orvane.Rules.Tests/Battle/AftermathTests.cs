namespace Orvane.Rules.Tests;

/// <summary>Red has come from its home to the field, which is next to Blue's rear. The flank is next to home, field and rear.</summary>
public class AftermathTests
{
    readonly ScenarioController sc;
    readonly Chronicle seen;
    readonly QV_NationSide red,
        blue;
    readonly QV_Region home,
        field,
        flank,
        rear,
        sea;

    public AftermathTests()
    {
        (sc, seen) = Some.duel();
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        home = Some.region(sc, "Home", red);
        field = Some.region(sc, "Field", blue);
        flank = Some.region(sc, "Flank", blue);
        rear = Some.region(sc, "Rear", blue);
        sea = Some.region(sc, "Sea", domain: DomainType.Sea);
        foreach (var next in new[] { flank, home, rear, sea })
            Some.connection(sc, field, next);
        Some.connection(sc, flank, home);
        Some.connection(sc, flank, rear);
    }

    QV_UnitStack army(QV_NationSide side, QV_Region region, params QV_Unit[] units)
    {
        foreach (var unit in units)
            unit.nation = side[0];
        return Some.army(sc, region, units);
    }

    StatisticBattle? report;

    /// <summary>Acts as if the battle in the field had ended with this winner.</summary>
    BattleAftermath decide(BattleRole winner, bool toSea = false)
    {
        sc.regions.lastBattleRegion = field;
        field.setInBattle(true);
        var battle = new BattleController(sc);
        if (toSea)
            battle.addModificator(Some.modificator(ModificatorEffectType.BattleRetreatToSea));
        var result = report = battle.saveStat();
        result.winner = winner;
        var aftermath = new BattleAftermath(sc, battle, field, result);
        aftermath.apply(new Spoils(sc));
        sc.removeDeadUnits();
        Assert.Empty(sc.checkPlaces());
        return aftermath;
    }

    QV_Region? whereabouts(QV_UnitStack units) => sc.regions.regionWith(units[0], true, true);

    [Theory]
    [InlineData("", "Home")]
    [InlineData("Home", "Flank")]
    [InlineData("battle", "Flank")]
    [InlineData("Home Flank", "")]
    public void A_beaten_attacker_retreats_to_where_it_came_from(string closed, string refuge)
    {
        var attackers = army(red, field, Some.unit(), Some.unit()).cameFrom(home, field);
        army(blue, field, Some.unit());
        flank.nationSide = red;
        foreach (var region in new[] { home, flank }.Where(region => closed.Contains(region.name)))
            army(blue, region, Some.unit());
        home.setInBattle(closed == "battle");
        // The player is told before the march whether there is a way back.
        Assert.Equal(refuge != "", new WaysOut(sc, field).wouldExist(home, attackers));

        decide(BattleRole.Defender);

        Assert.Equal(refuge, whereabouts(attackers)?.name ?? "");
        Assert.Equal(refuge == "" ? 2 : 0, seenKilled());
        Assert.Equal(blue, field.nationSide);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void An_army_attacks_from_the_last_region_that_it_passed(bool wasOnTheField)
    {
        var attackers = army(red, field, Some.unit()).cameFrom(wasOnTheField ? field : home, flank);
        attackers.addLastMovementPath(new QV_RegionList([flank, home, field]));
        Assert.Equal(home, attackers.lastMovementPathPreLastItem());
    }

    [Theory]
    [InlineData(false, "Flank")]
    [InlineData(true, "Home")]
    public void Each_beaten_stack_retreats_the_way_it_came_or_follows_the_first(bool isCutOff, string refuge)
    {
        var first = army(red, field, Some.unit(), Some.unit()).cameFrom(home, field);
        var second = army(red, field, Some.unit(), Some.unit()).cameFrom(flank, field);
        field.fusionAnchorUnitStacks(red, DomainType.Land);
        army(blue, field, Some.unit());
        (home.terrain!.isDifficult, home.terrain.maxCombatUnits) = (true, isCutOff ? 4 : 2);
        flank.nationSide = red;
        if (isCutOff)
            army(blue, flank, Some.unit());

        decide(BattleRole.Defender);

        Assert.Equal((home.name, refuge, 0), (whereabouts(first)?.name, whereabouts(second)?.name, seenKilled()));
    }

    [Fact]
    public void The_report_names_all_units_lost_in_the_retreat()
    {
        var attackers = army(red, field, Some.unit(), Some.unit()).cameFrom(home, field);
        var town = Some.structure(sc, field, port: true);
        QV_Unit guard = Some.unit("guard"),
            ship = Some.transport(name: "ship"),
            passenger = Some.passenger(name: "passenger");
        army(blue, field, Some.unit("army"));
        foreach (var unit in new[] { guard, ship, passenger })
        {
            unit.nation = blue[0];
            sc.units.add(unit);
        }
        town.nation = blue[0];
        town.addStack(Some.stack(guard, ship));
        ship.addTransportedUnit(passenger);
        foreach (var next in new[] { flank, rear })
            army(red, next, Some.unit());
        sc.regions.startBattle(field, attackers);

        decide(BattleRole.Attacker);

        Assert.Equal(["army", "guard", "passenger", "ship"], report!.lostInRetreat!.Select(unit => unit.name).Order());
    }

    [Fact]
    public void Points_lost_by_a_third_side_that_owns_the_field_are_recorded()
    {
        QV_NationSide green = new() { name = "Green" };
        field.nationSide = green;
        field.lossResourcesTension = [new(SideResourcesTensionType.Region, green, goldChange: 0, vpChange: -2, tiChange: 0)];
        army(red, field, Some.unit()).cameFrom(home, field);
        army(blue, field, Some.unit());

        decide(BattleRole.Attacker);

        Assert.Equal([new(field.id, green.id, -2)], sc.statistics.pointChanges(sc.currentTurn, sc.players.current));
    }

    /// <summary>When a leader falls, part of his army or its aircraft may still be on the field.</summary>
    [Theory]
    [InlineData(DomainType.Land)]
    [InlineData(DomainType.Air)]
    public void No_successor_appears_in_an_army_that_is_completely_lost(DomainType others)
    {
        QV_Unit chief = Some.leader(),
            heir = Some.leader(nation: red[0]);
        (chief.convertInto, heir.poolStatus) = (heir, UnitStatusType.Not_Available);
        sc.units.add(heir);
        var lost = army(red, field, chief, Some.unit(), Some.unit(domain: others)).cameFrom(home, field);
        Some.stack(lost.last!).cameFrom(flank, field);
        army(blue, field, Some.unit());
        foreach (var region in new[] { home, flank })
            army(blue, region, Some.unit());

        decide(BattleRole.Defender);

        Assert.Equal((false, 0), (heir.hasStatus(UnitStatusType.On_Map), field.unitsAllied(red, true).count));
    }

    [Fact]
    public async Task A_leader_lost_aboard_a_fleet_without_a_retreat_is_replaced()
    {
        field.terrain!.domain = DomainType.Sea;
        QV_Unit ship = Some.transport(),
            chief = Some.leader(nation: red[0]),
            heir = Some.leader(nation: red[0]);
        chief.addTransportableInDomain(DomainType.Sea);
        (chief.convertInto, heir.poolStatus) = (heir, UnitStatusType.Not_Available);
        army(red, field, ship);
        sc.units.add(chief);
        sc.units.add(heir);
        Assert.True(ship.addTransportedUnit(chief));
        army(blue, field, Some.unit(domain: DomainType.Sea));
        foreach (var next in field.neighbours)
            next.terrain!.domain = DomainType.Land;

        decide(BattleRole.Defender);

        await sc.table.show();
        Assert.Equal(heir, seen.events.OfType<LeaderReplaced>().Single().successor);
    }

    [Fact]
    public void A_fleet_can_retreat_into_the_waters_of_another_side()
    {
        var waters = Some.region(sc, "Waters", blue, DomainType.Sea);
        field.terrain!.domain = DomainType.Sea;
        Some.connection(sc, field, waters);
        var fleet = army(red, field, Some.unit(domain: DomainType.Sea)).cameFrom(waters, field);
        army(blue, field, Some.unit(domain: DomainType.Sea));

        decide(BattleRole.Defender);

        Assert.Equal(waters, whereabouts(fleet));
    }

    [Fact]
    public void A_sea_does_not_change_hands_after_a_battle()
    {
        field.terrain!.domain = DomainType.Sea;
        army(red, field, Some.unit(domain: DomainType.Sea)).cameFrom(sea, field);
        army(blue, field, Some.unit(domain: DomainType.Sea));

        decide(BattleRole.Attacker);

        Assert.Equal(blue, field.nationSide);
    }

    [Fact]
    public void An_army_that_retreats_to_an_enemy_fortress_besieges_it()
    {
        army(red, field, Some.unit(), Some.unit()).cameFrom(home, field);
        army(blue, field, Some.unit());
        Some.structure(sc, home, fort: true).nation = blue[0];

        decide(BattleRole.Defender);

        Assert.True(ZUN_PhaseSiege.hasSiege(home, true));
    }

    /// <summary>Green and Blue were fighting before Red attacked. Their battle is not Red's, even if Red's bombers stay.</summary>
    [Theory]
    [InlineData(BattleRole.Attacker, false, false, false)]
    [InlineData(BattleRole.Defender, false, true, true)]
    [InlineData(BattleRole.Defender, true, false, true)]
    public void A_battle_of_two_other_sides_continues_after_a_failed_attack(
        BattleRole winner,
        bool bombersStay,
        bool atOnce,
        bool afterTheTurn
    )
    {
        var green = new QV_NationSide { name = "Green" };
        green.addNation(new QV_Nation { name = "Green" });
        sc.nationSides.addNationSide(green);
        army(red, field, Some.unit()).cameFrom(home, field);
        army(blue, field, Some.unit(), Some.leader());
        army(green, field, Some.unit());

        if (bombersStay)
        {
            var bomber = Some.unit(domain: DomainType.Air);
            bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
            army(red, field, bomber, Some.unit(domain: DomainType.Air));
            bomber.setBombing(true);
        }

        decide(winner);
        Assert.Equal(atOnce, field.isInBattle);
        sc.openBattlesOfOthers();

        Assert.Equal(afterTheTurn, field.isInBattle);
        Assert.Null(sc.regions.battleList(DomainType.Land, sc.players.current));
    }

    int seenKilled()
    {
        sc.table.show().Wait();
        return seen.events.OfType<UnitKilled>().Count();
    }

    [Theory]
    [InlineData(false, false, "Rear")]
    [InlineData(true, false, "Rear")]
    [InlineData(true, false, "Field", true)]
    [InlineData(true, true, "Field")]
    [InlineData(false, true, "Flank")]
    public void A_beaten_defender_does_not_retreat_towards_the_attacker(
        bool hasFort,
        bool rearIsClosed,
        string refuge,
        bool fortressFirst = false
    )
    {
        army(red, field, Some.unit(), Some.unit()).cameFrom(home, field);
        var defenders = army(blue, field, Some.unit());
        if (rearIsClosed)
            army(red, rear, Some.unit());
        if (hasFort)
            Some.structure(sc, field, fort: true);
        sc.current!.sRule_retreatPriorToFortress = fortressFirst;

        decide(BattleRole.Attacker);

        Assert.Equal(refuge, whereabouts(defenders)?.name);
        Assert.Equal(refuge == "Field", defenders.insideStructure);
        Assert.Equal((red, hasFort), (field.nationSide, ZUN_PhaseSiege.hasSiege(field, true)));
    }

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 2)]
    public void Difficult_terrain_limits_how_many_units_can_retreat_there(bool hasValley, int inTheRear)
    {
        var valley = hasValley ? Some.region(sc, "Valley", blue) : null;
        if (valley != null)
            Some.connection(sc, field, valley);
        army(red, field, Some.unit()).cameFrom(home, field);
        QV_Unit coward = Some.unit(moral: 1),
            first = Some.unit(),
            second = Some.unit();
        army(blue, field, first, coward, second);
        army(blue, rear, Some.unit(), Some.unit());
        rear.terrain!.isDifficult = true;
        rear.terrain.maxCombatUnits = 4;

        decide(BattleRole.Attacker);

        Assert.Equal(inTheRear, rear.units(false).count);
        Assert.False(rear.contains(coward, false, false));
        // No unit may be lost in the mountains while there is room elsewhere.
        Assert.Equal(hasValley ? 3 : 0, valley?.units(false).count ?? 0);
    }

    /// <summary>Two units have attacked from home, where one has stayed, and one from the flank. The mountains at home have room for
    /// three.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(5, 2)]
    public void Units_that_move_in_behind_attackers_can_take_the_room_for_their_retreat(int arriving, int withoutRoom)
    {
        army(red, field, Some.unit(), Some.unit()).cameFrom(home, field);
        army(red, field, Some.unit()).cameFrom(flank, field);
        army(blue, field, Some.unit());
        army(red, home, Some.unit());
        field.setInBattle(true);
        (home.terrain!.isDifficult, home.terrain.maxCombatUnits) = (true, 3);
        var reserve = Some.stack([.. Enumerable.Range(0, arriving).Select(_ => Some.unit(nation: red[0]))]);

        Assert.Equal(withoutRoom, WaysOut.crowdedOut(home, reserve, red));
    }

    [Fact]
    public void Units_without_room_on_the_ships_are_lost_in_a_retreat()
    {
        army(red, field, Some.unit(), Some.unit());
        QV_Unit marshal = Some.leader(),
            heir = Some.leader(),
            ship = Some.transport(capacity: 2);
        (marshal.convertInto, heir.nation, heir.poolStatus) = (heir, blue[0], UnitStatusType.Not_Available);
        sc.units.add(heir);
        var defenders = army(blue, field, Some.passenger(2, "heavy"), marshal, Some.passenger(1, "light"));
        army(blue, sea, ship);

        decide(BattleRole.Attacker, toSea: true);

        Assert.Equal(["heavy"], ship.transportedUnits!.Select(unit => unit.name));
        Assert.Equal(2, seenKilled());
        Assert.Equal(heir, Assert.Single(seen.events.OfType<LeaderReplaced>()).successor);
        Assert.Equal("heavy", Assert.Single(defenders, unit => unit.insideTransport).name);
    }

    [Fact]
    public void Troops_in_panic_cannot_hold_the_region_that_they_won()
    {
        var shaken = Some.unit();
        shaken.setOnPanic(true);
        var attackers = army(red, field, shaken).cameFrom(home, field);
        army(blue, field, Some.unit());

        Assert.True(decide(BattleRole.Attacker).attackerLeaves);
        Assert.Equal((blue, home, false), (field.nationSide, whereabouts(attackers), shaken.isInPanic));
    }

    /// <summary>No enemy is left to stop the victors from taking the land around their fort. They must not take it, because its points
    /// would come after the report of the battle.</summary>
    [Theory]
    [InlineData(DomainType.Land)]
    [InlineData(DomainType.Air)]
    public void Winners_who_retreat_into_their_fort_do_not_take_the_region(DomainType domain)
    {
        var fort = Some.structure(sc, field, fort: true, airport: true);
        fort.nation = red[0];
        var shaken = Some.unit(domain: domain);
        shaken.setOnPanic(true);
        var attackers = army(red, field, shaken).cameFrom(field);
        var fallen = army(blue, field, Some.unit());
        sc.units.killStack(fallen, UnitDamageCause.Combat, field.id);

        decide(BattleRole.Attacker);

        Assert.Equal((blue, fort), (field.nationSide, attackers.structureStackIsIn));
    }
}
