namespace Orvane.Rules;

// Men without a leader fight a third as well, and attack nobody.
public partial class AI_Operation
{
    /// <summary>Once everybody has his orders: to those who stay somewhere without a leader comes the best one whom others can spare
    /// and who sees that he is needed. After them come large armies with a single one: a part of them could not go out.</summary>
    public void sendLeaders()
    {
        List<QV_StackPath> marches = [.. GM.sc.moveOrders.orders(GamePhaseType.LandMovement) ?? []];
        List<QV_Unit> free = [.. whoCanBeSpared(marches).OrderByDescending(leader => leader.leaderRank)];
        foreach (var camp in GM.regions.regions)
            if (menWithLeaders(0, camp, marches) is >= smallestArmy and var men)
                sendLeader(camp, men, marches, free);
        free.RemoveAll(leader =>
            getAIUnit(leader).region is not { } home || menIn(home).countFor(UnitCategoryType.Combat) >= AI_Role.manyEyes
        );
        foreach (var camp in GM.regions.regions)
            if (mind.strategy.strongestNextTo(camp) > 0 && menWithLeaders(1, camp, marches) is >= AI_Role.manyEyes and var men)
                sendLeader(camp, men, marches, free);
        foreach (var home in GM.regions.regions)
            leaveNoLeaderAlone(home, marches);
    }

    /// <summary>Leaders go with the last of their men, or to friends next door: alone they fall to the first enemy who comes.</summary>
    void leaveNoLeaderAlone(QV_Region home, List<QV_StackPath> marches)
    {
        if (home.domain != DomainType.Land || home.isInBattle || mind.strategy.strongestNextTo(home) == 0)
            return;
        var left = menIn(home);
        left.removeAll(unit => marches.Exists(march => march.stack!.contains(unit)));
        if (
            left.isEmpty
            || !left.All(unit => unit is { isLeader: true, insideHost: false } && canLead(unit) && !profileOf(unit).aiRole.neverMoves)
            || marches.Exists(march => march.objectiveReachable() == home)
        )
            return;
        if (marches.Find(march => march.start == home && march.objective!.domain == DomainType.Land) is { } theirs)
            theirs.stack!.addUnit(left);
        else if (home.neighbours.Where(hasMen).Select(next => peacefulWay(home, next, left)).FirstOrDefault(way => way != null) is { } way)
            GM.sc.moveOrders.addOrder(way, GamePhaseType.LandMovement);

        bool hasMen(QV_Region next) => next.isAllied(side) && menIn(next).countFor(UnitCategoryType.Combat) > 0;
    }

    void sendLeader(QV_Region camp, int men, List<QV_StackPath> marches, List<QV_Unit> free)
    {
        if (free.Select(leader => wayToLead(leader, men, camp)).FirstOrDefault(way => way != null) is not { } way)
            return;
        var general = way.stack![0]!;
        marches.Find(march => march.stack!.contains(general))?.stack!.removeUnit(general);
        free.Remove(general);
        GM.sc.moveOrders.addOrder(way, GamePhaseType.LandMovement);
        marches.Add(way);
    }

    QV_StackPath? wayToLead(QV_Unit leader, int men, QV_Region camp) =>
        peacefulWay(getAIUnit(leader).region, camp, new(leader)) is { } way && profileOf(leader).aiRole.isAlert(men) ? way : null;

    public QV_UnitStack menIn(QV_Region region) => region.unitsAllied(side, true).withMainMoveDomain(DomainType.Land);

    /// <summary>None where they have more leaders, or others come.</summary>
    int menWithLeaders(int leaders, QV_Region region, List<QV_StackPath> marches)
    {
        if (region.domain != DomainType.Land || region.isInBattle)
            return 0;
        var men = menIn(region);
        men.removeAll(unit => marches.Exists(march => march.stack!.contains(unit)));
        bool isOneComing = marches.Exists(march => march.stack!.hasLeader(false) && march.objectiveReachable() == region);
        bool areEnough = men.hasLeader(false) && men.countFor(UnitCategoryType.Leader) > leaders;
        return isOneComing || areEnough ? 0 : men.countFor(UnitCategoryType.Combat);
    }

    /// <summary>All but the first of those who march together, and of those who stay together.</summary>
    IEnumerable<QV_Unit> whoCanBeSpared(List<QV_StackPath> marches) =>
        from region in GM.regions.regions
        where region.domain == DomainType.Land && !region.isInBattle
        from leader in region
            .unitsAllied(side, false)
            .withCategory(UnitCategoryType.Leader)
            .withMainMoveDomain(DomainType.Land)
            .GroupBy(leader => marches.Find(march => march.stack!.contains(leader)))
            .SelectMany(together => together.OrderByDescending(leader => leader.leaderRank).Skip(1))
        where canLead(leader)
        select leader;
}
