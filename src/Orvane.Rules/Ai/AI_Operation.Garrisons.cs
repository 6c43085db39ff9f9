namespace Orvane.Rules;

// Who stays behind when a group marches.
public partial class AI_Operation
{
    /// <summary>So many stay behind while the enemy is seen next door, on land or at sea, where there are enough of them.</summary>
    const int guardsOfCapital = 4;

    const int fewestInCapital = 2;

    /// <summary>A large group leaves some of its units to guard an important place.</summary>
    public bool leaveBehindDefenseStack(QV_UnitStack stack, out QV_UnitStack remainingForwardStack)
    {
        remainingForwardStack = new(stack);
        var leader = getStackLeader(stack)!;
        var record = getAIUnit(leader);
        if (record.transportUnit != null || !isWorthGuarding(record.region)) // a ship needs no garrison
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

    /// <summary>Two stay in a capital, however small the group: the best
    /// behind a wall. Whoever is left without fighters stays too.</summary>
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

    /// <summary>The last to leave land that the enemy could walk into leave one regiment there.</summary>
    bool leavePicket(QV_Unit leader, QV_UnitStack forward)
    {
        var men = forward.withCategory(UnitCategoryType.Combat);
        men.removeUnit(leader);
        if (
            men.isEmpty
            || forward.countFor(UnitCategoryType.Combat) < 2
            || leader.mainMoveDomain != DomainType.Land
            || getAIUnit(leader) is not { transportUnit: null, region: { domain: DomainType.Land } home }
            || !home.isAllied(side)
            || mind.strategy.strongestNextTo(home) == 0
            || home.unitsAllied(side, true).Any(staysWithoutThem)
        )
            return false;
        forward.removeUnit(men.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true)[0]);
        return true;

        bool staysWithoutThem(QV_Unit unit) =>
            unit.isCombat && unit.mainMoveDomain == DomainType.Land && !forward.contains(unit) && !mind.tactic.isLeaving(unit);
    }

    void leaveBehind(QV_Unit? unit, QV_UnitStack from)
    {
        if (unit == null)
            return;
        getAIUnit(unit).isLeftBehindDefenseStack = true;
        from.removeUnit(unit);
    }
}
