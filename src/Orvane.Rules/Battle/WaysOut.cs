namespace Orvane.Rules;

/// <summary>Finds the regions to which an army can retreat from a battle. Changes nothing.</summary>
public sealed class WaysOut(ScenarioController sc, QV_Region field)
{
    public bool fortressFirst => sc.current is { sRule_retreatPriorToFortress: true };

    /// <summary>Whether any unit of the side could retreat. Aircraft always can.</summary>
    public bool existFor(QV_NationSide? side, BattleRole role)
    {
        foreach (var slot in field.anchorUnitsAllied(side).Where(slot => !slot.insideStructure))
        foreach (var (domain, stack) in slot.toStack.groupByMainMoveDomain() ?? [])
            if (domain == DomainType.Air || existFor(stack, role))
                return true;
        return false;
    }

    bool existFor(QV_UnitStack stack, BattleRole role) =>
        role == BattleRole.Attacker
            ? columns(stack).Any(column => back(column) != null) || !fortressFirst && ownFortress(stack) != null
            : anywhere(stack) != null || ownFortress(stack) != null;

    /// <summary>Divides the attackers into groups that came from the same region, because each group retreats the way it came.</summary>
    public static IEnumerable<QV_UnitStack> columns(QV_UnitStack attackers) =>
        attackers.GroupBy(unit => new QV_UnitStack(unit).lastMovementPathPreLastItem()).Select(column => new QV_UnitStack(column));

    /// <summary>Returns the region from which the attacker came. If the stack cannot go there, returns one that borders on both that region
    /// and the battle.</summary>
    public QV_Region? back(QV_UnitStack stack) =>
        stack.lastMovementPath is { count: > 1 } path && path[path.count - 2] is { } cameFrom ? back(cameFrom, stack) : anywhere(stack);

    QV_Region? back(QV_Region cameFrom, QV_UnitStack stack) =>
        isOpen(cameFrom, stack) ? cameFrom : firstOpen(field.connectedCommonRegions(cameFrom), stack);

    /// <summary>Whether units that attack from this region could retreat after a defeat. Troops that land from ships often cannot.</summary>
    public bool wouldExist(QV_Region cameFrom, QV_UnitStack stack) =>
        back(cameFrom, stack) != null || !fortressFirst && ownFortress(stack) != null;

    /// <summary>Finds a region for the retreat that does not border on the one from which the enemy came.</summary>
    public QV_Region? awayFrom(QV_UnitStack enemy, QV_UnitStack stack) =>
        enemy.lastMovementPathPreLastItem() is { } cameFrom ? firstOpen(field.connectedNotCommonRegions(cameFrom), stack) : null;

    public QV_Region? anywhere(QV_UnitStack stack) => firstOpen(field.neighbours, stack);

    public QV_Structure? ownFortress(QV_UnitStack stack) =>
        field.fortresse is { } fortress && sc.nationSides.sideFor(stack)?.contains(fortress.nation) == true ? fortress : null;

    /// <summary>The first region with room for all units, otherwise the one with room for most of them.</summary>
    QV_Region? firstOpen(IEnumerable<QV_Region>? regions, QV_UnitStack stack) =>
        regions?.Where(one => isOpen(one, stack)).MinBy(one => tooMany(one, stack));

    /// <summary>How many units of the stack find no room in the region. Only difficult terrain has limited room, and units that are already
    /// there take up some of it.</summary>
    public int tooMany(QV_Region to, QV_UnitStack stack) =>
        to is { domain: DomainType.Land, isDifficult: true }
            ? Math.Max(
                stack.countedForDifficultRegions().count
                    + to.unitsAllied(sc.nationSides.sideFor(stack), false).countedForDifficultRegions().count
                    - to.maxCU,
                0
            )
            : 0;

    /// <summary>How many attackers would find no room to go back to the region from which they came, if these units went there too. Only
    /// difficult terrain has limited room.</summary>
    public static int crowdedOut(QV_Region from, QV_UnitStack arriving, QV_NationSide side)
    {
        if (from is not { domain: DomainType.Land, isDifficult: true })
            return 0;
        int attackers = from
            .neighbours.Where(field => field is { domain: DomainType.Land, isInBattle: true })
            .SelectMany(field => columns(field.unitsAllied(side, false).withMainMoveDomain(DomainType.Land)))
            .Where(column => column.lastMovementPathPreLastItem() == from)
            .Sum(column => column.countedForDifficultRegions().count);
        int there = new QV_UnitStack(from.unitsAllied(side, false).Union(arriving)).countedForDifficultRegions().count;
        return Math.Clamp(attackers + there - from.maxCU, 0, attackers);
    }

    // Any sea is open, whoever owns it: seas never change hands, and a beaten fleet returns the way it came.
    bool isOpen(QV_Region to, QV_UnitStack stack)
    {
        var side = sc.nationSides.sideFor(stack);
        return to is { playable: true, isInBattle: false }
            && to.accept(stack, side, testDomain: true) == RegionState.MoveSelectedPass
            && (
                stack.isHidden()
                || (to.domain == DomainType.Sea || to.nation == null || side?.contains(to.nation) == true) && !to.hasEnemyUnit(side, false)
            );
    }
}
