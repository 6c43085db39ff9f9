namespace Orvane.Rules.Tests;

public class BattleForcesTests
{
    [Fact]
    public void Aircraft_of_the_garrison_join_the_defenders()
    {
        var (sc, _) = Some.duel();
        var (red, blue) = (sc.players[0]!.nationSide!, sc.players[1]!.nationSide!);
        var field = Some.region(sc, "Field", blue);
        QV_Unit plane = Some.fighter(DomainType.Air),
            grounded = Some.fighter(DomainType.Air),
            foot = Some.fighter();
        plane.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
        foreach (var unit in new[] { plane, grounded, foot })
            unit.nation = blue[0];
        var airport = Some.structure(sc, field, airport: true);
        airport.nation = blue[0];
        foreach (var unit in new[] { plane, grounded })
            airport.addUnit(unit);
        var attackers = Some.stack(Some.fighter());
        attackers[0]!.nation = red[0];
        var defenders = Some.stack(foot);

        var battle = new BattleController(sc, attackers, defenders, field, DomainType.Land, isBombing: false);

        Assert.Equal([foot, plane], battle.defender.units.Where(unit => !unit.isGenericLeader));
        Assert.True(battle.attacker.leader!.isGenericLeader);
        Assert.Equal((1, 1), (attackers.count, defenders.count));
    }

    [Fact]
    public void Aircraft_take_off_from_their_carrier_to_join_a_battle_at_sea()
    {
        var (sc, _) = Some.duel();
        QV_Unit carrier = Some.fighter(DomainType.Sea),
            plane = Some.fighter(DomainType.Air);
        (carrier.isAircraftCarrier, carrier.transportCapacity, plane.transportCost) = (true, 4, 1);
        carrier.addTransportableDomain(DomainType.Air);
        plane.addTransportableInDomain(DomainType.Sea);
        plane.addCombatDomain(DomainType.Sea, 3, 3, canFight: true, isLeader: false);
        Assert.True(carrier.addTransportedUnit(plane));

        Assert.True(Some.battle(sc, [carrier], [Some.fighter(DomainType.Sea)], DomainType.Sea).attacker.combatUnits.contains(plane));
    }

    [Fact]
    public void Units_that_arrive_late_miss_only_the_first_round()
    {
        var (sc, _) = Some.duel();
        var late = Some.fighter();
        var card = Guid.NewGuid();
        foreach (var effect in new[] { ModificatorEffectType.UnitIgnoredForBattleFirstTurn, ModificatorEffectType.UnitIgnoredForBattle })
            late.addModificator(Some.ofCard(effect, 0, card) with { phase = GamePhaseType.None, removable = false });
        var battle = Some.battle(sc, [Some.fighter(), late], [Some.fighter()]);

        Assert.False(battle.attacker.combatUnits!.contains(late));
        battle.nextRound();
        battle.updateIgnoredUnits();
        Assert.False(battle.attacker.combatUnits!.contains(late));
        battle.nextRound();
        battle.updateIgnoredUnits();
        Assert.True(battle.attacker.combatUnits!.contains(late));
        Assert.Equal(0, late.modificatorCount);
    }

    [Theory]
    [InlineData(0, 5, 3), InlineData(1, 0, 1), InlineData(6, 2, 2), InlineData(5, 3, 0), InlineData(9, 1, 3)]
    public void More_cavalry_gives_a_bonus_and_fewer_guns_give_a_penalty(int attackers, int defenders, int ahead)
    {
        var (sc, _) = Some.duel();
        var plane = Some.fighter(DomainType.Air);
        var battle = Some.battle(sc, [plane, .. army(attackers)], army(defenders));

        battle.updateBonus();

        var (more, fewer) = attackers > defenders ? (BattleRole.Attacker, BattleRole.Defender) : (BattleRole.Defender, BattleRole.Attacker);
        Assert.Equal(ahead, battle.getModificators(more).withEffect(ModificatorEffectType.CavalryBonus).value());
        Assert.Equal(-ahead, battle.getModificators(fewer).withEffect(ModificatorEffectType.ArtilleryMalus).value());
        Assert.Equal(-ahead, battle.getModificators(fewer).withEffect(ModificatorEffectType.HeavyMalus).value());
        Assert.Equal(4, plane.combatFactor(DomainType.Air, BattleRole.Attacker, true)); // only land units are affected

        static QV_Unit[] army(int number)
        {
            QV_Unit[] guns = [.. Enumerable.Range(0, number).Select(_ => Some.fighter(role: UnitRoleType.Artillery))];
            foreach (var gun in guns)
                gun.isHeavy = true;
            return [Some.fighter(), .. Enumerable.Range(0, number).Select(_ => Some.fighter(role: UnitRoleType.Cavalry)), .. guns];
        }
    }

