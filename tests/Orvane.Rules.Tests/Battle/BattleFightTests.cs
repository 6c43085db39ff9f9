namespace Orvane.Rules.Tests;

public class BattleFightTests
{
    [Theory]
    [InlineData(DomainType.Land)]
    [InlineData(DomainType.Sea)]
    public async Task Every_battle_ends_and_its_record_matches_its_events(DomainType domain)
    {
        var nobodys = new QV_Nation { name = "Rebels" };
        for (int seed = 0; seed < 4000; seed++)
        {
            var (sc, seen) = Some.duel(seed, people: seed % 3 == 0 ? ["Red", "Blue"] : []);
            var armies = new RandomArmies(seed);
            var (attackers, defenders) = (armies.army(domain), armies.army(domain));
            if (seed % 10 == 0)
                foreach (var unit in defenders)
                    unit.nation = nobodys;

            var battle = Some.battle(sc, attackers, defenders, domain);
            var record = await new BattleFight(sc, battle).fight();

            nobodyDiesTwice(seen);
            Assert.All(new[] { BattleRole.Attacker, BattleRole.Defender }, role =>
                Assert.Equal((hitsOn(role, seen), panicsOf(role, seen)), (hitsTold(role, seen), panicsTold(role, seen)))
            );
            if (canFight(battle.attacker.units) != canFight(battle.defender.units))
                Assert.Equal(canFight(battle.attacker.units) ? BattleRole.Attacker : BattleRole.Defender, record.winner);
            Assert.Equal(diceTold(seen), record.dices ?? []);
            Assert.All(seen.events.OfType<UnitFired>(), shot =>
                Assert.Equal((shot.die > shot.combatFactor, shot.faces[shot.die]), (shot.result == AttackResultType.Fail, shot.result))
            );
            var deadly = seen.events.OfType<LossTaken>().Where(loss => loss.killed).Select(loss => loss.unit).ToList();
            Assert.Equal(deadly.Distinct(), deadly);
            Assert.All(deadly, unit => Assert.True(unit.isDead));
            Assert.Equal(stepsLost(record), record.stepsLostCountAttacker + record.stepsLostCountDefender);
            Assert.Equal(record.engagedUnits!.deadCount(), record.killedUnits?.count ?? 0);
            Assert.IsType<BattleEnded>(seen.events[^1]);
            Assert.DoesNotContain(battle.attacker.modifiers?.list.Concat(battle.defender.modifiers?.list ?? []) ?? [], one =>
                one.description == ""
            );
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Submarines_are_hit_only_by_a_fleet_that_hunts_them(bool hunts)
    {
        var (sc, seen) = Some.duel();
        QV_Unit ship = Some.fighter(DomainType.Sea, factor: 9),
            submarine = Some.fighter(DomainType.Sea, factor: 0, steps: 9);
        (ship.isAntiSubmarine, submarine.isSubmarine) = (hunts, true);
        await new BattleFight(sc, Some.battle(sc, [ship], [submarine], DomainType.Sea)).fight();

        Assert.Equal(hunts, seen.events.Exists(told => told is LossTaken { unit: var unit } && unit == submarine));
        Assert.Equal(hunts ? 0 : hitsOn(BattleRole.Defender, seen), seen.events.OfType<HitsInVain>().Sum(told => told.hits));
    }

    internal static void nobodyDiesTwice(Chronicle seen) =>
        Assert.All(seen.events.OfType<UnitKilled>().GroupBy(killed => killed.unit), deaths => Assert.Single(deaths));

    static bool canFight(QV_UnitStack units) => units.Any(unit => unit is { isCombat: true, isDead: false });

    static int lossesOf(BattleRole role, Chronicle seen) =>
        seen.events.OfType<LossTaken>().Count(loss => loss.role == role && loss.by != loss.unit);

    /// <summary>The hits on a side that were reported, as losses or as hits in vain.</summary>
    static int hitsTold(BattleRole role, Chronicle seen) =>
        lossesOf(role, seen) + seen.events.OfType<HitsInVain>().Where(vain => vain.role == role).Sum(vain => vain.hits);

    static int panicsOf(BattleRole role, Chronicle seen) =>
        seen.events.OfType<UnitFired>().Count(shot => shot.target == role && shot.result == AttackResultType.Panic);

    static int panicsTold(BattleRole role, Chronicle seen) =>
        seen.events.OfType<UnitPanicked>().Count(panic => panic.role == role)
        + seen.events.OfType<PanicsInVain>().Where(vain => vain.role == role).Sum(vain => vain.panics);

    static int hitsOn(BattleRole role, Chronicle seen) =>
        seen.events.Sum(told =>
            told switch
            {
                UnitFired { result: AttackResultType.Hit } shot when shot.target == role => shot.unit.damagePerHit,
                UnitPanicked panic when panic.role == role => panic.unit.damageIfPanic,
                _ => 0,
            }
        );

    static int stepsLost(StatisticBattle record) =>
        record.engagedUnits!.Select((unit, i) => unit.isCombat ? record.engagedUnitsInitialSteps![i] - unit.stepsCurrent : 0).Sum();

    static IEnumerable<int> diceTold(Chronicle seen) =>
        seen.events.SelectMany(told =>
            told switch
            {
                UnitFired shot => [shot.die],
                RoutTested test => [test.die],
                ManeuverTested test => [test.attackerDie, test.defenderDie],
                LeaderTested test => test.secondDie is { } second ? [test.die, second] : [test.die],
                _ => Array.Empty<int>(),
            }
        );

    [Theory]
    [InlineData(DomainType.Land)]
    [InlineData(DomainType.Sea)]
    public async Task A_battle_has_the_same_result_however_it_is_shown(DomainType domain)
    {
        for (int seed = 0; seed < 40; seed++)
            Assert.Equal(await story(new EmptyHall(), seed), await story(new SlowHall(), seed));

        async Task<string> story(IAudience audience, int seed)
        {
            var commander = new ScriptedCommander { answering = question => question is BattleVictim one && one.choose(one.units.last) };
            var sc = Some.war(new Table(audience, _ => commander), "Red", "Blue");
            foreach (var player in sc.players)
                player.playerType = PlayerType.Human;
            SystemUtil.initRNG(seed);
            var armies = new RandomArmies(seed);
            var battle = Some.battle(sc, armies.army(domain), armies.army(domain), domain);
            // Cards cause panics before the first round, so that some sides are already pursued then.
            foreach (var player in sc.players)
                Some.card(sc, player, new MarkingEffect());
            battle.setPlayerPanicToDistributeCount(seed % 8, BattleRole.Defender);
            var record = await new BattleFight(sc, battle).fight();

            var engaged = record.engagedUnits!;
            return string.Join(
                ' ',
                [
                    record.winner,
                    record.battleVP,
                    "dice",
                    .. record.dices ?? [],
                    "steps",
                    .. engaged.Select(unit => unit.stepsCurrent),
                    "killed",
                    .. record.killedUnits?.Select(engaged.indexOf) ?? [],
                    "wounded",
                    .. record.woundedUnits?.Select(engaged.indexOf) ?? [],
                ]
            );
        }
    }

    /// <summary>Shows the strengths at every step of a battle, and takes its time.</summary>
    sealed class SlowHall : IAudience
    {
        public async Task show(IReadOnlyList<GameEvent> happened)
        {
            foreach (var step in happened.OfType<BattleStepBegan>())
                step.battle.shown(() => step.battle.unitMoral(BattleRole.Defender));
            await Task.Yield();
        }
    }

    [Theory]
    [InlineData(2, "1 1", 0), InlineData(1, "1", 1), InlineData(3, "1 1 2", 0), InlineData(9, "1 1 2 3", 0)]
    public async Task Panic_hits_the_lowest_morale_and_players_choose_among_equals(int panics, string moralOfThePanicked, int questions)
    {
        int asked = 0;
        var (sc, seen) = Some.duel(answering: question => question is UnitToPanic && asked++ < 0, people: "Red");
        var units = new[] { 1, 3, 1, 2 }.Select(moral => Some.fighter(factor: 0, moral: moral)).ToArray();
        var battle = Some.battle(sc, units, [Some.fighter(factor: 0)]);
        fixDice(battle);
        battle.setPlayerPanicToDistributeCount(panics, BattleRole.Attacker);

        await new BattleFight(sc, battle).fight();

        var panicked = seen.events.OfType<UnitPanicked>().Select(one => one.unit.moral(false)).Order();
        Assert.Equal((moralOfThePanicked, questions), (string.Join(' ', panicked), asked));
    }

    [Fact]
    public async Task Losses_in_the_air_and_on_the_ground_are_chosen_separately()
    {
        List<UnitToHit> asked = [];
        var (sc, seen) = Some.duel(
            answering: question =>
            {
                if (question is UnitToHit hit)
                    asked.Add(hit);
                return false;
            },
            people: "Red"
        );
        QV_Unit[] flyers = [flyer(), flyer()];
        var battle = Some.battle(sc, flyers, [Some.fighter(factor: 0)]);
        fixDice(battle);
        battle.addDummyStepLoss(BattleRole.Defender, DomainType.Air, "flak", 1);
        battle.addDummyStepLoss(BattleRole.Defender, DomainType.Land, "guns", 1);

        await new BattleFight(sc, battle).fight();

        Assert.Equal([DomainType.Air, DomainType.Land], asked.Select(question => question.domain));
        Assert.Equal(["flak", "guns"], seen.events.OfType<LossTaken>().Select(loss => loss.by.name));

        static QV_Unit flyer()
        {
            var unit = Some.fighter(factor: 0);
            unit.addMoveDomain(DomainType.Air, setMain: false);
            return unit;
        }
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(5, 1, 1)]
    [InlineData(5, 3, 0)]
    public async Task A_player_chooses_losses_unless_all_his_units_are_lost(int lossesFromTheAir, int losses, int questions)
    {
        int asked = 0;
        var (sc, _) = Some.duel(answering: question => question is UnitToHit && asked++ < 0, people: "Red");
        QV_Unit[] foot = [.. Enumerable.Range(0, 3).Select(_ => Some.fighter(factor: 0, steps: 1))];
        var battle = Some.battle(sc, foot, [Some.fighter(factor: 0)]);
        fixDice(battle);
        battle.addDummyStepLoss(BattleRole.Defender, DomainType.Air, "flak", lossesFromTheAir);
        battle.addDummyStepLoss(BattleRole.Defender, DomainType.Land, "guns", losses);

        await new BattleFight(sc, battle).fight();

        Assert.Equal((questions, losses), (asked, foot.Count(unit => unit.isDead)));
    }

    [Theory]
    [InlineData("Red"), InlineData("nobody")]
    public async Task A_card_can_decide_which_units_take_the_next_losses(string person)
    {
        var (sc, _) = Some.duel(people: person, answering: question =>
        {
            if (question is not CardToPlay { battle: { } battle } window)
                return false;
            var card = Some.ofCard(ModificatorEffectType.BattleFilterVictims, 2, Guid.NewGuid(), "Cavalry");
            battle.addModificator(card, BattleRole.Attacker);
            battle.addDummyStepLoss(BattleRole.Defender, DomainType.Land, "guns", 3);
            battle.updateBonus(); // as a computer player does when it compares its cards
            return window.choose(null);
        });
        Some.card(sc, sc.players[1]!, new MarkingEffect());
        QV_Unit horse = Some.fighter(factor: 0, steps: 1, role: UnitRoleType.Cavalry),
            foot = Some.fighter(factor: 0, steps: 5);
        var battle = Some.battle(sc, [foot, horse], [Some.fighter(factor: 0)]);
        fixDice(battle);

        await new BattleFight(sc, battle).fight();

        // Two losses are for the cavalry, which can take only one. The third is for the other units.
        Assert.Equal((0, 4), (horse.stepsCurrent, foot.stepsCurrent));
    }

    [Fact]
    public async Task A_side_whose_units_are_all_in_panic_flees_without_a_die_roll()
    {
        var (sc, seen) = Some.duel();
        QV_Unit horse = Some.fighter(factor: 4, role: UnitRoleType.Cavalry),
            runner = Some.fighter(factor: 0, steps: 4);
        var battle = Some.battle(sc, [horse], [runner, support(), support(), support()]);
        fixDice(battle, 5);
        var card = Some.card(sc, sc.players[1]!, new MarkingEffect());
        card.playablePhases = [];
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleCancelPursuit, 3, card.mainEffects![0].id));

        var record = await new BattleFight(sc, battle).fight();

        Assert.Empty(seen.events.OfType<RoutTested>());
        Assert.Equal(2, seen.events.OfType<SupportLost>().Single().units.Count);
        Assert.Equal((1, 2), (runner.stepsCurrent, horse.stepsCurrent));
        Assert.Equal((BattleRole.Attacker, true), (record.winner, record.loserRouted));

        static QV_Unit support()
        {
            var unit = Some.unit("support", steps: 1);
            unit.category = UnitCategoryType.Support;
            return unit;
        }
    }

