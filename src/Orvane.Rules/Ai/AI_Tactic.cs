namespace Orvane.Rules;

/// <summary>Sends groups to the regions that are worth most to them. Each region gets the group that can reach it most easily.</summary>
public partial class AI_Tactic(AI_Mind mind)
{
    const float respectForGuns = 0.9f;

    static readonly HashSet<RegionState> failing = [.. SharedData.regionSelectionStateFail()];

    /// <summary>Regions that are out of reach, or too strong, for all groups of this domain.</summary>
    HashSet<QV_Region> regionsIgnored = [];

    QV_NationSide side => mind.nationSide!;

    /// <summary>Whether the side does more this turn than give each army its own task: it then also guards valuable regions, gathers
    /// armies, hunts fleets and stops a side that is about to win. This is rare at Novice level.</summary>
    bool isAwake;

    /// <summary>Whether the side notices this turn what only the best computer players notice.</summary>
    bool isKeen() => mind.behaviour.mainAIProfile?.aiRole.isKeen() == true;

    public void updateDestinations()
    {
        isAwake = mind.behaviour.mainAIProfile?.aiRole.isAlert(AI_Role.manyEyes) != false;
        rememberDefeats();
        findLandToLeaveInPeace();
        spareBesiegers();
        assignDestinations(DomainType.Land, GamePhaseType.LandMovement);
        escortTroops();
        assignDestinations(DomainType.Sea, GamePhaseType.NavalMovement);
    }

    void assignDestinations(DomainType domain, GamePhaseType phase)
    {
        regionsIgnored.Clear();
        countFreeShips();
        foreach (var profile in mind.operation.getAIProfilesInUse(domain, getDefenseProfile: false))
            assignDestinationsInDomain(profile, domain, phase);
    }

    void assignDestinationsInDomain(AI_Profile aiProfile, DomainType domainType, GamePhaseType gamePhaseType)
    {
        if (aiProfile.aiRole.weightLikeMoving == 0)
            return;
        var stacks = mind.operation.getOperationStackList(aiProfile, domainType);
        trace("assignDestinationsInDomain", stacks);
        if (aiProfile == mind.behaviour.notSuppliedAIProfile)
            assignFleeDestinations(stacks, gamePhaseType);
        var ordered = mind.strategy.getOrderedRegionsForProfile(aiProfile);
        if (domainType == DomainType.Land && aiProfile != mind.behaviour.notSuppliedAIProfile)
            protectCapital(aiProfile, stacks, ordered, gamePhaseType);
        List<AI_Region> all = [.. ordered];
        assign(aiProfile, domainType, gamePhaseType, stacks, ordered);
        landTheOthers(aiProfile, stacks, all);
    }

    void assign(
        AI_Profile aiProfile,
        DomainType domainType,
        GamePhaseType gamePhaseType,
        List<QV_UnitStack> stacks,
        List<AI_Region> ordered
    )
    {
        while (stacks.Count > 0 && takeBest(ordered) is { } record)
        {
            var region = record.region;
            if (regionsIgnored.Contains(region) || !isObjectiveInDomain(region, domainType))
                continue;
            if (getBestStackPath(aiProfile, stacks, region) is not { } path)
            {
                slowDownEnemiesIn(region);
                continue;
            }
            path = betterAim(aiProfile, path, stacks) ?? path;
            if (path.count == 1 && isLeaving(AI_Operation.getStackLeader(path.stack!)!))
                continue;
            if (path.count == 1 && notNeededAt(region, path.stack!, aiProfile) is { } free)
            {
                stacks[stacks.IndexOf(path.stack!)] = free;
                continue;
            }
            if (march(path, stacks, gamePhaseType) is not { objective: { } objective })
                continue;
            mind.strategy.addAttractorForUnitedFront(aiProfile, objective);
            ordered.RemoveAll(one => one.region == objective);
        }
    }

    /// <summary>A target nearby that is worth more than the planned one. Null when there is none.</summary>
    QV_StackPath? betterAim(AI_Profile aiProfile, QV_StackPath path, List<QV_UnitStack> stacks) =>
        path.stack!.insideTransport ? landing(aiProfile, path) : sortie(aiProfile, path, stacks);

