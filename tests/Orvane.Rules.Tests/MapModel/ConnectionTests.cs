namespace Orvane.Rules.Tests;

public class ConnectionTests
{
    readonly ScenarioController sc = Some.war("Reds", "Blues");
    QV_NationSide reds => sc.nationSides[0]!;
    QV_NationSide blues => sc.nationSides[1]!;

    [Theory]
    [InlineData(LocomotionType.RailRoad, NaturalType.BigRiver, true, 0, true)]
    [InlineData(LocomotionType.RailRoad, NaturalType.BigRiver, false, 2, false)]
    [InlineData(LocomotionType.RailRoadBridge, NaturalType.BigRiver, false, 0, false)]
    [InlineData(LocomotionType.RoadBridge, NaturalType.BigRiver, false, 0.5f, true)]
    [InlineData(LocomotionType.Bridge, NaturalType.BigRiver, true, 0, false)]
    [InlineData(LocomotionType.Port, NaturalType.Strait, true, 2, false)]
    [InlineData(LocomotionType.None, NaturalType.MountainPass, true, -1, false)]
    public void The_cost_of_a_connection_depends_on_its_road_and_river(
        LocomotionType way,
        NaturalType between,
        bool byTrain,
        float cost,
        bool sparesTheGround
    )
    {
        var crossing = Some.connection(sc, Some.region(sc, "Aln", reds), Some.region(sc, "Bree", reds), way, between);
        var stack = Some.stack(Some.unit(nation: reds.mainNation));

        Assert.Equal((cost, sparesTheGround), (crossing.crossCost(stack, byTrain, false), crossing.cancelTerrainCost(stack, byTrain)));
    }

    [Fact]
    public void Trains_run_only_between_regions_of_the_stacks_own_side()
    {
        QV_Region a = Some.region(sc, "Aln", reds),
            b = Some.region(sc, "Bree", reds);
        var rails = Some.connection(sc, a, b, LocomotionType.RailRoad, NaturalType.LittleRiver);

        Assert.Equal(1, rails.crossCost(Some.stack(Some.unit(nation: blues.mainNation)), true, false));

        b.nationSide = blues;
        Assert.Equal(1, rails.crossCost(Some.stack(Some.unit(nation: reds.mainNation)), true, false));
    }

    [Fact]
    public void A_card_changes_the_kind_of_a_connection_until_it_ends()
    {
        var rails = Some.connection(sc, Some.region(sc, "Aln"), Some.region(sc, "Bree"), LocomotionType.RailRoad);
        var card = SystemUtil.newGuid();
        rails.addModificator(Some.modificator(ModificatorEffectType.SetLocomotionType) with { strings = ["Road"], originObjectId = card });

        Assert.Equal(LocomotionType.Road, rails.locomotionType);
        Assert.Equal("RailRoad", rails.toDictionary()["locomotionType"]);

        rails.removeModificators(card, false);
        Assert.Equal(LocomotionType.RailRoad, rails.locomotionType);
    }

    [Theory]
    [InlineData(ConnectionDirectionType.None, true, "+", false)]
    [InlineData(ConnectionDirectionType.AtoB, true, "", true)]
    [InlineData(ConnectionDirectionType.AtoB, false, "-+", true)]
    [InlineData(ConnectionDirectionType.AtoB, true, "+-", false)]
    public void The_latest_card_decides_whether_a_connection_is_one_way(
        ConnectionDirectionType direction,
        bool flag,
        string cards,
        bool oneWay
    )
    {
        var connection = new RegionConnection { connectionDirection = direction, pIsOneWay = flag };
        foreach (char card in cards)
            connection.addModificator(
                Some.modificator(
                    card == '+' ? ModificatorEffectType.OneWayConnectionEnabled : ModificatorEffectType.OneWayConnectionDisabled
                )
            );

        Assert.Equal(oneWay, connection.isOneWay);
    }

    [Fact]
    public void The_neighbours_of_a_region_follow_from_its_connections()
    {
        QV_Region a = Some.region(sc, "Aln"),
            b = Some.region(sc, "Bree"),
            c = Some.region(sc, "Cray"),
            sea = Some.region(sc, "Deep", domain: DomainType.Sea);
        var ab = Some.connection(sc, a, b);
        Some.connection(sc, b, c);
        Some.connection(sc, a, c);
        Some.connection(sc, a, sea, LocomotionType.Port);

        Assert.Equal([b, c, sea], a.connectedRegions);
        Assert.Equal([c], a.connectedCommonRegions(b));
        Assert.Equal([sea], a.connectedNotCommonRegions(b));
        Assert.Same(ab, a.connectionWith(b));

        ab.regionB = sea;
        Assert.Equal([sea, c, sea], a.connectedRegions);
    }
}
