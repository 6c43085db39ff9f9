using System.Diagnostics.CodeAnalysis;

namespace Orvane.Rules;

/// <summary>Missing and empty collections mean the same to most rules.</summary>
public static class ZUNUtil
{
    public static bool isNullOrEmpty<T>([NotNullWhen(false)] IEnumerable<T>? x) => x is null || !x.Any();

    /// <summary>Counted in units: a list of empty stacks is empty.</summary>
    public static bool isNullOrEmpty([NotNullWhen(false)] QV_UnitStackList? x) => x is null || x.All(stack => !stack.Any());

    [return: NotNullIfNotNull(nameof(regions))]
    public static QV_RegionList? toRegionList(IEnumerable<QV_Region>? regions) => regions is null ? null : new(regions);

    [return: NotNullIfNotNull(nameof(structures))]
    public static QV_StructureList? toStructureList(IEnumerable<QV_Structure>? structures) => structures is null ? null : new(structures);

    [return: NotNullIfNotNull(nameof(units))]
    public static QV_UnitStack? toUnitStack(IEnumerable<QV_Unit>? units) => units is null ? null : new(units);
}
