using System.Diagnostics.CodeAnalysis;

namespace Orvane.Rules;

/// <summary>Missing and empty collections mean the same to most rules.</summary>
public static class ZUNUtil
{
    public static bool isNullOrEmpty<T>([NotNullWhen(false)] IEnumerable<T>? x) => x is null || !x.Any();

    /// <summary>Counted in units: a list of empty stacks is empty.</summary>
    public static bool isNullOrEmpty([NotNullWhen(false)] QV_UnitStackList? x) => x is null || x.All(stack => !stack.Any());
}
