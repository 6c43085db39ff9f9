using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

public partial class MovementManager
{
    static RegionState regionStateMoveLand(QV_Region dest, MovementUnitView path, QV_UnitStack stack)
    {
        var side = GM.nationSides.sideFor(stack);

        // A land move cannot continue after embarking.
        if (path.embark)
            path.setState(path.count - 1, MoveSelectedInvalidDomain);
        if (path.disembark && (path.count > 1 || path.firstItem!.connectionWith(dest) == null))
            return MoveSelectedInvalidDisembark;
        if (lacksMoves(path, dest) && !mayAlwaysStep(path, stack))
            return MoveSelectedNoMoveLeft;
        if (!stack.hasMoveDomain(DomainType.Land) || !dest.accept(DomainType.Land))
            return embarkation(dest, path, stack, side);

        var enemies = path.enemiesIn(dest, side, inStructures: false);
        bool isFriendly = side != null && side.contains(dest);
        if (enemies.isEmpty && isOwnPlace(path, dest, stack) && (stack.isHidden() || dest.whoComesOutAgainst(side).isEmpty))
            return isFriendly || stack.isHidden() ? MoveSelectedPass : MoveSelectedConquer;

        if (
            path.count == 1
            && path.firstItem!.connectionWith(dest) is { } shore
            && (shore.naturalType == NaturalType.Beach || shore.hasPort())
        )
            path.setState(0, MoveSelectedPassDisembark);
        // A stack outside a town without walls may be able to attack the town. As long as no garrison has come out, the stack may also move
        // on.
        else if (
            path is { count: 1, lastState: MoveSelectedBattle or MoveSelectedNoCombatUnit or MoveSelectedNoUnitCanFight }
            && path.enemiesIn(path.firstItem!, side, inStructures: false).isEmpty
        )
            path.setState(0, MoveSelectedPass);
        if (path.count > 0 && !path.hasValidConnections(dest))
            return MoveSelectedInvalidConnection;

        if (dest.isInBattle || dest.isDifficult)
        {
            var allies = alliesIn(dest, side, stack).withMainMoveDomain(DomainType.Land);
            if (isBattleClosed(dest, stack, allies))
                return MoveSelectedRegionInBattle;
            if (hasCrossedEnemy(path, dest))
                return MoveSelectedCrossedEnemy;
            if (dest.domain == DomainType.Land && isTooDifficult(path, dest, stack, allies))
                return MoveSelectedTerrainDifficulty;
        }
        else if (hasCrossedEnemy(path, dest))
            return MoveSelectedCrossedEnemy;

        return enemies.isEmpty || enemies.isHidden() || staysUnseen(stack, dest)
            ? entry(dest, path, stack, side, enemies, isFriendly)
            : attack(dest, path, stack, dest.defendersAgainst(side));
    }

    /// <summary>Whether the stack stays hidden in the region. Where a card forbids units to hide, hidden ones count as visible.</summary>
    static bool staysUnseen(QV_UnitStack stack, QV_Region dest) => stack.isHidden() && dest.allowsStackToHide(stack);

    // A stack that has not moved yet may always enter a neighbouring region, whatever the step costs.
    static bool mayAlwaysStep(MovementUnitView path, QV_UnitStack stack) =>
        path.count == 1 && stack.moveRange(true) != 0 && !stack.hasMoved();

    static RegionState embarkation(QV_Region dest, MovementUnitView path, QV_UnitStack stack, QV_NationSide? side)
    {
        if (!dest.hasAlliedUnit(side, false, false))
            return MoveSelectedInvalidDomain;
        return dest.canEmbark(path.lastItem, stack, side) switch
        {
            // Troops on the shore may go aboard ships to escape from enemies in their own region, even during a siege.
            EmbarkCasesType.Ok => path.count > 1 && hasCrossedEnemy(path, dest) ? MoveSelectedCrossedEnemy : MoveSelectedPassEmbark,
            EmbarkCasesType.NoTransport => MoveSelectedInvalidEmbarkNoTransport,
            EmbarkCasesType.NoTransportCapacity => MoveSelectedInvalidEmbarkNoTransportCapacity,
            EmbarkCasesType.NoValidConnection => MoveSelectedInvalidEmbarkNoValidConnection,
            _ => MoveSelectedInvalidDomain,
        };
    }

