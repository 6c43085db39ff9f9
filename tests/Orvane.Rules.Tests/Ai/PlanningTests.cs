namespace Orvane.Rules.Tests;

public class PlanningTests
{
    [Fact]
    public void Forces_count_less_the_farther_they_have_to_go()
    {
        var sc = Some.computerWar();
        var road = Some.road(sc, "A", "B", "C", "D");
        Some.army(sc, road[0], Some.unit(nation: sc.nationSides[0]![0], range: 2));
        var regions = sc.awake().strategy.regions;
        float here = regions[0].scoreAlly;
        Assert.True(here > 0);
        Assert.Equal([1, 0.444f, 0.111f, 0], regions.Select(record => MathF.Round(record.scoreAlly / here, 3)));
    }

    [Fact]
    public void An_army_crosses_empty_land_to_attack_a_weak_enemy()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Border", "Town");
        (road[0].nationSide, road[1].nationSide, road[2].nationSide) = (red, blue, blue);
        road[2].strategicImportance = 5;
        Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(6, red[0])]);
        Some.army(sc, road[2], Some.soldiers(1, blue[0]));
        sc.awake().update();
        var order = Assert.Single(GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!);
        Assert.Equal(road[2], order.objective);
        Assert.Equal(7, order.stack!.count);
    }

    /// <summary>Half of the army is somewhere else, and the region of the other half has too little room for it.</summary>
    [Fact]
    public void An_army_marches_without_units_that_are_elsewhere()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Behind", "Woods", "Town");
        (road[0].nationSide, road[1].nationSide) = (red, red);
        (road[1].terrain!.isDifficult, road[1].terrain!.maxCombatUnits) = (true, 3);
        road[2].strategicImportance = 5;
        var leader = Some.leader(LeaderRankType.Star_2, nation: red[0]);
        Some.army(sc, road[1], [leader, .. Some.soldiers(4, red[0])]);
        var absent = Some.army(sc, road[0], Some.soldiers(9, red[0]));
        var mind = sc.awake();
        mind.operation.getAIUnit(leader).followers.addUnit(absent);
        mind.update();
        var order = GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!.Single(order => order.stack!.contains(leader));
        Assert.Equal((road[2], 5), (order.objective, order.stack!.count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_leader_takes_units_without_supply_back_to_a_supplied_region(bool wasGarrison)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Home", "Rocks", "Beyond");
        (road[0].nationSide, road[1].nationSide) = (red, red);
        road[0].setSupplied(true);
        road[1].setSupplied(false);
        (road[1].strategicImportance, road[2].strategicImportance) = (9, 9);
        var leader = Some.leader(LeaderRankType.Star_3, nation: red[0]);
        var army = Some.army(sc, road[1], [leader, .. Some.soldiers(4, red[0])]);
        foreach (var unit in army.Where(unit => unit != leader))
        {
            unit.isSupplyDependant = true;
            unit.addModificator(Some.modificator(ModificatorEffectType.SupplyPenalty));
        }
        var mind = sc.awake();
        mind.operation.getAIUnit(leader).isLeftBehindDefenseStack = wasGarrison;
        mind.update();
        var order = Assert.Single(GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!);
        Assert.Equal((road[0], 5), (order.objective, order.stack!.count));
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 0)]
    public void Units_without_supply_avoid_regions_that_have_no_room(int full, int free)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "One", "Rocks", "Two");
        foreach (var region in road)
        {
            region.nationSide = red;
            region.setSupplied(region != road[1]);
        }
        road[full].terrain = new() { isDifficult = true, maxCombatUnits = 4 };
        // With these values, units that are supplied would rather stay.
        (road[1].strategicImportance, road[full].strategicImportance) = (9, 9);
        Some.army(sc, road[full], Some.soldiers(4, red[0]));
        var army = Some.army(sc, road[1], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(3, red[0])]);
        foreach (var unit in army)
        {
            unit.isSupplyDependant = true;
            unit.addModificator(Some.modificator(ModificatorEffectType.SupplyPenalty));
        }
        sc.awake().update();
        var order = GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!.Single(order => order.start == road[1]);
        Assert.Equal((road[free], 4), (order.objective, order.stack!.count));
    }

    [Fact]
    public void Each_aircraft_gets_one_order()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var bases = Some.road(sc, "Base", "One", "Two", "Three", "Four", "Five");
        bases[0].nationSide = red;
        foreach (var town in bases[1..])
        {
            town.nationSide = blue;
            town.setResources(3, 0);
            Some.army(sc, town, Some.soldiers(1, blue[0]));
        }
        foreach (int i in Enumerable.Range(0, 12))
        {
            var bomber = Some.unit($"bomber {i}", red[0], DomainType.Air, range: 9);
            bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
            Some.army(sc, bases[0], bomber);
        }
        var mind = sc.awake();
        mind.strategy.updateRegionsScores();
        mind.operation.updateOperationalLeaders();
        foreach (var town in bases[1..])
            mind.strategy.addAttractorForCombatSupport(town);
        mind.updateAerialPhase();
        var sent = GM.sc.moveOrders.orders(GamePhaseType.AerialMovement)!.SelectMany(order => order.stack!).ToList();
        Assert.True(sent.Count > 5, "some aircraft must fly in pairs");
        Assert.Equal(sent.Distinct(), sent);
    }

    [Theory]
    [InlineData(9, 3)]
    [InlineData(3, 9)]
    public void An_aircraft_that_is_out_of_range_does_not_stop_the_others(int strengthOfNear, int strengthOfFar)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Base", "Field", "Wood", "Town");
        foreach (var region in road)
            region.nationSide = red;
        road[3].nationSide = blue;
        Some.army(sc, road[3], Some.soldiers(1, blue[0]));
        QV_Unit near = Some.unit("near", red[0], DomainType.Air, range: 1),
            far = Some.unit("far", red[0], DomainType.Air, range: 9);
        near.addCombatDomain(DomainType.Land, strengthOfNear, strengthOfNear, canFight: true, isLeader: false);
        far.addCombatDomain(DomainType.Land, strengthOfFar, strengthOfFar, canFight: true, isLeader: false);
        Some.army(sc, road[0], near);
        Some.army(sc, road[0], far);
        var mind = sc.awake();
        mind.strategy.updateRegionsScores();
        mind.operation.updateOperationalLeaders();
        mind.strategy.addAttractorForCombatSupport(road[3]);
        mind.updateAerialPhase();
        Assert.Equal([far], GM.sc.moveOrders.orders(GamePhaseType.AerialMovement)!.SelectMany(order => order.stack!));
    }

    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(4, 1, false)]
    [InlineData(5, 1, true)]
    [InlineData(1, 0, true)]
    public void Bombers_keep_away_from_sky_guns_that_have_lately_hit_them(int turnsAgo, int hits, bool fly)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Base", "Town");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        Some.army(sc, road[1], Some.soldiers(1, blue[0]));
        var bomber = Some.unit("bomber", red[0], DomainType.Air, range: 9);
        bomber.addCombatDomain(DomainType.Land, 3, 3, canFight: true, isLeader: false);
        Some.army(sc, road[0], bomber);
        sc.current!.currentTurn = 9;
        StatisticBattle fight = new()
        {
            region = road[1],
            domain = DomainType.Air,
            battleType = BattleType.AerialAAInterception,
            attacker = red,
            stepsLostCountAttacker = hits,
        };
        sc.statistics.addStatisticBattle(9 - turnsAgo, sc.players[0], fight);
        var mind = sc.awake();
        mind.strategy.updateRegionsScores();
        mind.operation.updateOperationalLeaders();
        mind.strategy.addAttractorForCombatSupport(road[1]);
        mind.updateAerialPhase();
        Assert.Equal(fly, GM.sc.moveOrders.orders(GamePhaseType.AerialMovement) is { Count: > 0 });
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Fighters_guard_a_fleet_only_outside_the_waters_of_other_sides(int holder, bool fly)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        QV_Region home = Some.region(sc, "Base", red),
            sound = Some.region(sc, "Sound", sc.nationSides[holder], DomainType.Sea);
        Some.connection(sc, home, sound);
        Some.army(sc, sound, Some.unit(nation: red[0], domain: DomainType.Sea));
        var fighter = Some.unit(nation: red[0], domain: DomainType.Air, range: 9);
        fighter.addCombatDomain(DomainType.Air, 3, 3, canFight: true, isLeader: false);
        Some.army(sc, home, fighter);
        var mind = sc.awake();
        mind.strategy.updateRegionsScores();
        mind.operation.updateOperationalLeaders();
        mind.updateAerialDefensePhase();
        Assert.Equal(fly, GM.sc.moveOrders.orders(GamePhaseType.AerialDefenseMovement) is { Count: > 0 });
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void An_army_is_split_where_a_region_has_little_room(int room)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Home", "Swamp", "Town");
        road[0].nationSide = red;
        (road[1].terrain!.isDifficult, road[1].terrain!.maxCombatUnits) = (true, room);
        road[2].strategicImportance = 5;
        Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(7, red[0])]);
        var mind = sc.awake();
        mind.update();
        var orders = GM.sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [];
        Assert.All(orders, order => Assert.InRange(order.stack!.count, 1, Math.Max(room, 1)));
        Assert.Equal(room > 0, orders.Count > 1);
    }

    [Fact]
    public void A_large_army_leaves_guards_in_an_important_place()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var home = Some.road(sc, "Home", "Away")[0];
        home.strategicImportance = 1;
        var army = Some.army(sc, home, [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(9, red[0])]);
        var operation = sc.awake().operation;
        operation.updateOperationalLeaders();
        operation.getAIUnit(army[0]!).aiProfile = new AI_Profile(new AI_Role { weightLikeSpread = 0.5f });
        Assert.True(operation.leaveBehindDefenseStack(army, out var forward));
        Assert.Equal(9, forward.count);
        Assert.Contains(army[0], forward);
    }

    [Theory]
    [InlineData(false, 13)]
    [InlineData(true, 11)]
    public void A_threatened_capital_keeps_more_guards(bool isThreatened, int leaving)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Away");
        road[0].strategicImportance = 1;
        (road[0].nationSide, red[0]!.capital) = (red, road[0]);
        road[0].setNation(red[0]);
        if (isThreatened)
            Some.army(sc, road[1], Some.soldiers(1, blue[0]));
        var army = Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(14, red[0])]);
        var operation = sc.awake().operation;
        operation.updateOperationalLeaders();
        operation.getAIUnit(army[0]!).aiProfile = new AI_Profile(new AI_Role { weightLikeSpread = 0.5f });
        Assert.True(operation.leaveBehindDefenseStack(army, out var forward));
        Assert.Equal(leaving, forward.count);
    }

    [Fact]
    public void At_least_two_units_stay_in_a_capital()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Home", "Away");
        (road[0].nationSide, road[0].strategicImportance, road[1].strategicImportance) = (red, 1, 9);
        road[0].setNation(red[0]);
        red[0]!.capital = road[0];
        Some.army(sc, road[0], Some.soldiers(3, red[0]));
        sc.awake().update();
        Assert.Equal(1, Assert.Single(sc.moveOrders.orders(GamePhaseType.LandMovement)!).stack!.count);
    }

    [Fact]
    public void A_leader_takes_only_as_many_units_as_he_can_lead()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var camp = Some.region(sc, "Camp", red);
        var (general, colonel) = (Some.leader(LeaderRankType.Star_2, nation: red[0]), Some.leader(nation: red[0]));
        Some.army(sc, camp, [general, colonel, .. Some.soldiers(20, red[0])]);
        var operation = sc.awake().operation;
        operation.updateOperationalLeaders();
        Assert.Equal(SharedData.unitCombatMaxCountForStar2LeaderAI, operation.getAIUnit(general).followers.count + 1);
        Assert.All(operation.operationalLeaders, leader => Assert.False(operation.getAIUnit(general).followers.contains(leader)));
    }

    /// <summary>Four units inside an open town fight for its region. Behind walls they would stay inside.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Units_inside_a_town_without_walls_count_as_its_defenders(bool isFortress, bool counts)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Town");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        var town = Some.structure(sc, road[1], fort: isFortress);
        town.nation = blue[0];
        sc.place(new QV_UnitStack(Some.soldiers(4, blue[0])), town);
        Assert.Equal(counts, sc.awake().strategy.getRegionBalanceOfPower(road[1]) > 0);
    }

    [Fact]
    public void An_aircraft_does_not_lower_the_strength_of_an_army()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Camp");
        (road[0].nationSide, road[1].nationSide) = (red, blue);
        Some.army(sc, road[1], [Some.leader(nation: blue[0]), .. Some.soldiers(4, blue[0])]);
        var strategy = sc.awake().strategy;
        float alone = strategy.getRegionBalanceOfPower(road[1]);
        Some.army(sc, road[1], [Some.unit("scout", blue[0], DomainType.Air)]);
        strategy.updateRegionsScores();
        Assert.Equal(alone, strategy.getRegionBalanceOfPower(road[1]));
    }

    /// <summary>In the capital the guard stays, together with two more units.</summary>
    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 7)]
    public void A_garrison_that_has_become_an_army_marches(bool isCapital, int leaving)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Home", "Away");
        (road[0].nationSide, road[0].strategicImportance, road[1].strategicImportance) = (red, 1, 9);
        road[0].setNation(red[0]);
        red[0]!.capital = isCapital ? road[0] : road[1];
        var army = Some.army(sc, road[0], [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(6, red[0])]);
        var mind = sc.awake();
        mind.operation.getAIUnit(army[0]!).isLeftBehindDefenseStack = true;
        mind.update();
        var orders = sc.moveOrders.orders(GamePhaseType.LandMovement)!;
        Assert.Equal(leaving, Assert.Single(orders).stack!.count);
        Assert.Equal(isCapital, !orders[0].stack!.contains(army[0]));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_army_marches_on_when_the_fortress_has_fallen(bool holdsOut)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Fortress", "Town");
        (road[0].nationSide, road[1].nationSide, road[1].strategicImportance) = (red, blue, 9);
        var fort = Some.structure(sc, road[0], fort: true);
        fort.nation = holdsOut ? blue[0] : red[0];
        var general = Some.leader(LeaderRankType.Star_2, nation: red[0]);
        Some.army(sc, road[0], [general, .. Some.soldiers(5, red[0])]);
        ZUN_PhaseSiege.setSiege(road[0], ZUN_PhaseSiege.isInSiege(road[0], sc));
        sc.awake().update();
        Assert.NotEqual(holdsOut, sc.moveOrders.orders(GamePhaseType.LandMovement)!.Exists(order => order.stack!.contains(general)));
    }

    /// <summary>Nobody attacks without a leader, and the hills have room for only a few units.</summary>
    [Theory]
    [InlineData(true, 99, true)]
    [InlineData(false, 99, false)]
    [InlineData(true, 1, false)]
    public void No_army_is_sent_to_a_region_that_it_cannot_enter(bool hasLeader, int room, bool marches)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Home", "Hills");
        (road[0].nationSide, road[1].nationSide, road[1].strategicImportance) = (red, blue, 9);
        (road[1].terrain!.isDifficult, road[1].terrain!.maxCombatUnits) = (true, room);
        Some.army(sc, road[1], Some.soldiers(2, blue[0]));
        Some.army(
            sc,
            road[0],
            [.. hasLeader ? [Some.leader(LeaderRankType.Star_2, nation: red[0])] : Array.Empty<QV_Unit>(), .. Some.soldiers(9, red[0])]
        );
        sc.awake().update();
        Assert.Equal(marches, sc.moveOrders.orderCount(GamePhaseType.LandMovement) > 0);
    }

    [Fact]
    public void Armies_do_not_change_places()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "One", "Capital", "Two");
        foreach (var (i, region) in road.Index())
        {
            (region.nationSide, region.strategicImportance) = (red, i == 1 ? 9 : 1);
            Some.army(sc, region, [Some.leader(LeaderRankType.Star_1, nation: red[0]), .. Some.soldiers(i == 1 ? 4 : 2, red[0])]);
        }
        sc.awake().update();
        Assert.DoesNotContain(sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [], order => order.start == road[1]);
    }

    [Fact]
    public void Units_that_join_a_leader_march_to_his_goal()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, "Rear", "Camp", "Field", "Town");
        foreach (var region in road)
            region.nationSide = red;
        (road[3].nationSide, road[3].strategicImportance) = (blue, 9);
        var (leader, joining) = (Some.leader(LeaderRankType.Star_3, nation: red[0]), Some.leader(nation: red[0]));
        Some.army(sc, road[1], [leader, .. Some.soldiers(5, red[0])]);
        Some.army(sc, road[0], [joining, .. Some.soldiers(2, red[0])]);
        var mind = sc.awake();
        mind.operation.getAIUnit(joining).leaderTargetForMerging = leader;
        mind.update();
        var orders = sc.moveOrders.orders(GamePhaseType.LandMovement)!;
        Assert.Equal([(road[1], road[3]), (road[0], road[3])], orders.Select(order => (order.start!, order.objective!)));
    }

    [Fact]
    public void A_leader_accepts_no_more_joining_units_than_he_can_lead()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var road = Some.road(sc, "Rear", "Camp");
        road[0].nationSide = road[1].nationSide = red;
        var (leader, joining) = (Some.leader(LeaderRankType.Star_2, nation: red[0]), Some.leader(nation: red[0]));
        int most = SharedData.unitCombatMaxCountForLeaderAI(leader);
        Some.army(sc, road[1], [leader, .. Some.soldiers(most - 2, red[0])]);
        Some.army(sc, road[0], [joining, .. Some.soldiers(3, red[0])]);
        var operation = sc.awake().operation;
        operation.getAIUnit(joining).leaderTargetForMerging = leader;
        operation.updateUnits();
        Assert.InRange(operation.getAIUnit(leader).followers.count, 1, most - 1);
    }

    /// <summary>The army can march three regions without the card. The card speeds up only one stack, so if some units are in the town, the
    /// others would have to wait for them.</summary>
    [Theory]
    [InlineData(4, "", true)]
    [InlineData(3, "", false)]
    [InlineData(4, "some are in town", false)]
    [InlineData(4, "is needed here", false)]
    [InlineData(4, "only comes home", false)]
    public void The_forced_march_card_is_played_only_to_take_land(int steps, string but, bool isPlayed)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var road = Some.road(sc, [.. Enumerable.Range(0, steps + 1).Select(i => $"mile {i}")]);
        foreach (var region in road)
            region.nationSide = red;
        road[steps].nationSide = but == "only comes home" ? red : blue;
        QV_Unit[] men = [Some.leader(LeaderRankType.Star_2, nation: red[0]), .. Some.soldiers(3, red[0])];
        Some.army(sc, road[0], men);
        var town = Some.structure(sc, road[0]);
        town.nation = red[0];
        if (but == "some are in town")
            sc.place(Some.stack(men[3]), town);
        if (but is "is needed here" or "only comes home")
        {
            var border = Some.region(sc, "border");
            border.nationSide = blue;
            Some.connection(sc, road[but == "is needed here" ? 0 : steps], border);
            Some.army(sc, border, [Some.leader(LeaderRankType.Star_2, nation: blue[0]), .. Some.soldiers(4, blue[0])]);
        }
        var march = new MovementPointsChangeEffect
        {
            type = CardEffectType.CE_MPChange,
            valueChange = new() { type = CardEffectValueChangeType.Add, value = 2 },
            moveDomains = [DomainType.Land],
            targetType = CardEffectTargetType.Stacks,
            targetChoice = new(),
            duration = new(CardEffectDurationType.ThisPlayerTurn),
            stackSelection = new(),
        };
        march.stackSelection.fromDictionary(new() { ["minSize"] = 1, ["maxSize"] = 99 });
        var player = sc.players.current = sc.players[0]!;
        var card = Some.card(sc, player, march);

        var mind = sc.awake();
        var ai = new CardsAI(player, sc);
        var wish = new AI_Profile();
        wish.regionInterestPoints[road[steps].id] = 9;
        mind.behaviour.applyAIProfileTo(wish, null);
        mind.update();
        sc.phases.setPhase(GamePhaseType.LandMovement);
        sc.cards.updatePlayableCards(player, sc, null, GamePhaseType.LandMovement);
        ai.initSession(sc.phases.current, null);
        SystemUtil.forceRNG([0, 1]); // the random numbers would play any card
        Assert.Equal(isPlayed, ai.selectCardToPlay() == card);

        // A new plan must forget what the last one needed.
        road[steps].nationSide = red;
        mind.update();
        Assert.NotEqual(card, ai.selectCardToPlay());
    }

    /// <summary>The submarines are hidden in a sea with enemy ships.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public async Task Hidden_submarines_leave_a_guarded_sea_and_attack(bool canHide, bool findEnemies)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        QV_Region here = Some.region(sc, "Here", domain: DomainType.Sea),
            there = Some.region(sc, "There", domain: DomainType.Sea);
        Some.connection(sc, here, there, between: NaturalType.Sea);
        there.strategicImportance = 5;
        var boats = Some.army(sc, here, [.. Enumerable.Range(0, 5).Select(i => Some.unit($"boat {i}", red[0], DomainType.Sea))]);
        foreach (var boat in boats)
            boat.hasCamouflage = true;
        boats.setHidden(true);
        Some.army(sc, here, Some.unit("guard", blue[0], DomainType.Sea));
        if (findEnemies)
            Some.army(sc, there, Some.unit("prey", blue[0], DomainType.Sea));
        if (!canHide)
            here.addModificator(
                new(ModificatorEffectType.RegionForbidCamouflage, default, default, "", 0, isInternal: false) { refIds = boats.toGuid() }
            );
        sc.awake().update();
        sc.moveOrders.init();
        sc.phases.setPhase(GamePhaseType.NavalMovement);
        await sc.phases.current.execute(sc);
        Assert.Equal((canHide ? there : here, findEnemies), (sc.regions.regionWith(boats[0], false, false), there.isInBattle));
    }

    [Fact]
    public void Orders_of_one_turn_are_not_carried_out_in_the_next()
    {
        var sc = Some.computerWar();
        var road = Some.road(sc, "A", "B");
        GM.sc.moveOrders.addOrder(new QV_StackPath(road[0], road[1], Some.stack(Some.unit())), GamePhaseType.LandMovement);
        sc.phases.the<ZUN_PhaseBeginTurn>().initialize(sc);
        Assert.Empty(GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!);
    }
}
