namespace Orvane.Rules;

// Lets groups of units join other groups, preferably the one that they were split from.
public partial class AI_Operation
{
    const float costOfMerging = 0.05f,
        oddsOfHolding = 3;

    /// <summary>Lets groups join other groups. Each group that joins another one makes it less likely that further groups do so
    /// too.</summary>
    public void updateMergeRequests()
    {
        float share = 0;
        // Groups that have joined another group. No group may join them any more, because two fleets could otherwise join each other, and
        // neither would move.
        HashSet<QV_Unit> merged = [];
        foreach (var leader in operationalLeaders.toUnit())
        {
            if (leader.isTransport || leader.insideHost)
                continue;
            var record = getAIUnit(leader);
            bool stays = profileOf(leader).aiRole.neverMoves || holdsTheFront(leader);
            float chance = Math.Clamp(1 - profileOf(leader).aiRole.weightLikeSpread - share, 0, 1);
            if (
                record.leaderTargetForMerging is { } target
                && isOurs(target)
                && target != leader
                && !record.followers.contains(target)
                && !merged.Contains(target)
                && (!stays || getAIUnit(target).region == record.region)
                && canLeadToo(target, leader)
                && mergeStack(target, leader, out _)
            )
                merged.Add(leader);
            else if (chance > SystemUtil.randomRange(0f, 1f) && requestMergeToClosestStackLeading(leader, merged, stays))
            {
                merged.Add(leader);
                share += costOfMerging;
            }
        }
        operationalLeaders.removeAll(merged.Contains);
        sortLeaders();
    }

    /// <summary>Whether the group must stay in its region: it can hold up an enemy next to it, is in the threatened capital, or is the last
    /// unit in a region that needs a guard.</summary>
    bool holdsTheFront(QV_Unit leader) =>
        leader.mainMoveDomain == DomainType.Land
        && getAIUnit(leader).region is { domain: DomainType.Land } home
        && home.isAllied(side)
        && (
            mind.tactic.needsGuard(home) && isLast(home)
            || mind.strategy.strongestNextTo(home) is > 0 and var danger
                && (
                    isCapital(home)
                    || isLast(home)
                    || groupOf(leader).powerIndex(BattleRole.Defender) * oddsOfHolding >= danger && profileOf(leader).aiRole.isAlert()
                )
        );

    bool isLast(QV_Region home) => menIn(home).withCategory(UnitCategoryType.Combat).Count(isStaying) == 1;

    bool isStaying(QV_Unit unit) => !mind.tactic.isLeaving(unit) && !onTheWay.Exists(joining => joining.path.stack!.contains(unit));

    bool requestMergeToClosestStackLeading(QV_Unit leaderJoining, HashSet<QV_Unit> merged, bool stays)
    {
        List<QV_Unit> targets = [];
        foreach (var target in operationalLeaders)
            if (
                !merged.Contains(target)
                && isBasicMergeAllowed(target, leaderJoining)
                && (!stays || getAIUnit(target).region == getAIUnit(leaderJoining).region)
            )
                targets.Insert(targets.Count == 0 ? 0 : SystemUtil.randomRange(0, targets.Count - 1), target);
        return targets.Exists(target => mergeStack(target, leaderJoining, out _));
    }

    public bool isBasicMergeAllowed(QV_Unit leaderTarget, QV_Unit leaderJoining)
    {
        var domain = leaderTarget.mainMoveDomain;
        if (leaderTarget == leaderJoining || domain != leaderJoining.mainMoveDomain)
            return false;
        if (leaderTarget.isTransport || leaderTarget.insideHost || !leaderTarget.isSupplied())
            return false;
        if (leaderTarget.leaderRank != LeaderRankType.None && leaderJoining.leaderRank >= leaderTarget.leaderRank)
            return false;
        if (!leaderTarget.isLeader && domain == DomainType.Land)
            return false;

        var (target, joining) = (getAIUnit(leaderTarget), getAIUnit(leaderJoining));
        return target.aiProfile == joining.aiProfile
            && domain switch
            {
                DomainType.Land => canLeadToo(leaderTarget, leaderJoining),
                DomainType.Air => target.region == joining.region,
                _ => true,
            };
    }

