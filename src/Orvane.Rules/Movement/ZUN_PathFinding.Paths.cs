namespace Orvane.Rules;

// Builds paths from the objective back to the start, always over the cheapest neighbour.
public partial class ZUN_PathFinding
{
    /// <summary>The regions where earlier attempts met an obstacle or a dead end.</summary>
    readonly List<QV_Region> ignoredRegions = [];

    /// <summary>The cheapest path by the cost tables, valid or not. Null when it does not reach the start.</summary>
    public QV_StackPath? getCheapestPath()
    {
        if (start == null || objective == null || start == objective)
            return null;
        var walk = new QV_RegionList(objective);
        var current = objective;
        for (int steps = 0; current != start; steps++)
        {
            if (steps == triesPerPath)
                return null;
            if (cheapestRegionFrom(current, walk) is { } next)
                walk.add(next);
            else
            {
                ignoredRegions.Add(current);
                walk.removeAt(walk.count - 1);
                if (walk.count == 0)
                    return null;
            }
            current = walk.last!;
        }

        var path = new QV_StackPath(walk, objective, stackMoving);
        path.addAvoidedState(pAvoidState);
        path.updateSelectionStatesAndCost();
        return path;
    }

    // Compares what it costs to get from the start to each neighbour, but ignores the step from that neighbour into this region. So some
    // paths cost more than necessary. The shipped wars are balanced for that: with the cheapest paths, Velmar wins 27 of 100 wars at Expert
    // instead of 38.
    QV_Region? cheapestRegionFrom(QV_Region region, QV_RegionList walk)
    {
        QV_Region? cheapest = null;
        float lowest = float.PositiveInfinity;
        foreach (var crossing in region.connections ?? [])
            if (
                crossing.connectedRegion(region) is { } next
                && pathFindingCost(next) is var cost
                && cost < lowest
                && leadsOn(next, crossing, region, hasGoal: !isFilled)
                && !ignoredRegions.Contains(next)
                && !walk.contains(next)
            )
                (cheapest, lowest) = (next, cost);
        return cheapest;
    }

    /// <summary>Searches until a path has no state to avoid, and returns that path. Each attempt leaves out the region where the previous
    /// attempt failed.</summary>
    public QV_StackPathList? getPaths()
    {
        if (resultCountWanted <= 0 || objective == null)
            return null;
        if (!isFilled)
            updateRegionCost();
        if (objective != start && !stackCanMove(null, objective))
            return null;

        ignoredRegions.Clear();
        for (int tries = 0; tries < triesPerPath; tries++)
        {
            if (getCheapestPath() is not { } path)
                return null;
            if (path.valid())
                return new(path);
            if (path.firstRegionToIgnore() is not { } obstacle || ignoredRegions.Contains(obstacle))
                break;
            ignoredRegions.Add(obstacle);
        }
        return new();
    }

    public QV_StackPath? getOnePath()
    {
        var path = getPaths()?.firstValid();
        if (GLV.isRead)
            GLV.log($"{start?.name} --> {objective?.name}: {(path == null ? "NO PATH FOUND" : $"FOUND {path}")}");
        return path;
    }

    /// <summary>The states of all regions that the stack could enter or attack now, and of their neighbours.</summary>
    public static Dictionary<QV_Region, RegionState> regionStatesForStackMovement(QV_UnitStack? units)
    {
        Dictionary<QV_Region, RegionState> states = [];
        if (units == null || GM.regions.regionWith(units[0], true, true) is not { } start)
            return states;
        var finder = new ZUN_PathFinding(start, units);
        states.Add(start, RegionState.MoveSelectedPass);
        Queue<QV_Region> edge = new([start]);
        while (edge.TryDequeue(out var region))
            foreach (var next in region.neighbours)
            {
                if (states.ContainsKey(next))
                    continue;
                finder.objective = next;
                var state = finder.getOnePath()?.state(next) ?? RegionState.None;
                states.Add(next, state);
                if (MovementManager.selectionStatePass(state) || MovementManager.selectionStateCouldPass(state))
                    edge.Enqueue(next);
            }
        return states;
    }
}
