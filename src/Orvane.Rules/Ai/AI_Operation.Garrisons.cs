namespace Orvane.Rules;

// Decides which units stay behind when a group moves.
public partial class AI_Operation
{
    /// <summary>At least this many units of a group stay in the capital while an enemy is visible in a neighbouring
    /// region, if the group is large enough.</summary>
    const int guardsOfCapital = 4;

    const int fewestInCapital = 2,
        fewestWhoGo = 4,
        fewestWithLeader = 3;

    /// <summary>Makes a large group leave some of its units behind to guard an important region. Returns whether any stay.</summary>
    public bool leaveBehindDefenseStack(QV_UnitStack stack, out QV_UnitStack remainingForwardStack)
    {
        remainingForwardStack = new(stack);
        var leader = getStackLeader(stack)!;
        var record = getAIUnit(leader);
        if (record.transportUnit != null || leader.mainMoveDomain == DomainType.Sea || !isWorthGuarding(record.region)) // ships never guard
            return false;
        bool anyStays = leaveGarrison(stack, leader, record.region!, remainingForwardStack);
        return isCapital(record.region) && guardCapital(record.region!, leader, remainingForwardStack) || anyStays;
    }

    bool leaveGarrison(QV_UnitStack stack, QV_Unit leader, QV_Region place, QV_UnitStack remainingForwardStack)
    {
        float keep = Math.Max(2, (1 - profileOf(leader).aiRole.weightLikeSpread) * SharedData.unitCombatMaxCountForLeaderAI(leader));
        if (stack.count < keep)
            return false;

        bool isInDanger = isCapital(place) && place.neighbours.Any(next => next.showsEnemyOf(side));
        var otherLeaders = remainingForwardStack.withCategory(UnitCategoryType.Leader);
        otherLeaders.removeUnit(leader);
        leaveBehind(otherLeaders.randomUnit(), remainingForwardStack);
        for (int taken = 0; taken < stack.count - keep; taken++)
        {
            var guards = remainingForwardStack.withoutElite().withCategory(UnitCategoryType.Combat);
            guards.removeUnit(leader);
            if (guards.isEmpty)
                break;
            leaveBehind(guards.randomUnit(), remainingForwardStack);
            if (isInDanger && taken + 1 < guardsOfCapital)
                continue;
            keep *= 2;
            if (keep > remainingForwardStack.count)
                break;
        }
        return true;
    }

    /// <summary>Makes the weakest combat units of the group stay until the capital has two guards, even if the group then has no combat
    /// units left. In that case all its other units stay too. Returns whether any unit stays.</summary>
    bool guardCapital(QV_Region capital, QV_Unit leader, QV_UnitStack forward)
    {
        int guards = capital
            .unitsAllied(side, true)
            .Count(unit =>
                unit.isCombat && unit.mainMoveDomain == DomainType.Land && (getAIUnit(unit).isLeftBehindDefenseStack || !canLead(unit))
            );
        bool anyStays = false;
        for (; guards < fewestInCapital; guards++)
        {
            var able = forward.withCategory(UnitCategoryType.Combat);
            if (able.count > 1)
                able.removeUnit(leader);
            if (able.isEmpty)
                break;
            leaveBehind(able.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, true)[0], forward);
            anyStays = true;
        }
        if (anyStays && forward.countFor(UnitCategoryType.Combat) == 0)
            forward.clear();
        return anyStays;
    }

    /// <summary>Makes some units of a group stay when it leaves a region that a neighbouring enemy could take. If the region would have no
    /// other combat unit, the group leaves one there, unless it has only one itself. More units stay as long as the region needs them and
    /// the departing units remain strong enough for their destination. Returns whether any unit stays.</summary>
    bool leaveWatch(QV_Unit leader, QV_UnitStack forward, QV_Region? aim)
    {
        if (
            leader.mainMoveDomain != DomainType.Land
            || getAIUnit(leader) is not { transportUnit: null, region: { domain: DomainType.Land } home }
            || !home.isAllied(side)
            || mind.strategy.strongestNextTo(home) == 0
        )
            return false;
        var watch = menIn(home);
        watch.removeAll(unit => forward.contains(unit) || mind.tactic.isLeaving(unit));
        float danger = mind.strategy.strongestNextTo(home, except: aim),
            needed = aim is { domain: DomainType.Land } ? mind.tactic.powerNeededAt(aim, leader) : float.PositiveInfinity;
        int before = forward.count;
        var men = forward.withCategory(UnitCategoryType.Combat);
        men.removeUnit(leader);
        foreach (var unit in men.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true))
        {
            bool isLast = watch.countFor(UnitCategoryType.Combat) == 0;
            int going = forward.countFor(UnitCategoryType.Combat);
            if (
                going < 2
                || !isLast && (going <= fewestWhoGo || watch.powerIndex(BattleRole.Defender) * AI_Tactic.oddsOfThoseWhoStay >= danger)
            )
                break;
            forward.removeUnit(unit);
            if (!isLast && forward.powerIndex(BattleRole.Attacker) < needed)
            {
                forward.addInOrder(unit);
                break;
            }
            watch.addInOrder(unit);
        }
        if (watch.countFor(UnitCategoryType.Combat) >= fewestWithLeader && !watch.hasLeader(false))
        {
            var others = forward.withCategory(UnitCategoryType.Leader);
            others.removeUnit(leader);
            forward.removeUnit(others.unitInFront);
        }
        return forward.count < before;
    }

    void leaveBehind(QV_Unit? unit, QV_UnitStack from)
    {
        if (unit == null)
            return;
        getAIUnit(unit).isLeftBehindDefenseStack = true;
        from.removeUnit(unit);
    }
}
