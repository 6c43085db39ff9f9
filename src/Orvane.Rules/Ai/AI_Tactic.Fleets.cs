namespace Orvane.Rules;

// Plans the moves of fleets. They also protect transports, because a transport that meets enemy warships alone is sunk with all troops
// aboard.
public partial class AI_Tactic
{
    /// <summary>A fleet looks for a harbour when an enemy fleet is more than this many times as strong.</summary>
    const float oddsOfRefuge = 1.5f;

    /// <summary>How many times as strong as its target a fleet must be to attack it. The first number is for the best computer players (see
    /// `isKeen`), the second for all others.</summary>
    const float oddsOfTheBest = 1.5f,
        oddsOfChase = 2.5f;

    /// <summary>Keeps the strongest fleet in each sea region where troops will be aboard ships at the end of the turn, if enemy ships could
    /// come there. If this fleet is too weak, troops that have not embarked yet stay ashore, unless they have no supply there.</summary>
    void escortTroops()
    {
        var fleets = mind
            .operation.getOperationStackList(null, DomainType.Sea)
            .FindAll(fleet => isFleet(fleet) && fleet.transportedUnits().isEmpty);
        foreach (var water in mind.operation.watersWithTroops())
        {
            if (!watersNextTo(water).Any(next => fleetIn(next) > 0 || strongestFleetNextTo(next) > 0))
                continue;
            var escort = fleets.FindAll(fleet => regionOf(fleet) == water).MaxBy(defenceOf);
            if (escort != null)
                mind.operation.removeOperationalLeader(AI_Operation.getStackLeader(escort));
            if (isAwake && strongestFleetNextTo(water) > (escort == null ? 0 : defenceOf(escort)))
                stayAshore(water);
        }
    }

    void stayAshore(QV_Region water)
    {
        var orders = AI_Operation.landOrders;
        foreach (
            var order in orders.FindAll(order =>
                order.start?.domain == DomainType.Land && order.objective == water && order.stack!.isSupplied()
            )
        )
        {
            leaving.ExceptWith(order.stack!);
            orders.Remove(order);
        }
    }

    /// <summary>Sends fleets without a task to attack weaker enemy fleets that they can reach this turn. Enemy fleets that carry troops are
    /// attacked first.</summary>
    public void chaseFleets()
    {
        if (!isAwake)
            return;
        float odds = isKeen() ? oddsOfTheBest : oddsOfChase;
        var orders = AI_Operation.seaOrders;
        HashSet<QV_Unit> sailing = [.. orders.SelectMany(order => order.stack!)];
        HashSet<QV_Region> aims = [.. orders.Select(order => order.objectiveReachable()).OfType<QV_Region>()];
        var waters = mind
            .strategy.regions.Where(record =>
                record.region is { domain: DomainType.Sea, isInBattle: false } && !aims.Contains(record.region)
            )
            .ToList();
        var homes = waters
            .Select(record => record.region)
            .Except(mind.operation.watersWithTroops())
            .Where(water => !isBlockade(water))
            .ToList();
        foreach (
            var prey in waters
                .Where(record => record.enemyPower + record.landingPower > 0 && AI_Operation.isGuarded(record.region, side))
                .OrderByDescending(record => record.landingPower)
                .ThenByDescending(record => record.enemyPower)
        )
        {
            if (homes.Select(home => wayOfHunters(prey, home, sailing, odds)).FirstOrDefault(way => way != null) is not { } way)
                continue;
            GM.sc.moveOrders.addOrder(way, GamePhaseType.NavalMovement);
            sailing.UnionWith(way.stack!);
        }
    }

    /// <summary>Whether the side blockades a besieged port from this sea region. If its fleet left,
    /// the port would get supply again.</summary>
    bool isBlockade(QV_Region water) => water.neighbours.Any(port => ZUN_PhaseSiege.hasBlockade(port) && mind.operation.isBesieging(port));

