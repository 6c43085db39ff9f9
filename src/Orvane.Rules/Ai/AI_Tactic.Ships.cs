namespace Orvane.Rules;

// Armies look for a way over the sea only while a ship can come for them and nobody bars it: they would wait on the shore or aboard
// instead, turn after turn.
public partial class AI_Tactic
{
    const int mostWithoutLeader = 3;

    readonly List<QV_Unit> freeShips = [];
    readonly Dictionary<(QV_Unit ship, QV_Region water), bool> arrivals = [];

    void countFreeShips()
    {
        freeShips.Clear();
        arrivals.Clear();
        foreach (var region in GM.regions.regions)
        foreach (var ship in region.unitsAllied(side, true).withTransportCapacity().withMainMoveDomain(DomainType.Sea))
            if (ship.canMove() && !isToStay(ship) && ship.transportedUnits is not { isEmpty: false })
                freeShips.Add(ship);
    }

    /// <summary>A king only sails home.</summary>
    bool canSail(QV_StackPath path) =>
        barOn(path) == null
        && (
            waterToBoardOn(path) is not { } water
            || !hasPreyNextDoor(path.stack!, path.start!)
                && !needsLeaderOverseas(path.stack!)
                && (path.objective!.isAllied(side) || !hasKing(path.stack!))
                && (mind.operation.roomAboard(water) > 0 || freeShipFor(water) != null)
        );

    /// <summary>A few take land that lies open; more would only be beaten there by half as many. They wait for a leader, unless they
    /// starve.</summary>
    static bool needsLeaderOverseas(QV_UnitStack stack) =>
        !stack.hasLeader(false) && stack.isSupplied() && stack.countFor(UnitCategoryType.Combat) > mostWithoutLeader;

    /// <summary>Nobody goes aboard and looks for land overseas while he could march into the next region, unless he starves.</summary>
    bool hasPreyNextDoor(QV_UnitStack stack, QV_Region home) =>
        stack.isSupplied()
        && home.neighbours.Any(next =>
            isEnemyLand(next) && mind.strategy.getRegionBalanceOfPower(next) * sureOfVictory < stack.powerIndex(BattleRole.Attacker)
        );

    /// <summary>As many ships as they need come for those who are on their way to the shore.</summary>
    void orderShips(QV_StackPath path)
    {
        if (waterToBoardOn(path) is not { } water)
            return;
        while (mind.operation.roomAboard(water) < path.stack!.transportCost && freeShipFor(water) is { } ship)
        {
            freeShips.Remove(ship);
            mind.operation.sendShip(ship, water);
        }
    }

    QV_Unit? freeShipFor(QV_Region water) =>
        freeShips.Find(ship => water.contains(ship, false, false)) ?? freeShips.Find(ship => arrivesToday(ship, water));

    /// <summary>Where an army that stands on land is to be fetched.</summary>
    static QV_Region? waterToBoardOn(QV_StackPath path)
    {
        if (path.stack!.mainMoveDomain != DomainType.Land || path.start?.domain != DomainType.Land)
            return null;
        for (int i = 1; i < path.count; i++)
            if (path[i]!.domain == DomainType.Sea)
                return path[i];
        return null;
    }

    /// <summary>Troops aboard do not get past an enemy's ships.</summary>
    QV_Region? barOn(QV_StackPath path)
    {
        if (path.stack!.mainMoveDomain != DomainType.Land)
            return null;
        for (int i = 1; i < path.count; i++)
            if (path[i]!.domain == DomainType.Sea && AI_Operation.isGuarded(path[i]!, side))
                return path[i];
        return null;
    }

    static bool isLanding(QV_StackPath path, int step) =>
        step > 0
        && path.stack!.mainMoveDomain == DomainType.Land
        && path[step]!.domain == DomainType.Land
        && path[step - 1]!.domain == DomainType.Sea;

    /// <summary>Nobody comes back to land of his own that he has just left, unless the enemy is near its shore, or too strong for those who
    /// hold it.</summary>
    public bool isIdleReturn(QV_UnitStack stack, QV_Region region) =>
        region.isAllied(side)
        && (
            stack.insideTransport
                ? region == stack.lastMovementPathPreLastItem() && !region.neighbours.Any(hasEnemyTroops)
                : region == AI_Operation.getStackLeader(stack)?.previousRegion
                    && region.domain == DomainType.Land
                    && mind.strategy.strongestNextTo(region) <= defenceOf(mind.operation.menIn(region))
        );

    /// <summary>Ships without anybody aboard threaten no land, nor do those who take no part in the war.</summary>
    bool hasEnemyTroops(QV_Region region) =>
        region.domain == DomainType.Land
            ? region.hasEnemyUnit(side, inStructure: false) && mind.strategy.recordOf(region) is not { isAtPeace: true }
            : !region.unitsEnemy(side, false).withTransportedUnits().isEmpty;

    bool arrivesToday(QV_Unit ship, QV_Region water)
    {
        if (arrivals.TryGetValue((ship, water), out bool known))
            return known;
        var fleet = new QV_UnitStack(ship);
        var place = regionOf(fleet);
        return arrivals[(ship, water)] = place == water || AI_Operation.peacefulWay(place, water, fleet) != null;
    }
}
