using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// How far the stack gets at all, before anybody has drawn a way.
public partial class MovementManager
{
    /// <summary>The cheapest way to each region in which the move could end, with what comes of it there. The side learns nothing that it
    /// does not see: where the fog lies, and where somebody hides, nobody stands.</summary>
    /// <param name="seen">Null when nothing is hidden.</param>
    public Dictionary<QV_Region, MovementUnitView> reach(IReadOnlySet<QV_Region>? seen)
    {
        Dictionary<QV_Region, MovementUnitView> ways = [];
        if (path is not { count: 1 })
            return ways;
        PriorityQueue<MovementUnitView, double> open = new([(path, 0)]);
        while (open.TryDequeue(out var way, out _))
        {
            // Since then a cheaper one has been found. And once aboard, the march is over.
            if (way != path && way != ways[way.lastItem!] || way.embark)
                continue;
            foreach (var next in way.lastItem!.neighbours)
            {
                if (way.indexOf(next) >= 0)
                    continue;
                // A step may change what the first one means: going ashore, out of a port.
                var on = way.copy();
                var state = asKnown(rateNext(next, on), next, seen);
                if (!selectionStatePass(state) && !selectionStateCouldPass(state))
                    continue;
                on.add(next, state);
                if (ways.TryGetValue(next, out var known) && known.moveCount <= on.moveCount)
                    continue;
                ways[next] = on;
                open.Enqueue(on, on.moveCount);
            }
        }
        return ways;
    }

    /// <summary>What the rules say of a region, less what they know of enemies out of sight.</summary>
    RegionState asKnown(RegionState state, QV_Region region, IReadOnlySet<QV_Region>? seen)
    {
        if (seen?.Contains(region) == false ? !dependsOnEnemies(state) : seen == null || state != MoveSelectedPass)
            return state;
        if (moveDomain != DomainType.Land || side?.contains(region) == true || movingStack.isHidden())
            return MoveSelectedPass;
        return hasCombatUnit(movingStack) ? MoveSelectedConquer : MoveSelectedNoCombatUnit;
    }

    static bool dependsOnEnemies(RegionState state) =>
        state is MoveSelectedPass or MoveSelectedConquer or MoveSelectedNoLeader or MoveSelectedNoCombatUnit or MoveSelectedNoUnitCanFight
        || selectionStateCouldPass(state);
}