    /// <summary>Whether the stack cannot join the battle in the region, because an army of its side is already there. A second army may
    /// join only if it comes by air or if a card allows it.</summary>
    static bool isBattleClosed(QV_Region dest, QV_UnitStack stack, QV_UnitStack allies) =>
        dest.isInBattle
        && !allies.isEmpty
        && !allies.insideHost
        && !allies.canAttackWithoutLeader()
        && !stack.canAttackWithoutLeader()
        && !dest.hasModificator(ModificatorEffectType.RegionMultiStackAttack)
        && !dest.hasModificator(ModificatorEffectType.RegionMultiStackAttackLateSkip);

    /// <summary>Rates a region without visible enemies in the open. There may still be a garrison.</summary>
    static RegionState entry(
        QV_Region dest,
        MovementUnitView path,
        QV_UnitStack stack,
        QV_NationSide? side,
        QV_UnitStack enemies,
        bool isFriendly
    )
    {
        bool isHidden = staysUnseen(stack, dest);
        // Ships in port do not fight on land, so they are no defenders.
        if (
            !isHidden
            && path.knows(dest)
            && dest.structure is { isFortification: false, unitCount: > 0 } town
            && side?.contains(town.nation) != true
        )
            return assault(dest, path, stack, town.toStack.withMoveDomain([DomainType.Land, DomainType.Air]).withoutMoveLocked());

        if (!isHidden && ZUN_PhaseSiege.isInSiege(dest, stack, GM.sc))
            return MoveSelectedSiege;
        if (isFriendly || isHidden || !enemies.isEmpty)
            return MoveSelectedPass;
        return hasCombatUnit(stack) ? MoveSelectedConquer : MoveSelectedNoCombatUnit;
    }

    static RegionState assault(QV_Region dest, MovementUnitView path, QV_UnitStack stack, QV_UnitStack defenders)
    {
        if (!hasCombatUnit(stack))
            return MoveSelectedNoCombatUnit;
        if (allMove(defenders, DomainType.Land) && !canFight(stack, DomainType.Land))
            return MoveSelectedNoUnitCanFight;
        if (!hasCombatUnit(defenders.withCombatDomain(DomainType.Land, true)))
            return MoveSelectedCrushNoCombatUnit;
        if (areGroundedAircraft(defenders, DomainType.Land, stack))
            return MoveSelectedConquer;
        return stack.superiorityCrush(defenders) ? overrunOrBattle(dest, path) : MoveSelectedBattle;
    }

    static RegionState attack(QV_Region dest, MovementUnitView path, QV_UnitStack stack, QV_UnitStack enemies)
    {
        if (!hasCombatUnit(stack))
            return MoveSelectedNoCombatUnit;
        if (allMove(enemies, DomainType.Land) && !canFight(stack, DomainType.Land))
            return MoveSelectedNoUnitCanFight;
        if (!hasCombatUnit(enemies))
            return MoveSelectedCrushNoCombatUnit;
        if (areGroundedAircraft(enemies, DomainType.Land, stack))
            return MoveSelectedConquer;
        if (stack.superiorityCrush(enemies))
            return overrunOrBattle(dest, path);
        return stack.hasLeader(false) || stack.canAttackWithoutLeader() ? MoveSelectedBattle : MoveSelectedNoLeader;
    }

    // Overrunning enemies costs extra move points. A stack that lacks them has to fight a battle.
    static RegionState overrunOrBattle(QV_Region dest, MovementUnitView path) =>
        path.enoughMovePoint(dest, MoveSelectedCrush) ? MoveSelectedCrush : MoveSelectedBattle;
}
