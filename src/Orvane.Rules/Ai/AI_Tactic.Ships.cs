namespace Orvane.Rules;

// Armies plan a path over the sea only while a ship can fetch them and no enemy blocks the path. Otherwise they
// would wait ashore or aboard for many turns.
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

    /// <summary>Whether the stack may use the path. No enemy ships may be on it. To embark, the stack needs a ship, and a leader if it is
    /// large, and there must be no neighbouring land that it could take instead. A monarch may only sail to regions of the monarch's own
    /// side.</summary>
    bool canSail(QV_StackPath path) =>
        barOn(path) == null
        && (
            waterToBoardOn(path) is not { } water
            || !hasPreyNextDoor(path.stack!, path.start!)
                && !needsLeaderOverseas(path.stack!)
                && (path.objective!.isAllied(side) || !hasKing(path.stack!))
                && (mind.operation.roomAboard(water) > 0 || freeShipFor(water) != null)
        );

    /// <summary>Whether the stack has to wait for a leader before it goes overseas. A few units may go without one, to take empty land. A
    /// larger stack has to wait, because without a leader it would be beaten by half as many enemies. Units without supply do not
    /// wait.</summary>
    static bool needsLeaderOverseas(QV_UnitStack stack) =>
        !stack.hasLeader(false) && stack.isSupplied() && stack.countFor(UnitCategoryType.Combat) > mostWithoutLeader;

    /// <summary>Whether the stack could surely take a neighbouring region, so that it need not look for land
    /// overseas. Always false without supply.</summary>
    bool hasPreyNextDoor(QV_UnitStack stack, QV_Region home) =>
        stack.isSupplied()
        && home.neighbours.Any(next =>
            isEnemyLand(next) && mind.strategy.getRegionBalanceOfPower(next) * sureOfVictory < stack.powerIndex(BattleRole.Attacker)
        );

    /// <summary>Sends as many free ships as the stack needs to the sea region where it will embark.</summary>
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

    /// <summary>The sea region where a land army would embark on this path. Null when it would not.</summary>
    static QV_Region? waterToBoardOn(QV_StackPath path)
    {
        if (path.stack!.mainMoveDomain != DomainType.Land || path.start?.domain != DomainType.Land)
            return null;
        for (int i = 1; i < path.count; i++)
            if (path[i]!.domain == DomainType.Sea)
                return path[i];
        return null;
    }

    /// <summary>The first sea region on the path where enemy ships stop troops aboard. Null when there is none.</summary>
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

    /// <summary>Whether the stack would go back, without being needed, to a region of its own side that it has just left. Troops on a
    /// transport are not needed if no enemy could attack the region from a neighbouring one. Other troops are not needed if the units in
    /// the region are as strong as the strongest neighbouring enemy.</summary>
    public bool isIdleReturn(QV_UnitStack stack, QV_Region region) =>
        region.isAllied(side)
        && (
            stack.insideTransport
                ? region == stack.lastMovementPathPreLastItem() && !region.neighbours.Any(hasEnemyTroops)
                : region == AI_Operation.getStackLeader(stack)?.previousRegion
                    && region.domain == DomainType.Land
                    && mind.strategy.strongestNextTo(region) <= defenceOf(mind.operation.menIn(region))
        );

    /// <summary>Whether enemies in the region could attack land. Ships without troops cannot, and
    /// sides that nobody plays never do.</summary>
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