    /// <summary>Orders the group to move, and returns the path as it was ordered. Null when the group has to stay after all, for example
    /// because too few units are left besides the guards. It can then still be sent elsewhere.</summary>
    QV_StackPath? march(QV_StackPath way, List<QV_UnitStack> stacks, GamePhaseType phase)
    {
        int place = stacks.IndexOf(way.stack!); // the index must be found now, because the group may be split below
        bool ignoreNoMoveLeft = hurry(way);
        orderShips(way);
        var ordered = mind.operation.processStackPath(way, phase, ignoreNoMoveLeft);
        if (ordered.count > 1)
            leaving.UnionWith(ordered.stack!);
        else if (way.count > 1 && phase == GamePhaseType.LandMovement && ordered.stack is { isEmpty: false, insideTransport: false } rest)
        {
            stacks[place] = rest;
            return null;
        }
        stacks.RemoveAt(place);
        return ordered;
    }

    /// <summary>For developers: writes the groups into the log of random numbers, so that it shows for which groups the next numbers are
    /// drawn.</summary>
    static void trace(string title, List<QV_UnitStack> stacks)
    {
        if (SharedData.randomLog is not { isOpen: true } log)
            return;
        log.write(title);
        foreach (var stack in stacks)
            log.write(stack.toString(", "));
    }

    // Removes the best region from the list and returns it. Sorting the list in advance would not work, because the scores change while
    // groups get their orders.
    static AI_Region? takeBest(List<AI_Region> ordered)
    {
        if (ordered.Count == 0)
            return null;
        var best = ordered.MaxBy(record => record.scoreGlobal)!;
        ordered.Remove(best);
        return best;
    }

    bool isObjectiveInDomain(QV_Region region, DomainType domain) =>
        region.domain == domain
        || domain == DomainType.Sea && (region.hasPort && region.isAllied(side) || ZUN_PhaseSiege.isInSiegeIfBlockade(region, GM.sc));

    /// <summary>The path of the group that can reach the region most easily. Null when no group can reach it, or when none is strong
    /// enough.</summary>
    QV_StackPath? getBestStackPath(AI_Profile aiProfile, List<QV_UnitStack> stacks, QV_Region regionObjective)
    {
        QV_StackPath? best = null;
        double lowest = double.PositiveInfinity;
        List<QV_Region> bad = [];
        for (int i = 0; i < stacks.Count; i++)
        {
            if (wayOf(stacks[i], aiProfile, regionObjective, bad) is not var (path, failures))
                continue;
            // A group that is already in the region is preferred to all others, so that no other group comes to replace it.
            double cost = path.count == 1 ? 0 : i + 1 + path.rawCost + failures;
            if (cost <= lowest)
                (best, lowest) = (path, cost);
        }
        if (best == null)
            regionsIgnored.UnionWith(bad);
        return best;
    }

    /// <summary>The path of the group, and how many of its regions the group cannot enter this turn. Null when the group does not get there
    /// or is too weak. In that case, the regions where the group would fail are added to `bad`.</summary>
    (QV_StackPath path, int failures)? wayOf(QV_UnitStack stack, AI_Profile aiProfile, QV_Region objective, List<QV_Region> bad)
    {
        if (
            stack.isEmpty
            || isIdleInHarbour(stack, objective)
            || isIdleTransport(stack, objective)
            || isIdlePatrol(stack, objective)
            || !isRegionValidForStack(aiProfile, stack, objective, isObjective: true)
        )
            return null;
        bool avoidsGuns = SystemUtil.randomRange(0f, 1f) < respectForGuns;
        return pathOf(stack, objective, avoidsGuns) is { } path && canSail(path) && failuresOn(path, aiProfile, stack, bad) is { } failures
            ? (path, failures)
            : null;
    }

    /// <summary>How many regions of the path the group cannot enter this turn. Null when they are too many, or when an enemy on the path is
    /// too strong.</summary>
    int? failuresOn(QV_StackPath path, AI_Profile aiProfile, QV_UnitStack stack, List<QV_Region> bad)
    {
        double range = Math.Min(stack.moveRange(true), GM.regions.count);
        double limit = range + aiProfile.aiRole.getMaxMoveRangeAllowed((float)range) + (cardAllyBonusMP == null ? 0 : cardAllyBonusMPValue);
        int failures = 0;
        bool isRefused = false;
        for (int i = 0; i < path.count; i++)
        {
            var region = path[i]!;
            bool fails = failing.Contains(path.state(region)) && region.domain == stack.mainMoveDomain && ++failures >= limit;
            if (!fails && isRegionValidForStack(aiProfile, stack, region, region == path.objective || isLanding(path, i)))
                continue;
            bad.Add(region);
            isRefused = true;
        }
        return isRefused ? null : failures;
    }

