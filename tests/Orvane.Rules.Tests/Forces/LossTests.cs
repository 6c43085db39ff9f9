namespace Orvane.Rules.Tests;

public class LossTests
{
    readonly Chronicle chronicle = new();
    readonly ScenarioController sc;
    readonly QV_NationSide side;
    readonly QV_Region land,
        sea;

    public LossTests()
    {
        sc = Some.war(new Table(chronicle, _ => throw new InvalidOperationException()), "Velmar", "Oster");
        side = sc.nationSides[0]!;
        land = Some.region(sc, "land", side);
        sea = Some.region(sc, "sea", domain: DomainType.Sea);
        Some.connection(sc, land, sea);
    }

    QV_Nation nation => side[0]!;

    QV_Unit registered(QV_Unit unit, QV_Region? region = null)
    {
        unit.nation = nation;
        sc.units.add(unit);
        if (region != null)
            region.placeStack(Some.stack(unit));
        else if (!unit.insideTransport)
            unit.poolStatus = UnitStatusType.In_Force_Pool;
        return unit;
    }

    async Task<List<GameEvent>> told()
    {
        await sc.table.show();
        return chronicle.events;
    }

    StatisticPlayerTurn record => sc.statistics.of(sc.currentTurn, sc.players.current)!;

    [Fact]
    public async Task A_unit_dies_once_however_often_it_is_hit()
    {
        var unit = registered(Some.unit(), land);
        sc.units.hitUnit(unit, UnitDamageCause.Combat, land.id, 3);
        sc.units.hitUnit(unit, UnitDamageCause.Combat, land.id, 1);
        sc.units.killUnit(unit, UnitDamageCause.Debug, Guid.Empty);

        Assert.Equal(
            [
                new UnitHit(unit, 3, UnitDamageCause.Combat),
                new UnitKilled(unit, UnitDamageCause.Combat),
                new UnitHit(unit, 1, UnitDamageCause.Combat),
            ],
            await told()
        );
        Assert.Single(record.unitDeaths);
        Assert.Equal([(3, true), (1, true)], record.unitHits.Select(hit => (hit.hitValue, hit.death)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_unit_lost_for_unpaid_upkeep_is_reported_with_its_region(bool isInTown)
    {
        var unit = registered(Some.unit(steps: 1), land);
        if (isInTown)
            sc.place(Some.stack(unit), Some.structure(sc, land));

        sc.units.hitUnit(unit, UnitDamageCause.DisbandPenalty, Guid.Empty, 1);

        Assert.Equal(land, (await told()).OfType<UnitKilled>().Single().place);
    }

    [Theory]
    [InlineData(UnitDamageCause.Combat, true)]
    [InlineData(UnitDamageCause.Overrun, false)]
    public async Task Units_that_cannot_stay_at_sea_die_with_their_transport(UnitDamageCause cause, bool marinesSurvive)
    {
        QV_Unit ship = Some.transport(),
            infantry = Some.passenger(),
            marines = Some.passenger(name: "marines");
        marines.addMoveDomain(DomainType.Sea, setMain: false);
        ship.addTransportedUnit(Some.stack(infantry, marines));
        registered(infantry);
        registered(marines);
        registered(ship, sea);
        Assert.Empty(sc.checkPlaces());

        sc.units.killUnit(ship, cause, sea.id);

        Assert.Equal(
            marinesSurvive ? [ship, infantry] : [ship, infantry, marines],
            (await told()).OfType<UnitKilled>().Select(killed => killed.unit)
        );
        Assert.Equal(marinesSurvive, sea.contains(marines, false, false));
        Assert.Empty(sc.checkPlaces());

        sc.removeDeadUnits();
        Assert.Equal((UnitStatusType.Not_Available, 2), (infantry.poolStatus, infantry.stepsCurrent));
        Assert.False(sea.contains(ship, false, false));
        Assert.Empty(sc.checkPlaces());
    }

    [Fact]
    public void Hits_are_spread_over_the_units_and_spare_the_leader()
    {
        SystemUtil.initRNG(5);
        QV_Unit brave = Some.unit(steps: 4, moral: 5),
            shy = Some.unit(steps: 4, moral: 1),
            leader = Some.leader();

        var damages = sc.units.distributeHits(
            Some.stack(leader, brave, shy),
            UnitDamageCause.Card,
            Guid.Empty,
            5,
            LossDistribution.LowestMorale
        )!;

        Assert.Equal([(shy, 3), (brave, 2)], damages.Select(damage => (damage.unit, damage.damages)));
        Assert.True(leader.isFullHealth);
        Assert.Null(sc.units.distributeHits(Some.stack(brave), UnitDamageCause.Card, Guid.Empty, 5, LossDistribution.None));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void Exactly_the_given_number_of_units_is_eliminated(int toKill, bool allAtOnce)
    {
        SystemUtil.initRNG(5);
        long draws = sc.chance.draws;
        var stack = Some.stack(Some.leader(), Some.unit(), Some.unit(), Some.unit());

        sc.units.eliminateCombatUnits(stack, UnitDamageCause.CannotRetreat, land.id, toKill, LossDistribution.Random);

        Assert.Equal(toKill, stack.deadCount());
        Assert.Equal(allAtOnce, sc.chance.draws == draws);
    }

    QV_Unit heirOf(QV_Unit leader) => leader.convertInto = registered(Some.leader(LeaderRankType.Star_2));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_successor_joins_the_units_of_the_dead_leader(bool isBought)
    {
        var leader = registered(Some.leader());
        var heir = heirOf(leader);
        heir.setSteps(1);
        if (isBought)
        {
            land.addAnchor(RegionAnchorType.Production);
            land.addProduction(heir);
            heir.setInProduction(true);
        }
        land.placeStack(Some.stack(leader, registered(Some.unit())));
        leader.setDead(true);

        sc.units.manageDeadLeaders(sc, land.units(false), land, null);

        Assert.True(land.contains(heir, false, false));
        Assert.Equal((UnitStatusType.On_Map, 2), (heir.poolStatus, heir.stepsCurrent));
        Assert.Equal((false, null), (heir.isInProduction, sc.regions.getProductionRegion(heir)));
        Assert.Equal([new LeaderReplaced(leader, heir, asReinforcement: false)], await told());
        Assert.Empty(sc.checkPlaces());
    }

    [Theory]
    [InlineData("none", ReinforcementDestination.OnBiggestStack)]
    [InlineData("lost", ReinforcementDestination.OnBiggestStack)]
    [InlineData("region", ReinforcementDestination.OnSpecifiedRegion)]
    [InlineData("structure", ReinforcementDestination.OnSpecifiedStructure)]
    public void The_successor_of_a_leader_who_died_alone_arrives_next_turn(string capital, ReinforcementDestination destination)
    {
        if (capital != "none")
            nation.capital = Some.region(sc, "capital", capital == "lost" ? sc.nationSides[1] : side);
        if (capital == "structure")
            Some.structure(sc, nation.capital!).nation = nation;
        var leader = registered(Some.leader(), land);
        var heir = heirOf(leader);
        leader.setDead(true);

        sc.units.manageDeadLeader(sc, leader, land, null);

        var scheduled = Assert.Single(sc.phases.the<ZUN_PhaseReinforcement>().properties);
        Assert.Equal((destination, sc.currentTurn + 1), (scheduled.destType, scheduled.turnNumber));
        Assert.Equal([heir], scheduled.units!);
        Assert.Equal(UnitStatusType.In_Force_Pool, heir.poolStatus);
    }

    [Fact]
    public void Every_unit_is_in_exactly_one_place_after_each_move()
    {
        QV_Unit ship = registered(Some.transport(2), sea),
            first = registered(Some.passenger(2), land),
            second = registered(Some.passenger(2), land);
        var town = Some.structure(sc, land);
        var slot = land.unitAnchor(Some.stack(first))!;

        Assert.Equal([second], sc.place(Some.stack(first, second), ship));
        Assert.Empty(sc.checkPlaces());
        Assert.Equal([ship], sc.place(Some.stack(first, second, ship), town));
        Assert.Empty(sc.checkPlaces());
        sc.place(Some.stack(first), slot);
        Assert.Empty(sc.checkPlaces());
        second.canBeBought = true;
        sc.placeInPool(Some.stack(second));
        Assert.Empty(sc.checkPlaces());
        Assert.Equal(UnitStatusType.In_Force_Pool, second.poolStatus);

        sea.placeStack(Some.stack(first));
        first.insideTransport = true;
        Assert.Equal(2, sc.checkPlaces().Count);
    }
}
