using static Orvane.Rules.RegionState;

namespace Orvane.Rules.Tests.Movement;

public class PathFinderTests
{
    readonly ScenarioController sc = Some.war("Red", "Blue");
    readonly QV_NationSide red,
        blue;
    readonly QV_Region start,
        north,
        south,
        goal;

    // Two paths lead to the goal: through the north, which costs more, or through the south.
    public PathFinderTests()
    {
        (red, blue) = (sc.nationSides[0]!, sc.nationSides[1]!);
        start = Some.region(sc, "Start", red);
        north = Some.region(sc, "North", red);
        south = Some.region(sc, "South", red);
        goal = Some.region(sc, "Goal", red);
        foreach (var between in new[] { north, south })
        {
            Some.connection(sc, start, between);
            Some.connection(sc, between, goal);
        }
        north.terrain!.moveCost = 2;
    }

    QV_UnitStack stack() => Some.army(sc, start, Some.leader(nation: red[0]), Some.unit(nation: red[0]));

    [Fact]
    public void The_cheapest_path_is_found()
    {
        var path = ZUN_PathFinding.getOneValidPath(start, goal, stack())!;
        Assert.Equal([start, south, goal], path.path!);
        Assert.Equal((2, MoveSelectedPass, true), (path.cost, path.state(goal), path.valid()));
        Assert.Null(ZUN_PathFinding.getOneValidPath(start, start, stack()));
        goal.pForbiddenUnits = sc.units.newStack(stack());
        Assert.Null(ZUN_PathFinding.getOneValidPath(start, goal, goal.pForbiddenUnits));
    }

    [Fact]
    public void A_path_goes_round_enemies_if_it_should_avoid_them()
    {
        Some.army(sc, south, Some.unit(nation: blue[0]));
        var finder = new ZUN_PathFinding(start, goal, stack());
        Assert.Equal([start, south, goal], finder.getOnePath()!.path!);
        finder.addAvoidRegionState([MoveSelectedBattle, MoveSelectedCrossedEnemy]);
        Assert.Equal([start, north, goal], finder.getOnePath()!.path!);
        finder.addAvoidRegionState([MoveSelectedPass]);
        Assert.Null(finder.getOnePath());
    }

    /// <summary>The coast of the first sea is nearer, but has no beach.</summary>
    [Fact]
    public void Troops_land_where_there_is_a_beach()
    {
        var (sea, bay) = (Some.region(sc, "Sea", domain: DomainType.Sea), Some.region(sc, "Bay", domain: DomainType.Sea));
        var island = Some.region(sc, "Island");
        Some.connection(sc, sea, island, between: NaturalType.Aerial);
        Some.connection(sc, sea, bay, between: NaturalType.Sea);
        Some.connection(sc, bay, island, between: NaturalType.Beach);
        var cargo = Some.passenger(nation: red[0]);
        Some.army(sc, sea, cargo);
        Assert.Equal([sea, bay, island], ZUN_PathFinding.getOneValidPath(sea, island, Some.stack(cargo))!.path!);
    }

    [Fact]
    public void A_path_ends_at_the_last_region_that_can_be_reached()
    {
        var beyond = Some.region(sc, "Beyond", blue);
        Some.connection(sc, goal, beyond);
        Some.army(sc, goal, Some.unit(nation: blue[0]));
        var path = new QV_StackPath([beyond, goal, south, start], beyond, stack());
        path.updateSelectionStatesAndCost();

        Assert.Equal((MoveSelectedBattle, MoveSelectedCrossedEnemy), (path.state(goal), path.state(beyond)));
        Assert.Equal(goal, path.objectiveReachable());
        Assert.Equal([start, south, goal], path.pathToReachable()!.path!);
        Assert.False(path.setObjective(north));
        Assert.True(path.setObjective(goal));
        Assert.Equal(3, path.count);

        path.addAvoidedState(MoveSelectedPass);
        Assert.Null(path.objectiveReachable());
    }

    [Fact]
    public void A_stack_reaches_all_regions_that_its_move_points_pay_for()
    {
        var far = Some.region(sc, "Far", red);
        Some.connection(sc, goal, far);
        far.terrain!.moveCost = 2;
        var finder = new ZUN_PathFinding(start, stack());
        finder.updateRegionCost();
        Assert.Equal([start, north, south, goal], finder.reachableRegions()!);

        var states = ZUN_PathFinding.regionStatesForStackMovement(stack());
        Assert.Equal((MoveSelectedPass, MoveSelectedNoMoveLeft), (states[goal], states[far]));
    }
}
