using static Orvane.Rules.RegionState;

namespace Orvane.App;

// Texts about what a march costs besides move points: a lack of supply at its goal, more upkeep, and regions without protection.
static partial class MarchWords
{
    static string hunger(MovementManager plan, QV_Region goal)
    {
        if (
            plan is not { moveDomain: DomainType.Land, path: { moveOutsideCurrentRegion: true } way }
            || !plan.movingStack.needsSupply()
            || GM.nationSides.sideFor(plan.movingStack) is not { } side
        )
            return "";
        var taken = way.prizes();
        if (ZUN_PhaseSupply.wouldStarve(goal, taken, side, GM.sc))
            return L.str("March_NoSupply");
        return
            ZUN_PhaseSupply.onlyFeeder(goal, taken, side, GM.sc) is { } gate
            && gate != way.firstItem
            && isOpenToEnemies(gate, side, plan.movingStack)
            ? L.str("March_SupplyUnguarded", L.str(gate.name))
            : "";
    }

    /// <summary>Whether enemies from a neighbouring region or from ships nearby could take this region without a fight after these units have
    /// left it. Units in a fortress defend only the fortress.</summary>
    static bool isOpenToEnemies(QV_Region place, QV_NationSide side, QV_UnitStack leaving)
    {
        return !hasTroops(place.unitsAllied(side, inStructureUnits: place.structure is not { isFortification: true }), leaving)
            && place.neighbours.Any(next =>
                next.domain == DomainType.Sea
                    ? CoastWords.canLand(next, place) && next.neighbours.Append(next).Any(hasEnemyFleet)
                    : next.nationSide is { neutral: false } holder && holder != side
            );

        bool hasEnemyFleet(QV_Region sea) =>
            sea is { domain: DomainType.Sea, isUnderFow: false } && !sea.unitsEnemy(side, false).withMainMoveDomain(DomainType.Sea).isEmpty;
    }

    static bool hasTroops(QV_UnitStack units, QV_UnitStack leaving) =>
        units.Except(leaving).Any(unit => unit.isCombat && unit.mainMoveDomain == DomainType.Land);

    /// <summary>Returns a text that says how much more upkeep must be paid each turn after the march. A large army costs more than the same
    /// units in several small ones. Empty if the march leads to a battle, because nobody knows how many units will be left.</summary>
    static string upkeep(MovementManager plan, QV_Region goal)
    {
        if (
            plan.state == MoveSelectedBattle
            || plan is not { moveDomain: DomainType.Land, path: { moveOutsideCurrentRegion: true, firstItem: { } start } }
        )
            return "";
        var side = GM.nationSides.sideFor(plan.movingStack);
        var (here, there) = (start.unitsAllied(side, true), goal.unitsAllied(side, true));
        int before = ZUN_PhaseMaintenance.landCost(here) + ZUN_PhaseMaintenance.landCost(there),
            after =
                ZUN_PhaseMaintenance.landCost(here.Except(plan.movingStack))
                + ZUN_PhaseMaintenance.landCost(there.Concat(plan.movingStack));
        return after > before ? L.str("March_Upkeep", after - before) : "";
    }

    /// <summary>Returns a warning if the march leaves a region without troops and enemies could take it. Otherwise empty.</summary>
    static string undefended(MovementManager plan) =>
        plan is { moveDomain: DomainType.Land, path: { moveOutsideCurrentRegion: true, firstItem: { } start } }
        && GM.nationSides.sideFor(plan.movingStack) is { } side
        && side.contains(start)
        && isOpenToEnemies(start, side, plan.movingStack)
        && MapTips.lossOf(start, side, withFortress: !hasTroops(start.unitsAllied(side, true), plan.movingStack)) is { Length: > 0 } loss
            ? L.str("March_NobodyStays", L.str(start.name), loss)
            : "";

    /// <summary>Warns that these units would take the room that others need to come back, if their attack from the goal fails. Otherwise
    /// empty.</summary>
    public static string blockedRetreat(MovementManager plan, QV_Region goal) =>
        plan is { moveDomain: DomainType.Land, state: not MoveSelectedBattle, path.moveOutsideCurrentRegion: true }
        && GM.nationSides.sideFor(plan.movingStack) is { } side
        && WaysOut.crowdedOut(goal, plan.movingStack, side) is > 0 and var lost
            ? L.str("March_NoWayBack", lost)
            : "";

    static string monarch(MovementManager plan) =>
        plan is { moveDomain: DomainType.Land, path.moveOutsideCurrentRegion: true }
        && plan.movingStack.FirstOrDefault(unit => unit.leaderRank == LeaderRankType.Monarch) is { } monarch
            ? L.str("March_Monarch", L.str(monarch.name))
            : "";

    /// <summary>Warns that only one army or fleet can attack this region, if the side has another one that could attack it too: an army
    /// in a neighbouring region, or a fleet anywhere, because ships sail far in a turn. Empty if a card allows several attacks.</summary>
    static string onlyArmy(MovementManager plan, QV_Region goal)
    {
        var domain = plan.moveDomain;
        return
            plan.state == MoveSelectedBattle
            && domain is DomainType.Land or DomainType.Sea
            && !goal.hasModificator(ModificatorEffectType.RegionMultiStackAttack)
            && !goal.hasModificator(ModificatorEffectType.RegionMultiStackAttackLateSkip)
            && GM.nationSides.sideFor(plan.movingStack) is { } side
            // If an army of the side is already in the region, there is no warning, because these units may join it.
            && !goal.unitsAllied(side, false).Except(plan.movingStack).Any(unit => unit.mainMoveDomain == domain)
            && (domain == DomainType.Sea ? GM.sc.regions.regions : goal.neighbours).Any(place => couldAttack(place, side))
            ? L.str(domain == DomainType.Sea ? "Movement_OneFleetAttacks" : "Movement_OneArmyAttacks")
            : "";

        bool couldAttack(QV_Region place, QV_NationSide side)
        {
            var others = place.unitsAllied(side, inStructureUnits: true).Except(plan.movingStack);
            return new QV_UnitStack(others.Where(unit => unit.mainMoveDomain == domain && unit.moveRange(true) > 0)).canAttackOn(
                domain,
                domain
            );
        }
    }

    /// <summary>Returns a warning if the units would form such a large army with the `others` that it could not attack a region nearby.
    /// Otherwise empty.</summary>
    public static string crowd(MovementManager plan, QV_UnitStack others, QV_Region goal)
    {
        if (
            plan.moveDomain != DomainType.Land
            || others.mainMoveDomain != DomainType.Land
            || GM.nationSides.sideFor(others) is not { } side
        )
            return "";
        int together = new QV_UnitStack(others).addUnit(plan.movingStack).countedForDifficultRegions().count;
        List<string> closed =
        [
            .. goal
                .neighbours.Where(near => near.domain == DomainType.Land && near.maxCU < together && !side.contains(near))
                .Select(near => $"{L.str(near.name)} ({near.maxCU})"),
        ];
        return closed.Count == 0 ? "" : L.str("March_TooMany", together, string.Join(", ", closed));
    }
}