    /// <summary>The path of the fleet in `home` to the target. Null when the fleet is too weak or too far away.</summary>
    QV_StackPath? wayOfHunters(AI_Region prey, QV_Region home, HashSet<QV_Unit> sailing, float odds)
    {
        var fleet = home.unitsAllied(side, false).withMainMoveDomain(DomainType.Sea);
        fleet.removeAll(ship => sailing.Contains(ship) || ship.isTransport || !AI_Operation.canLead(ship) || isToStay(ship));
        if (
            fleet.countFor(UnitCategoryType.Combat) == 0
            || attackOf(fleet) <= prey.enemyPower * odds
            || ZUN_PathFinding.getOneValidPath(home, prey.region, fleet, []) is not { } way
            || way.objectiveReachable() != prey.region
        )
            return null;
        way.hideStackOnMoveEnd = false;
        return way;
    }

    static bool isFleet(QV_UnitStack stack) =>
        stack.mainMoveDomain == DomainType.Sea && stack.Any(ship => ship is { isCombat: true, isTransport: false });

    static IEnumerable<QV_Region> watersNextTo(QV_Region region) => region.neighbours.Where(next => next.domain == DomainType.Sea);

    float fleetIn(QV_Region region) => mind.strategy.getRegionBalanceOfPower(region);

    float strongestFleetNextTo(QV_Region region) => watersNextTo(region).Select(fleetIn).DefaultIfEmpty().Max();

    /// <summary>Whether a fleet would enter a harbour without need. The only good reason is a much stronger enemy fleet nearby, because
    /// warships are of no use in a harbour.</summary>
    bool isIdleInHarbour(QV_UnitStack stack, QV_Region harbour) =>
        isFleet(stack)
        && harbour.domain == DomainType.Land
        && harbour.isAllied(side)
        && regionOf(stack) is { } place
        && Math.Max(place.domain == DomainType.Sea ? fleetIn(place) : 0, strongestFleetNextTo(place)) <= defenceOf(stack) * oddsOfRefuge;

    /// <summary>Whether a fleet would sail back to the sea region that it has just left, with
    /// nothing there to attack or to guard.</summary>
    bool isIdlePatrol(QV_UnitStack stack, QV_Region water) =>
        isFleet(stack)
        && isSea(water)
        && water != regionOf(stack)
        && water == AI_Operation.getStackLeader(stack)!.previousRegion
        && fleetIn(water) == 0
        && !isBlockade(water)
        && !mind.operation.watersWithTroops().Contains(water);

    /// <summary>Whether it would be useless for transports without warships to sail to this region. They can neither fight nor guard, so
    /// they only go where troops wait for them and there are no enemy ships.</summary>
    bool isIdleTransport(QV_UnitStack stack, QV_Region aim) =>
        stack.mainMoveDomain == DomainType.Sea
        && !isFleet(stack)
        && (mind.strategy.recordOf(aim)!.scoreAttractorTransport < 1 || AI_Operation.isGuarded(aim, side));

    /// <summary>Sends transports without a task to the strongest fleet that they can reach, or else to a harbour.</summary>
    public void shelterTransports()
    {
        HashSet<QV_Unit> sailing = [.. AI_Operation.seaOrders.SelectMany(order => order.stack!)];
        foreach (var idle in freeShips.Where(ship => ship.isTransport && !sailing.Contains(ship)).GroupBy(ship => regionOf(new(ship))!))
        {
            var (place, ships) = (idle.Key, new QV_UnitStack(idle));
            if (place.isInBattle || guardOf(place) > 0 || isSea(place) && AI_Operation.landOrders.Exists(order => order.objective == place))
                continue;
            var shelters =
                from next in GM.regions.regions
                let guard = guardOf(next)
                where guard > 0 || isSea(place) && next.hasPort && isOwnLand(next) && !isFront(next)
                orderby guard descending
                select AI_Operation.peacefulWay(place, next, ships);
            GM.sc.moveOrders.addOrder(shelters.FirstOrDefault(way => way != null), GamePhaseType.NavalMovement);
        }
    }

    /// <summary>The strength of the side's warships that will be in this sea region after this turn's orders.</summary>
    float guardOf(QV_Region water)
    {
        if (!isSea(water))
            return 0;
        var ships = water.unitsAllied(side, false).withMainMoveDomain(DomainType.Sea);
        AI_Operation.afterOrders(ships, water, AI_Operation.seaOrders).removeAll(ship => ship.isTransport);
        return isFleet(ships) ? defenceOf(ships) : 0;
    }
}
