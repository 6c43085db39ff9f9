using static Orvane.Rules.RegionState;

namespace Orvane.App;

// What a march on land costs besides moves: supply at the goal, upkeep every turn, and what is left unprotected at home.
static partial class MarchWords
{
    static string hunger(MovementManager plan, QV_Region goal) =>
        plan is { moveDomain: DomainType.Land, path: { moveOutsideCurrentRegion: true } way }
        && plan.movingStack.needsSupply()
        && GM.nationSides.sideFor(plan.movingStack) is { } side
        && ZUN_PhaseSupply.wouldStarve(goal, way, side, GM.sc)
            ? L.str("March_NoSupply")
            : "";

    /// <summary>Says how much more upkeep the march costs each turn, because a large army costs more than the same units apart. Empty
    /// before a battle, because nobody knows how many units will be left.</summary>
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

    /// <summary>Warns if the monarch leaves with the units, or if they leave a region at the border without troops.</summary>
    static IEnumerable<string> atHome(MovementManager plan)
    {
        if (
            plan is not { moveDomain: DomainType.Land, path: { moveOutsideCurrentRegion: true, firstItem: { } start } }
            || GM.nationSides.sideFor(plan.movingStack) is not { } side
        )
            yield break;
        if (plan.movingStack.FirstOrDefault(unit => unit.leaderRank == LeaderRankType.Monarch) is { } monarch)
            yield return L.str("March_Monarch", L.str(monarch.name));
        if (
            side.contains(start)
            && start.neighbours.Any(next => next is { domain: DomainType.Land, nationSide: { neutral: false } holder } && holder != side)
            && !start.unitsAllied(side, true).Except(plan.movingStack).Any(unit => unit.isCombat)
            && MapTips.lossOf(start, side) is { Length: > 0 } loss
        )
            yield return L.str("March_NobodyStays", L.str(start.name), loss);
    }
}
