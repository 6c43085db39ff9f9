namespace Orvane.Rules.Tests.Turn;

public class ReinforcementTests
{
    readonly ScenarioController sc = Some.war(Some.passingTable(), "Red", "Blue");
    readonly QV_NationSide red;
    readonly QV_Region home,
        hill;

    public ReinforcementTests()
    {
        red = sc.nationSides[0]!;
        (home, hill) = (Some.region(sc, "Home", red), Some.region(sc, "Hill", red));
        home.nation = red.mainNation;
        Some.connection(sc, home, hill);
    }

    QV_Unit waiting(string name, DomainType domain = DomainType.Land)
    {
        var unit = Some.unit(name, red.mainNation, domain);
        unit.poolStatus = UnitStatusType.In_Force_Pool;
        sc.units.add(unit);
        return unit;
    }

    Reinforcement toHome(int turn, params QV_Unit[] units) =>
        new(red, Some.stack(units), new QV_RegionList([home]), turn, null, false, false);

    [Fact]
    public void Delayed_reinforcements_arrive_only_in_their_new_turn()
    {
        var guard = waiting("guard");
        var phase = sc.phases.the<ZUN_PhaseReinforcement>();
        phase.addReinforcement(toHome(5, guard));
        phase.addModificator(
            new Modificator(
                ModificatorEffectType.ReinforcementsDelayed,
                ModificatorType.Malus,
                ModificatorDurationType.Permanent,
                "",
                2,
                GamePhaseType.Reinforcements,
                false
            )
            {
                refIds = [red.id],
            }
        );

        List<int> arrives = [];
        for (int turn = 1; turn <= 9; turn++)
        {
            sc.current!.currentTurn = turn;
            if (phase.canExecute(sc))
                arrives.Add(turn);
        }
        Assert.Equal([7], arrives);
    }

    [Theory]
    [InlineData(2, false), InlineData(3, true), InlineData(5, true), InlineData(6, false)]
    public void Some_reinforcements_need_a_certain_tension(int tension, bool comes)
    {
        var order = toHome(1, waiting("guard"));
        (order.tensionIndexCondition, order.minTensionIndex, order.maxTensionIndex) = (true, 3, 5);
        sc.current!.tensionIndex = tension;
        Assert.Equal(comes, order.canBeApplied(sc, true, 0));
    }

    /// <summary>The last character of each pattern tells whether they come when Red holds both regions, the first when it
    /// holds none.</summary>
    [Theory]
    [InlineData(ConditionOptionsOperator.AllOptions, "--+"), InlineData(ConditionOptionsOperator.AnyOption, "-++")]
    [InlineData(ConditionOptionsOperator.NoneOption, "+--"), InlineData(ConditionOptionsOperator.InRange, "-+-")]
    public void Some_reinforcements_need_enough_held_regions(ConditionOptionsOperator share, string comes)
    {
        var camp = Some.region(sc, "Camp", red);
        var order = new Reinforcement(red, Some.stack(waiting("guard")), new QV_RegionList([camp]), 1, null, false, false)
        {
            controlCondition = true,
            controllingSide = red,
            controlledZone = new MapZone(MapZoneType.Regions),
            numRegionsToControl = share,
            minRegionsControlled = 1,
            maxRegionsControlled = 1,
        };
        order.controlledZone.addRegions(new([home, hill]));
        string seen = "";
        for (int held = 0; held <= 2; held++)
        {
            (home.nationSide, hill.nationSide) = (sc.nationSides[held > 0 ? 0 : 1], sc.nationSides[held > 1 ? 0 : 1]);
            seen += order.canBeApplied(sc, true, 0) ? "+" : "-";
        }
        Assert.Equal(comes, seen);
    }

