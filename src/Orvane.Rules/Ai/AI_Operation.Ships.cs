namespace Orvane.Rules;

// Lets armies embark on ships that wait for them, and land from these ships.
public partial class AI_Operation
{
    // Units need different amounts of room aboard. Those that do not fit are left out, because otherwise the whole group would stay ashore.
    Verdict boardWith(int room, ref QV_StackPath path, QV_Unit leader, GamePhaseType phase, bool ignoreNoMoveLeft)
    {
        room -= leader.transportCost;
        splitStack(
            path.stack!,
            leader,
            unit => unit.transportCost <= room && (room -= unit.transportCost) >= 0,
            out var leading,
            out var remaining
        );
        return goOnInTwo(leading, remaining, ref path, phase, ignoreNoMoveLeft);
    }

    Verdict embark(QV_Region region, ref QV_StackPath path, QV_Unit leader, GamePhaseType phase, bool ignoreNoMoveLeft)
    {
        int room = roomAboard(region);
        if (room < Math.Max(1, leader.transportCost))
        {
            mind.strategy.addAttractorForTransport(region);
            return Verdict.stopBefore;
        }
        return room < path.stack!.transportCost ? boardWith(room, ref path, leader, phase, ignoreNoMoveLeft) : Verdict.stopHere;
    }

    /// <summary>The ships that wait for troops, with the sea region where they wait.</summary>
    readonly Dictionary<QV_Unit, QV_Region> waitingShips = [];

    /// <summary>The room for more troops on the ships that wait in this sea region. Troops that already have an order to embark there are
    /// subtracted.</summary>
    public int roomAboard(QV_Region water)
    {
        int room = waitingShips.Where(one => one.Value == water).Sum(one => one.Key.freeTransportCapacity);
        foreach (var order in landOrders)
            if (order.objective == water)
                room -= order.stack!.transportCost;
        return room;
    }

    /// <summary>Sends the ship to this sea region, where it waits for troops.</summary>
    public void sendShip(QV_Unit ship, QV_Region water)
    {
        waitingShips[ship] = water;
        detach(ship);
        if (GM.regions.regionWith(ship, true, true) is { } place && place != water)
            GM.sc.moveOrders.addOrder(peacefulWay(place, water, new(ship)), GamePhaseType.NavalMovement);
    }

    /// <summary>Removes the ship from its fleet, because it has a task of its own.</summary>
    void detach(QV_Unit ship)
    {
        foreach (var leader in operationalLeaders)
            getAIUnit(leader).followers.removeUnit(ship);
        removeOperationalLeader(ship);
        onTheWay.ForEach(joining => joining.path.stack!.removeUnit(ship));
        onTheWay.RemoveAll(joining => joining.path.stack!.isEmpty);
    }

    Verdict sail(QV_StackPath path, QV_Unit ship)
    {
        var ships = path.start!.unitsAllied(side, true).withTransportedUnits().withMainMoveDomain(ship.mainMoveDomain);
        ships.removeAll(one => one != ship && !one.transportedUnits!.containsAtLeastOne(path.stack!));
        processTransportUnit(ship, ships, path);
        foreach (var one in ships)
            detach(one);
        return Verdict.done;
    }

    /// <summary>The sea regions where ships with troops aboard will be when the troops land.</summary>
    readonly Dictionary<QV_Unit, QV_Region> voyages = [];

    /// <summary>Sends the ship along the part of the path that is water, and then its troops ashore if it gets to the coast this turn. If
    /// several groups share a ship, the first one decides where it sails, and the others land from there or stay aboard.</summary>
    void processTransportUnit(QV_Unit ship, QV_UnitStack convoy, QV_StackPath stackPath)
    {
        var route = new QV_RegionList(stackPath.start);
        while (stackPath[route.count] is { } next && next.domain == ship.mainMoveDomain && !isGuarded(next, side))
            route.add(next);

        var (end, landing) = (route.last!, stackPath[route.count]);
        if (route.count < 2 && landing == null)
            return;
        bool isFirst = !voyages.ContainsKey(ship);
        foreach (var one in convoy)
            voyages.TryAdd(one, end);
        if (voyages[ship] != end)
            return;
        if (route.count > 1)
        {
            route.reverse();
            var voyage = new QV_StackPath(route, end, convoy);
            voyage.updateSelectionStatesAndCost();
            if (isFirst)
                GM.sc.moveOrders.addOrder(
                    voyage.pathToReachable(),
                    ship.mainMoveDomain == DomainType.Sea ? GamePhaseType.NavalMovement : GamePhaseType.AerialMovement
                );
            if (voyage.objectiveReachable() != end)
                return;
        }
        if (landing != null && landing.domain != ship.mainMoveDomain)
            GM.sc.moveOrders.addOrder(
                new QV_StackPath(end, landing, mind.tactic.bestWhoFit(landing, stackPath.stack!)),
                GamePhaseType.LandMovement
            );
    }

    /// <summary>The sea regions where combat units will be aboard ships at the end of the turn.</summary>
    public List<QV_Region> watersWithTroops()
    {
        var orders = landOrders;
        var boarding =
            from order in orders
            where order is { start.domain: DomainType.Land, objective.domain: DomainType.Sea }
            select (water: order.objective!, troops: order.stack!);
        var aboard =
            from region in GM.regions.regions
            where region.domain == DomainType.Sea
            from ship in region.unitsAllied(side, false).withTransportCapacity()
            let troops = ship.transportedUnits
            where troops is { isEmpty: false } && !orders.Exists(order => order.stack!.contains(troops[0]!))
            select (water: voyages.GetValueOrDefault(ship) ?? region, troops);
        return
        [
            .. from one in boarding.Concat(aboard)
            where one.troops.countFor(UnitCategoryType.Combat) > 0
            group one by one.water into troops
            select troops.Key,
        ];
    }

    /// <summary>Whether visible enemy ships are in this sea region. Transports cannot pass them, and warships would
    /// sink them with all troops aboard.</summary>
    internal static bool isGuarded(QV_Region sea, QV_NationSide side)
    {
        var enemies = sea.unitsEnemy(side, false);
        enemies.removeAll(unit => unit.hidden || unit.mainMoveDomain != DomainType.Sea);
        return !enemies.isEmpty;
    }
}