    /// <summary>Whether the leader can command the joining group too. Only leaders on land have a limit.</summary>
    bool canLeadToo(QV_Unit leaderTarget, QV_Unit leaderJoining) =>
        !leaderTarget.isLeader
        || leaderTarget.mainMoveDomain != DomainType.Land
        || SharedData.unitCombatMaxCountForLeaderAI(leaderTarget)
            >= getAIUnit(leaderTarget).followers.count + getAIUnit(leaderJoining).followers.count + 2;

    /// <summary>Lets a group join another one, and plans its way there. Returns false when it cannot get there, or when
    /// all its units must stay as guards.</summary>
    public bool mergeStack(QV_Unit leaderTarget, QV_Unit leaderJoining, out QV_UnitStack joiningStack)
    {
        joiningStack = groupOf(leaderJoining);
        var (target, joining) = (getAIUnit(leaderTarget), getAIUnit(leaderJoining));
        var place = GM.regions.regionWith(leaderTarget, true, true);
        if (place != joining.region)
        {
            // Land units do not go to the capital to join a leader there, because protectCapital already sends as many units as the capital
            // needs.
            if (leaderJoining.mainMoveDomain == DomainType.Land && (isCapital(place) || mind.tactic.isIdleReturn(joiningStack, place!)))
                return false;
            if (peacefulWay(joining.region, place, joiningStack) is not { } path)
                return false;
            bool anyGuards = isCapital(joining.region) && guardCapital(joining.region!, leaderJoining, joiningStack);
            if (leaveWatch(leaderJoining, joiningStack, place) || anyGuards)
                path = new QV_StackPath(path, joiningStack);
            if (joiningStack.isEmpty)
                return false; // all of them stay as guards
            onTheWay.Add((leaderTarget, path));
            joining.leaderTargetForMerging = leaderTarget;
        }
        target.followers.addUnit(joiningStack);
        joining.followers.clear();
        return true;
    }

    /// <summary>Removes these units from the leader's group, so that they stay where they are.</summary>
    public void part(QV_Unit leader, QV_UnitStack staying) => getAIUnit(leader).followers.removeAll(unit => staying.contains(unit));

    /// <summary>Groups that are on their way to join a leader. The leader may get a move order itself.</summary>
    readonly List<(QV_Unit leader, QV_StackPath path)> onTheWay = [];

    /// <summary>Sends groups that join a leader to where this leader will be. Call this when all leaders have their orders.</summary>
    public void sendToLeaders()
    {
        foreach (var (leader, path) in onTheWay)
            GM.sc.moveOrders.addOrder(wayToMeet(leader, path), phaseOf(leader.mainMoveDomain));
        onTheWay.Clear();
    }

    /// <summary>The path on which a group meets the leader that it joins. It ends in the last region of the leader's path that the group
    /// can reach this turn. Null when the leader comes through the group's region, or when there is no room.</summary>
    QV_StackPath? wayToMeet(QV_Unit leader, QV_StackPath path)
    {
        var orders = GM.sc.moveOrders.orders(phaseOf(leader.mainMoveDomain));
        var march = orders?.FindLast(order => order.stack!.contains(leader))?.pathToReachable();
        for (int i = (march?.count ?? 0) - 1; i > 0; i--)
        {
            if (march![i] == path.start)
                return null;
            if (peacefulWay(path.start, march[i], path.stack!) is { } way && hasRoom(way))
                return way;
        }
        return hasRoom(path) ? path : null;
    }

    internal bool hasRoom(QV_StackPath way) => way.path!.Skip(1).All(region => !isFilledBy(way.stack!, region));

    /// <summary>The path on which the stack gets to the region this turn without a fight. Null when there is none.</summary>
    internal static QV_StackPath? peacefulWay(QV_Region? from, QV_Region? to, QV_UnitStack stack) =>
        ZUN_PathFinding.getOneValidPath(from, to, stack, peacefulStates) is { } path && path.objectiveReachable() == to ? path : null;

    /// <summary>States of regions that stacks avoid when they do not want to fight.</summary>
    internal static readonly List<RegionState> peacefulStates =
    [
        .. SharedData.regionSelectionStateCannotPass(),
        .. SharedData.regionSelectionStateFail(),
        .. SharedData.regionSelectionStateCouldPass(),
    ];

    static GamePhaseType phaseOf(DomainType domain) =>
        domain switch
        {
            DomainType.Air => GamePhaseType.AerialMovement,
            DomainType.Sea => GamePhaseType.NavalMovement,
            _ => GamePhaseType.LandMovement,
        };
}
