namespace Orvane.Rules.Tests;

public class InterceptionTests
{
    [Fact]
    public void An_interception_changes_units_only_by_losses_and_panic()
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

    [Theory]
    [InlineData(false, false, 4), InlineData(true, false, 5), InlineData(false, true, 3)]
    [InlineData(false, false, 7, "radar"), InlineData(false, false, 1, "", "stealth")]
    public void The_chance_to_intercept_a_flight_depends_on_place_and_equipment(
        bool isGoal,
        bool fromGround,
        int inTenTries,
        string hunter = "",
        string hunted = ""
    )
    {
        var (sc, _) = Some.duel();
        var region = Some.region(sc, "Field");
        QV_UnitStack hunters = new(aircraft(sc, 0, hunter)),
            flight = new(aircraft(sc, 1, hunted));
        Assert.Equal(
            inTenTries,
            inTen(() => BattleController.airInterceptionTest(hunters, flight, sc.nationSides[0], region, isGoal, fromGround))
        );
    }

    [Theory]
    [InlineData("radar", "", 1, 0), InlineData("", "radar", 0, 1), InlineData("radar", "radar", 0, 0)]
    [InlineData("stealth", "", 0, -3), InlineData("", "stealth", -3, 0)]
    [InlineData("jamming", "", 0, -3), InlineData("", "jamming", -3, 0), InlineData("jamming", "jamming", 0, 0)]
    public void Radar_helps_in_an_air_battle_and_stealth_or_jamming_hinders_the_enemy(
        string attacker,
        string defender,
        int attackers,
        int defenders
    )
    {
        var (sc, _) = Some.duel();
        var dogfight = Some.battle(sc, [aircraft(sc, 0, attacker)], [aircraft(sc, 1, defender)], DomainType.Air);
        dogfight.dogfightBattleModifier();

        Assert.Equal((attackers, defenders), (help(BattleRole.Attacker), help(BattleRole.Defender)));

        int help(BattleRole role) => (int)dogfight.getModificators(role).withEffect(ModificatorEffectType.AttackModifier).value();
    }

    static QV_Unit aircraft(ScenarioController sc, int side, string gift)
    {
        var unit = Some.fighter(DomainType.Air);
        (unit.isStealth, unit.isElectronicWarfare) = (gift == "stealth", gift == "jamming");
        sc.nationSides[side]![0]!.hasRadar = gift == "radar";
        return unit;
    }

    [Theory]
    [InlineData("infantry", false, 4), InlineData("scouts", false, 5), InlineData("airship", false, 5), InlineData("bomber", false, 2)]
    [InlineData("cruiser", true, 3), InlineData("submarine hunter", true, 4)]
    public void The_chance_to_find_hidden_enemies_depends_on_who_searches(string who, bool atSea, int inTenTries)
    {
        var (sc, _) = Some.duel();
        var region = Some.region(sc, "Field", domain: atSea ? DomainType.Sea : DomainType.Land);
        QV_Unit hidden = Some.fighter(region.domain),
            scout = Some.fighter(who is "airship" or "bomber" ? DomainType.Air : region.domain);
        (hidden.nation, hidden.hasCamouflage, hidden.hidden, hidden.isSubmarine) = (sc.nationSides[1]![0], true, true, atSea);
        region.placeStack(new(hidden));
        (scout.searchBonus, scout.isHelicopter, scout.isAntiSubmarine) = (who == "scouts", who == "airship", who.Contains("hunter"));
        scout.role = who == "bomber" ? UnitRoleType.StrategicBomber : UnitRoleType.None;
        Assert.Equal(inTenTries, inTen(() => BattleController.reconTest(new(scout), sc.nationSides[0], region)));
    }

    [Theory, InlineData(1, 0, 0, 3), InlineData(0, 2, 0, 2), InlineData(0, 0, -2, 6)]
    public void The_terrain_and_cards_change_the_chance_to_find_hidden_enemies(int ofTerrain, int ofRegion, int ofSide, int inTenTries)
    {
        var (sc, _) = Some.duel();
        var region = Some.region(sc, "Field");
        region.terrain!.reconModifier = ofTerrain;
        region.addModificator(Some.modificator(ModificatorEffectType.ReconModifier, ofRegion));
        sc.nationSides[0]!.addModificator(Some.modificator(ModificatorEffectType.ReconModifier, ofSide));
        Assert.Equal(inTenTries, inTen(() => BattleController.reconTest(new(Some.fighter()), sc.nationSides[0], region)));
    }

    static int inTen(Func<bool> succeeds) => (int)Math.Round(Enumerable.Range(0, 4000).Count(_ => succeeds()) / 400d);

    [Fact]
    public void Regions_without_an_owner_can_be_bombed()
    {
        var (sc, _) = Some.duel();
        var bombers = Enumerable.Range(0, 3).Select(_ => Some.fighter(DomainType.Air, role: UnitRoleType.StrategicBomber)).ToArray();
        foreach (var bomber in bombers)
        {
            bomber.nation = sc.players[0]!.nationSide![0];
            bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
            bomber.setBombing(true);
        }
        var (wilds, town) = (Some.region(sc, "Wilds"), UnitController.dummyStack(null, DomainType.Land, 1));
        var raid = new BattleController(sc, Some.stack(bombers), town, wilds, DomainType.Land, isBombing: true);
        raid.setAttackingUnits(Some.stack(bombers).withCombatDomain(DomainType.Land, true));

        // Players read this chance before they give the order.
        int told = BattleController.bombingHits(bombers[0]);
        var record = raid.bombing();

        Assert.Equal((3, 7), (record.dices!.Count, told));
        Assert.Equal(record.dices.Count(die => die < told), record.stepsLostCountDefender);
        Assert.All(bombers, bomber => Assert.Equal(0, bomber.modificatorCount));
    }

    [Fact]
    public void The_debug_log_of_a_battle_gets_a_valid_file_name()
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
