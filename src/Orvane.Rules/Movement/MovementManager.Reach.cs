using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// How far the stack gets at all, and the cheapest way there.
public partial class MovementManager
{
    /// <summary>The cheapest way to each region in which the move could end, with what comes of it there.</summary>
    public Dictionary<QV_Region, MovementUnitView> reach() => afresh()?.search(_ => true) ?? [];

    /// <summary>The cheapest way to the region that the plan ends in, on which nobody is fought and nothing taken. Null when there is none
    /// that can be gone.</summary>
    public MovementUnitView? cheapestWay() =>
        path?.lastItem is { } goal ? afresh()?.search(isOnlyPassed, goal).GetValueOrDefault(goal) : null;

    /// <summary>For a region that nothing leads to today: the way that would if no enemy stood on it and moves never ended. Where it breaks
    /// off, its states tell why.</summary>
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

    /// <param name="leadsOn">Whether the way may go on from there.</param>
    /// <param name="goal">All else is found only as far as it lies nearer.</param>
    /// <param name="pastEnemies">As if nobody barred the way.</param>
    Dictionary<QV_Region, MovementUnitView> search(Func<MovementUnitView, bool> leadsOn, QV_Region? goal = null, bool pastEnemies = false)
    {
        Dictionary<QV_Region, MovementUnitView> ways = [];
        PriorityQueue<MovementUnitView, (double, int)> open = new([(path!, default)]);
        while (open.TryDequeue(out var way, out _) && way.lastItem != goal)
        {
            // Since then a cheaper one has been found. And once aboard, the march is over.
            if (way != path && (way != ways[way.lastItem!] || way.embark || !leadsOn(way)))
                continue;
            foreach (var next in way.lastItem!.neighbours)
            {
                if (way.indexOf(next) >= 0)
                    continue;
                // A step may change what the first one means: going ashore, out of a port.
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

    /// <summary>Aircraft on patrol get past places where they cannot stay.</summary>
    bool isFlownOver(RegionState state) =>
        sc.phases.currentPhaseType == GamePhaseType.AerialDefenseMovement && selectionStateFail(state) && state != MoveSelectedNoMoveLeft;
}
