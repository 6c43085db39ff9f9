using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

public partial class MovementManager
{
    static RegionState regionStateMoveSea(QV_Region dest, MovementUnitView path, QV_UnitStack stack)
    {
        if (lacksMoves(path, dest))
            return MoveSelectedNoMoveLeft;
        var side = GM.nationSides.sideFor(stack);
        if (!stack.hasMoveDomain(DomainType.Sea) || !dest.accept(DomainType.Sea))
            return canEnterPort(dest, path, side) ? MoveSelectedPassToPort : MoveSelectedInvalidDomain;

        var enemies = path.enemiesIn(dest, side, inStructures: false);
        if (enemies.isEmpty && isOwnPlace(path, dest, stack))
            return MoveSelectedPass;

        bool leavesPort = path.count == 1 && stack.insideStructure;
        if (leavesPort)
        {
            if (!path.canPassThrough(dest.connectionWith(path.firstItem), DomainType.Sea, path.firstItem))
                return MoveSelectedInvalidConnection;
            path.setState(0, None);
        }
        else if (path.count > 0 && !path.hasValidConnections(dest))
            return MoveSelectedInvalidConnection;

        var allies = alliesIn(dest, side, stack);
        if (dest.isInBattle && !allies.isEmpty)
            return MoveSelectedRegionInBattle;
        if (stack.hasOnlyLeader() && dest.domain == DomainType.Sea && allies.isEmpty)
            return MoveSelectedIsolatedSeaLeaders;
        if (hasCrossedEnemy(path, dest))
            return MoveSelectedCrossedEnemy;
        if (isTooDifficult(path, dest, stack, allies))
            return MoveSelectedTerrainDifficulty;

        var open = leavesPort ? MoveSelectedPassFromPort : MoveSelectedPass;
        return enemies.isEmpty || enemies.isHidden() || staysUnseen(stack, dest)
            ? arrivalAtSea(dest, path, stack, open)
            : navalAttack(stack, enemies);
    }

    /// <summary>Whether the path leads from the sea straight into a port of the own side. The sea may also be in front of an enemy port,
    /// which the fleet would blockade if it stayed there.</summary>
    static bool canEnterPort(QV_Region dest, MovementUnitView path, QV_NationSide? side) =>
        dest.domain == DomainType.Land
        && path.lastItem is { domain: not DomainType.Land } sea
        && path.lastState is MoveSelectedPass or MoveSelectedPassFromPort or MoveSelectedBlockade or MoveSelectedBreaksBlockade
        && side != null
        && side.contains(dest)
        && side.contains(dest.port?.structure?.nation)
        && dest.connectionWith(sea)?.hasPort() == true;

    static RegionState arrivalAtSea(QV_Region dest, MovementUnitView path, QV_UnitStack stack, RegionState open)
    {
        // Blockades are predicted only where the side can see, because they depend on the other ships in the region.
        if (path.knows(dest))
        {
            if (ZUN_PhaseSiege.simulateBlockade(dest, stack, GM.sc, out var broken) is { Count: > 0 })
                return MoveSelectedBlockade;
            if (broken is { Count: > 0 })
                return MoveSelectedBreaksBlockade;
        }
        if (path.count == 2 && path.firstItem!.domain == DomainType.Land)
            path.setState(0, MoveSelectedPass);
        return open;
    }

    static RegionState navalAttack(QV_UnitStack stack, QV_UnitStack enemies)
    {
        if (!hasCombatUnit(stack))
            return MoveSelectedNoCombatUnit;
        if (!hasCombatUnit(enemies))
            return MoveSelectedCrushNoCombatUnit;
        if (allMove(enemies, DomainType.Sea) && !canFight(stack, DomainType.Sea))
            return MoveSelectedNoUnitCanFight;
        return areGroundedAircraft(enemies, DomainType.Sea, stack) ? MoveSelectedConquer : MoveSelectedBattle;
    }
}
