namespace Orvane.Rules.Tests;

public class InterceptionTests
{
    [Fact]
    public void Interceptions_end_and_leave_no_trace_but_losses_and_panic()
    {
        for (int seed = 0; seed < 2000; seed++)
        {
            var (sc, seen) = Some.duel(seed);
            sc.players[seed % 2]!.nationSide![0]!.hasRadar = true;
            var armies = new RandomArmies(seed);
            var (moving, guns, hunters) = (armies.army(DomainType.Air), armies.army(DomainType.Land), armies.army(DomainType.Air));
            foreach (var gun in guns)
                gun.addCombatDomain(DomainType.Air, 4, 4, canFight: true, isLeader: false);
            guns[0].isAntiAircraft = true;
            var before = values([.. moving, .. hunters]);

            var flak = Some.battle(sc, moving, guns, DomainType.Air);
            flak.setAttackingUnits(new QV_UnitStack(guns).withCategory(UnitCategoryType.Combat));
            flak.antiAircraftBattleModifier();
            flak.defender.onlyPanics = true;
            Assert.Equal(BattleType.AerialAAInterception, flak.quickBattle().battleType);

            for (int i = 0; i < 4; i++)
            {
                var dogfight = Some.battle(sc, moving, hunters, DomainType.Air);
                dogfight.setAttackingUnits(Some.stack([.. moving, .. hunters]).withCombatDomain(DomainType.Air, true));
                dogfight.dogfightBattleModifier();
                dogfight.quickBattle();
            }

            Assert.Equal(before, values([.. moving, .. hunters]));
            BattleFightTests.nobodyDiesTwice(seen);
        }

        static List<(int, int, int)> values(QV_Unit[] units) =>
            [
                .. units.Select(unit =>
                    (
                        unit.combatFactor(DomainType.Air, BattleRole.Attacker, true),
                        unit.combatFactor(DomainType.Air, BattleRole.Defender, true),
                        unit.moral(true)
                    )
                ),
            ];
    }

    [Fact]
    public void Bombs_fall_on_a_region_without_owner_too()
    {
        var (sc, _) = Some.duel();
        var bombers = Enumerable.Range(0, 3).Select(_ => Some.fighter(DomainType.Air, role: UnitRoleType.StrategicBomber)).ToArray();
        foreach (var bomber in bombers)
        {
            bomber.nation = sc.players[0]!.nationSide![0];
            bomber.addCombatDomain(DomainType.Land, 9, 9, canFight: true, isLeader: false);
            bomber.setBombing(true);
        }
        var (wilds, town) = (Some.region(sc, "Wilds"), UnitController.dummyStack(null, DomainType.Land, 1));
        var raid = new BattleController(sc, Some.stack(bombers), town, wilds, DomainType.Land, isBombing: true);
        raid.setAttackingUnits(Some.stack(bombers).withCombatDomain(DomainType.Land, true));

        // Players read this chance before they give the order.
        int told = BattleController.bombingHits(bombers[0]);
        var record = raid.bombing();

        Assert.Equal((3, 9), (record.dices!.Count, told));
        Assert.Equal(record.dices.Count(die => die < told), record.stepsLostCountDefender);
        Assert.All(bombers, bomber => Assert.Equal(0, bomber.modificatorCount));
    }

    [Fact]
    public void The_log_for_developers_bears_a_name_that_a_file_may_have()
    {
        using var _ = Some.folder();
        var (sc, _) = Some.duel();
        sc.settings.debugMode = true;
        for (int i = 0; i < 2; i++)
        {
            var battle = Some.battle(sc, [Some.fighter(DomainType.Air)], [Some.fighter(DomainType.Air)], DomainType.Air);
            battle.region!.name = "../North:South/Bay";
            battle.setAttackingUnits(battle.attacker.units);
            battle.quickBattle();
        }

        var logs = Directory.GetFiles(PathGameData.pathToGameUserLogDir, "Quick Battle*");
        Assert.Equal(2, logs.Length);
        Assert.Contains("WINNER DETERMINATION", File.ReadAllText(logs[0]));
    }
}