    // The bunker never flees, and holds the ground as long as it exists. The other unit is in panic.
    [Theory]
    [InlineData(2, 4, BattleRole.Attacker)]
    [InlineData(9, 4, BattleRole.Defender)]
    public async Task The_side_that_is_left_after_the_pursuit_holds_the_field(int steps, int pursuers, BattleRole winner)
    {
        var (sc, seen) = Some.duel();
        QV_Unit guns = Some.fighter(factor: 0, moral: 0, steps: steps),
            runner = Some.fighter(factor: 0, moral: 0, steps: 1);
        guns.isBunker = true;
        runner.setOnPanic(true);
        var horse = Enumerable.Range(0, pursuers).Select(_ => Some.fighter(factor: 4, role: UnitRoleType.Cavalry)).ToArray();
        foreach (var player in sc.players)
            Some.card(sc, player, new MarkingEffect());
        var battle = Some.battle(sc, horse, [guns, runner]);
        fixDice(battle, 9, 9, 9, 9, 9, 9, 0, 0, 0, 0);

        var record = await new BattleFight(sc, battle).fight();

        Assert.Equal((BattleRole.Defender, winner), (battle.lastSideInRout, record.winner));
        Assert.Equal(
            [BattleRole.Attacker, BattleRole.Defender],
            seen.events.OfType<BattleStepBegan>().Where(began => began.step == BattlePhaseType.PlayPursuitCards).Select(began => began.role)
        );
        Assert.Single(seen.events.OfType<BattleStepBegan>(), began => began.step == BattlePhaseType.SyncRound);
        // 3 for more cavalry and 1 for the unit in panic are added to the factor of the horsemen.
        Assert.Equal(4 + 3 + 1, seen.events.OfType<UnitFired>().Last().combatFactor);
    }

