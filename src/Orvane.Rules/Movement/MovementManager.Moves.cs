using System.Numerics;

namespace Orvane.Rules;

// Methods that make a whole move in one call: orders of the computer, retreats, teleports. They report events, but do not wait until the
// player has seen them. The caller must do that.
public partial class MovementManager
{
    /// <summary>Moves the units along the path. At the end they join units of their side and domain,
    /// unless `finalPosition` is given.</summary>
    public bool move(QV_UnitStack? units, QV_RegionList? regionPath, Vector3? finalPosition = null)
    {
        if (finalPosition == null && friendsIn(regionPath?.last, units) is { } friends)
            return move(units, regionPath, friends);
        return plan(units, regionPath) && endPlanningMove(regionPath!.last, finalPosition);
    }

    /// <summary>Moves the units along the path to join other units, or to go aboard them.</summary>
    public bool move(QV_UnitStack? units, QV_RegionList? regionPath, QV_UnitStack? others) =>
        plan(units, regionPath) && endPlanningMove(others);

    public bool move(QV_UnitStack? units, QV_RegionList? regionPath, QV_Structure? structure) =>
        plan(units, regionPath) && endPlanningMove(structure);

    /// <summary>Moves the units to a region, structure or unit in their own region or next to it.</summary>
    public bool move(QV_UnitStack? units, QV_CoreModel? to)
    {
        if (sc.regions.regionWith(units?[0], true, true) is not { } here)
            return false;
        var there =
            here.containsHost(to, true, true) || here == to as QV_Region
                ? here
                : to as QV_Region ?? here.neighbours.LastOrDefault(region => region.containsHost(to, true, true));
        if (there == null || there != here && !here.isAdjacent(there))
            return false;
        return to switch
        {
            QV_Structure structure => move(units, [there], structure),
            QV_Unit unit => move(units, [there], new QV_UnitStack(unit)),
            _ => plan(units, [there]) && endPlanningMove(there),
        };
    }

    /// <summary>Carries out the order as far as possible. Only units that are still in the region where the path starts take
    /// part.</summary>
    public bool move(QV_StackPath? stackPath)
    {
        if (stackPath?.pathToReachable()?.path is not { } regions || stackPath.stack == null)
            return false;
        var units = new QV_UnitStack(stackPath.stack.withoutDead());
        units.removeAll(unit => !regions[0]!.contains(unit, true, true));

        if (stackPath.enterStructure && regions.last!.structure is { } structure)
            return move(units, regions, structure);
        return move(units, regions);
    }

    bool plan(QV_UnitStack? units, QV_RegionList? regionPath)
    {
        if (
            units == null
            || regionPath is not { count: > 0 }
            || !startPlanningMove(units, units.mainMoveDomain, ignoreImmobileUnits: false)
        )
            return false;
        foreach (var region in regionPath)
            add(region);
        return true;
    }

    QV_UnitStack? friendsIn(QV_Region? region, QV_UnitStack? units)
    {
        if (region == null || units == null)
            return null;
        foreach (var slot in region.anchorUnitsAllied(sc.nationSides.sideFor(units)))
            if (!slot.isHosted && slot.mainMoveDomain == units.mainMoveDomain && !slot.toStack.containsAtLeastOne(units))
                return slot.toStack;
        return null;
    }
}
