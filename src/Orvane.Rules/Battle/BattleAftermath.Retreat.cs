namespace Orvane.Rules;

// All units of the beaten side leave the region, grouped by how they move. Units that find no way out are lost.
sealed partial class BattleAftermath
{
    void retreat()
    {
        QV_UnitStack lost = new();
        var attacker = result.attacker;
        foreach (var slot in attackerLeaves ? region.anchorUnitsAllied(attacker) : region.anchorUnitsEnemy(attacker))
        {
            // A garrison that came out to fight does not leave the region. It returns to its structure.
            if (slot.insideStructure)
                continue;
            foreach (var (domain, stack) in slot.toStack.groupByMainMoveDomain() ?? [])
                if (domain == DomainType.Air)
                    flyHome(stack);
                else if (attackerLeaves)
                    lost.addUnit(retreatByColumns(stack));
                else if (!retreatForDefender(stack))
                    lost.addUnit(stack);
        }
        sc.units.loseWithPlace(sc, lost, UnitDamageCause.CannotRetreat, region, null);
    }

    /// <summary>Sends each group back the way it came. A group whose way is closed follows the first group. Returns the units that find no
    /// way at all.</summary>
    QV_UnitStack retreatByColumns(QV_UnitStack army)
    {
        var refuge = waysOut.back(army);
        QV_UnitStack lost = new();
        foreach (var column in WaysOut.columns(army))
            if (!retreatForAttacker(column, refuge))
                lost.addUnit(column);
        return lost;
    }

    /// <summary>Sends aircraft home from the region. Bombers that still have to drop their bombs stay, unless the stack has no other
    /// aircraft except helicopters.</summary>
    void flyHome(QV_UnitStack stack)
    {
        var free = stack.withoutBombing();
        var (helicopters, others) = (free.helicopters(), free.withoutHelicopters());
        if (others.isEmpty)
            others = stack.without(helicopters);
        if (!helicopters.isEmpty)
            forced().moveToOriginHelicopter(helicopters);
        if (!others.isEmpty)
            forced().moveToOrigin(others);
        stack.resetMove();
    }

    bool retreatForAttacker(QV_UnitStack stack, QV_Region? refuge)
    {
        if (battle.retreatsToSea)
            return retreatAdjacentFleet(stack);
        if (stack.lastMovementPath?.count == 1 && !waysOut.fortressFirst && retreatToFortress(stack))
            return true;
        return (waysOut.back(stack) ?? refuge) is { } destination
            ? retreatTo(destination, stack)
            : !waysOut.fortressFirst && retreatToFortress(stack);
    }

    bool retreatForDefender(QV_UnitStack stack)
    {
        if (battle.retreatsToSea)
            return retreatAdjacentFleet(stack);
        if (waysOut.fortressFirst && retreatToFortress(stack))
            return true;
        if (region.firstEnemyAnchorUnit(sc.nationSides.sideFor(stack)) is not { } enemy)
            return false;
        var destination = waysOut.awayFrom(enemy.toStack, stack);
        if (destination == null && !waysOut.fortressFirst && retreatToFortress(stack))
            return true;
        destination ??= waysOut.anywhere(stack);
        return destination != null && retreatTo(destination, stack);
    }

    bool retreatToFortress(QV_UnitStack stack)
    {
        if (waysOut.ownFortress(stack) is not { } fortress)
            return false;
        sc.table.tell(new RetreatBegan(stack, region, region));
        bool isInside = forced().move(stack, [region], fortress);
        stack.resetMove();
        return isInside;
    }

    bool retreatTo(QV_Region destination, QV_UnitStack stack)
    {
        var side = sc.nationSides.sideFor(stack);
        applyDifficultRegionDeaths(destination, stack);
        stack = stack.withoutDead();
        if (stack.isEmpty)
            return true;

        sc.table.tell(new RetreatBegan(stack, region, destination));
        var friends = destination.anchorUnitsAllied(side).FindLast(slot => slot.mainMoveDomain == stack.mainMoveDomain);
        if (friends == null || !forced().move(stack, [destination], friends.toStack))
            forced().move(stack, [destination]);
        stack.resetMove();
        // The retreat may have led to an enemy fortress, which the units now besiege.
        ZUN_PhaseSiege.setSiege(destination, ZUN_PhaseSiege.isInSiege(destination, sc));
        return true;
    }

    /// <summary>Kills retreating units for which there is no room, because difficult terrain has room for a limited number only.</summary>
    void applyDifficultRegionDeaths(QV_Region destination, QV_UnitStack stack)
    {
        if (waysOut.tooMany(destination, stack) is > 0 and var lost)
            sc.units.eliminateCombatUnits(
                stack.countedForDifficultRegions(),
                UnitDamageCause.CannotRetreat,
                region.id,
                lost,
                LossDistribution.LowestMorale
            );
    }

    /// <summary>Puts the units aboard ships of their side in neighbouring seas, as far as there is room.
    /// False when some are left on land.</summary>
    bool retreatAdjacentFleet(QV_UnitStack stack)
    {
        var side = sc.nationSides.sideFor(stack);
        foreach (var sea in region.neighbours)
        {
            if (sea.domain != DomainType.Sea)
                continue;
            foreach (var fleet in sea.anchorUnitsAllied(side))
            {
                if (fleet.mainMoveDomain != DomainType.Sea || fleet.toStack.transportableUnits(stack) is not { isEmpty: false } load)
                    continue;
                sc.table.tell(new RetreatBegan(load, region, sea));
                forced().move(load, [sea], fleet.toStack);
                load.resetMove();
                stack.removeAll(static unit => unit.insideTransport);
                if (stack.isEmpty)
                    return true;
            }
        }
        return false;
    }

    MovementManager forced() => new(sc) { forceMove = true, isRetreat = true };
}
