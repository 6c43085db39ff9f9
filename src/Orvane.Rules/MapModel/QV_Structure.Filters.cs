namespace Orvane.Rules;

/// <summary>What card effects pick from, by structure and then in their own order.</summary>
public partial class QV_Structure
{
    public static List<QV_Unit>? removeUnitsOutside(QV_StructureList? structures, List<QV_Unit>? units) =>
        structures is { count: 0 } ? null : MapPlaces.gather(structures, units, (structure, unit) => structure.contains(unit));

    public static List<QV_UnitStackList>? removeStacksOutside(QV_StructureList? structures, List<QV_UnitStackList>? stacks) =>
        MapPlaces.gather(structures ?? [], stacks, (structure, list) => structure.contains(list.firstUnit));

    public static QV_StructureList? filterStructures(QV_StructureList? structures, QV_UnitStack? units)
    {
        if (units is null or { isEmpty: true }) return structures;
        var found = new QV_StructureList(structures?.Where(structure => units.Any(structure.contains)));
        return found.count == 0 ? null : found;
    }

    /// <summary>Only the first structure whose own list of stacks is meant.</summary>
    public static QV_StructureList? filterStructures(QV_StructureList? structures, List<QV_UnitStackList>? stacks)
    {
        if (stacks is null or { Count: 0 }) return structures;
        var found = structures?.FirstOrDefault(structure =>
            structure.unitCount > 0 && stacks.Exists(list => ReferenceEquals(list, structure.stacks)));
        return found is null ? null : new(found);
    }
}