    [Fact]
    public void Trenches_weaken_aircraft_that_fire_at_aircraft_but_not_sky_guns()
    {
        var (sc, _) = Some.duel();
        QV_Unit plane = Some.fighter(DomainType.Air, factor: 4),
            gun = Some.fighter(),
            dugIn = Some.fighter();
        gun.addCombatDomain(DomainType.Air, 4, 4, canFight: true, isLeader: false);
        dugIn.setEntrenched(true);
        var battle = Some.battle(sc, [plane, gun], [dugIn]);

        battle.updateBonus();

        Assert.Equal([3, 4], new[] { plane, gun }.Select(unit => unit.combatFactor(DomainType.Air, BattleRole.Attacker, true)));
    }

    [Fact]
    public void Anti_cavalry_units_lower_the_cavalry_bonus_and_missiles_give_one()
    {
        var (sc, _) = Some.duel();
        QV_Unit pikes = Some.fighter(),
            rockets = Some.fighter();
        (pikes.isAntiCavalry, pikes.isAntiHeavy, rockets.isMissile) = (true, true, true);
        var horse = Enumerable.Range(0, 3).Select(_ => Some.fighter(role: UnitRoleType.Cavalry)).ToArray();
        foreach (var rider in horse)
            rider.isHeavy = true;
        var battle = Some.battle(sc, horse, [pikes, rockets]);

        battle.updateBonus();

        Assert.Equal(2, battle.getModificators(BattleRole.Attacker).withEffect(ModificatorEffectType.CavalryBonus).value());
        Assert.Equal(-2, battle.getModificators(BattleRole.Defender).withEffect(ModificatorEffectType.HeavyMalus).value());
        Assert.Equal(1, battle.getModificators(BattleRole.Defender).withEffect(ModificatorEffectType.MissileBonus).value());
    }

    [Theory]
    [InlineData(NaturalType.BigRiver, false, 2), InlineData(NaturalType.BigRiver, true, 0), InlineData(NaturalType.MountainPass, true, 1)]
    [InlineData(NaturalType.Beach, false, 2)]
    public void A_river_helps_the_defender_in_the_first_round_only(NaturalType between, bool amphibious, int help)
    {
        var (sc, _) = Some.duel();
        QV_Region home = Some.region(sc, "Home"),
            field = Some.region(sc, "Field");
        Some.connection(sc, home, field, between: between);
        QV_Unit attacker = Some.fighter(),
            defender = Some.fighter(factor: 4);
        (attacker.nation, defender.nation) = (sc.players[0]!.nationSide![0], sc.players[1]!.nationSide![0]);
        attacker.isAmphibious = amphibious;
        attacker.addLastMovementPath(new QV_RegionList([home, field]));
        // Cards can do this too.
        attacker.addModificator(Some.modificator(ModificatorEffectType.LandAttackModifierFirstRound, 1));
        var battle = new BattleController(sc, new(attacker), new(defender), field, DomainType.Land, isBombing: false);

        battle.nextRound();
        battle.updateBonus();
        Assert.Equal((5, 4 + help), (factorOf(attacker, BattleRole.Attacker), factorOf(defender, BattleRole.Defender)));

        battle.nextRound();
        battle.updateBonus();
        Assert.Equal((4, 4), (factorOf(attacker, BattleRole.Attacker), factorOf(defender, BattleRole.Defender)));

        static int factorOf(QV_Unit unit, BattleRole role) => unit.combatFactor(DomainType.Land, role, true);
    }

