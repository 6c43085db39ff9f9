namespace Orvane.Rules;

// Whoever marches off leaves something behind.
public partial class AI_Tactic
{
    const int lastTurns = 3;

    /// <summary>Those who would have marched today, had the front not needed them.</summary>
    readonly HashSet<QV_Unit> heldBack = [];

    readonly HashSet<QV_Unit> heldYesterday = [];

    /// <summary>The turn that was planned last: one that is taken up again in the middle is planned twice.</summary>
    int turnPlanned;

    /// <summary>Once everybody has his orders: of those who would leave a place to the enemy as many stay after all as it needs, first those
    /// who have least to win elsewhere.</summary>
    public void holdFronts()
    {
        if (turnPlanned != GM.sc.currentTurn)
        {
            heldYesterday.Clear();
            heldYesterday.UnionWith(heldBack);
            turnPlanned = GM.sc.currentTurn;
        }
        heldBack.Clear();
        var orders = AI_Operation.landOrders;
        foreach (var home in GM.regions.regions)
            if (home.domain == DomainType.Land && home.isAllied(side) && mind.strategy.strongestNextTo(home) > 0)
                holdFront(home, orders);
    }

    void holdFront(QV_Region home, List<QV_StackPath> orders)
    {
        var departures = orders.FindAll(order => order.stack is { isEmpty: false, insideTransport: false } men && regionOf(men) == home);
        if (departures.Count == 0)
            return;
        var staying = mind.operation.menIn(home);
        staying.removeAll(unit => departures.Exists(order => order.stack!.contains(unit)));
        foreach (var arrival in orders.Where(order => order.objectiveReachable() == home))
            staying.addUnit(arrival.stack);
        var everybody = new QV_UnitStack(staying);
        departures.ForEach(order => everybody.addUnit(order.stack));

        foreach (var order in departures.OrderBy(order => gainOf(order, home)))
        {
            float danger = strongestLeftAlone(home, orders, order);
            if (home == side.mainNation?.capital ? defenceOf(staying) >= danger : isEnoughAgainst(danger, staying))
                continue;
            // Nobody stays for a place that is lost anyway, and those who are cut off look for a way out.
            if (!isEnoughAgainst(danger, everybody) || !order.stack!.isSupplied() || !isWorthStaying(order, home, everybody, danger))
                continue;
            if (hasWaited(order, home))
                continue;
            orders.Remove(order);
            leaving.ExceptWith(order.stack!);
            heldBack.UnionWith(order.stack!);
            staying.addUnit(order.stack);
        }
    }

    /// <summary>Nobody waits twice in a row for an enemy who does not come, while he could take land of his.</summary>
    bool hasWaited(QV_StackPath order, QV_Region home) =>
        home != side.mainNation?.capital
        && order.objectiveReachable() is { } aim
        && isEnemyLand(aim)
        && heldYesterday.Contains(AI_Operation.getStackLeader(order.stack!)!);

    /// <summary>Men without a leader hold nobody up who is stronger.</summary>
    static bool isEnoughAgainst(float danger, QV_UnitStack men) =>
        defenceOf(men) * (men.hasLeader(false) ? oddsOfThoseWhoStay : 1) >= danger;

    /// <summary>Whoever is attacked by an army that is sure of victory comes no more. Nor does he whom those who depart attack themselves: they
    /// count on winning.</summary>
    float strongestLeftAlone(QV_Region home, List<QV_StackPath> orders, QV_StackPath departure) =>
        home
            .neighbours.Where(next =>
                next.domain == DomainType.Sea
                || next != departure.objectiveReachable()
                    && !orders.Exists(order =>
                        order.objectiveReachable() == next
                        && attackOf(order.stack!) >= mind.strategy.getRegionBalanceOfPower(next) * sureOfVictory
                    )
            )
            .Select(next => mind.strategy.threatTo(home, next))
            .DefaultIfEmpty()
            .Max();

    /// <summary>An army that is far stronger than everybody around it takes the place back tomorrow, unless it is the capital. Near the end
    /// of the war, with the enemy's king before him, or against somebody who is about to win, nobody looks back.</summary>
    bool isWorthStaying(QV_StackPath order, QV_Region home, QV_UnitStack everybody, float danger)
    {
        if (home == side.mainNation?.capital)
            return true;
        var aim = order.objectiveReachable();
        bool looksAhead =
            aim != null
            && isEnemyLand(aim)
            && (
                GM.sc.current!.lastTurn - GM.sc.currentTurn < lastTurns
                || isAboutToWin(aim.nationSide)
                || attackOf(everybody) >= danger * sureOfVictory
                || aim.unitsEnemy(side, false).Any(unit => unit.leaderRank == LeaderRankType.Monarch)
            );
        return !looksAhead
            && gainOf(order, home) <= lossOf(home)
            && mind.behaviour.getAIProfileForUnit(AI_Operation.getStackLeader(order.stack!)!, null).aiRole.isAlert(AI_Role.manyEyes);
    }

    /// <summary>The points of what he takes, or of what would be lost without him. Nobody turns his back on an enemy for a weaker one.</summary>
    int gainOf(QV_StackPath order, QV_Region home)
    {
        if (order.objectiveReachable() is not { domain: DomainType.Land } aim)
            return 0;
        if (!aim.isAllied(side))
            return pointsFor(aim);
        float danger = mind.strategy.strongestNextTo(aim);
        var there = mind.operation.menIn(aim);
        there.removeAll(isLeaving);
        bool isHeld = isEnoughAgainst(danger, there);
        there.addUnit(order.stack);
        return !isHeld && danger >= mind.strategy.strongestNextTo(home) && isEnoughAgainst(danger, there) ? lossOf(aim) : 0;
    }

    /// <summary>Nothing makes up for the capital.</summary>
    int lossOf(QV_Region region) =>
        region == side.mainNation?.capital
            ? int.MaxValue
            : -region.pointsOfChange(GM.sc.nationSides, GM.sc.nationSides.FirstOrDefault(one => one != side), side);
}
