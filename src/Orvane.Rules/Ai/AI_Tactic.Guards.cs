namespace Orvane.Rules;

// Posts single units in valuable regions that an enemy could otherwise take without a fight.
public partial class AI_Tactic
{
    /// <summary>A region that is worth at least this many victory points gets a guard.</summary>
    const int pointsWorthGuarding = 2;

    /// <summary>Sends the weakest unit that can be spared nearby to each valuable region that is open to the enemy. Call this
    /// when all other orders are given.</summary>
    public void guardOpenLand()
    {
        if (!isAwake)
            return;
        HashSet<QV_Unit> marching = [.. AI_Operation.landOrders.SelectMany(order => order.stack!)];
        foreach (var place in GM.regions.regions.Where(isOpenToTheEnemy).OrderByDescending(lossOf).ToList())
            if (wayOfGuard(place, marching) is { } way)
            {
                GM.sc.moveOrders.addOrder(way, GamePhaseType.LandMovement);
                marching.UnionWith(way.stack!);
            }
    }

    bool isOpenToTheEnemy(QV_Region place) => needsGuard(place) && mind.operation.tonightIn(place).countFor(UnitCategoryType.Combat) == 0;

    /// <summary>Whether the region is valuable and in reach of the enemy, so that its last unit must stay.</summary>
    public bool needsGuard(QV_Region place) => isOwnLand(place) && lossOf(place) >= pointsWorthGuarding && isInReachOfEnemy(place);

    /// <summary>Whether an enemy that could attack is at most two regions away, or could land from at most two sea regions away.</summary>
    bool isInReachOfEnemy(QV_Region place) =>
        isEnemyNear(place) || watersNextTo(place).SelectMany(watersNextTo).Any(water => mind.strategy.threatFrom(water) > 0);

    QV_StackPath? wayOfGuard(QV_Region place, HashSet<QV_Unit> marching) =>
        (
            from home in place.neighbours.Concat(place.neighbours.SelectMany(next => next.neighbours)).Distinct()
            where home != place && isOwnLand(home)
            from unit in whoMayLeave(home, marching)
            where canHold(home, whoStays(home, marching), new(unit), place)
            orderby unit.powerIndex(DomainType.Land, BattleRole.Defender)
            select AI_Operation.peacefulWay(home, place, new(unit))
        ).FirstOrDefault(way => way != null);
}
