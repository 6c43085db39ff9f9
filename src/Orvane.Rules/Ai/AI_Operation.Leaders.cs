namespace Orvane.Rules;

// Men without a leader fight a third as well, and attack nobody.
public partial class AI_Operation
{
    /// <summary>Once everybody has his orders: to those who stay somewhere without a leader comes the best one whom others can spare
    /// and who sees that he is needed. After them come large armies with a single one: a part of them could not go out.</summary>
    public void sendLeaders()
    {
        List<QV_StackPath> marches = [.. landOrders];
        List<QV_Unit> free = [.. whoCanBeSpared(marches).OrderByDescending(leader => leader.leaderRank)];
        foreach (
            var (camp, men) in GM.regions.regions.Select(camp => (camp, men: menWithLeaders(0, camp))).OrderByDescending(one => one.men)
        )
            if (men >= (mind.strategy.strongestNextTo(camp) > 0 ? fewestWithLeader : smallestArmy))
                sendLeader(camp, men, marches, free);
        free.RemoveAll(leader =>
            getAIUnit(leader).region is not { } home || menIn(home).countFor(UnitCategoryType.Combat) >= AI_Role.manyEyes
        );
        foreach (var camp in GM.regions.regions)
            if (mind.strategy.strongestNextTo(camp) > 0 && menWithLeaders(1, camp) is >= AI_Role.manyEyes and var men)
                sendLeader(camp, men, marches, free);
        foreach (var home in GM.regions.regions)
            leaveNoLeaderAlone(home, marches);
    }

    /// <summary>Leaders go with the last of their men, or to friends next door: alone they fall to the first enemy who comes.</summary>
    void leaveNoLeaderAlone(QV_Region home, List<QV_StackPath> marches)
    {
        if (home.domain != DomainType.Land || home.isInBattle)
            return;
        var left = tonightIn(home);
        if (!areTooFew(left, home))
            return;
        left.removeAll(unit =>
            unit is not { isLeader: true, insideHost: false }
            || !canLead(unit)
            || profileOf(unit).aiRole.neverMoves
            || !home.contains(unit, false, false)
        );
        if (left.isEmpty)
            return;
        if (marches.Find(march => march.start == home && march.objective!.domain == DomainType.Land) is { } theirs)
            theirs.stack!.addUnit(left);
        else if (
            mind.strategy.strongestNextTo(home) > 0
            && home.neighbours.Where(hasMen).Select(next => peacefulWay(home, next, left)).FirstOrDefault(way => way != null) is { } way
        )
            GM.sc.moveOrders.addOrder(way, GamePhaseType.LandMovement);

        bool hasMen(QV_Region next) => next.isAllied(side) && !areTooFew(tonightIn(next), next);
    }

    /// <summary>None at all, or a single regiment before an army.</summary>
    bool areTooFew(QV_UnitStack men, QV_Region place) =>
        men.countFor(UnitCategoryType.Combat) is var regiments
        && (
            regiments == 0
            || regiments == 1
                && place.neighbours.Any(next =>
                    mind.strategy.threatFrom(next) > 0 && mind.strategy.recordOf(next)!.enemyRegiments >= smallestArmy
                )
        );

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
        !mind.tactic.risksTheKing(new(leader), camp)
        && peacefulWay(getAIUnit(leader).region, camp, new(leader)) is { } way
        && profileOf(leader).aiRole.isAlert(men)
            ? way
            : null;

    /// <summary>None where they will have more leaders tonight.</summary>
    int menWithLeaders(int leaders, QV_Region region) =>
        region is { domain: DomainType.Land, isInBattle: false }
        && region.isAllied(side)
        && tonightIn(region) is var men
        && men.countFor(UnitCategoryType.Leader) <= leaders
            ? men.countFor(UnitCategoryType.Combat)
            : 0;

    /// <summary>All but the first of those who march together, and of those who stay with more than a few men.</summary>
    IEnumerable<QV_Unit> whoCanBeSpared(List<QV_StackPath> marches) =>
        from region in GM.regions.regions
        where region.domain == DomainType.Land && !region.isInBattle
        from leader in region
            .unitsAllied(side, false)
            .withCategory(UnitCategoryType.Leader)
            .withMainMoveDomain(DomainType.Land)
            .GroupBy(leader => marches.Find(march => march.stack!.contains(leader)))
            .SelectMany(together =>
                together
                    .OrderByDescending(leader => leader.leaderRank)
                    .Skip(together.Key != null || tonightIn(region).countFor(UnitCategoryType.Combat) >= fewestWithLeader ? 1 : 0)
            )
        where canLead(leader) && !profileOf(leader).aiRole.neverMoves
        select leader;
}
