namespace Orvane.Rules.Tests;

public class UnitRecordTests
{
    static Dictionary<string, object?> record(string json) => ParserUtil.load(System.Text.Encoding.UTF8.GetBytes(json))!;

    static QV_Unit read(params string[] json)
    {
        var unit = new QV_Unit();
        foreach (var one in json)
            Assert.True(unit.fromDictionary(record(one)));
        return unit;
    }

    const string scout = """
        {"id": "7b213b5b-e6d1-2b90-1ddf-b26c4c951af2", "name": "Scout", "hasCamouflage": true, "moraleFactor": 4, "steps": 4, "stepsCurrent": 4,
         "attackDomains": [{"domain": "Land", "attack": 3, "canFight": true}], "unitMoveDomains": ["Land", "None", "Land", "Sea"],
         "isHidden": true, "searchBonus": true, "siegeBonus": true, "trenchLevel": "Medium", "canBeBought": true, "availableAtStart": true,
         "bonus": {"bonusList": [{"effectType": "AttackModifier", "value": 1, "removable": true}]}}
        """;

    [Fact]
    public void Loading_a_unit_several_times_changes_nothing()
    {
        var played = read(scout);
        played.takeHit(1);
        played.canBeBought = false;
        played.addModificator(Some.modificator(ModificatorEffectType.GradePenalty, -1, removable: false));
        string saved = ParserUtil.encode(played.toDictionary());

        var loaded = read(scout);
        for (int load = 0; load < 3; load++)
        {
            loaded.fromDictionary(record(saved));
            Assert.Equal(saved, ParserUtil.encode(loaded.toDictionary()));
        }
        Assert.Equal(6, loaded.modificatorCount);
        Assert.Equal(
            played.combatFactor(DomainType.Land, BattleRole.Attacker, true),
            loaded.combatFactor(DomainType.Land, BattleRole.Attacker, true)
        );
        Assert.Equal(3, loaded.moral(true));
        Assert.Equal(TrenchLevelType.Medium, loaded.entrenchedLevel());
        Assert.Equal([DomainType.Land, DomainType.Sea], loaded.moveDomains()!);
        Assert.Equal(DomainType.Land, loaded.mainMoveDomain);
        Assert.False(loaded.canBeBought);
    }

    [Fact]
    public void The_defence_equals_the_attack_unless_it_is_given()
    {
        var same = read("""{"attackDomains": [{"domain": "Land", "attack": 3}]}""");
        var told = read(
            """{"attackDomains": [{"domain": "Land", "attack": 3}], "defenseDomains": [{"domain": "Land", "defense": 5}, {"domain": "Sea", "defense": 2}]}"""
        );

        Assert.Equal([new CombatDomainInfos(DomainType.Land, 3, 3, false, false)], same.pCombatDomains!);
        Assert.Equal([new(DomainType.Land, 3, 5, false, false), new(DomainType.Sea, 0, 2, true, false)], told.pCombatDomains!);
    }

    [Theory]
    [InlineData("""{}""", UnitStatusType.Not_Available)]
    [InlineData("""{"availableAtStart": true}""", UnitStatusType.In_Force_Pool)]
    [InlineData("""{"availableAtStart": true, "poolStatus": "On_Map"}""", UnitStatusType.On_Map)]
    public void The_record_of_a_unit_decides_where_it_begins(string json, UnitStatusType status) =>
        Assert.Equal(status, read(json).poolStatus);

    [Fact]
    public void A_leader_has_at_least_two_strength_points()
    {
        var leader = read("""{"category": "Leader", "steps": 1}""");
        Assert.Equal((2, 2), (leader.stepsCurrent, leader.stepsMax));
    }

    [Fact]
    public void A_text_in_place_of_a_list_makes_the_record_invalid() =>
        Assert.Throws<FormatException>(() => read("""{"unitMoveDomains": "Land"}"""));

    [Fact]
    public void Units_stay_aboard_after_loading_even_if_the_ship_is_smaller_now()
    {
        var sc = new ScenarioController();
        GM.seat(sc);
        var side = new QV_NationSide();
        var nation = new QV_Nation();
        side.addNation(nation);
        sc.nationSides.addNationSide(side);
        QV_Unit ship = Some.transport(2, nation),
            first = Some.passenger(2, nation: nation),
            unknown = Some.passenger();
        ship.addTransportedUnit(first);
        ship.transportedUnits!.addUnit(unknown);
        foreach (var unit in new[] { first, ship })
            sc.units.add(unit);
        var saved = sc.units.toDictionary();

        ship.transportCapacity = 1;
        sc.units.fromDictionary(saved);
        sc.units.updateIdModels(sc);

        Assert.Equal([first], ship.transportedUnits!);
        Assert.True(first.insideTransport);
        Assert.Same(ship, first.lastHost);
        Assert.Same(ship, sc.units.getTransporter(first));
    }
}
