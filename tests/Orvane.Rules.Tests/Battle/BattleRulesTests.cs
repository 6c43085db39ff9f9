using static Orvane.Rules.AttackResultType;

namespace Orvane.Rules.Tests;

public class BattleRulesTests
{
    [Fact]
    public void A_die_below_the_factor_hits_and_an_equal_one_causes_panic()
    {
        var (sc, _) = Some.duel();

        Assert.Equal([Hit, Hit, Hit, Hit, Panic, Fail, Fail, Fail, Fail, Fail], dice(4, _ => { }));
        Assert.Equal([Hit, Hit, Hit, Hit, Hit, Fail, Fail, Fail, Fail, Fail], dice(4, unit => unit.successAttackIsLoss = true));
        Assert.Equal([Panic, Panic, Panic, Panic, Panic, Fail, Fail, Fail, Fail, Fail], dice(4, unit => unit.successAttackIsPanic = true));
        Assert.Equal(
            [Panic, Fail, Fail, Fail, Fail, Fail, Fail, Fail, Fail, Fail],
            dice(1, unit => unit.addModificator(Some.modificator(ModificatorEffectType.AttackModifier, -3)))
        );

        IEnumerable<AttackResultType> dice(int factor, Action<QV_Unit> special)
        {
            var unit = Some.fighter(factor: factor);
            special(unit);
            var battle = Some.battle(sc, [unit], [Some.fighter()]);
            battle.setAttackingUnits(new(unit));
            return Enumerable.Range(0, 10).Select(die => battle.attackResultForCurrentUnit(die, 0));
        }
    }

    [Fact]
    public void Units_that_can_fight_aircraft_fire_at_them_first()
    {
        var (sc, _) = Some.duel();
        var gunner = Some.fighter();
        gunner.addCombatDomain(DomainType.Air, 2, 2, canFight: true, isLeader: false);
        var battle = Some.battle(sc, [gunner], [Some.fighter(), Some.fighter(DomainType.Air)]);

        battle.setAttackingUnits(new(gunner));
        Assert.Equal(DomainType.Air, battle.currentCombatDomain);
        battle.shiftCurrentAtkDomain();
        Assert.Equal(DomainType.Land, battle.currentCombatDomain);
        battle.shiftCurrentAtkDomain();
        Assert.Equal(DomainType.None, battle.currentCombatDomain);
    }

    [Theory]
    [InlineData(4, 0, false), InlineData(5, 0, true), InlineData(3, 1, false), InlineData(4, 1, true)]
    public void Panic_makes_a_demoralised_side_flee_at_a_lower_die_roll(int die, int panics, bool runs)
    {
        var (sc, _) = Some.duel();
        var shaken = Enumerable.Range(0, 2).Select(_ => Some.fighter(moral: 0)).ToArray();
        var battle = Some.battle(sc, shaken, [Some.fighter(moral: 5)]);
        shaken[0].setOnPanic(true);
        battle.setPlayerPanicToDistributeCount(panics, BattleRole.Attacker);

        Assert.Equal(BattleRole.Attacker, battle.roleDemoralizedOrInRout());
        Assert.Equal(runs, battle.routTest(die));
        Assert.Equal(runs ? BattleRole.Attacker : BattleRole.None, battle.lastSideInRout);
    }

    [Fact]
    public void A_demoralised_side_flees_once_all_its_units_are_in_panic()
    {
        var (sc, _) = Some.duel();
        var shaken = Enumerable.Range(0, 2).Select(_ => Some.fighter(moral: 0)).ToArray();
        var battle = Some.battle(sc, shaken, [Some.fighter(moral: 5)]);
        shaken[0].setOnPanic(true);
        battle.roleDemoralizedOrInRout();
        Assert.False(battle.routTest(0));

        shaken[1].setOnPanic(true);

        Assert.Equal((BattleRole.Attacker, BattleRole.Attacker), (battle.roleDemoralizedOrInRout(), battle.lastSideInRout));
    }

