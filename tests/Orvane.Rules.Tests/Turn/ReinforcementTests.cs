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

    [Fact]
    public void Ships_that_are_sent_to_a_land_region_arrive_in_its_port()
    {
        var port = Some.structure(sc, home, port: true);
        var (guard, frigate) = (waiting("guard"), waiting("frigate", DomainType.Sea));

        Assert.True(place(toHome(1, guard)).Single().isSuccess);
        var results = place(toHome(1, frigate));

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
