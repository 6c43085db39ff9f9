namespace Orvane.Rules;

// Wins the war when the missing victory points can be taken this turn, and stops other sides that are about to win.
public partial class AI_Tactic
{
    const float oddsOfLastBlow = 1.3f;
    const int pointsOfOneTurn = 10,
        pointsOfNoConcern = 38;

    /// <summary>Whether the side is trying to win the war this turn. It then also attacks land that is reserved for another computer player
    /// (see `takeTurnsAgainstPerson`).</summary>
    bool isLastBlow;

    /// <summary>If the side can win the war this turn by taking more enemy land, sends units there that had other orders or none. Call this
    /// when all other orders are given.</summary>
    public void winAtOnce()
    {
        isLastBlow = true;
        if (GM.sc.current!.nextTurnToWinByPoints(side) == GM.sc.currentTurn)
            strikeLastBlow();
        isLastBlow = false;
    }

    void strikeLastBlow()
    {
        var (orders, conquests) = marches();
        HashSet<QV_Region> aims = [.. conquests.Select(order => order.objectiveReachable()!)];
        int missing = side.winningScore - GM.sc.players.with(side)!.victoryPoints - aims.Where(isOpen).Sum(pointsFor),
            hoped = aims.Where(aim => !isOpen(aim)).Sum(pointsFor); // a battle may be lost, so its points are not certain
        if (missing <= 0)
            return;

        HashSet<QV_Unit> busy = [.. conquests.SelectMany(order => order.stack!)];
        List<QV_StackPath> blows = [];
        foreach (var prey in preyWithPoints(aims, missing - hoped))
        {
            if (missing <= 0 || surestWayTo(prey, busy) is not { } way)
                continue;
            blows.Add(way);
            busy.UnionWith(way.stack!);
            missing -= pointsFor(prey.region);
        }
        if (missing > hoped)
            return;
        blows.ForEach(way => turnRound(way, orders));
    }

    /// <summary>All orders on land for this turn, and those of them that take enemy land.</summary>
    (List<QV_StackPath> orders, List<QV_StackPath> conquests) marches()
    {
        var orders = AI_Operation.landOrders;
        return (orders, orders.FindAll(order => order.objectiveReachable() is { } aim && isEnemyLand(aim)));
    }

    /// <summary>Gives these units the new order, and removes them from their old ones.</summary>
    static void turnRound(QV_StackPath way, List<QV_StackPath> orders)
    {
        foreach (var order in orders)
            order.stack!.removeAll(unit => way.stack!.contains(unit));
        orders.RemoveAll(order => order.stack!.isEmpty);
        GM.sc.moveOrders.addOrder(way, GamePhaseType.LandMovement);
    }

    /// <summary>Takes undefended land from a side that could win next turn. All units next to it can be used, except those in the capital
    /// and those that take land anyway. The best computer players (see `isKeen`) begin earlier, and also attack defended land if they are
    /// likely to win.</summary>
    public void stopWinner()
    {
        if (!isAwake)
            return;
        bool isFarsighted = isKeen();
        var prey = mind
            .strategy.regions.Where(record =>
                isEnemyLand(record.region)
                && !record.region.isInBattle
                && (isFarsighted || isOpen(record.region))
                && lacks(record.region.nationSide, isFarsighted ? pointsInSightOf(record.region.nationSide!) : pointsOfOneTurn)
            )
            .OrderBy(record => record.region.pointsOfChange(GM.sc.nationSides, side, record.region.nationSide!))
            .ToList();
        if (prey.Count == 0)
            return;
        var (orders, conquests) = marches();
        HashSet<QV_Unit> busy = [.. conquests.SelectMany(order => order.stack!)];
        if (side.mainNation?.capital is { } capital)
            busy.UnionWith(mind.operation.menIn(capital));
        foreach (var land in prey)
            if (!conquests.Exists(order => order.objectiveReachable() == land.region) && surestWayTo(land, busy) is { } way)
            {
                busy.UnionWith(way.stack!);
                turnRound(way, orders);
            }
    }

    /// <summary>How many points a side may still lack when the best computer players begin to stop it. This is more for sides with a high
    /// goal, because they gain more in a turn.</summary>
    static int pointsInSightOf(QV_NationSide enemy) => Math.Max(pointsOfOneTurn, enemy.winningScore - pointsOfNoConcern);

    /// <summary>Whether the enemy lacks so few points that it must be stopped at once.</summary>
    bool isAboutToWin(QV_NationSide? enemy) => lacks(enemy, pointsOfOneTurn);

    bool lacks(QV_NationSide? enemy, int points) =>
        enemy != null
        && enemy != side
        && GM.sc.players.with(enemy) is { } player
        && enemy.winningScore - player.victoryPoints <= points
        && GM.sc.current!.nextTurnToWinByPoints(enemy) <= GM.sc.currentTurn + 1;

    /// <summary>The enemy regions next door that bring points, the richest first. Empty when all of them together would not bring enough
    /// points to win.</summary>
    List<AI_Region> preyWithPoints(HashSet<QV_Region> aims, int missing)
    {
        var prey = mind
            .strategy.regions.Where(record =>
                isEnemyLand(record.region)
                && !record.region.isInBattle
                && !aims.Contains(record.region)
                && homesNextTo(record.region).Any(home => home.hasAlliedUnit(side, inStructure: false, withTransportCapacity: false))
            )
            .Select(record => (record, points: pointsFor(record.region)))
            .Where(one => one.points > 0)
            .OrderByDescending(one => one.points)
            .ToList();
        return prey.Sum(one => one.points) < missing ? [] : prey.ConvertAll(one => one.record);
    }

    int pointsFor(QV_Region region) => region.pointsOfChange(GM.sc.nationSides, side, side);

    /// <summary>The path of one unit if nobody defends the region, otherwise that of the strongest units that fit there, if they are likely
    /// to win. Null when there is none.</summary>
    QV_StackPath? surestWayTo(AI_Region prey, HashSet<QV_Unit> busy)
    {
        bool needsNoLeader = isOpen(prey.region);
        return (
            from home in homesNextTo(prey.region)
            let army = whoStays(home, busy)
            from first in army.withCategory(needsNoLeader ? UnitCategoryType.Combat : UnitCategoryType.Leader)
            where !isToStay(first)
            let party = needsNoLeader ? new QV_UnitStack(first) : new QV_UnitStack([first, .. bestMen([first], army, prey.region)])
            let power = party.powerIndex(BattleRole.Attacker)
            where needsNoLeader || power > strengthAgainst(army, prey.region) * oddsOfLastBlow
            orderby needsNoLeader ? power : -power
            select wayTo(prey.region, home, party)
        ).FirstOrDefault(way => way != null && way.state(prey.region) != RegionState.MoveSelectedSiege);
    }
}
