namespace Orvane.Rules;

/// <summary>Finds the units and stacks that are inside the selected places. `inclStructure` decides whether units inside structures count,
/// and only matters if the places are regions.</summary>
public sealed partial class LocationSelection
{
    public int numUnitsContained(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure)
    {
        if (side == null || units == null)
            return 0;
        // If the places are stacks, `side` does not restrict them, because the selection of the stacks can itself name a side.
        return (
            type == LocationType.Stacks
                ? stackSelection?.removeUnitsOutside(units, rc, null)
                : removeUnitsOutside(units, rc, side, inclStructure)
        )?.Count
            ?? 0;
    }

    public List<QV_Unit>? removeUnitsOutside(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) =>
        units == null || side == null ? null
        : type == LocationType.Stacks ? stackSelection?.removeUnitsOutside(units, rc, side)
        : inside(units, static unit => unit, rc, side, inclStructure);

    /// <summary>Returns the stacks that are inside the selected places. The first unit of a stack decides where the stack is.</summary>
    public List<QV_UnitStackList>? removeStacksOutside(
        List<QV_UnitStackList>? stacks,
        QV_RegionController rc,
        QV_NationSide? side,
        bool inclStructure
    ) =>
        stacks == null || side == null ? null
        : type == LocationType.Stacks ? stackSelection?.removeStacksOutside(stacks, rc, side)
        : inside(stacks, static stack => stack.firstUnit, rc, side, inclStructure);

    List<T>? inside<T>(List<T> items, Func<T, QV_Unit?> unitOf, QV_RegionController rc, QV_NationSide side, bool inclStructure) =>
        type switch
        {
            LocationType.Structures => structures(side, rc) is { count: > 0 } structuresKept
                ? Places.inside(items, structuresKept, (structure, item) => structure.contains(unitOf(item)))
            : listsStructures ? []
            : null,
            LocationType.Regions => zone != null && regions(side) is { } regionsKept
                ? Places.inside(items, regionsKept, (region, item) => region.contains(unitOf(item), inclStructure, false))
                : null,
            _ => null,
        };

    // Whether the selection lists any structures. If it lists some, but none of them meets the conditions, `inside` finds no units. If it
    // lists none, `inside` returns null.
    bool listsStructures => structureSelection is { count: > 0 };

    public List<QV_Unit>? removeUnitsInside(List<QV_Unit>? units, QV_RegionController rc, QV_NationSide? side, bool inclStructure) =>
        removeUnitsOutside(units, rc, side, inclStructure) is { } inside ? units!.FindAll(unit => !inside.Contains(unit)) : null;

    public List<QV_UnitStackList>? removeStacksInside(
        List<QV_UnitStackList>? stacks,
        QV_RegionController rc,
        QV_NationSide? side,
        bool inclStructure
    ) => removeStacksOutside(stacks, rc, side, inclStructure) is { } inside ? stacks!.FindAll(stack => !inside.Contains(stack)) : null;
}
