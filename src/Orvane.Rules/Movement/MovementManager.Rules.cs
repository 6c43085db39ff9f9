using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// Decides whether a stack may take a step. Each domain has one rule, used for the mouse, the computer and orders being carried out.
public partial class MovementManager
{
    /// <summary>Rates a region as the next step of a plan: first whether the stack may enter it at all, then by the rule of the plan's
    /// domain. The rule may change what earlier steps of the plan mean (going ashore, out of a port); nothing else changes.</summary>
    public static RegionState rate(QV_Region? dest, MovementUnitView? path, QV_UnitStack movingStack) =>
        path is { count: > 0 }
        && dest != null
        && dest.accept(movingStack, GM.nationSides.sideFor(movingStack), testDomain: false) is not MoveSelectedPass and var refused
            ? refused
            : regionStateMove(dest, path, movingStack);

    public static RegionState regionStateMove(QV_Region? dest, MovementUnitView? path, QV_UnitStack movingStack)
    {
        if (dest == null || path == null)
            return MoveSelectedFail;
        return path.moveDomain switch
        {
            DomainType.Land => regionStateMoveLand(dest, path, movingStack),
            DomainType.Sea => regionStateMoveSea(dest, path, movingStack),
            DomainType.Air => regionStateMoveAir(dest, path, movingStack),
            _ => MoveSelectedInvalidDomain,
        };
    }

    public static bool selectionStatePass(RegionState state) =>
        state is MoveSelectedPass or MoveSelectedConquer or (>= MoveSelectedPassLoadInUnit and <= MoveSelectedPassDisembark);

    /// <summary>Whether a move may end in a region with this state, for example with a battle or a siege.</summary>
    public static bool selectionStateCouldPass(RegionState state) =>
        state
            is MoveSelectedBattle
                or (>= MoveSelectedSiege and <= MoveSelectedBreaksBlockade)
                or (>= MoveSelectedCrush and <= MoveSelectedAntiAircraft);

    public static bool selectionStateFail(RegionState state) =>
        state
            is MoveSelectedFail
                or MoveSelectedCrossedEnemy
                or (>= MoveSelectedNoLeader and <= MoveSelectedInvalidConnection)
                or MoveSelectedNoUnitCanFight;

    public static bool selectionStateCannotPass(RegionState state) => state is >= MoveNotAuthorized and <= MoveUnitNotAcceptedDiplomacy;

    static bool lacksMoves(MovementUnitView path, QV_Region dest) => path.count > 0 && !path.enoughMovePoint(dest);

    /// <summary>Whether the region is where the plan starts.</summary>
    static bool isOwnPlace(MovementUnitView path, QV_Region dest, QV_UnitStack stack) =>
        path.count == 0 && dest.contains(stack, true, false);

    static bool hasCrossedEnemy(MovementUnitView path, QV_Region dest) =>
        path.contains(MoveSelectedBattle) || !path.isBattleIn(dest) && path.containsBattle;

    static bool isTooDifficult(MovementUnitView path, QV_Region dest, QV_UnitStack stack, QV_UnitStack allies)
    {
        if (!dest.isDifficult)
            return false;
        int others = dest == path.firstItem ? 0 : allies.countedForDifficultRegions().count;
        return stack.countedForDifficultRegions().count + others > dest.maxCU;
    }

    static QV_UnitStack alliesIn(QV_Region dest, QV_NationSide? side, QV_UnitStack stack)
    {
        var allies = dest.unitsAllied(side, false);
        allies.removeUnit(stack);
        return allies;
    }

    static bool canFight(QV_UnitStack stack, DomainType domain)
    {
        foreach (var unit in stack)
            if (unit.canFightInDomain(domain))
                return true;
        return false;
    }

    static bool allMove(QV_UnitStack stack, DomainType domain)
    {
        foreach (var unit in stack)
            if (unit.mainMoveDomain != domain)
                return false;
        return true;
    }

    static bool hasCombatUnit(QV_UnitStack stack) => stack.countFor(UnitCategoryType.Combat) > 0;

    /// <summary>Whether all enemies are aircraft that cannot fight here, while the stack cannot fight aircraft in the air. The stack then
    /// takes the region without a battle.</summary>
    static bool areGroundedAircraft(QV_UnitStack enemies, DomainType field, QV_UnitStack stack) =>
        allMove(enemies, DomainType.Air) && !canFight(enemies, field) && !canFight(stack, DomainType.Air);
}
