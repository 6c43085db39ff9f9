namespace Orvane.Rules;

// Leads units without supply back to it, before they do anything else.
public partial class AI_Tactic
{
    readonly HashSet<QV_Region> regionsFleeParsed = [];
    int fleeParsedDepth;

    /// <summary>Sends stacks without supply to where they have supply again. Stacks that have found a path are removed from the list. If a
    /// neighbouring enemy is less than half as strong, the stack attacks it to get supply there. An enemy that is only a little weaker is
    /// attacked only when no free path leads to supply.</summary>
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

    /// <summary>The path to the nearest region with supply. If the stack cannot enter it, for example because it
    /// is full, the next one is tried.</summary>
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

    /// <summary>The path into the weakest neighbouring enemy region where the stack would have supply.</summary>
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

    /// <summary>Whether the stack would have no supply in this region, and would have to turn back next turn. False if a neighbouring
    /// region would supply the stack, and for a single unit, which may go anywhere. Troops that land are also supplied at a supply source,
    /// or where their side already has supply.</summary>
    bool findsNoSupply(QV_UnitStack stack, QV_Region region) =>
        GM.sc.phases.the<ZUN_PhaseSupply>().isActive(GM.sc)
        && (!region.allowSupply || stack.insideTransport && !(region.isAllied(side) && region.isSupplied()) && !region.isSupplySource)
        && stack.countFor(UnitCategoryType.Combat) > 1
        && !isFedFromNextDoor(region);

    /// <summary>Searches the map for regions with supply, up to `parsingDepth` steps away, and returns the nearest one that it finds. Null
    /// when it finds none.</summary>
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