    /// <summary>Each letter is a unit: F is fit, P is in panic, D is dead, L is a leader.</summary>
    [Theory]
    [InlineData("FDD", "F", BattleRole.Attacker)]
    [InlineData("FD", "F", BattleRole.None)]
    [InlineData("FDDL", "F", BattleRole.None)]
    [InlineData("PP", "P", BattleRole.Attacker)]
    [InlineData("P", "PP", BattleRole.Defender)]
    [InlineData("PD", "PP", BattleRole.Defender)]
    [InlineData("P", "P", BattleRole.None)]
    public void Losses_lower_the_morale_and_the_weaker_side_routs_first(string attackers, string defenders, BattleRole role)
    {
        var (sc, _) = Some.duel();
        QV_Unit[] army(string units) => [.. units.Select(unit => unit == 'L' ? Some.leader(moral: 1) : Some.fighter(moral: 1))];
        var (first, second) = (army(attackers), army(defenders));
        var battle = Some.battle(sc, first, second);
        foreach (var (unit, state) in first.Concat(second).Zip(attackers + defenders))
            if (state == 'D')
                unit.takeHit(2);
            else
                unit.setOnPanic(state == 'P');

        Assert.Equal(role, battle.roleDemoralizedOrInRout());
    }

    [Fact]
    public void Enemy_panic_and_the_terrain_change_the_strength_of_pursuers()
    {
        var (sc, _) = Some.duel();
        QV_Unit horse = Some.fighter(factor: 4);
        QV_Unit[] runners = [Some.fighter(), Some.fighter(), Some.fighter()];
        var battle = Some.battle(sc, [horse], runners);
        foreach (var runner in runners[1..])
            runner.setOnPanic(true);
        battle.terrain!.pursuitModifier = -1;

        battle.addPursuitModifier(BattleRole.Attacker, new(horse));

        Assert.Equal(4 + 2 - 1, horse.combatFactor(DomainType.Land, BattleRole.Attacker, true));
    }

    [Fact]
    public void Only_aircraft_and_submarines_pursue_at_sea()
    {
        var (sc, _) = Some.duel();
        QV_Unit submarine = Some.fighter(DomainType.Sea),
            plane = Some.fighter(DomainType.Air),
            runner = Some.fighter(DomainType.Sea);
        submarine.isSubmarine = true;
        var battle = Some.battle(sc, [Some.fighter(DomainType.Sea), submarine, plane], [runner], DomainType.Sea);
        runner.setOnPanic(true);
        battle.roleDemoralizedOrInRout();

        Assert.Equal([submarine, plane], battle.getPursuingUnits()!);
    }

    [Theory]
    [InlineData(ModificatorEffectType.SideSeaAttackChange, DomainType.Sea)]
    [InlineData(ModificatorEffectType.SideAirAttackChange, DomainType.Air)]
    public void Cards_also_help_ships_and_aircraft_of_their_side(ModificatorEffectType effect, DomainType domain)
    {
        var (sc, _) = Some.duel();
        sc.nationSides[0]!.addModificator(Some.modificator(effect, 2));
        var unit = Some.fighter(domain, factor: 4);
        Some.battle(sc, [unit], [Some.fighter(domain)], domain);
        Assert.Equal(4 + 2, unit.combatFactor(domain, BattleRole.Attacker, true));
    }

    [Fact]
    public void Cards_of_a_side_also_help_units_that_join_late()
    {
        var (sc, _) = Some.duel();
        var red = sc.nationSides[0]!;
        red.addModificator(Some.modificator(ModificatorEffectType.SideMoraleChange, 2));
        red.addModificator(Some.modificator(ModificatorEffectType.SideLandAttackChange, 1));
        red.addModificator(Some.modificator(ModificatorEffectType.SideLandAttackChangeDefender, 3)); // Red attacks, so this does not count
        QV_Unit punctual = Some.fighter(factor: 4, moral: 3),
            late = Some.fighter(factor: 4, moral: 3);
        var card = SystemUtil.newGuid();
        foreach (var effect in new[] { ModificatorEffectType.UnitIgnoredForBattleFirstTurn, ModificatorEffectType.UnitIgnoredForBattle })
            late.addModificator(Some.ofCard(effect, 0, card));
        var battle = Some.battle(sc, [punctual, late], [Some.fighter()]);

        for (int round = 1; round <= 2; round++)
        {
            battle.nextRound();
            battle.updateIgnoredUnits();
            battle.updateBonus();
            Assert.Equal(round, battle.attacker.combatUnits.count);
            Assert.All(battle.attacker.combatUnits, unit =>
                Assert.Equal((5, 5), (unit.combatFactor(DomainType.Land, BattleRole.Attacker, true), unit.moral(true)))
            );
        }
    }

