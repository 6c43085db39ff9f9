namespace Orvane.Rules;

// Who is cut off looks for supply before anything else.
public partial class AI_Tactic
{
    readonly HashSet<QV_Region> regionsFleeParsed = [];
    int fleeParsedDepth;

    /// <summary>Those who find a way leave the list. A weak enemy who cut them off is beaten first; a strong one only when nobody else lets
    /// them out.</summary>
    void assignFleeDestinations(List<QV_UnitStack> stacks, GamePhaseType gamePhaseType) =>
        stacks.RemoveAll(stack =>
        {
            if ((wayThroughTheEnemy(stack, sureOfVictory) ?? openWayToSupply(stack) ?? wayThroughTheEnemy(stack, 1)) is not { } way)
                return false;
            orderShips(way);
            GM.sc.moveOrders.addOrder(way, gamePhaseType);
            return true;
        });

    QV_StackPath? openWayToSupply(QV_UnitStack stack) => wayToSupply(stack) is { } way && canSail(way) ? way : null;

    /// <summary>Where friends have filled the nearest place already, the next one is sought.</summary>
    QV_StackPath? wayToSupply(QV_UnitStack stack)
    {
        if (regionOf(stack) is not { } region)
            return null;
        int range = (int)Math.Min(stack.moveRange(true), GM.regions.count);
        HashSet<QV_Region> closed = [];
        while (closestSupply() is { } target)
        {
            if (computePath(stack, target, null)?.pathToReachable() is { count: > 0 } way && way.objective != region)
                return way;
            closed.Add(target);
        }
        return null;

        QV_Region? closestSupply()
        {
            regionsFleeParsed.Clear();
            regionsFleeParsed.UnionWith(closed);
            fleeParsedDepth = -1;
            return getClosestSuppliedRegion(region, range + 1);
        }
    }

    /// <summary>Into the weakest place next door to which supply would follow.</summary>
    QV_StackPath? wayThroughTheEnemy(QV_UnitStack stack, float odds)
    {
        if (stack.insideTransport || !stack.hasLeader(false) || regionOf(stack) is not { domain: DomainType.Land } home)
            return null;
        return home
            .neighbours.Where(next =>
                isEnemyLand(next)
                && mind.strategy.getRegionBalanceOfPower(next) * odds < attackOf(stack)
                && (next.isSupplySource || isFedFromNextDoor(next))
            )
            .OrderBy(mind.strategy.getRegionBalanceOfPower)
            .Select(next => wayTo(next, home, stack))
            .FirstOrDefault(way => way != null);
    }

    bool isFedFromNextDoor(QV_Region region) => region.neighbours.Any(next => ZUN_PhaseSupply.wouldSupply(next, region, side, GM.sc));

    /// <summary>Where the ground feeds nobody an army would have to turn back on the next day, unless supply follows it. So would whoever
    /// lands on a shore without a harbour that is his, or where friends starve.</summary>
    bool findsNoSupply(QV_UnitStack stack, QV_Region region) =>
        GM.sc.phases.the<ZUN_PhaseSupply>().isActive(GM.sc)
        && (!region.allowSupply || stack.insideTransport && !(region.isAllied(side) && region.isSupplied()) && !region.isSupplySource)
        && stack.countFor(UnitCategoryType.Combat) > 1
        && !isFedFromNextDoor(region);

    /// <summary>Supply nearer to the start takes the place of supply farther away.</summary>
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
