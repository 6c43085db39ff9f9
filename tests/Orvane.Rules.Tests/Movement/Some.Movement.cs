namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>Puts new units on the map as one stack in a place of its own.</summary>
    public static QV_UnitStack army(ScenarioController sc, QV_Region region, params QV_Unit[] units)
    {
        foreach (var unit in units)
            sc.units.add(unit);
        region.placeStack(stack(units));
        return stack(units);
    }
}