    [Fact]
    public void Two_sides_attacked_together_are_helped_only_by_their_own_cards()
    {
        var sc = Some.war(Some.passingTable(), "Red", "Blue", "Green");
        QV_Unit[] both = [Some.fighter(moral: 3), Some.fighter(moral: 3)];
        both[1].nation = sc.nationSides[2]![0];
        sc.nationSides[1]!.addModificator(Some.modificator(ModificatorEffectType.SideMoraleChange, 2));
        sc.nationSides[2]!.addModificator(Some.modificator(ModificatorEffectType.SideMoraleChangeDefender, 1));
        sc.nationSides[2]!.addModificator(Some.modificator(ModificatorEffectType.VirtualArtilleryUnits, 2));

        var battle = Some.battle(sc, [Some.fighter()], both);

        Assert.Equal([5, 4], both.Select(unit => unit.moral(true)));
        Assert.Equal(2, battle.numVirtualArtilleryUnits(BattleRole.Defender));
    }

    [Fact]
    public async Task Cancelled_panics_and_losses_are_reported_and_affect_no_unit()
    {
        var (sc, seen) = Some.duel();
        var battle = Some.battle(sc, [Some.fighter()], [Some.fighter()]);
        battle.setPlayerPanicToDistributeCount(3, BattleRole.Attacker);
        battle.setPlayerAirPanicToDistributeCount(3, BattleRole.Attacker);
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleCancelPanicAndLoss, 5, Guid.NewGuid()), BattleRole.Attacker);

        Assert.Equal(0, battle.cancelPanics(BattleRole.Attacker, sc.cards));

        Assert.Equal(0, battle.playerPanicToDistributeCount(BattleRole.Attacker, DomainType.Air));
        var left = battle.getModificators(BattleRole.Attacker).withEffect(ModificatorEffectType.BattleCancelPanicAndLoss).first();
        Assert.Equal((2, false), (left.valueAsInt(), left.removable));

        battle.addDummyStepLoss(BattleRole.Defender, DomainType.Land, "guns", 3);
        Assert.Equal(1, battle.cancelStepLosses(BattleRole.Attacker, sc.cards));
        Assert.Equal(1, battle.playerStepsLostToDistributeCount(BattleRole.Attacker));
        await sc.table.show();
        Assert.Equal([(3, 0), (0, 2)], seen.events.OfType<DamageCancelled>().Select(told => (told.panics, told.hits)));
    }

    [Fact]
    public void Damage_killed_leaders_and_large_enemies_bring_points()
    {
        var (sc, _) = Some.duel();
        var fallen = Some.leader(LeaderRankType.Star_3);
        QV_Unit[] attackers = [Some.fighter(steps: 4)],
            defenders = [fallen, .. Enumerable.Range(0, 6).Select(_ => Some.fighter())];
        var battle = Some.battle(sc, attackers, defenders);
        battle.updateBattlePhase();

        attackers[0].takeHit(1);
        foreach (var unit in defenders[1..3])
            unit.takeHit(2);
        defenders[3].takeHit(1);
        Assert.Equal((5 - 1) / 2 + 3, battle.playerVictoryPoints(BattleRole.Attacker));

        fallen.takeHit(2);
        Assert.Equal((5 - 1) / 2 + 3 + 2, battle.playerVictoryPoints(BattleRole.Attacker));
        Assert.Equal(0, battle.playerVictoryPoints(BattleRole.Defender));

        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleMultiplyVP, 2, Guid.NewGuid()));
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleAddToVP, 1, Guid.NewGuid()));
        Assert.Equal(7 * 2 + 1, battle.playerVictoryPoints(BattleRole.Attacker));

        // The report must show what the points were for, even after the war was saved and loaded.
        var read = new StatisticBattle();
        read.fromDictionary(battle.saveStat().toDictionary());
        Assert.Equal((15, new BattlePoints(steps: 2, leader: 2, largeEnemy: 3, cards: 8)), (read.battleVP, read.pointsInParts));
    }

    [Theory]
    [InlineData(DomainType.Land, 3)]
    [InlineData(DomainType.Air, 0)]
    public void Aircraft_get_no_reward_for_beating_a_large_army(DomainType movesBy, int points)
    {
        var (sc, _) = Some.duel();
        QV_Unit[] defenders = [.. Enumerable.Range(0, 6).Select(_ => Some.fighter())];
        var battle = Some.battle(sc, [Some.fighter(domain: movesBy)], defenders);
        battle.updateBattlePhase();
        Assert.Equal(points, battle.playerVictoryPoints(BattleRole.Attacker));
    }

    [Theory]
    [InlineData("both wiped out", BattleRole.Defender, "Losses")]
    [InlineData("equal losses", BattleRole.Defender, "Level")]
    [InlineData("heavier losses of the defender", BattleRole.Attacker, "Losses")]
    [InlineData("heavier losses, but a bunker stands", BattleRole.Defender, "Bunker")]
    [InlineData("only aircraft are left to the defender", BattleRole.Attacker, "Region")]
    public void The_losses_decide_who_wins_a_battle(string situation, BattleRole winner, string verdict)
    {
        var (sc, _) = Some.duel();
        QV_Unit attacker = Some.fighter(steps: 4),
            defender = Some.fighter();
        var other = Some.fighter(situation.Contains("aircraft") ? DomainType.Air : DomainType.Land);
        other.isBunker = situation.Contains("bunker");
        var battle = Some.battle(sc, [attacker], situation == "both wiped out" ? [defender] : [defender, other]);

        attacker.takeHit(
            situation switch
            {
                "both wiped out" => 4,
                "only aircraft are left to the defender" => 3,
                "equal losses" => 1,
                _ => 0,
            }
        );
        defender.takeHit(situation is "equal losses" or "heavier losses of the defender" ? 1 : 2);

        Assert.Equal(winner, battle.winner());
        var record = battle.saveStat();
        record.dices = [0];
        Assert.StartsWith(L.str($"Battle_Verdict_{verdict}").Split('{')[0], record.verdict());
    }

    [Theory]
    [InlineData(LeaderRankType.Star_3, false, 9, false)]
    [InlineData(LeaderRankType.Star_1, true, 5, true), InlineData(LeaderRankType.Star_1, true, 4, false)]
    [InlineData(LeaderRankType.Star_1, false, 6, true, 2), InlineData(LeaderRankType.Star_1, false, 6, false, 1)]
    public void Leaders_of_a_destroyed_army_are_hit_more_easily(LeaderRankType rank, bool wipedOut, int die, bool hit, int byCard = 0)
    {
        var (sc, _) = Some.duel();
        QV_Unit runner = Some.fighter(),
            other = Some.fighter();
        var battle = Some.battle(sc, [runner, other, Some.leader(rank)], [Some.fighter()]);
        if (wipedOut)
        {
            runner.setOnPanic(true);
            other.setOnPanic(true);
            battle.roleDemoralizedOrInRout();
            runner.takeHit(2);
            other.takeHit(2);
        }
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleLeaderRollModifier, byCard, Guid.NewGuid()), BattleRole.Attacker);
        Assert.Equal(BattleRole.Defender, battle.winner());
        Assert.Equal(hit, battle.leaderLossDraw(die, BattleRole.Attacker));
    }

    /// <summary>Blue's infantry and cavalry fight together with Green's aircraft.</summary>
    [Theory]
    [InlineData("", "", "infantry cavalry aircraft")]
    [InlineData("Cavalry", "", "cavalry")]
    [InlineData("Air", "", "aircraft")]
    [InlineData("", "Blue", "infantry cavalry")]
    [InlineData("Air Cavalry", "Blue", "")]
    public void A_card_can_name_the_victims_of_its_losses(string kinds, string nation, string victims)
    {
        var sc = Some.war("Red", "Blue", "Green");
        QV_Unit infantry = Some.unit("infantry", sc.nationSides[1]![0]),
            cavalry = Some.unit("cavalry", sc.nationSides[1]![0]),
            aircraft = Some.unit("aircraft", sc.nationSides[2]![0], DomainType.Air);
        cavalry.role = UnitRoleType.Cavalry;
        var battle = Some.battle(sc, [Some.fighter()], [infantry, cavalry, aircraft]);
        var filter = Some.ofCard(ModificatorEffectType.BattleFilterVictims, 1, Guid.NewGuid(), kinds.Split(' ')) with
        {
            refIds = nation == "" ? null : [sc.nationSides.Single(side => side.name == nation)[0]!.id],
        };
        Assert.Equal(
            victims,
            string.Join(" ", battle.filterVictims(Some.stack(infantry, cavalry, aircraft), filter).Select(unit => unit.name))
        );
    }

    [Fact]
    public void A_card_protects_only_the_leader_that_it_names()
    {
        var (sc, _) = Some.duel();
        var general = Some.leader();
        var battle = Some.battle(sc, [general, Some.fighter()], [Some.leader(), Some.fighter()]);
        battle.addModificator(
            Some.ofCard(ModificatorEffectType.BattleSkipLeaderSurvivalRoll, 0, Guid.NewGuid()) with
            {
                refIds = [general.id],
            }
        );
        Assert.Equal((true, false), (battle.skipLeaderLoss(BattleRole.Attacker), battle.skipLeaderLoss(BattleRole.Defender)));
    }
}
