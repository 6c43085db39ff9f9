using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// Finds the regions that the stack can reach, and the cheapest path to each.
public partial class MovementManager
{
    /// <summary>The cheapest path to each region where the move could end. The last state of a path says what would happen there.</summary>
    public Dictionary<QV_Region, MovementUnitView> reach() => afresh()?.search(_ => true) ?? [];

    /// <summary>The cheapest path to the last region of the plan without a fight or a conquest on
    /// the way. Null when there is none.</summary>
    public MovementUnitView? cheapestWay() =>
        path?.lastItem is { } goal ? afresh()?.search(isOnlyPassed, goal).GetValueOrDefault(goal) : null;

    /// <summary>For a region that the stack cannot reach this turn: the path that it would take without enemies and with unlimited moves.
    /// The state of the step where this path breaks off says why.</summary>
    MovementUnitView? hinderedWay(QV_Region goal)
    {
        if (afresh() is not { path: { } way } other)
            return null;
        way.noMoveCost = true;
        if (!other.search(_ => true, goal, pastEnemies: true).TryGetValue(goal, out var free))
            return null;
        way.noMoveCost = false;
        var refusal = free.moveCount > way.maxMove ? MoveSelectedNoMoveLeft : MoveSelectedCrossedEnemy;
        bool isOver = false;
        for (int i = 1; i < free.count; i++)
        {
            var state = isOver ? refusal : rateNext(free[i]!, way);
            way.add(free[i], state);
            isOver |= state == MoveSelectedBattle || selectionStateFail(state);
        }
        return way;
    }

    static bool isEnemyInTheWay(RegionState state) =>
        state
            is MoveSelectedCrossedEnemy
                or MoveSelectedRegionInBattle
                or MoveSelectedNoLeader
                or MoveSelectedNoCombatUnit
                or MoveSelectedNoUnitCanFight;

    /// <param name="leadsOn">Whether a path may continue after its last region.</param>
    /// <param name="goal">The search ends once this region is reached. Null searches the whole map.</param>
    /// <param name="pastEnemies">Searches as if no enemy barred the way.</param>
    Dictionary<QV_Region, MovementUnitView> search(Func<MovementUnitView, bool> leadsOn, QV_Region? goal = null, bool pastEnemies = false)
    {
        Dictionary<QV_Region, MovementUnitView> ways = [];
        PriorityQueue<MovementUnitView, (double, int)> open = new([(path!, default)]);
        while (open.TryDequeue(out var way, out _) && way.lastItem != goal)
        {
            // Skip a path that a cheaper one has replaced, and one that may not continue, for example after embarking.
            if (way != path && (way != ways[way.lastItem!] || way.embark || !leadsOn(way)))
                continue;
            foreach (var next in way.lastItem!.neighbours)
            {
                if (way.indexOf(next) >= 0)
                    continue;
                // A step may change the state of the first region on the path, for example when troops land or ships leave a port. So each
                // path is continued in a copy of its own.
                var on = way.copy();
                var state = rateNext(next, on);
                if (pastEnemies && isEnemyInTheWay(state))
                    state = MoveSelectedPass;
                on.add(next, state);
                if (!on.lastItemIsValid() && !isFlownOver(state))
                    continue;
                if (ways.TryGetValue(next, out var known) && known.moveCount <= on.moveCount)
                    continue;
                ways[next] = on;
                open.Enqueue(on, (on.moveCount, on.count));
            }
        }
        foreach (var way in ways.Values)
            if (!way.lastItemIsValid())
                ways.Remove(way.lastItem!);
        return ways;
    }

    /// <summary>Whether aircraft may fly on over a region where they cannot stay. This is only so in the air defence phase.</summary>
    bool isFlownOver(RegionState state) =>
        sc.phases.currentPhaseType == GamePhaseType.AerialDefenseMovement && selectionStateFail(state) && state != MoveSelectedNoMoveLeft;
}
