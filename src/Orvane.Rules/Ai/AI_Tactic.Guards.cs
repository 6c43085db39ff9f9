namespace Orvane.Rules;

// One regiment keeps a rich place from whoever would only have to walk in.
public partial class AI_Tactic
{
    /// <summary>Nobody is posted for less.</summary>
    const int pointsWorthGuarding = 2;

    /// <summary>Once everybody has his orders, the weakest who can be spared nearby goes to each place that the enemy would find open.</summary>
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

    /// <summary>Whoever guards it alone stays there.</summary>
    public bool needsGuard(QV_Region place) => isOwnLand(place) && lossOf(place) >= pointsWorthGuarding && isInReachOfEnemy(place);

    /// <summary>Two marches away, or two days at sea.</summary>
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
