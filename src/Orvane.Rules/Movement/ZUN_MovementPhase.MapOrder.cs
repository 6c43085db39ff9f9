using System.Globalization;

namespace Orvane.Rules;

// The order in which a player is led through the stacks: by theatre, then by area, so that the map does not jump about.
public abstract partial class ZUN_MovementPhase
{
    /// <summary>The units that can still move, sorted by theatre and area.</summary>
    public List<QV_Unit> movableInMapOrder(ScenarioController sc)
    {
        List<QV_Region> places = [.. regionsInMapOrder(sc)];
        return
        [
            .. (notMovedUnits ?? new())
                .Where(unit => !unit.hasMoved && unit.moveRange(true) > 0)
                .Select(unit => new { unit, region = sc.regions.regionWith(unit, true, true) })
                .Where(one => one.region != null)
                .OrderBy(one => places.IndexOf(one.region!))
                .Select(one => one.unit),
        ];
    }

    static IEnumerable<QV_Region> regionsInMapOrder(ScenarioController sc)
    {
        var byName = StringComparer.Create(CultureInfo.CurrentCulture, CompareOptions.None);
        var ofTheatres = sc
            .theaters.Where(theatre => !theatre.custom)
            .OrderBy(theatre => L.str(theatre.name), byName)
            .SelectMany(theatre =>
                (theatre.areas ?? []).Order(byName).SelectMany(area => theatre.regionsForArea(area) ?? []).Concat(theatre.regions ?? [])
            );
        return ofTheatres.Concat(sc.regions.regions).Distinct();
    }
}
