namespace Orvane.App;

/// What the map says about the thing under the pointer. Of others only what everybody may know.
static class MapTips
{
    public static Node of(RegionAnchorUnitView view, Map map)
    {
        var units = view.units;
        bool isOwn = view.owner != null && view.owner == map.watcher;
        string side = L.str(view.owner?.name);
        if (!isOwn) return lines(side);

        var text = new List<string>();
        var leader = units.leader(includeTransported: false);
        text.AddRange(units.toUnit().Where(unit => unit.isLeader).OrderBy(unit => unit == leader ? 0 : 1)
            .Select(unit => $"<i>{L.str(unit.shortName)}</i> {Icons.withStars(LocalTypes.leaderRankToString(unit.leaderRank))}"));
        text.AddRange(units.toUnit().Where(unit => unit.isCombat).Select(unit => L.str(unit.shortName)));
        text.AddRange(units.toUnit().Where(unit => unit.isSupport).Select(unit => L.str(unit.shortName)));
        text.Add($"{L.str("RegionAnchorUnitView_MovementPoints")}: {LocalTypes.moveRangeToString(units.moveRange(true))}");
        return lines($"{side} ({units.count})", [.. text]);
    }

    public static Node of(QV_Structure town, RegionAnchorStructureView view, Map map)
    {
        List<string> text = [L.str(town.description)];
        if (map.watcher?.contains(town.nation) == true) text.AddRange(town.toStack.toUnit().Select(unit => L.str(unit.shortName)));
        return lines(view.title, [.. text]);
    }

    public static Node of(RegionView view) => lines(view.title, view.region.terrain is { description.Length: > 0 } terrain ? [L.str(terrain.description)] : []);

    static Column lines(string title, params string[] text) => new()
    {
        gap = 3, children = { new Label(title) { font = Cuts.row }, text.Select(line => new Label(line) { font = Cuts.note, wrap = true, maxWidth = 300 }) }
    };
}
