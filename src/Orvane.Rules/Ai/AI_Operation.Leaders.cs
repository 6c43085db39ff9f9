namespace Orvane.Rules;

// Sends leaders to where they are needed: land units without a leader are only about a third as strong (see `QV_UnitStack.powerIndex`), and
// cannot attack.
public partial class AI_Operation
{
    /// <summary>Sends leaders that can be spared to land units without a leader, those of the highest rank first. After that, free leaders
    /// go to large armies with only one leader, because such an army could not send a part of its units to attack. Call this when all other
    /// orders are given.</summary>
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

    /// <summary>If hardly any combat units will be left in this region, sends its leaders away with the departing units, or to units in a
    /// neighbouring region. Leaders alone would be lost to the first enemy that comes.</summary>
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

    /// <summary>Whether leaders would be in danger with these units, because there is no combat unit, or only one while an enemy army is in
    /// a neighbouring region.</summary>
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

    /// <summary>The number of combat units that will be in the region after this turn's orders. 0 if more than `leaders` leaders will be
    /// there too.</summary>
    int menWithLeaders(int leaders, QV_Region region) =>
        region is { domain: DomainType.Land, isInBattle: false }
        && region.isAllied(side)
        && tonightIn(region) is var men
        && men.countFor(UnitCategoryType.Leader) <= leaders
            ? men.countFor(UnitCategoryType.Combat)
            : 0;

    /// <summary>Returns the leaders that can be sent elsewhere. The leader of the highest rank always stays with a marching army, and in a
    /// region where at least three combat units remain.</summary>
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
