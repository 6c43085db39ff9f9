namespace Orvane.Rules;

// Cancels moves that would leave a region open to the enemy.
public partial class AI_Tactic
{
    const int lastTurns = 3;

    /// <summary>Units that had an order to leave this turn, but must stay because the front needs them.</summary>
    readonly HashSet<QV_Unit> heldBack = [];

    readonly HashSet<QV_Unit> heldYesterday = [];

    /// <summary>The number of the turn that was planned last. If it is the current turn, the turn is planned a second time, because the war
    /// was loaded in the middle of it.</summary>
    int turnPlanned;

    /// <summary>Cancels move orders that would leave a region open to the enemy, until enough units stay there. The orders that gain least
    /// are cancelled first. Call this when all orders are given.</summary>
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
            // Units do not stay for a region that is lost anyway, or when they have no supply.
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

    /// <summary>Whether the units already stayed here last turn because of an enemy, and their order would now take enemy land. If so, they
    /// may leave. Always false in the capital.</summary>
    bool hasWaited(QV_StackPath order, QV_Region home) =>
        home != side.mainNation?.capital
        && order.objectiveReachable() is { } aim
        && isEnemyLand(aim)
        && heldYesterday.Contains(AI_Operation.getStackLeader(order.stack!)!);

    /// <summary>Whether the units can hold a region against an enemy of this strength. With a leader they can if the enemy is at most twice
    /// as strong, without one only if the enemy is not stronger than they are.</summary>
    static bool isEnoughAgainst(float danger, QV_UnitStack men) =>
        defenceOf(men) * (men.hasLeader(false) ? oddsOfThoseWhoStay : 1) >= danger;

    /// <summary>The strength of the strongest enemy that could still attack the region. Enemies that the departing units attack themselves
    /// do not count, nor do those attacked by an army that is sure of victory.</summary>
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

    /// <summary>Whether the units should stay instead of carrying out their order. In the capital they always should. Elsewhere they may go
    /// if the order gains more victory points than their region is worth, or if their leader does not notice the danger. They may also go
    /// if the order takes enemy land, and one of these is true: the war is nearly over, the owner of that land is about to win, an enemy
    /// monarch is there, or the units of this region are so strong that they could take it back.</summary>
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

    /// <summary>The victory points that the order gains by taking a region, or saves by defending another region of the side. Defending
    /// counts only against an enemy that is at least as strong as the one next to `home`.</summary>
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

    /// <summary>The victory points that the side loses with this region. The capital is worth more than any gain.</summary>
    int lossOf(QV_Region region) =>
        region == side.mainNation?.capital
            ? int.MaxValue
            : -region.pointsOfChange(GM.sc.nationSides, GM.sc.nationSides.FirstOrDefault(one => one != side), side);
}