    public bool isRegionValidForStack(AI_Profile? aiProfile, QV_UnitStack stack, QV_Region region, bool isObjective)
    {
        if (isToLeaveInPeace(region) && region != regionOf(stack))
            return false;
        var forbidden = region.pForbiddenUnits == null ? null : region.forbiddenUnits(stack);
        if (forbidden is { isEmpty: false })
        {
            if (forbidden.count * 2 > stack.count)
                return false;
            stack = new(stack);
            stack.removeUnit(forbidden);
        }
        if (isObjective && stack.mainMoveDomain == DomainType.Land && !canEnter(stack, region))
            return false;
        return !isObjective && stack.hasCamouflage() || isBattleBalanceOfPowerValid(aiProfile, stack, region);
    }

    /// <summary>Whether the stack can enter the region and has a reason to. It needs a leader to attack, combat units to take land, and
    /// room. Otherwise it would wait in front of the region, or aboard a ship, for many turns.</summary>
    bool canEnter(QV_UnitStack stack, QV_Region region)
    {
        if (region.domain != DomainType.Land)
            return true;
        if (region == regionOf(stack))
            return region == side.mainNation?.capital || !risksTheKing(stack, region);
        if (leavesOpenDoor(stack, region) || isIdleReturn(stack, region) || isIdleGuard(stack, region))
            return false;
        if (risksTheKing(stack, region) || findsNoSupply(stack, region))
            return false;
        if (region.isDifficult)
        {
            int room = mind.operation.roomIn(region);
            // On land a group can be split if the region has too little room, because the units that do not fit follow later. Troops aboard
            // would have to wait on their ship, so they are split only if they could not land otherwise.
            bool mayPart = !stack.insideTransport || landsAnywhere && mind.strategy.getRegionBalanceOfPower(region) == 0;
            if (room * (mayPart ? 2 : 1) < stack.countedForDifficultRegions().count)
                return false;
        }
        if (region.isAllied(side) && mind.strategy.getRegionBalanceOfPower(region) == 0)
            return true;
        if (stack.countFor(UnitCategoryType.Combat) == 0)
            return false;
        if (stack.hasLeader(false) || stack.canAttackWithoutLeader())
            return true;
        var enemies = region.unitsEnemy(side, false);
        return enemies.countFor(UnitCategoryType.Combat) == 0 || stack.superiorityCrush(enemies);
    }

    /// <summary>Regions where the side lost an attack last turn. The next attack there must be sure of victory.</summary>
    readonly HashSet<QV_Region> lostLately = [];

    void rememberDefeats()
    {
        lostLately.Clear();
        foreach (var battle in GM.sc.statistics.statisticBattle(GM.sc.currentTurn - 1, mind.player, DomainType.All) ?? [])
            if (battle.domain != DomainType.Air && battle.attacker == side && battle.loserSide == side && battle.region != null)
                lostLately.Add(battle.region);
    }

    /// <summary>The strength of the enemies in the region against this army, including the advantage of the ground.</summary>
    float strengthAgainst(QV_UnitStack army, QV_Region region) =>
        mind.strategy.getRegionBalanceOfPower(region) is > 0 and var power
            ? power * GroundAdvantage.against(army, region, region.unitsEnemy(side, false))
            : 0;

    public bool isBattleBalanceOfPowerValid(AI_Profile? aiProfile, QV_UnitStack stack, QV_Region region)
    {
        float enemy = strengthAgainst(stack, region);
        if (enemy == 0)
            return true;
        aiProfile ??= (stack.leader(withJustWounded: true) ?? stack.unitInFront) is { } leader
            ? mind.behaviour.getAIProfileForUnit(leader, null)
            : null;
        float ratio = stack.powerIndex(BattleRole.Attacker) / enemy;
        if (ratio > 1 && hasReserves(stack, region))
            return true;
        return aiProfile?.aiRole.engageBattleMinPowerRatio < ratio && (ratio >= sureOfVictory || !lostLately.Contains(region));
    }
}
