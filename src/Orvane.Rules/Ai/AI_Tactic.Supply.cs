namespace Orvane.Rules;

// Who is cut off looks for supply before anything else.
public partial class AI_Tactic
{
    readonly HashSet<QV_Region> regionsFleeParsed = [];
    int fleeParsedDepth;

    /// Those who find a way leave the list.
    void assignFleeDestinations(List<QV_UnitStack> stacks, GamePhaseType gamePhaseType) =>
        stacks.RemoveAll(stack =>
        {
            if (regionOf(stack) is not { } region)
                return false;
            regionsFleeParsed.Clear();
            fleeParsedDepth = -1;
            int range = (int)Math.Min(stack.moveRange(true), GM.regions.count);
            if (getClosestSuppliedRegion(region, range + 1) is not { } target)
                return false;
            if (computePath(stack, target, null)?.pathToReachable() is not { count: > 0 } path || path.objective == region)
                return false;
            GM.sc.moveOrders.addOrder(path, gamePhaseType);
            return true;
        });

    /// Supply nearer to the start takes the place of supply farther away.
    QV_Region? getClosestSuppliedRegion(QV_Region region, int parsingDepth)
    {
        if (parsingDepth < 1)
            return null;
        regionsFleeParsed.Add(region);
        QV_Region? found = null;
        foreach (var next in region.neighbours)
        {
            if (regionsFleeParsed.Contains(next) || next.hasEnemyUnit(side, false))
                continue;
            if (fleeParsedDepth < parsingDepth && (next.isAllied(side) && next.isSupplied() || next.isSupplySource))
            {
                fleeParsedDepth = parsingDepth;
                return next;
            }
            found = getClosestSuppliedRegion(next, parsingDepth - 1) ?? found;
        }
        return found;
    }
}