    [Fact]
    public async Task Before_a_pursuit_the_winner_and_then_the_loser_may_play_cards()
    {
        List<(BattlePhaseType, string)> asked = [];
        var (sc, _) = Some.duel(answering: question =>
        {
            if (question is not CardToPlay window)
                return false;
            asked.Add((window.battle!.currentBattlePhase, window.player.name));
            return window.choose(null);
        });
        foreach (var player in sc.players)
            Some.card(sc, player, new MarkingEffect());
        var battle = Some.battle(sc, [Some.fighter(factor: 0)], [Some.fighter(factor: 4, role: UnitRoleType.Cavalry)]);
        fixDice(battle, 9, 5); // the attacker misses and panics

        await new BattleFight(sc, battle).fight();

        Assert.Equal(
            [
                (BattlePhaseType.PlayCards, "Red"),
                (BattlePhaseType.PlayCards, "Blue"),
                (BattlePhaseType.PlayPursuitCards, "Blue"),
                (BattlePhaseType.PlayPursuitCards, "Red"),
            ],
            asked
        );
    }

    [Fact]
    public async Task Units_in_panic_win_if_the_enemy_is_destroyed()
    {
        var (sc, _) = Some.duel();
        QV_Unit runner = Some.fighter(factor: 0),
            comrade = Some.fighter(factor: 9, steps: 1),
            enemy = Some.fighter(factor: 9, steps: 1);
        runner.setOnPanic(true);
        var battle = Some.battle(sc, [runner, comrade], [enemy]);
        fixDice(battle, 0, 0);

        var record = await new BattleFight(sc, battle).fight();

        Assert.Equal((true, true, BattleRole.Attacker), (comrade.isDead, enemy.isDead, record.winner));
    }

