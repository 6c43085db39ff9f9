namespace Orvane.Rules.Tests;

/// <summary>Red values its home most, and the hill beyond it a little. An enemy scout is behind the hill.</summary>
public class HoldingTests
{
    [Theory]
    [InlineData(8, 0, 4)]
    [InlineData(7, 0, 0)]
    [InlineData(12, 6, 6)]
    [InlineData(12, 20, 0)]
    public void Units_that_are_not_needed_for_defence_march_on(int army, int enemies, int marching)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Home", "Hill", "Valley");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide, road[3].nationSide) = (blue, red, red, blue);
        Some.army(sc, road[3], Some.soldiers(1, blue[0]));
        if (enemies > 0)
            Some.army(sc, road[0], Some.soldiers(enemies, blue[0]));
        Some.army(sc, road[1], Some.soldiers(army, red[0]));
        var orders = sc.marches((road[1], 9), (road[2], 5));
        Assert.Equal(marching, orders.Where(order => order.objective == road[2]).Sum(order => order.stack!.count));
    }

    /// <summary>A siege needs three units, or more if the garrison is strong.</summary>
    [Theory]
    [InlineData(12, 0, 9)]
    [InlineData(12, 20, 0)]
    [InlineData(5, 0, 0)]
    public void Units_that_are_not_needed_for_a_siege_march_on(int army, int besieged, int marching)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Fortress", "Hill", "Valley");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, red, blue);
        Some.army(sc, road[2], Some.soldiers(1, blue[0]));
        var fortress = Some.structure(sc, road[0], fort: true);
        fortress.nation = blue[0];
        if (besieged > 0)
            sc.place(new QV_UnitStack(Some.soldiers(besieged, blue[0])), fortress);
        Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(army, red[0])]);
        ZUN_PhaseSiege.setSiege(road[0], true);
        var orders = sc.marches((road[0], 9), (road[1], 5));
        Assert.Equal(marching, orders.Where(order => order.objective == road[1]).Sum(order => order.stack!.count));
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(1, 2)]
    public void An_army_leaves_a_guard_behind_if_an_enemy_is_next_to_it(int enemiesNextDoor, int marching)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Field", "Hill");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, red);
        if (enemiesNextDoor > 0)
            Some.army(sc, road[0], Some.soldiers(enemiesNextDoor, blue[0]));
        Some.army(sc, road[1], Some.soldiers(3, red[0]));
        Assert.Equal(marching, Assert.Single(sc.marches((road[2], 9))).stack!.count);
    }

    /// <summary>The enemy may be in the next region, or aboard a ship off the coast.</summary>
    [Theory]
    [InlineData(null, true)]
    [InlineData(DomainType.Land, false)]
    [InlineData(DomainType.Sea, false)]
    public void The_last_unit_of_a_town_stays_if_enemies_are_near(DomainType? enemies, bool leaves)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Town", "Wood", "Hill", "Valley");
        foreach (var region in road)
            region.nationSide = red;
        road[4].nationSide = blue;
        var (bay, ship) = (Some.region(sc, "Bay", domain: DomainType.Sea), Some.transport(4, blue[0]));
        Some.connection(sc, bay, road[1], between: NaturalType.Beach);
        Some.army(sc, bay, ship);
        if (enemies == DomainType.Sea)
            Some.aboard(sc, ship, 3);
        if (enemies == DomainType.Land)
            Some.army(sc, road[0], Some.soldiers(3, blue[0]));
        Some.army(sc, road[4], Some.soldiers(1, blue[0]));
        Some.army(sc, road[1], Some.soldiers(1, red[0]));
        Assert.Equal(leaves, sc.marches((road[3], 9)).Any(order => order.start == road[1]));
    }

    /// <summary>Two enemy units hold the field in front of the army. There may be another enemy behind it.</summary>
    [Theory]
    [InlineData(0, 8)]
    [InlineData(6, 6)]
    public void An_attacking_army_leaves_a_guard_against_enemies_behind_it(int enemiesBehind, int marching)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Camp", "Field");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, blue);
        if (enemiesBehind > 0)
            Some.army(sc, road[0], Some.soldiers(enemiesBehind, blue[0]));
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(8, red[0])]);
        Some.army(sc, road[2], Some.soldiers(2, blue[0]));
        Assert.Equal(marching, sc.marches((road[2], 9)).Single(order => order.objective == road[2]).stack!.count);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(4, false)]
    [InlineData(20, true)]
    public void Units_that_can_stop_the_enemy_do_not_join_a_leader_behind_them(int enemiesNextDoor, bool joins)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Border", "Field", "Camp");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, red);
        if (enemiesNextDoor > 0)
            Some.army(sc, road[0], Some.soldiers(enemiesNextDoor, blue[0]));
        var colonel = Some.leader(nation: red[0]);
        Some.army(sc, road[1], [colonel, .. Some.soldiers(3, red[0])]);
        Some.army(sc, road[2], [Some.leader(LeaderRankType.Star_3, nation: red[0]), .. Some.soldiers(3, red[0])]);
        var mind = sc.awake();
        mind.behaviour.aiRoles[AI_Behaviour.defaultRole].weightLikeSpread = 0;
        mind.strategy.updateRegionsScores();
        mind.operation.updateUnits();

        Assert.Equal(joins, !mind.operation.operationalLeaders.contains(colonel));
    }

    /// <summary>After some units are left to guard the home, there may be too few to attack the field.</summary>
    [Theory]
    [InlineData(6, "Hill")]
    [InlineData(1, "Field")]
    public void An_army_that_is_too_weak_to_attack_gets_another_goal(int enemies, string aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Field", "Home", "Hill");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (blue, red, red);
        Some.structure(sc, road[1]).nation = red[0];
        Some.army(sc, road[0], Some.soldiers(enemies, blue[0]));
        Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(5, red[0])]);
        var mind = sc.awake();
        var wishes = new AI_Profile(new AI_Role { weightLikeSpread = 1, engageBattleMinPowerRatio = 1 });
        (wishes.regionInterestPoints[road[0].id], wishes.regionInterestPoints[road[2].id]) = (9, 5);
        mind.behaviour.applyAIProfileTo(wishes, null);
        mind.operation.updateUnits();
        mind.tactic.updateDestinations();

        Assert.Equal(aim, Assert.Single(sc.moveOrders.orders(GamePhaseType.LandMovement)!).objective!.name);
    }

    /// <summary>The reserves are in the region of the attackers, but the field has no room for them.</summary>
    [Theory]
    [InlineData(6, 0, 4, false)]
    [InlineData(9, 0, 4, true)]
    [InlineData(6, 9, 4, false)]
    public void After_a_defeat_the_next_attack_there_must_be_sure_of_victory(int army, int reserves, int enemies, bool dares)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Field");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        var attackers = Some.army(sc, road[0], Some.soldiers(army, red[0]));
        Some.army(sc, road[0], Some.soldiers(reserves, red[0]));
        road[1].terrain!.isDifficult = reserves > 0;
        Some.army(sc, road[1], Some.soldiers(enemies, blue[0]));
        sc.current!.currentTurn = 2;
        var mind = sc.awake();
        var daring = new AI_Profile();
        daring.aiRole.engageBattleMinPowerRatio = 1;
        mind.update();
        Assert.True(mind.tactic.isBattleBalanceOfPowerValid(daring, attackers, road[1]));

        StatisticBattle defeat = new()
        {
            region = road[1],
            attacker = red,
            defender = blue,
            winner = BattleRole.Defender,
            domain = DomainType.Land,
        };
        sc.statistics.addStatisticBattle(1, sc.players[0], defeat);
        mind.update();
        Assert.Equal(dares, mind.tactic.isBattleBalanceOfPowerValid(daring, attackers, road[1]));
    }

    /// <summary>An enemy is in the field beside the leader's camp.</summary>
    [Theory]
    [InlineData("Camp", "Home")]
    [InlineData("Home", "Home")]
    [InlineData("Far", null)]
    public void A_leader_goes_with_his_units_or_joins_others_next_to_him(string placeOfMen, string? aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Far", "Home", "Camp", "Field");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide, road[3].nationSide) = (red, red, red, blue);
        var colonel = Some.leader(LeaderRankType.Star_1, nation: red[0]);
        Some.army(sc, road[2], colonel);
        Some.army(sc, road[3], Some.soldiers(4, blue[0]));
        var men = Some.army(sc, road.First(region => region.name == placeOfMen), Some.soldiers(2, red[0]));
        var mind = sc.awake();
        mind.operation.updateUnits();
        if (placeOfMen == "Camp")
            sc.moveOrders.addOrder(new QV_StackPath(road[2], road[1], men), GamePhaseType.LandMovement);
        mind.operation.sendLeaders();
        var way = (sc.moveOrders.orders(GamePhaseType.LandMovement) ?? []).Find(order => order.stack!.contains(colonel));
        Assert.Equal(aim, way?.objective!.name);
    }
}
