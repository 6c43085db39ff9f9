using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// Turns the planned path of a group into an order: how far it goes, which units go, and which stay behind.
public partial class AI_Operation
{
    enum Verdict
    {
        pass,
        stopBefore,
        stopHere,
        done,
    }

    /// <summary>Orders the group to move along the path, as far as its role and the situation allow.
    /// Returns the path as it was ordered.</summary>
    public QV_StackPath processStackPath(QV_StackPath stackPath, GamePhaseType gamePhaseType, bool ignoreNoMoveLeft)
    {
        var leader = getStackLeader(stackPath.stack!)!;
        double range = Math.Min(stackPath.stack!.moveRange(true), GM.regions.count);
        float allowance = profileOf(leader).aiRole.getMaxMoveRangeAllowed((float)range);
        bool anyStays = leaveBehindDefenseStack(stackPath.stack, out var forward);
        if (stackPath.count > 1 && leaveWatch(leader, forward, stackPath.objectiveReachable()) || anyStays)
            stackPath = new QV_StackPath(stackPath, forward);
        var stack = stackPath.stack!;
        if (stack.isEmpty)
        {
            removeOperationalLeader(leader); // all of them stay as guards
            return stackPath;
        }
        bool wasHidden = stack.isHidden();
        // Visible units cannot leave a region with a visible enemy. There the group hides before it leaves, if it can, or
        // stays hidden. Everywhere else it moves visibly.
        stack.setHidden(
            getAIUnit(leader).region is { isInBattle: false } place
                && (canHide(stack, place) || stack.isHidden())
                && place.showsEnemyOf(side)
        );
        if (wasHidden != stack.isHidden())
            stackPath.updateSelectionStatesAndCost(); // a visible stack cannot pass everywhere

        var (stop, previous) = (stackPath.objective, stackPath.start);
        for (int i = 0; i < stackPath.count; i++)
        {
            if (stack.isEmpty)
                return stackPath;
            var region = stackPath[i]!;
            // The first region is where the group already is, so it is not checked. Troops aboard a ship are the exception: their first
            // region is water, and the check also gives their ship the order to sail.
            var verdict =
                i == 0 && getAIUnit(leader).transportUnit == null
                    ? Verdict.pass
                    : judge(region, previous!, ref stackPath, leader, gamePhaseType, ignoreNoMoveLeft);
            if (verdict == Verdict.done)
                return stackPath;
            if (verdict != Verdict.pass || i > allowance)
            {
                stop = verdict == Verdict.stopHere ? region : previous;
                break;
            }
            previous = region;
        }

        if (stop != stackPath.objective)
            stackPath.setObjective(stop);
        else if (stack.hasCamouflage() && !stack.canAttackHidden() && stop!.hasEnemyUnit(side, false))
            stackPath.hideStackOnMoveEnd = false;
        if (stackPath.count >= 2)
            GM.sc.moveOrders.addOrder(stackPath, gamePhaseType);
        removeOperationalLeader(leader);
        return stackPath;
    }

    Verdict judge(QV_Region region, QV_Region previous, ref QV_StackPath path, QV_Unit leader, GamePhaseType phase, bool ignoreNoMoveLeft)
    {
        var state = path.state(region);
        if (state == MoveSelectedPass && isFilledBy(path.stack!, region))
            state = MoveSelectedTerrainDifficulty;
        switch (state)
        {
            case None
            or MoveSelectedPass
            or MoveSelectedBreaksBlockade
            or MoveSelectedConquer
            or MoveSelectedCrush
            or MoveSelectedCrushNoCombatUnit
            or MoveSelectedPassFromPort
            or MoveSelectedPassToPort
            or MoveSelectedPassDisembark:
                return Verdict.pass;
            case MoveSelectedFail
            or MoveSelectedCrossedEnemy
            or MoveSelectedNoLeader
            or MoveSelectedNoCombatUnit
            or MoveSelectedNoUnitCanFight
            or MoveNotAuthorized
            or MoveUnitNotAccepted
            or MoveUnitNotAcceptedDiplomacy
            or MoveSelectedRegionInBattle
            or MoveSelectedIsolatedSeaLeaders
            or MoveSelectedInvalidDisembark
            or MoveSelectedInvalidConnection:
                return Verdict.stopBefore;
            case MoveSelectedSiege or MoveSelectedBlockade:
                return Verdict.stopHere;
            case MoveSelectedBattle:
                return seekBattle(path, region, previous);
            case MoveSelectedTerrainDifficulty:
                int room = roomIn(region);
                if (path.stack!.countedForDifficultRegions().count <= room)
                    return Verdict.pass;
                return room < 1 ? Verdict.stopBefore : splitAt(room, ref path, leader, phase, ignoreNoMoveLeft);
            case MoveSelectedNoMoveLeft:
                return ignoreNoMoveLeft ? Verdict.pass : Verdict.stopBefore;
            case MoveSelectedInvalidDomain when getAIUnit(leader).transportUnit is { } ship:
                return sail(path, ship);
            case MoveSelectedInvalidDomain when path.stack!.mainMoveDomain == DomainType.Sea:
                return Verdict.stopBefore; // ships blockade a port from the sea region in front of it
            case MoveSelectedInvalidDomain
            or MoveSelectedInvalidEmbarkNoTransport
            or MoveSelectedInvalidEmbarkNoTransportCapacity
            or MoveSelectedPassEmbark:
                return embark(region, ref path, leader, phase, ignoreNoMoveLeft);
            case MoveSelectedIntercept or MoveSelectedAntiAircraft or MoveSelectedInvalidEmbarkNoValidConnection:
                return Verdict.pass; // the order is carried out as far as possible
            default:
                Debugger.LogWarning($"[AI Ope] '{region.name}' with state '{state}' not handled");
                return Verdict.pass;
        }
    }

