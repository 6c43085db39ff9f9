namespace Orvane.Rules.Tests;

public class PlanningAtSeaTests
{
    static QV_Unit[] ships(int count, QV_Nation? nation) =>
        [.. Enumerable.Range(0, count).Select(_ => Some.unit(nation: nation, domain: DomainType.Sea))];

    static QV_Unit[] passengers(int count, QV_Nation? nation) =>
        [.. Enumerable.Range(0, count).Select(_ => Some.passenger(nation: nation))];

    /// <summary>Red is on the coast, and wants the island.</summary>
    static (ScenarioController sc, QV_NationSide red, QV_Region coast, QV_Region sea, QV_Region island) crossing()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var (coast, sea, island) = (
            Some.region(sc, "Coast", red),
            Some.region(sc, "Sea", domain: DomainType.Sea),
            Some.region(sc, "Island")
        );
        Some.connection(sc, coast, sea, between: NaturalType.Beach);
        Some.connection(sc, sea, island, between: NaturalType.Beach);
        island.strategicImportance = 5;
        island.isSupplySource = true;
        return (sc, red, coast, sea, island);
    }

    [Fact]
    public void Planning_ends_even_if_a_ship_has_no_room_left()
    {
        var (sc, red, coast, sea, island) = crossing();
        var ship = Some.transport(2, red[0]);
        var cargo = new[] { Some.passenger(nation: red[0]), Some.passenger(nation: red[0]) };
        Some.army(sc, sea, ship);
        foreach (var unit in cargo)
        {
            sc.units.add(unit);
            ship.addTransportedUnit(unit);
        }
        Some.army(sc, coast, Some.passenger(nation: red[0]), Some.passenger(nation: red[0]), Some.passenger(nation: red[0]));
        sc.awake().update();
        Assert.Contains(GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!, order =>
            order.objective == island && cargo.Contains(order.stack![0])
        );
    }

    [Fact]
    public void Only_as_many_units_embark_as_the_ships_can_carry()
    {
        var (sc, red, coast, sea, island) = crossing();
        Some.army(sc, sea, Some.transport(4, red[0]));
        // These three units need room for six.
        Some.army(sc, coast, Some.passenger(2, nation: red[0]), Some.passenger(2, nation: red[0]), Some.passenger(2, nation: red[0]));
        sc.awake().update();
        var aboard = GM.sc.moveOrders.orders(GamePhaseType.LandMovement)!.First(order => order.objective == sea).stack!;
        Assert.Equal(4, aboard.transportCost);
    }

    /// <summary>The ocean tempts the fleet, but there may be enemies in the gulf. Without the fleet they would sink the
    /// transport with all troops aboard.</summary>
    [Theory]
    [InlineData(0, 1, true, false)]
    [InlineData(3, 0, true, true)]
    [InlineData(3, 1, false, true)]
    [InlineData(3, 6, false, false)]
    public void Troops_embark_only_if_the_fleet_can_protect_them(int troops, int enemies, bool sails, bool board)
    {
        var (sc, red, coast, sea, _) = crossing();
        var (ocean, gulf) = (Some.region(sc, "Ocean", domain: DomainType.Sea), Some.region(sc, "Gulf", domain: DomainType.Sea));
        Some.connection(sc, sea, ocean, between: NaturalType.Sea);
        Some.connection(sc, sea, gulf, between: NaturalType.Sea);
        ocean.strategicImportance = 9;
        QV_Unit[] fleet = ships(3, red[0]);
        Some.army(sc, sea, [.. fleet, Some.transport(4, red[0])]);
        if (enemies > 0)
            Some.army(sc, gulf, ships(enemies, sc.nationSides[1]![0]));
        Some.army(sc, coast, passengers(troops, red[0]));
        sc.awake().update();
        Assert.Equal(sails, (sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? []).Exists(order => order.stack!.contains(fleet[0])));
        Assert.Equal(board, (sc.moveOrders.orders(GamePhaseType.LandMovement) ?? []).Exists(order => order.objective == sea));
    }

    [Theory]
    [InlineData(3, false, 3)]
    [InlineData(6, false, 0)]
    [InlineData(6, true, 7)]
    public void Without_a_leader_only_a_few_units_embark(int men, bool isLed, int aboard)
    {
        var (sc, red, coast, sea, _) = crossing();
        Some.army(sc, sea, Some.transport(9, red[0]));
        List<QV_Unit> troops = [.. passengers(men, red[0])];
        if (isLed)
        {
            var leader = Some.leader(LeaderRankType.Star_2, nation: red[0]);
            leader.addTransportableInDomain(DomainType.Sea);
            troops.Insert(0, leader);
        }
        Some.army(sc, coast, [.. troops]);
        sc.awake().update();
        var boarding = (sc.moveOrders.orders(GamePhaseType.LandMovement) ?? []).Where(order => order.objective == sea);
        Assert.Equal(aboard, boarding.Sum(order => order.stack!.count));
    }

    /// <summary>Units find no supplies in the hills, so taking them would not help.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(0, 6)]
    public void Units_without_supply_embark_even_without_a_strong_escort(int neighbours, int enemiesAtSea)
    {
        var (sc, red, coast, sea, haven) = crossing();
        var blue = sc.nationSides[1]!;
        var (hills, gulf) = (Some.region(sc, "Hills", blue), Some.region(sc, "Gulf", domain: DomainType.Sea));
        Some.connection(sc, coast, hills);
        Some.connection(sc, sea, gulf, between: NaturalType.Sea);
        hills.allowSupply = false;
        haven.nationSide = red;
        haven.setSupplied(true);
        coast.setSupplied(false);
        Some.army(sc, sea, Some.transport(4, red[0]));
        Some.army(sc, hills, Some.soldiers(neighbours, blue[0]));
        Some.army(sc, gulf, ships(enemiesAtSea, blue[0]));
        foreach (var unit in Some.army(sc, coast, passengers(4, red[0])))
        {
            unit.isSupplyDependant = true;
            unit.addModificator(Some.modificator(ModificatorEffectType.SupplyPenalty));
        }
        sc.awake().update();
        Assert.Contains(GM.sc.moveOrders.orders(GamePhaseType.LandMovement) ?? [], order => order.objective == sea);
    }

    /// <summary>The sea where the fleet is has a higher value than the gulf.</summary>
    [Theory]
    [InlineData(4, 2, DifficultyLevelType.Expert, true)]
    [InlineData(4, 4, DifficultyLevelType.Expert, false)]
    [InlineData(4, 2, DifficultyLevelType.Basic, false)]
    [InlineData(6, 2, DifficultyLevelType.Basic, true)]
    public void Better_computer_levels_attack_a_weaker_fleet_at_lower_odds(int own, int enemies, DifficultyLevelType level, bool sails)
    {
        var sc = Some.computerWar(level);
        var (sea, gulf) = (Some.region(sc, "Sea", domain: DomainType.Sea), Some.region(sc, "Gulf", domain: DomainType.Sea));
        Some.connection(sc, sea, gulf, between: NaturalType.Sea);
        sea.strategicImportance = 9;
        Some.army(sc, sea, ships(own, sc.nationSides[0]![0]));
        Some.army(sc, gulf, ships(enemies, sc.nationSides[1]![0]));
        sc.awake().update();
        Assert.Equal(sails, (sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? []).Exists(order => order.objective == gulf));
    }

    /// <summary>The fleet came from the gulf with its last move.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_fleet_returns_to_its_last_sea_only_if_an_enemy_is_there(int enemies, bool sails)
    {
        var sc = Some.computerWar();
        var seas = waters(sc, "Gulf", "Sea");
        seas[0].strategicImportance = 9;
        var fleet = Some.army(sc, seas[1], ships(3, sc.nationSides[0]![0]));
        foreach (var ship in fleet)
            ship.addLastMovementPath(seas[0]);
        if (enemies > 0)
            Some.army(sc, seas[0], ships(enemies, sc.nationSides[1]![0]));
        Assert.Equal(sails, voyages(sc).Exists(order => order.objective == seas[0]));
    }

    /// <summary>A warship in harbour would stop no enemy.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    public void Warships_enter_a_harbour_only_to_hide_there(int enemies, bool hide)
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var (harbour, sea, gulf) = (
            Some.region(sc, "Harbour", red),
            Some.region(sc, "Sea", domain: DomainType.Sea),
            Some.region(sc, "Gulf", domain: DomainType.Sea)
        );
        Some.connection(sc, harbour, sea, LocomotionType.Port, NaturalType.Beach);
        Some.connection(sc, sea, gulf, between: NaturalType.Sea);
        Some.structure(sc, harbour, port: true).nation = red[0];
        harbour.strategicImportance = 9;
        Some.army(sc, sea, Some.unit(nation: red[0], domain: DomainType.Sea));
        if (enemies > 0)
            Some.army(sc, gulf, ships(enemies, sc.nationSides[1]![0]));
        sc.awake().update();
        Assert.Equal(hide, (sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? []).Exists(order => order.objective == harbour));
    }

    /// <summary>The troops' own haven is on the other side of the sea. It is safe, and has a higher value for them.</summary>
    [Theory]
    [InlineData(true, "Beach")]
    [InlineData(false, "Haven")]
    public void Troops_aboard_a_ship_land_at_home_only_if_no_other_coast_is_open(bool isOpen, string aim)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var sea = Some.region(sc, "Sea", domain: DomainType.Sea);
        var (haven, beach) = (Some.region(sc, "Haven", red), Some.region(sc, "Beach", blue));
        Some.connection(sc, sea, haven, between: NaturalType.Beach);
        Some.connection(sc, sea, beach, between: NaturalType.Beach);
        (haven.strategicImportance, beach.isSupplySource) = (9, true);
        if (!isOpen)
            Some.army(sc, beach, Some.soldiers(20, blue[0]));
        var ship = Some.transport(9, red[0]);
        Some.army(sc, sea, ship);
        Some.aboard(sc, ship, 6);
        sc.awake().update();
        Assert.Equal(aim, sc.moveOrders.orders(GamePhaseType.LandMovement)!.First(order => order.stack!.insideTransport).objective!.name);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_transport_does_not_enter_a_sea_with_enemy_warships(bool isGuarded)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (near, far) = (Some.region(sc, "Near", domain: DomainType.Sea), Some.region(sc, "Far", domain: DomainType.Sea));
        var island = Some.region(sc, "Island");
        Some.connection(sc, near, far, between: NaturalType.Sea);
        Some.connection(sc, far, island, between: NaturalType.Beach);
        island.strategicImportance = 5;
        var ship = Some.transport(2, red[0]);
        Some.army(sc, near, ship);
        var passenger = Some.passenger(nation: red[0]);
        sc.units.add(passenger);
        ship.addTransportedUnit(passenger);
        if (isGuarded)
            Some.army(sc, far, Some.unit(nation: blue[0], domain: DomainType.Sea));
        sc.awake().update();
        Assert.Equal(isGuarded ? 0 : 1, (sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? []).Count(order => order.objective == far));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void An_army_embarks_only_without_a_king_and_if_a_ship_can_come(bool isFree, bool hasKing)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (home, island) = (Some.region(sc, "Home"), Some.region(sc, "Island"));
        var (bay, roads) = (Some.region(sc, "Bay", domain: DomainType.Sea), Some.region(sc, "Roads", domain: DomainType.Sea));
        Some.connection(sc, home, bay, between: NaturalType.Beach);
        Some.connection(sc, bay, island, between: NaturalType.Beach);
        Some.connection(sc, bay, roads, between: NaturalType.Sea);
        (home.nationSide, island.nationSide, island.strategicImportance) = (red, blue, 9);
        roads.strategicImportance = 9; // otherwise the ship would stay here
        var first = Some.passenger(nation: red[0]);
        if (hasKing)
            first.leaderRank = LeaderRankType.Monarch;
        Some.army(sc, home, first, Some.passenger(nation: red[0]));
        var ship = Some.transport(4, red[0]);
        Some.army(sc, roads, ship);
        if (!isFree)
            Some.army(sc, bay, Some.unit(nation: blue[0], domain: DomainType.Sea));
        sc.awake().update();
        bool goes = isFree && !hasKing;
        Assert.Equal(goes, sc.moveOrders.orderCount(GamePhaseType.LandMovement) > 0);
        Assert.Equal(goes, (sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? []).Exists(order => order.objective == bay));
    }

    [Fact]
    public void Aircraft_that_carry_troops_are_not_sent_like_ships()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (home, island) = (Some.region(sc, "Home", red), Some.region(sc, "Island", blue));
        var bay = Some.region(sc, "Bay", domain: DomainType.Sea);
        Some.connection(sc, home, bay, between: NaturalType.Beach);
        Some.connection(sc, bay, island, between: NaturalType.Beach);
        island.strategicImportance = 9;
        Some.army(sc, home, Some.passenger(nation: red[0]), Some.passenger(nation: red[0]));
        var aircraft = Some.unit(nation: red[0], domain: DomainType.Air);
        aircraft.transportCapacity = 4;
        aircraft.addTransportableDomain(DomainType.Land);
        Some.army(sc, home, aircraft);
        sc.awake().update();
        Assert.Equal(0, sc.moveOrders.orderCount(GamePhaseType.NavalMovement));
    }

    [Fact]
    public void Groups_aboard_the_same_ship_do_not_head_for_different_coasts()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (near, far) = (Some.region(sc, "Near", domain: DomainType.Sea), Some.region(sc, "Far", domain: DomainType.Sea));
        QV_Region[] coasts = [Some.region(sc, "Here", blue), Some.region(sc, "There", blue)];
        Some.connection(sc, near, far, between: NaturalType.Sea);
        Some.connection(sc, near, coasts[0], between: NaturalType.Beach);
        Some.connection(sc, far, coasts[1], between: NaturalType.Beach);
        var ship = Some.transport(4, red[0]);
        Some.army(sc, near, ship);
        var mind = sc.awake();
        foreach (var coast in coasts)
        {
            var passenger = Some.passenger(nation: red[0]);
            sc.units.add(passenger);
            ship.addTransportedUnit(passenger);
            var wishes = new AI_Profile();
            wishes.regionInterestPoints[coast.id] = 9;
            mind.behaviour.applyAIProfileTo(wishes, [passenger.id]);
        }
        mind.update();
        Assert.Single(sc.moveOrders.orders(GamePhaseType.LandMovement)!);
    }

    /// <summary>The richer coast is behind another sea, where enemy ships may be. The sea where the troops are has a value too, but
    /// they cannot guard it from aboard.</summary>
    [Theory]
    [InlineData(false, true, true)]
    [InlineData(true, true, false)]
    [InlineData(false, false, false)]
    public void Troops_at_sea_land_together_on_an_open_coast_with_supply(bool isGuarded, bool isFed, bool landOnRich)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (near, far) = (Some.region(sc, "Near", domain: DomainType.Sea), Some.region(sc, "Far", domain: DomainType.Sea));
        var (poor, rich) = (Some.region(sc, "Poor", blue), Some.region(sc, "Rich", blue));
        Some.connection(sc, near, far, between: NaturalType.Sea);
        Some.connection(sc, near, poor, between: NaturalType.Beach);
        Some.connection(sc, far, rich, between: NaturalType.Beach);
        (near.strategicImportance, poor.strategicImportance, rich.strategicImportance) = (5, 1, 9);
        (poor.isSupplySource, rich.isSupplySource) = (true, isFed);
        var ship = Some.transport(12, red[0]);
        Some.army(sc, near, ship);
        QV_Unit[] troops = [Some.leader(LeaderRankType.Star_1, nation: red[0]), .. passengers(8, red[0])];
        troops[0].addTransportableInDomain(DomainType.Sea);
        foreach (var unit in troops)
        {
            sc.units.add(unit);
            ship.addTransportedUnit(unit);
        }
        if (isGuarded)
            Some.army(sc, far, Some.unit(nation: blue[0], domain: DomainType.Sea));
        sc.awake().update();
        var landing = Assert.Single(sc.moveOrders.orders(GamePhaseType.LandMovement)!);
        Assert.Equal((landOnRich ? rich : poor, 9), (landing.objective, landing.stack!.count));
    }

    static List<QV_StackPath> voyages(ScenarioController sc)
    {
        sc.awake().update();
        return sc.moveOrders.orders(GamePhaseType.NavalMovement) ?? [];
    }

    static QV_Region[] waters(ScenarioController sc, params string[] names)
    {
        QV_Region[] seas = [.. names.Select(name => Some.region(sc, name, domain: DomainType.Sea))];
        foreach (var (one, next) in seas.Zip(seas.Skip(1)))
            Some.connection(sc, one, next, between: NaturalType.Sea);
        return seas;
    }

    /// <summary>In the next sea is the transport's own fleet, or an empty transport of the enemy.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_empty_transport_joins_its_fleet_and_attacks_nothing(bool isFleet)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var seas = waters(sc, "Roads", "Sea", "Strait");
        (seas[0].strategicImportance, seas[2].strategicImportance) = (9, 5);
        var ship = Some.transport(4, red[0]);
        Some.army(sc, seas[0], isFleet ? ships(2, red[0]) : [Some.transport(4, blue[0])]);
        Some.army(sc, seas[1], ship);
        Assert.Equal(isFleet ? seas[0] : null, voyages(sc).SingleOrDefault(order => order.stack!.contains(ship))?.objective);
    }

    [Fact]
    public void A_transport_waits_for_troops_that_embark_in_this_turn()
    {
        var (sc, red, coast, sea, island) = crossing();
        (island.nationSide, island.isSupplySource) = (sc.nationSides[1], true);
        var roads = Some.region(sc, "Roads", domain: DomainType.Sea);
        Some.connection(sc, sea, roads, between: NaturalType.Sea);
        roads.strategicImportance = 9;
        var ship = Some.transport(6, red[0]);
        Some.army(sc, sea, ship);
        Some.army(sc, roads, ships(2, red[0]));
        Some.army(sc, coast, passengers(3, red[0]));
        Assert.DoesNotContain(voyages(sc), order => order.stack!.contains(ship));
        Assert.Equal(sea, sc.moveOrders.orders(GamePhaseType.LandMovement)!.Single().objective);
    }

    /// <summary>The admiral was once told to join a ship that now belongs to his own fleet.</summary>
    [Fact]
    public void An_admiral_who_was_told_to_join_his_own_fleet_stays_in_the_plans()
    {
        var sc = Some.computerWar();
        var red = sc.nationSides[0]!;
        var admiral = Some.leader(LeaderRankType.Star_3, nation: red[0], domain: DomainType.Sea);
        var fleet = ships(3, red[0]);
        Some.army(sc, waters(sc, "Roads")[0], [admiral, .. fleet]);
        var operation = sc.awake().operation;
        operation.getAIUnit(admiral).leaderTargetForMerging = fleet[0];
        operation.updateUnits();
        Assert.Equal([admiral], operation.operationalLeaders);
    }

    /// <summary>Six units are aboard the two ships.</summary>
    [Theory]
    [InlineData(12, 6)]
    [InlineData(5, 5)]
    public void Troops_on_several_ships_sail_and_land_together(int room, int landing)
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var seas = waters(sc, "Near", "Far");
        QV_Region[] beaches = [Some.region(sc, "North", blue), Some.region(sc, "South", blue)];
        foreach (var beach in beaches)
        {
            Some.connection(sc, seas[1], beach, between: NaturalType.Beach);
            beach.isSupplySource = true;
            (beach.terrain!.isDifficult, beach.terrain.maxCombatUnits) = (true, room);
        }
        QV_Unit[] convoy = [Some.transport(4, red[0]), Some.transport(4, red[0])];
        Some.army(sc, seas[0], convoy);
        foreach (var ship in convoy)
            Some.aboard(sc, ship, 3);
        Assert.Equal(convoy, Assert.Single(voyages(sc)).stack!);
        Assert.Equal(landing, Assert.Single(sc.moveOrders.orders(GamePhaseType.LandMovement)!).stack!.count);
    }

    /// <summary>The second fleet would like to get past the enemy, but only one fleet of a side can fight there.</summary>
    [Fact]
    public void Only_one_fleet_of_a_side_is_sent_to_a_battle()
    {
        var sc = Some.computerWar();
        var (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        var (strait, ocean) = (Some.region(sc, "Strait", domain: DomainType.Sea), Some.region(sc, "Ocean", domain: DomainType.Sea));
        Some.connection(sc, strait, ocean, between: NaturalType.Sea);
        (strait.strategicImportance, ocean.strategicImportance) = (9, 9);
        foreach (string name in new[] { "North", "South" })
        {
            var port = Some.region(sc, name, domain: DomainType.Sea);
            Some.connection(sc, port, strait, between: NaturalType.Sea);
            Some.army(sc, port, Some.leader(nation: red[0], domain: DomainType.Sea), Some.unit(name, red[0], DomainType.Sea));
        }
        Some.army(sc, strait, Some.unit("prey", blue[0], DomainType.Sea));
        sc.awake().update();
        Assert.Single(sc.moveOrders.orders(GamePhaseType.NavalMovement)!, order => order.objective == strait);
    }
}
