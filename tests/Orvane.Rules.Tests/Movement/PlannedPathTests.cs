using static Orvane.Rules.RegionState;

namespace Orvane.Rules.Tests.Movement;

public class PlannedPathTests
{
    readonly ScenarioController sc = Some.war("Red", "Blue");
    readonly QV_NationSide red,
        blue;
    readonly QV_Region start,
        next;

    public PlannedPathTests()
    {
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        start = Some.region(sc, "Start", red);
        next = Some.region(sc, "Next", blue);
    }

    MovementUnitView plan(double range = 3, DomainType domain = DomainType.Land)
    {
        var path = new MovementUnitView(Some.stack(Some.unit(nation: red[0], domain: domain, range: range)), domain);
        path.add(start);
        return path;
    }

    [Theory]
    [InlineData(LocomotionType.Road, NaturalType.None, 3, MoveSelectedPass, 0.5)]
    [InlineData(LocomotionType.Road, NaturalType.None, 3, MoveSelectedCrush, 1.5)]
    [InlineData(LocomotionType.Road, NaturalType.None, 3, MoveSelectedCrushNoCombatUnit, 0.5)]
    [InlineData(LocomotionType.None, NaturalType.BigRiver, 3, MoveSelectedBattle, 5)]
    [InlineData(LocomotionType.None, NaturalType.BigRiver, 3, MoveSelectedNoLeader, 2)]
    [InlineData(LocomotionType.None, NaturalType.MountainPass, 1, MoveSelectedPass, 0)]
    [InlineData(LocomotionType.Bridge, NaturalType.BigRiver, 2, MoveSelectedPass, 2)]
    [InlineData(LocomotionType.Port, NaturalType.None, 2, MoveSelectedPassToPort, 0)]
    public void A_step_costs_the_connection_and_the_terrain_behind_it(
        LocomotionType way,
        NaturalType between,
        int ground,
        RegionState state,
        double cost
    )
    {
        Some.connection(sc, start, next, way, between);
        next.terrain!.moveCost = ground;
        Assert.Equal(cost, plan().regionMoveCost(next, state));
        Assert.Equal(1, plan(domain: DomainType.Air).regionMoveCost(next, state));
    }

    [Fact]
    public void Only_one_step_may_cost_more_moves_than_are_left()
    {
        var beyond = Some.region(sc, "Beyond");
        Some.connection(sc, start, next);
        Some.connection(sc, next, beyond);
        next.terrain!.moveCost = 3;

        var path = plan(range: 2);
        path.add(next);
        Assert.Equal((2, 0), (path.moveCount, path.remainingMove(false)));

        path.add(beyond);
        Assert.Equal((4, -2, 0), (path.moveCount, path.remainingMove(true), path.remainingMove(false)));
    }

    [Fact]
    public void One_way_connections_and_cards_can_close_a_path()
    {
        var link = Some.connection(sc, start, next);
        var path = plan();
        link.pIsOneWay = true;
        link.connectionDirection = ConnectionDirectionType.AtoB;
        Assert.True(path.canPassThrough(link, DomainType.Land, start));
        Assert.False(path.canPassThrough(link, DomainType.Air, next));
        Assert.Equal(L.str("Movement_Connection_Wrong_Way"), path.lastError);

        link.addModificator(
            new Modificator(
                ModificatorEffectType.NoLandMove,
                ModificatorType.Malus,
                ModificatorDurationType.Permanent,
                "Landslide",
                0,
                false
            )
            {
                refIds = [blue.id],
            }
        );
        Assert.True(path.canPassThrough(link, DomainType.Land, start));
        sc.players.current = sc.players[1];
        Assert.False(path.canPassThrough(link, DomainType.Land, start));
        Assert.Equal("Landslide", path.lastError);
    }

    [Fact]
    public void The_text_of_a_path_contains_its_costs_and_refusals()
    {
        Some.connection(sc, start, next, LocomotionType.Road);
        var path = plan();
        path.add(next);
        Assert.StartsWith(
            $"Start > Next +0.5 ({L.str("Connection_LocomotionType_Road")} +0.5 ",
            path.pathToString(" > ", true, false, false)
        );

        path.setState(1, MoveSelectedNoMoveLeft);
        Assert.Equal($"Start > Next ({L.str("Movement_No_More_Remaining_Moves")}) ", path.pathToString(" > ", true, false, false));
    }

    /// <summary>The path leads across a river into a forest, on a road into the next one, and into hills for
    /// which there are no move points left.</summary>
    [Fact]
    public void A_path_lists_everything_that_makes_it_too_costly()
    {
        var (paved, beyond) = (Some.region(sc, "Paved", red), Some.region(sc, "Beyond", red));
        Some.connection(sc, start, next, LocomotionType.None, NaturalType.LittleRiver);
        Some.connection(sc, next, paved, LocomotionType.Road);
        Some.connection(sc, paved, beyond);
        var path = plan();
        foreach (var (region, ground, cost) in new[] { (next, "Forest", 2), (paved, "Forest", 2), (beyond, "Hills", 3) })
        {
            (region.terrain!.name, region.terrain.moveCost) = (ground, cost);
            path.add(region);
        }
        path.setState(3, MoveSelectedNoMoveLeft);
        Assert.Equal([(L.str("Connection_NaturalType_LittleRiver"), 1), (L.str("Forest"), 1), (L.str("Hills"), 2)], path.hindrances());
    }
}
