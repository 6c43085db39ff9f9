namespace Orvane.Rules;

// Searches the map for the cheapest costs. Changes nothing but its own tables.
public partial class ZUN_PathFinding
{
    // Every step must cost something. Otherwise the path back to the start could run in circles.
    const float costSalt = 0.01f,
        epsilon = 0.001f;

    /// <summary>The cheapest cost found, by the region's index in the registry.</summary>
    float[] pPathCost = [];

    bool[] isSettled = [];

    /// <summary>Whether the stack would overrun enemies in the region. Computed once, however many paths lead there.</summary>
    bool?[] overruns = [];

    readonly PriorityQueue<int, long> open = new();
    bool isFilled;

    /// <summary>The cost of the cheapest path to the region. Infinite if the search has not reached the region, and 0 before any
    /// search.</summary>
    public float pathFindingCost(QV_Region? region) => map[region] is >= 0 and var place && place < pPathCost.Length ? pPathCost[place] : 0;

    /// <summary>Finds the cost of every region.</summary>
    public void updateRegionCost() => search(null);

    /// <summary>Finds costs until the cheapest path to the objective is known.</summary>
    public void updateRegionCostForObjective() => search(objective);

    void search(QV_Region? goal)
    {
        var regions = map.regions;
        Array.Resize(ref pPathCost, regions.Length);
        Array.Resize(ref isSettled, regions.Length);
        Array.Resize(ref overruns, regions.Length);
        Array.Fill(pPathCost, float.PositiveInfinity);
        Array.Clear(isSettled);
        Array.Clear(overruns);
        open.Clear();
        isFilled = goal == null;

        int from = map[start],
            to = map[goal];
        if (from < 0 || goal != null && !stackCanMove(null, goal))
            return;
        reach(from, 0);
        while (open.TryDequeue(out int place, out _))
        {
            if (isSettled[place])
                continue;
            if (to >= 0 && pPathCost[place] == pPathCost[to])
                return;
            isSettled[place] = true;
            expand(regions[place], pPathCost[place], to >= 0);
        }
    }

    void reach(int place, float cost)
    {
        pPathCost[place] = cost;
        if (!isSettled[place])
            open.Enqueue(place, rank(cost, place));
    }

    // Gives each region its place in the queue: the cheapest comes first, and among equal ones the last in the registry. The bits of
    // negative costs sort in reverse, so they are reversed.
    static long rank(float cost, int place)
    {
        int bits = BitConverter.SingleToInt32Bits(cost);
        return ((long)(bits < 0 ? int.MinValue - bits : bits) << 32) - place;
    }

    void expand(QV_Region region, float cost, bool hasGoal)
    {
        foreach (var crossing in region.connections ?? [])
        {
            if (crossing.connectedRegion(region) is not { } next || !leadsOn(region, crossing, next, hasGoal))
                continue;
            int place = map[next];
            float price = cost + stepCost(crossing, next, place);
            // The check whether troops can embark is slow, so it comes last.
            if (price < pPathCost[place] && stackCanMove(region, next))
                reach(place, price);
        }
    }

    /// <summary>Whether the stack can use the connection. Between land and sea, ships need water or a port, and troops may also use a
    /// beach. Aircraft can cross anywhere.</summary>
    bool leadsOn(QV_Region from, RegionConnection crossing, QV_Region to, bool hasGoal)
    {
        if (domain == DomainType.Air)
            return true;
        if (from.domain != DomainType.Sea && to.domain != DomainType.Sea && !(hasGoal && domain == DomainType.Sea))
            return true;
        return crossing.naturalType == NaturalType.Sea
            || crossing.hasPort()
            || domain == DomainType.Land && crossing.naturalType == NaturalType.Beach;
    }

    /// <summary>Whether the stack could enter the region from its neighbour. Missing transports do not matter, since they may still
    /// arrive.</summary>
    public bool stackCanMove(QV_Region? fromRegion, QV_Region? toRegion)
    {
        if (toRegion is not { playable: true } || toRegion.isForbidden(stackMoving))
            return false;
        return domain != DomainType.Land
            || fromRegion?.domain != DomainType.Land
            || toRegion.domain != DomainType.Sea
            || toRegion.canEmbark(fromRegion, stackMoving, side)
                is not (EmbarkCasesType.NotAuthorized or EmbarkCasesType.NoValidConnection);
    }

    float stepCost(RegionConnection crossing, QV_Region to, int place)
    {
        if (ignoreStack)
            return to.terrain?.moveCost ?? 1;
        bool overrun = domain == DomainType.Land && (overruns[place] ??= MovementUnitView.overruns(stackMoving!, to, side));
        float cost = MovementUnitView.stepCost(crossing, to, stackMoving!, domain, side?.canTakeRailroad ?? false, overrun);
        return Math.Abs(cost) < epsilon ? costSalt : cost;
    }

    /// <summary>The regions within the stack's move points, by the last search of the map.</summary>
    public List<QV_Region>? reachableRegions()
    {
        if (ignoreStack)
            return null;
        double range = stackMoving!.moveRange(true);
        bool isBound = domain is DomainType.Land or DomainType.Sea;
        List<QV_Region> near = [];
        for (int i = 0; i < pPathCost.Length; i++)
            if (pPathCost[i] <= range && (!isBound || stackMoving.hasMoveDomain(map.regions[i].domain)))
                near.Add(map.regions[i]);
        return near;
    }
}