    /// <summary>Red's town on the hill has a port, and its guard arrives there. Each rule is followed by a change that breaks it.</summary>
    static readonly Dictionary<string, (Action<Reinforcement> rule, Action<QV_Region, QV_Nation> change)> demands = new()
    {
        ["the region belongs to the side"] = (order => order.ifRegionControlled = true, (hill, blue) => hill.nationSide = null),
        ["the side has few victory points"] = (
            order => (order.victoryPointsCondition, order.maxVictoryPoints) = (true, 5),
            (hill, blue) => GM.sc.players.current!.nationSide!.victoryPoints = 6
        ),
        ["the side holds the town"] = (
            order =>
                (order.controlCondition, order.controllingSide, order.controlledStructures, order.numStructuresToControl) = (
                    true,
                    order.side,
                    [.. GM.sc.structures],
                    ConditionOptionsOperator.AllOptions
                ),
            (hill, blue) => hill.structure!.nation = blue
        ),
        ["no enemy is there"] = (
            order => order.destMustBeEnnemyFree = true,
            (hill, blue) => hill.placeStack(Some.stack(Some.unit(nation: blue)))
        ),
        ["the region is supplied"] = (order => order.destMustBeSupplied = true, (hill, blue) => hill.setSupplied(false)),
        ["there is a port"] = (
            order => (order.ifRegionHasStructure, order.structureType) = (true, StructureTypeCondOption.Port),
            (hill, blue) => hill.structure!.isPort = false
        ),
        ["the units can enter the town"] = (
            order =>
                (order.ifRegionHasStructure, order.structureType, order.arrivesInRegionStructure) = (
                    true,
                    StructureTypeCondOption.AnyStructure,
                    true
                ),
            (hill, blue) => hill.structure!.nation = blue
        ),
    };

    public static TheoryData<string> demanded() => [.. demands.Keys];