    [Fact]
    public async Task Support_units_are_lost_with_the_last_combat_unit()
    {
        var (sc, _) = Some.duel();
        QV_Unit wagon = Some.fighter(),
            enemyWagon = Some.fighter();
        wagon.category = enemyWagon.category = UnitCategoryType.Support;
        var battle = Some.battle(sc, [Some.fighter(), wagon], [Some.fighter(steps: 1), enemyWagon]);
        fixDice(battle, 0);

        await new BattleFight(sc, battle).fight();

        Assert.Equal((false, true), (wagon.isDead, enemyWagon.isDead));
    }

    [Fact]
    public async Task An_elite_unit_that_misses_fires_a_second_time()
    {
        var (sc, seen) = Some.duel();
        QV_Unit elite = Some.fighter(factor: 0),
            common = Some.fighter(factor: 0);
        elite.pIsElite = true;
        var battle = Some.battle(sc, [elite], [common]);
        fixDice(battle);

        await new BattleFight(sc, battle).fight();

        Assert.Equal([elite, elite, common, elite, elite, common], seen.events.OfType<UnitFired>().Select(shot => shot.unit));
    }

    [Theory]
    [InlineData(6, LeaderFate.Wounded, 1)]
    [InlineData(7, LeaderFate.Killed, 0)]
    public async Task A_second_die_decides_whether_a_hit_leader_is_wounded_or_killed(int die, LeaderFate fate, int steps)
    {
        var (sc, seen) = Some.duel();
        var leader = Some.leader();
        var battle = Some.battle(sc, [Some.fighter(factor: 0), leader], [Some.fighter(factor: 0)]);
        // Two rounds of two shots each, all of them misses. The leader of the beaten side is hit by an 8.
        fixDice(battle, 9, 9, 9, 9, 8, die);

        var record = await new BattleFight(sc, battle).fight();

        var test = Assert.Single(seen.events.OfType<LeaderTested>());
        Assert.Equal((fate, steps, leader), (test.fate, leader.stepsCurrent, record.leaderAtk));
    }

