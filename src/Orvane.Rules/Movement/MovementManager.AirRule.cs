using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

public partial class MovementManager
{
    static RegionState regionStateMoveAir(QV_Region dest, MovementUnitView path, QV_UnitStack stack)
    {
        if (lacksMoves(path, dest))
            return MoveSelectedNoMoveLeft;
        if (!dest.accept(stack.commonMoveDomains()))
            return MoveSelectedInvalidDomain;
        if (path.count > 0 && !dest.contains(stack, true, false) && !path.hasValidConnections(dest))
            return MoveSelectedInvalidConnection;

        if (!path.knows(dest))
            return MoveSelectedPass;
        var side = GM.nationSides.sideFor(stack);
        if (dest.hasEnemyUnit(side, true) && airDefence(path.enemiesIn(dest, side, inStructures: true), stack) is not None and var met)
            return met;
        return checkAirAttackOnLandOrSea(dest, side, stack) ? MoveSelectedBattle : MoveSelectedPass;
    }

    static RegionState airDefence(QV_UnitStack enemies, QV_UnitStack stack)
    {
        return antiAircraftUnits(enemies).isEmpty ? fighterDefence(enemies, stack) : MoveSelectedAntiAircraft;
    }

    static RegionState fighterDefence(QV_UnitStack enemies, QV_UnitStack stack)
    {
        var aircraft = enemies
            .withMainMoveDomain(DomainType.Air)
            .addUnit(enemies.transportedUnits().withMainMoveDomain(DomainType.Air).withCombatDomain(DomainType.Air, true));
        if (aircraft.isEmpty)
            return None;
        if (aircraft.hasAirInterceptor(false, false))
            return hasCombatUnit(stack.withCombatDomain(DomainType.Air)) ? MoveSelectedIntercept : MoveSelectedNoCombatUnit;
        return !aircraft.insideHost && stack.hasAirInterceptor(false, false) ? MoveSelectedIntercept : None;
    }

    /// <summary>Whether the moving aircraft may also have to fight enemy aircraft over the region. If the region has both guns and
    /// aircraft, its state names only the guns.</summary>
    public bool mayMeetFighters(QV_Region region) =>
        path is { moveDomain: DomainType.Air } way && fighterDefence(way.enemiesIn(region, side, inStructures: true), movingStack) != None;

    static QV_UnitStack antiAircraftUnits(QV_UnitStack enemies) =>
        enemies.aaUnits().withoutMainMoveDomain(DomainType.Air).withCombatDomain(DomainType.Air, true);

    /// <summary>Whether aircraft that end their move in the region attack the ground or sea units there.</summary>
    public static bool checkAirAttackOnLandOrSea(QV_Region? destRegion, QV_NationSide? movingSide, QV_UnitStack? movingStack)
    {
        if (destRegion == null || movingStack is null or { isEmpty: true } || movingSide == null)
            return false;
        if (movingStack.isHidden() || movingStack.isBombing || !movingSide.contains(movingStack.nation))
            return false;
        return destRegion.hasEnemyUnit(movingSide, false)
            && !destRegion.unitsEnemy(movingSide, false).withoutHidden().withMainMoveDomain(destRegion.domain).isEmpty
            && movingStack.canAttackOn(destRegion.domain, DomainType.Air);
    }
}