    /// <summary>How many more units fit into a region with limited room, besides those that are there or have been sent there.</summary>
    public int roomIn(QV_Region region)
    {
        int room = region.maxCU - region.unitsAllied(side, false).countedForDifficultRegions().count;
        foreach (var order in landOrders)
            if (order.objective == region)
                room -= order.stack!.countedForDifficultRegions().count;
        return room;
    }

    bool isFilledBy(QV_UnitStack stack, QV_Region region) =>
        region.isDifficult && stack.mainMoveDomain == DomainType.Land && stack.countedForDifficultRegions().count > roomIn(region);

    static bool canHide(QV_UnitStack stack, QV_Region? place) => stack.hasCamouflage() && place?.allowsStackToHide(stack) == true;

    Verdict seekBattle(QV_StackPath path, QV_Region region, QV_Region previous)
    {
        var stack = path.stack!;
        bool sneaks = canHide(stack, path.start) && canHide(stack, region);
        if (sneaks)
            stack.setHidden(true);
        if (sneaks && region != path.objective)
            return Verdict.pass;
        if (isFoughtByOthers(stack, region))
            return Verdict.stopBefore;
        bool isWorthIt =
            mind.tactic.isBattleBalanceOfPowerValid(null, stack, region)
            && (stack.powerIndex(BattleRole.Attacker) >= mind.strategy.getRegionBalanceOfPower(region) || !seesTheOdds(stack));
        mind.strategy.addAttractorForCombatSupport(isWorthIt ? region : previous);
        return isWorthIt ? Verdict.stopHere : Verdict.stopBefore;
    }

    /// <summary>Whether the leader notices how strong the enemy is. A leader who notices it does not attack a stronger enemy, even with a
    /// reckless role.</summary>
    bool seesTheOdds(QV_UnitStack stack) => profileOf(getStackLeader(stack)!).aiRole.isAlert(AI_Role.manyEyes);

    /// <summary>Whether another army or fleet of the side has been sent to attack the region, so that this stack must not attack it too. On
    /// land both may attack if at least one of them can attack without a leader.</summary>
    static bool isFoughtByOthers(QV_UnitStack stack, QV_Region region) =>
        GM.sc.moveOrders.orders(phaseOf(stack.mainMoveDomain)) is { } orders
        && orders.Exists(order =>
            order.objective == region
            && (region.domain == DomainType.Sea || !stack.canAttackWithoutLeader() && !order.stack!.canAttackWithoutLeader())
        );

    /// <summary>Splits the group: the leader continues with as many units as there is room for, and the others
    /// follow as a group of their own.</summary>
    Verdict splitAt(int number, ref QV_StackPath path, QV_Unit leader, GamePhaseType phase, bool ignoreNoMoveLeft)
    {
        splitStack(path.stack!, leader, number, out var leading, out var remaining);
        return goOnInTwo(leading, remaining, ref path, phase, ignoreNoMoveLeft);
    }

    Verdict goOnInTwo(QV_UnitStack leading, QV_UnitStack remaining, ref QV_StackPath path, GamePhaseType phase, bool ignoreNoMoveLeft)
    {
        path = processStackPath(new QV_StackPath(path, leading), phase, ignoreNoMoveLeft);
        if (!remaining.isEmpty)
            processStackPath(new QV_StackPath(path, remaining), phase, ignoreNoMoveLeft);
        return Verdict.done;
    }

    public void splitStack(
        QV_UnitStack stack,
        QV_Unit leader,
        int wantedCountInLeadingStack,
        out QV_UnitStack leadingStack,
        out QV_UnitStack remainingStack
    )
    {
        int places = wantedCountInLeadingStack - 1;
        splitStack(stack, leader, _ => places-- > 0, out leadingStack, out remainingStack);
    }

    void splitStack(
        QV_UnitStack stack,
        QV_Unit leader,
        Predicate<QV_Unit> goesAlong,
        out QV_UnitStack leadingStack,
        out QV_UnitStack remainingStack
    )
    {
        (leadingStack, remainingStack) = (new(leader), new());
        stack.removeUnit(leader);
        foreach (var unit in stack)
        {
            if (goesAlong(unit))
                leadingStack.addInOrder(unit);
            else
            {
                remainingStack.addInOrder(unit);
                getAIUnit(unit).leaderTargetForMerging ??= leader;
            }
        }
    }
}