    [Fact]
    public async Task Units_that_are_lost_in_their_own_attack_fire_once()
    {
        var (sc, seen) = Some.duel();
        QV_Unit fireship = Some.fighter(factor: 0, steps: 1),
            escort = Some.fighter(factor: 0);
        fireship.destroyAfterAttack = true;
        var battle = Some.battle(sc, [fireship, escort], [Some.fighter(factor: 0)]);
        fixDice(battle);

        var record = await new BattleFight(sc, battle).fight();

        Assert.Equal([fireship], record.killedUnits!);
        Assert.Single(seen.events.OfType<UnitFired>(), shot => shot.unit == fireship);
    }

    /// <summary>With a card for the first shot, the defender fires first only in the first round. With a rule of its side, it fires first
    /// in both.</summary>
    [Theory]
    [InlineData(true, BattleRole.Defender, BattleRole.Attacker, BattleRole.None)]
    [InlineData(false, BattleRole.Defender, BattleRole.Attacker, BattleRole.Defender, BattleRole.Attacker)]
    public async Task A_side_can_have_the_first_shot_once_or_always(bool byCard, params BattleRole[] order)
    {
        var (sc, seen) = Some.duel();
        sc.players[1]!.nationSide!.alwaysShootsFirst = !byCard;
        var battle = Some.battle(sc, [Some.fighter(factor: 0)], [Some.fighter(factor: 0)]);
        fixDice(battle);
        var card = Some.ofCard(ModificatorEffectType.BattleSideShootsFirst, 0, Guid.NewGuid(), "ThisBattle1stRound");
        if (byCard)
            battle.addModificator(card, BattleRole.Defender);

        await new BattleFight(sc, battle).fight();

        Assert.Equal(
            order,
            seen.events.OfType<BattleStepBegan>()
                .Where(began => began.step is BattlePhaseType.SyncRound or BattlePhaseType.AsyncRound)
                .Select(began => began.role)
        );
    }

