using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Everything that a player could notice about each unit, region and side.</summary>
static class Snapshot
{
    public static Dictionary<string, string> of(ScenarioController sc)
    {
        Dictionary<string, string> seen = [];
        foreach (var unit in sc.units.Where(unit => unit.hasStatus(UnitStatusType.On_Map)))
            seen[$"{unit.name} {unit.id}"] = string.Join(
                " ",
                sc.regions.regionWith(unit, true, true)?.name,
                unit.lastHost?.name,
                unit.insideStructure,
                unit.insideTransport,
                unit.stepsCurrent,
                unit.moveRange(true),
                unit.hasMoved,
                unit.hidden,
                unit.isBombing,
                unit.isInPanic,
                string.Join(",", unit.lastMovementPath?.Select(region => region.name) ?? []),
                string.Join(",", unit.getModificators().Select(mark => mark.effect).Order())
            );
        foreach (var region in sc.regions.regions)
            seen[region.name] = string.Join(
                " ",
                region.nationSide?.name,
                region.structure?.nation?.name,
                region.isInBattle,
                region.isSupplied(),
                region.bombedCount,
                ZUN_PhaseSiege.hasSiege(region, false),
                ZUN_PhaseSiege.hasBlockade(region),
                string.Join("|", region.unitsAnchors().Where(slot => !slot.free).Select(slot => OddWatch.named(slot.toStack)).Order())
            );
        foreach (var player in sc.players)
            seen[player.name] =
                $"{player.treasury} {player.victoryPoints} {string.Join(",", player.cardsInHand.Select(card => card.name))}";
        return seen;
    }

    public static IEnumerable<string> differences(Dictionary<string, string> saved, Dictionary<string, string> loaded) =>
        from thing in saved.Keys.Union(loaded.Keys)
        let pair = (saved.GetValueOrDefault(thing), loaded.GetValueOrDefault(thing))
        where pair.Item1 != pair.Item2
        select $"{thing} was {pair.Item1} and is {pair.Item2}";
}