    /// <summary>The screens say before a battle how much stronger one side shoots. Each leader is given by factor and morale; two zeros
    /// mean that there is none.</summary>
    [Theory]
    [InlineData(1, 5, 1, 5), InlineData(1, 5, 3, 7), InlineData(2, 8, 1, 5), InlineData(2, 8, 3, 7)]
    [InlineData(0, 0, 1, 5), InlineData(3, 7, 0, 0), InlineData(0, 0, 0, 0)]
    [InlineData(1, 5, 1, 5, 3, 0), InlineData(1, 5, 1, 5, 0, 2), InlineData(2, 8, 1, 5, 0, 5), InlineData(1, 5, 1, 5, 0, 0, true)]
    public void The_advantage_shown_before_a_battle_is_the_real_one(
        int factor,
        int moral,
        int enemyFactor,
        int enemyMoral,
        int guns = 0,
        int enemyGuns = 0,
        bool hasTrenches = false
    )
    {
        const int ownFactor = 4;
        var (sc, _) = Some.duel();
        QV_Region home = Some.region(sc, "Home"),
            field = Some.region(sc, "Field");
        var river = Some.connection(sc, home, field, between: NaturalType.LittleRiver);
        (field.terrain!.attackModifier, field.terrain.defenseModifier) = (-1, 1);
        var (attackers, defenders) = (army(0, factor, moral, guns), army(1, enemyFactor, enemyMoral, enemyGuns));
        defenders.setEntrenched(hasTrenches);
        foreach (var unit in attackers)
            unit.addLastMovementPath(new QV_RegionList([home, field]));

        var told = DefenderAdvantage.of(field, river, attackers, defenders);

        var battle = new BattleController(sc, attackers, defenders, field, DomainType.Land, isBombing: false);
        battle.nextRound();
        battle.updateBonus();
        var (first, second) = (factorOf(attackers, BattleRole.Attacker), factorOf(defenders, BattleRole.Defender));
        Assert.Equal((second - first, second - ownFactor), (told.total, told.ofDefender));

        QV_UnitStack army(int player, int factor, int moral, int guns)
        {
            QV_UnitStack army = new(Some.fighter(factor: ownFactor));
            for (int i = 0; i < guns; i++)
                army.addUnit(Some.fighter(role: UnitRoleType.Artillery));
            if (moral > 0)
                army.addUnit(Some.leader(factor: factor, moral: moral));
            foreach (var unit in army)
                unit.nation = sc.players[player]!.nationSide![0];
            return army;
        }

        static int factorOf(QV_UnitStack army, BattleRole role) =>
            army.First(unit => unit.isCombat).combatFactor(DomainType.Land, role, true);
    }

    /// <summary>A leader who commands too many units has no skill left, and gets it back when some of them stay behind. The same holds for
    /// his morale.</summary>
    [Theory, InlineData(5, 7), InlineData(1, 3)]
    public void The_advantage_shown_before_an_attack_counts_that_the_leader_no_longer_has_too_many_units(int moral, int enemyMoral)
    {
        var (sc, _) = Some.duel();
        QV_Nation? red = sc.nationSides[0]![0],
            blue = sc.nationSides[1]![0];
        QV_Region home = Some.region(sc, "Home", sc.nationSides[0]),
            field = Some.region(sc, "Field", sc.nationSides[1]);
        var army = Some.army(sc, home, [Some.leader(factor: 1, moral: moral, nation: red), .. Some.soldiers(11, red)]);
        var enemies = Some.army(sc, field, Some.leader(factor: 3, moral: enemyMoral, nation: blue), Some.unit(nation: blue));
        QV_UnitStack party = new(army.Take(3));
        int told = DefenderAdvantage.of(field, null, party, enemies).leaders;

        home.removeStack(party);
        field.placeStack(party);
        Assert.Equal(DefenderAdvantage.of(field, null, party, enemies).leaders, told);
    }

    /// <summary>A leader commands all units of a besieged army only once they have come out of their fortress.</summary>
    [Fact]
    public void The_advantage_shown_before_an_attack_from_a_fortress_counts_that_the_leader_has_too_many_units()
    {
        var (sc, _) = Some.duel();
        QV_Nation? red = sc.nationSides[0]![0],
            blue = sc.nationSides[1]![0];
        var field = Some.region(sc, "Field", sc.nationSides[0]);
        var army = Some.army(sc, field, [Some.leader(factor: 5, nation: red), .. Some.soldiers(6, red)]);
        var besiegers = Some.army(sc, field, Some.leader(nation: blue), Some.unit(nation: blue));
        int inField = DefenderAdvantage.of(field, null, army, besiegers).leaders;

        sc.place(army, Some.structure(sc, field, fort: true));
        army.leader()!.removeModificators(ModificatorEffectType.GradePenalty, force: true);
        Assert.Equal(inField, DefenderAdvantage.of(field, null, army, besiegers).leaders);
    }

    [Fact]
    public void Effects_of_a_card_on_a_side_last_for_all_rounds()
    {
        var (sc, _) = Some.duel();
        var unit = Some.fighter(moral: 3);
        var battle = Some.battle(sc, [unit], [Some.fighter()]);
        var card = Guid.NewGuid();
        battle.addModificator(Some.ofCard(ModificatorEffectType.MoralModifier, 2, card), BattleRole.Attacker);
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleExtraStepLosses, 1, card), BattleRole.Attacker);

        for (int round = 1; round <= 2; round++)
        {
            battle.nextRound();
            battle.updateBonus();
            Assert.Equal(5, unit.moral(true));
            Assert.Equal(1, battle.getModificators(BattleRole.Attacker).withEffect(ModificatorEffectType.BattleExtraStepLosses).count);
        }
    }
}