    [Theory]
    [InlineData(DomainType.Land, false, 0, 2), InlineData(DomainType.Land, false, 3, 3)]
    [InlineData(DomainType.Sea, false, 0, 1), InlineData(DomainType.Sea, true, 0, 2)]
    public async Task The_scenario_and_cards_decide_the_number_of_rounds(DomainType domain, bool isLongAtSea, int byCard, int rounds)
    {
        var (sc, seen) = Some.duel();
        sc.current!.sRule_navalBattleTwoRounds = isLongAtSea;
        var battle = Some.battle(sc, [Some.fighter(domain, factor: 0)], [Some.fighter(domain, factor: 0)], domain);
        fixDice(battle);
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleSetNumberRounds, byCard, Guid.NewGuid()));
        battle.updateAfterCardPlay();

        await new BattleFight(sc, battle).fight();

        Assert.Equal(rounds, seen.events.OfType<BattleStepBegan>().Count(began => began.step == BattlePhaseType.SyncRound));
    }

    [Fact]
    public async Task Fleets_manoeuvre_also_when_one_side_always_shoots_first()
    {
        var (sc, seen) = Some.duel();
        sc.players[0]!.nationSide!.alwaysShootsFirst = true;
        var battle = Some.battle(sc, [Some.fighter(DomainType.Sea)], [Some.fighter(DomainType.Sea)], DomainType.Sea);

        await new BattleFight(sc, battle).fight();

        Assert.Single(seen.events.OfType<ManeuverTested>());
    }

    /// <summary>Only the side whose turn it is may choose to fight from afar, which makes all shots weaker.</summary>
    [Theory]
    [InlineData(5, 4, 0, BattleRole.Attacker, true)]
    [InlineData(4, 5, 2, BattleRole.Attacker, true)]
    [InlineData(4, 5, 0, BattleRole.Defender, false)]
    public async Task The_fleet_that_wins_the_manoeuvre_fires_first(int die, int enemyDie, int byCard, BattleRole winner, bool isFar)
    {
        var (sc, seen) = Some.duel(people: "Red", answering: question =>
        {
            (question as RangeToFight)?.choose(longRange: true);
            return question.isAnswered;
        });
        var battle = Some.battle(sc, [Some.fighter(DomainType.Sea)], [Some.fighter(DomainType.Sea)], DomainType.Sea);
        battle.addModificator(Some.ofCard(ModificatorEffectType.BattleNavalManeuver, byCard, Guid.NewGuid()), BattleRole.Attacker);
        fixDice(battle, die, enemyDie);

        await new BattleFight(sc, battle).fight();

        var first = seen.events.OfType<UnitFired>().First();
        Assert.Equal((winner, isFar ? 2 : 4), (first.role, first.combatFactor));
    }

    /// <summary>The defender has no leader, so the attacker's leader weakens it by his morale. A card helps the attacker. All changes of a
    /// fleet count 4 at most.</summary>
    [Theory]
    [InlineData(0, 0, 2, 2), InlineData(3, 0, 2, 1), InlineData(5, 0, 2, 0), InlineData(3, 5, 1, 1), InlineData(5, 7, 0, 0)]
    public async Task The_question_about_the_range_says_how_much_each_fleet_loses(int morale, int byCard, int attacker, int defender)
    {
        List<(int attacker, int defender)> told = [];
        var near = await strengths(longRange: false);
        var far = await strengths(longRange: true);

        Assert.All(told, losses => Assert.Equal((attacker, defender), losses));
        Assert.Equal((attacker, defender), (near.attacker - far.attacker, near.defender - far.defender));

        async Task<(int attacker, int defender)> strengths(bool longRange)
        {
            var (sc, seen) = Some.duel(people: "Red", answering: question =>
            {
                if (question is RangeToFight range)
                {
                    told.Add(range.losses);
                    range.choose(longRange);
                }
                return question.isAnswered;
            });
            QV_Unit[] fleet = [Some.fighter(DomainType.Sea, factor: 4)];
            if (morale > 0)
                fleet = [.. fleet, Some.leader(domain: DomainType.Sea, factor: 0, moral: morale)];
            var battle = Some.battle(sc, fleet, [Some.fighter(DomainType.Sea, factor: 5)], DomainType.Sea);
            battle.addModificator(Some.ofCard(ModificatorEffectType.AttackModifier, byCard, Guid.NewGuid()), BattleRole.Attacker);
            fixDice(battle, 5, 4);
            await new BattleFight(sc, battle).fight();
            var shots = seen.events.OfType<UnitFired>().ToList();
            return (strengthOf(BattleRole.Attacker), strengthOf(BattleRole.Defender));

            int strengthOf(BattleRole role) => shots.First(shot => shot.role == role).combatFactor;
        }
    }

    /// <summary>The first dice are those of the two attackers and of the defender. A 0 hits, a 9 misses.</summary>
    [Theory]
    [InlineData(ModificatorEffectType.BattleExtraStepLosses, BattleRole.Attacker, 1)]
    [InlineData(ModificatorEffectType.BattleExtraStepLosses, BattleRole.Defender, 1)]
    [InlineData(ModificatorEffectType.BattleExtraStepLossesConditional, BattleRole.Attacker, 0)]
    [InlineData(ModificatorEffectType.BattleExtraStepLossesConditional, BattleRole.Attacker, 2, 9, 9, 0)]
    [InlineData(ModificatorEffectType.BattleFriendlyFire, BattleRole.Attacker, 1, 0, 0, 9, 0, 0, 9)]
    [InlineData(ModificatorEffectType.BattleCancelStepLoss, BattleRole.Attacker, 1, 9, 9, 0, 9, 9, 0)]
    public async Task A_card_changes_the_losses_only_once(ModificatorEffectType effect, BattleRole side, int losses, params int[] dice)
    {
        var (sc, seen) = Some.duel();
        QV_Unit[] attackers = [Some.fighter(factor: 4, steps: 9), Some.fighter(factor: 4, steps: 9)],
            defenders = [Some.fighter(factor: 4, steps: 9)];
        var battle = Some.battle(sc, attackers, defenders);
        battle.addModificator(Some.ofCard(effect, 1, Guid.NewGuid()), side);
        fixDice(battle, dice);

        await new BattleFight(sc, battle).fight();

        var units = side == BattleRole.Attacker ? attackers : defenders;
        Assert.Equal(losses, units.Sum(unit => unit.stepsMax - unit.stepsCurrent));
    }

    [Fact]
    public async Task Players_are_shown_all_damage_before_they_choose_losses()
    {
        int asked = 0;
        Chronicle? seen = null;
        for (int seed = 0; seed < 40; seed++)
        {
            (var sc, seen) = Some.duel(seed, answering: isUpToDate, people: ["Red", "Blue"]);
            var armies = new RandomArmies(seed);
            await new BattleFight(sc, Some.battle(sc, armies.army(DomainType.Land), armies.army(DomainType.Land))).fight();
        }
        Assert.True(asked > 100);

        bool isUpToDate(Question question)
        {
            if (question is not BattleVictim { battle: var battle, role: var role })
                return false;
            asked++;
            var known = seen!.events.OfType<DamageChanged>().Last(change => change.role == role);
            Assert.Equal((battle[role].damage.panics, battle[role].damage.losses.count), (known.panics, known.stepLosses));
            return false;
        }
    }

    [Theory]
    [InlineData(BattleRole.Attacker, BattleRole.Defender)]
    [InlineData(BattleRole.Defender, BattleRole.Attacker)]
    public async Task A_card_that_orders_a_retreat_ends_the_battle_without_points(BattleRole role, BattleRole winner)
    {
        List<QV_Player> asked = [];
        var (sc, seen) = Some.duel(answering: question =>
        {
            if (question is not CardToPlay window)
                return false;
            asked.Add(window.player);
            window.battle!.addModificator(Some.ofCard(ModificatorEffectType.BattleRetreat, 1, Guid.NewGuid()), role);
            return window.choose(null);
        });
        foreach (var player in sc.players)
            Some.card(sc, player, new MarkingEffect());
        var battle = Some.battle(sc, [Some.fighter()], [Some.fighter()]);

        var record = await new BattleFight(sc, battle).fight();

        Assert.Equal([sc.players[0]!], asked);
        Assert.Equal((winner, 0, true), (record.winner, record.battleVP, record.dices == null));
        Assert.Equal(
            [BattlePhaseType.PlayCards, BattlePhaseType.RetreatWithoutBattle],
            seen.events.OfType<BattleStepBegan>().Select(began => began.step)
        );
    }

    /// <summary>Fixes the next dice of the battle. After them every shot misses.</summary>
    static void fixDice(BattleController battle, params int[] dice)
    {
        battle.addModificator(
            Some.ofCard(
                ModificatorEffectType.BattleForceDices,
                0,
                Guid.NewGuid(),
                [.. dice.Concat(Enumerable.Repeat(9, 50)).Select(die => $"{die}")]
            )
        );
        battle.updateForcedDices();
    }
}
