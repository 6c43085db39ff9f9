namespace Orvane.Rules.Tests.Turn;

public class SupplyTests
{
    readonly ScenarioController sc = Some.war("Red", "Blue");
    readonly QV_NationSide red,
        blue;
    readonly QV_Region source,
        bay,
        coast,
        inland;

    // Red's source of supply is on the coast. Another port and the land behind it can only be supplied across the sea.
    public SupplyTests()
    {
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        source = Some.region(sc, "Source", red);
        bay = Some.region(sc, "Bay", null, DomainType.Sea);
        coast = Some.region(sc, "Coast", red);
        inland = Some.region(sc, "Inland", red);
        foreach (var port in new[] { source, coast })
        {
            port.nation = red.mainNation;
            Some.structure(sc, port, port: true);
            Some.connection(sc, port, bay, LocomotionType.Port);
        }
        Some.connection(sc, coast, inland);
        source.isSupplySource = true;
        source.supplySource!.addAllowedSide(red);
    }

    bool[] supplied()
    {
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        return [source.isSupplied(), bay.isSupplied(), coast.isSupplied(), inland.isSupplied()];
    }

    [Fact]
    public void Supply_crosses_the_sea_from_port_to_port() => Assert.Equal([true, true, true, true], supplied());

    [Fact]
    public void A_region_gets_supply_as_soon_as_a_supplied_side_takes_it()
    {
        coast.nationSide = blue;
        Assert.Equal([true, true, false, false], supplied());
        sc.changeNationality(coast, red);
        Assert.Equal((true, true), (coast.isSupplied(), inland.isSupplied()));
    }

    /// <summary>Players read this before a march. Troops that land on a beach or go too far ahead are cut off a turn later.</summary>
    [Fact]
    public void A_march_is_supplied_only_over_land_that_it_takes()
    {
        coast.nationSide = inland.nationSide = blue;
        var beyond = Some.region(sc, "Beyond", blue);
        Some.connection(sc, inland, beyond);
        supplied();

        Assert.False(starvesIn(beyond, coast, inland, beyond));
        Assert.Equal(inland, ZUN_PhaseSupply.onlyFeeder(beyond, new HashSet<QV_Region> { coast, inland, beyond }, red, sc));
        Assert.True(starvesIn(beyond, inland, beyond));
        Assert.True(starvesIn(inland, coast));
        Assert.False(starvesIn(source));

        bool starvesIn(QV_Region goal, params QV_Region[] taken) => ZUN_PhaseSupply.wouldStarve(goal, taken.ToHashSet(), red, sc);
    }

    [Fact]
    public void An_enemy_fleet_stops_supply_if_blockades_count()
    {
        bay.placeStack(Some.stack(Some.unit("frigate", blue.mainNation, DomainType.Sea)));
        sc.current!.sRule_blockadeStopsSupply = false;
        Assert.Equal([true, true, true, true], supplied());

        sc.current.sRule_blockadeStopsSupply = true;
        Assert.Equal([true, false, false, false], supplied());
    }

    [Fact]
    public void A_card_can_stop_supply_through_ports()
    {
        red.addModificator(Some.modificator(ModificatorEffectType.SideBlockPortSupply));
        Assert.Equal([true, true, false, false], supplied());
    }

    [Theory]
    [InlineData(SupplyBarrierType.Blockade)]
    [InlineData(SupplyBarrierType.ForeignLand)]
    [InlineData(null)]
    public void The_reason_for_missing_supply_is_named_if_there_is_only_one(SupplyBarrierType? barrier)
    {
        sc.current!.sRule_blockadeStopsSupply = true;
        if (barrier != SupplyBarrierType.ForeignLand)
            bay.placeStack(Some.stack(Some.unit("frigate", blue.mainNation, DomainType.Sea)));
        if (barrier != SupplyBarrierType.Blockade)
            coast.nationSide = blue;
        Assert.False(supplied()[3]);
        Assert.Equal(barrier, ZUN_PhaseSupply.barriers(sc, red)(inland)?.type);
    }

    [Fact]
    public void Barren_regions_get_supply_only_by_road()
    {
        inland.terrain!.allowSupply = false;
        Assert.Equal([true, true, true, false], supplied());

        coast.connectionWith(inland)!.pLocomotionType = LocomotionType.Road;
        Assert.Equal([true, true, true, true], supplied());
    }

    [Fact]
    public void A_stack_without_supply_uses_up_only_one_supply_unit()
    {
        red.addModificator(Some.modificator(ModificatorEffectType.SideBlockPortSupply));
        var infantry = Some.unit("infantry", red.mainNation);
        infantry.isSupplyDependant = true;
        QV_Unit[] wagons = [Some.unit("wagon 1", red.mainNation), Some.unit("wagon 2", red.mainNation)];
        foreach (var wagon in wagons)
            (wagon.category, wagon.isSupply) = (UnitCategoryType.Support, true);
        foreach (var unit in wagons.Append(infantry))
            sc.units.add(unit);
        inland.placeStack(Some.stack([infantry, .. wagons]));

        var supply = sc.phases.the<ZUN_PhaseSupply>();
        supply.initialize(sc);
        var record = supply.toDictionary();
        supply.reset(true);
        supply.fromDictionary(record);
        supply.initialize(sc);
        supply.endExecute(sc);

        Assert.True(infantry.isSupplied());
        Assert.Single(wagons, wagon => !wagon.hasStatus(UnitStatusType.On_Map));
        Assert.Equal(2, inland.units(false).count);
    }

    [Fact]
    public void An_army_without_supply_slows_down_and_then_starves()
    {
        red.addModificator(Some.modificator(ModificatorEffectType.SideBlockPortSupply));
        QV_Unit infantry = Some.unit(nation: red.mainNation),
            partisans = Some.unit(nation: red.mainNation);
        infantry.isSupplyDependant = true;
        Some.army(sc, inland, infantry, partisans);
        sc.current!.turnsSurvivedWithoutSupply = 2;
        var supply = sc.phases.the<ZUN_PhaseSupply>();
        for (int turn = 0; turn < 3; turn++, sc.current.currentTurn++)
        {
            Assert.False(infantry.isDead);
            supply.initialize(sc);
            Assert.Equal((1, 3), (infantry.moveRange(true), partisans.moveRange(true)));
            supply.reset(false);
        }
        Assert.Equal((true, false), (infantry.isDead, partisans.isDead));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Units_get_supply_again_aboard_a_ship_or_inside_a_town(bool aboard)
    {
        var marines = Some.passenger(nation: red.mainNation);
        marines.isSupplyDependant = true;
        marines.setSupplied(false, sc.currentTurn, 2, out _);
        sc.units.add(marines);
        var ship = Some.transport(nation: red.mainNation);
        Some.army(sc, bay, ship);
        if (aboard)
            ship.addTransportedUnit(marines);
        else
            coast.structure!.addUnit(marines);
        Assert.Equal((true, false), (marines.insideHost, marines.isSupplied()));

        sc.phases.the<ZUN_PhaseSupply>().initialize(sc);
        Assert.True(marines.isSupplied());
    }
}