    [Theory, MemberData(nameof(demanded))]
    public void Reinforcements_come_only_if(string condition)
    {
        var (rule, change) = demands[condition];
        Some.structure(sc, hill, port: true).nation = red.mainNation;
        hill.setSupplied(true);
        var guard = waiting("guard");
        Reinforcement free = new(red, Some.stack(guard), new QV_RegionList(hill), 1, null, false, false),
            bound = free.copy();
        rule(bound);
        Assert.True(bound.canBeApplied(sc, true, 0));

        change(hill, sc.nationSides[1]!.mainNation!);
        Assert.Equal((true, false), (free.canBeApplied(sc, true, 0), bound.canBeApplied(sc, true, 0)));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Reinforcements_in_a_town_join_the_battle_outside_unless_it_is_a_fortress(bool isFortress)
    {
        var town = Some.structure(sc, hill);
        (town.nation, town.isFortification) = (red.mainNation, isFortress);
        var late = waiting("late");
        hill.openBattle();
        place(
            new Reinforcement(red, Some.stack(late), new QV_RegionList(hill), 1, null, false, false)
            {
                ifRegionHasStructure = true,
                structureType = StructureTypeCondOption.AnyStructure,
                arrivesInRegionStructure = true,
            }
        );
        Assert.Equal(!isFortress, hill.unitsAllied(red, false).contains(late));
    }

    [Fact]
    public void Reinforcements_can_arrive_in_the_town_or_wait_to_be_bought()
    {
        var town = Some.structure(sc, hill);
        town.nation = red.mainNation;
        QV_Unit guard = waiting("guard"),
            recruit = waiting("recruit");
        var toTown = new Reinforcement(red, Some.stack(guard), new QV_RegionList(hill), 1, null, false, false)
        {
            ifRegionHasStructure = true,
            structureType = StructureTypeCondOption.AnyStructure,
            arrivesInRegionStructure = true,
        };
        (recruit.poolStatus, recruit.canBeBought) = (UnitStatusType.Not_Available, false);
        var toPool = toHome(1, recruit);
        (toPool.destType, toPool.destNation) = (ReinforcementDestination.InForcePool, red.mainNation);
        place(toTown);
        place(toPool);

        Assert.Equal((true, UnitStatusType.On_Map), (town.contains(guard), guard.poolStatus));
        Assert.Equal((true, UnitStatusType.In_Force_Pool), (recruit.canBeBought, recruit.poolStatus));
    }

    [Fact]
    public void Ships_that_are_sent_to_a_land_region_arrive_in_its_port()
    {
        var port = Some.structure(sc, home, port: true);
        var (guard, frigate) = (waiting("guard"), waiting("frigate", DomainType.Sea));

        Assert.True(place(toHome(1, guard)).Single().isSuccess);
        var toPort = toHome(1, frigate);
        Assert.True(toPort.canBeApplied(sc, true, 0));
        var results = place(toPort);

        Assert.Equal([false, true], results.Select(result => result.isSuccess));
        Assert.Equal(
            (true, false, true),
            (home.contains(guard, false, false), home.contains(frigate, false, false), port.contains(frigate))
        );
    }

    [Fact]
    public void Refused_reinforcements_wait_unchanged()
    {
        Some.structure(sc, home, port: true).nation = sc.nationSides[1]!.mainNation;
        var frigate = waiting("frigate", DomainType.Sea);
        var order = toHome(1, frigate);
        order.initiallyAltered = true;

        Assert.Equal([frigate], place(order).Single().rejectedUnits!);
        Assert.Equal((2, UnitStatusType.In_Force_Pool), (frigate.stepsCurrent, frigate.poolStatus));
    }

    List<ReinforcementResult> place(Reinforcement order)
    {
        order.canBeApplied(sc, true, 0);
        return new ReinforcementPlacement(sc, order).place();
    }

    [Fact]
    public void Reinforcements_join_the_first_of_the_biggest_stacks()
    {
        hill.placeStack(Some.stack(Some.unit("a", red.mainNation), Some.unit("b", red.mainNation)));
        home.placeStack(Some.stack(Some.unit("c", red.mainNation), Some.unit("d", red.mainNation)));
        var order = toHome(1, waiting("guard"));
        order.setDestinationType(ReinforcementDestination.OnBiggestStack);

        Assert.Equal(home, place(order).Single().destinationRegion);
    }

    [Fact]
    public void Reinforcements_can_join_any_stack_of_their_side_and_domain()
    {
        var town = Some.structure(sc, home, airport: true);
        town.nation = red.mainNation;
        QV_Unit garrison = Some.unit("garrison", red.mainNation),
            army = Some.unit("army", red.mainNation);
        town.addUnit(garrison);
        Some.army(sc, hill, army);
        Some.army(sc, hill, Some.unit("balloon", red.mainNation, DomainType.Air));
        Some.army(sc, hill, Some.unit("enemy", sc.nationSides[1]!.mainNation));
        var guard = waiting("guard");
        var order = toHome(1, guard);
        order.setDestinationType(ReinforcementDestination.OnFriendlyStack);
        Assert.True(order.canBeApplied(sc, true, 0));

        var request = (StackSelectionRequest)order.getDestinationRequest(sc.regions)!;
        Assert.Equal([garrison, army], request.selectableItems!.Select(stack => stack.firstUnit));
        request.selectItem(request.selectableItems![0]);
        new ReinforcementPlacement(sc, order).place();
        Assert.True(town.contains(guard));
    }

    [Fact]
    public void Aircraft_join_the_biggest_stack_of_aircraft()
    {
        QV_Structure barracks = Some.structure(sc, home, airport: true),
            airport = Some.structure(sc, hill, airport: true);
        airport.nation = red.mainNation;
        barracks.addStack(Some.stack(Some.unit(nation: red.mainNation), Some.unit(nation: red.mainNation)));
        airport.addUnit(Some.unit(nation: red.mainNation, domain: DomainType.Air));
        var order = toHome(1, waiting("balloon", DomainType.Air));
        order.setDestinationType(ReinforcementDestination.OnBiggestStack);

        Assert.Equal(hill, place(order).Single().destinationRegion);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    [InlineData(false, false, false)]
    public void Supplies_reach_a_besieged_town_only_through_an_open_port(bool isPort, bool hasBlockade, bool comes)
    {
        var town = Some.structure(sc, home, port: isPort);
        home.setSupplied(true);
        town.setSiege(true);
        town.hasBlockade = hasBlockade;
        var order = new Reinforcement(red, Some.stack(waiting("guard")), new QV_StructureList(town), 1, null, false, false)
        {
            destMustBeSupplied = true,
        };
        Assert.Equal(comes, order.canBeApplied(sc, true, 0));
    }

    [Fact]
    public void Reinforcements_take_an_empty_region_where_they_arrive()
    {
        home.nationSide = sc.nationSides[1];
        place(toHome(1, waiting("guard")));
        Assert.Equal(red, home.nationSide);
    }

    [Fact]
    public void Submarines_arrive_hidden()
    {
        var submarine = waiting("submarine", DomainType.Sea);
        submarine.hasCamouflage = true;
        home.terrain!.domain = DomainType.Sea;
        place(toHome(1, submarine));
        Assert.True(submarine.hidden);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_successor_joins_the_biggest_stack_if_the_capital_is_lost(bool isTown)
    {
        QV_Unit chief = Some.leader(nation: red.mainNation),
            heir = waiting("heir");
        (heir.category, chief.convertInto, red.mainNation!.capital) = (UnitCategoryType.Leader, heir, home);
        if (isTown)
            Some.structure(sc, home);
        sc.units.add(chief);
        Some.army(sc, hill, Some.unit(nation: red.mainNation));
        sc.units.killUnit(chief, UnitDamageCause.Combat, hill.id);
        sc.units.manageDeadLeader(sc, chief, hill, null);

        home.changeNationality(sc, sc.nationSides[1], 0, includeStructure: true);
        sc.current!.currentTurn++;
        await Some.play<ZUN_PhaseReinforcement>(sc);

        Assert.Equal(hill, sc.regions.regionWith(heir, true, true));
    }

    [Fact]
    public void Reinforcements_that_were_added_in_play_survive_a_save()
    {
        var (guard, captain) = (waiting("guard"), Some.leader(nation: red.mainNation));
        sc.units.add(captain);
        hill.placeStack(Some.stack(captain));
        var toLeader = new Reinforcement
        {
            side = red,
            units = [guard],
            turnNumber = 1,
            targetLeader = captain,
            additional = true,
        };
        var phase = sc.phases.the<ZUN_PhaseReinforcement>();
        phase.addReinforcement(toLeader);
        phase.addReinforcement(toHome(4, guard));
        var saved = phase.toDictionary();

        var loaded = new ZUN_PhaseReinforcement();
        loaded.fromDictionary(saved);
        loaded.updateIdModels(sc);

        Assert.Equal(ParserUtil.encode(saved), ParserUtil.encode(loaded.toDictionary()));
        Assert.Equal(2, loaded.properties.Count);
        Assert.True(loaded.canExecute(sc));
        Assert.Equal(hill, place(loaded.properties[0]).Single().destinationRegion);
    }

    [Fact]
    public void A_reinforcement_without_a_destination_is_ignored()
    {
        Assert.False(new Reinforcement().fromDictionary(new() { ["sideId"] = red.id.ToString(), ["turnNumber"] = 1 }));
    }

    [Fact]
    public void Land_units_are_sent_home_to_the_capital_and_ships_to_the_main_port()
    {
        var nation = red.mainNation!;
        var port = Some.structure(sc, hill, port: true);
        port.nation = nation;
        (nation.capital, nation.mainPort) = (home, port);
        home.pForbiddenUnits = Some.stack(waiting("outcast"));
        var (guard, frigate, balloon) = (waiting("guard"), waiting("frigate", DomainType.Sea), waiting("balloon", DomainType.Air));

        var orders = new TeleportOrders(sc, null, destroyRejectedUnits: false);
        orders.toCapital(Some.stack(guard, frigate));

        Assert.Equal(
            [ReinforcementDestination.OnSpecifiedRegion, ReinforcementDestination.OnSpecifiedStructure],
            orders.made.Select(order => order.destType)
        );
        Assert.All(orders.made, order => Assert.True(order.teleport));
        Assert.Equal(0, orders.rejected.unitCount());

        orders.toBase(Some.stack(balloon));
        Assert.Equal([balloon], orders.rejected.toUnit()); // it never had a base
    }
}
