namespace Orvane.App;

// Draws roads, railways and bridges. They cross the common border of two regions, and meet in the middle of each region.
partial class Map
{
    readonly List<BorderView> lines = [];
    readonly Dictionary<RegionConnection, Way> ways = [];

    /// <summary>The road, railway or bridge that the map shows between two regions.</summary>
    /// <param name="type">The type of the connection at the time when it was drawn. If it has changed since, the connection must be drawn
    /// again.</param>
    /// <param name="track">The points of the road or railway. Empty when there is neither.</param>
    sealed record Way(LocomotionType type, Vector2[] track, MapLine[] lines);

    /// <summary>Returns how many points of roads and railways are inside this area. Names are placed where there are few of them.</summary>
    internal int waysUnder(Rect place) => ways.Values.Sum(way => way.track.Count(place.contains));

    internal RegionView? viewAt(int place) => (uint)place < (uint)pRegionViews.Length ? pRegionViews[place] : null;

    internal IEnumerable<BorderView> bordersOf(RegionView view) => lines.Where(border => border.touches(view));

    internal void showLimits(HashSet<RegionView> reached)
    {
        foreach (var border in lines)
            border.showLimit(reached);
    }

    /// <summary>Returns the place where units cross from one region to the other: the middle of their longest common border.</summary>
    internal Vector2 crossing(RegionView from, RegionView to) => between(from, to)?.middle ?? (from.position + to.position) / 2;

    /// <summary>Returns the place for an icon on the border between two regions. It is near the place where units cross, but where it
    /// covers no name and no counter covers it. If there is too little room, it may be a little beside the border.</summary>
    internal Vector2 markBetween(RegionView from, RegionView to)
    {
        const float beside = 7;
        var (over, size) = (crossing(from, to), new Vector2(30 * Terrain.pixel));
        var around = from.bounds.with(to.bounds).grow(25);
        RegionView[] near = [.. views.Where(view => view.bounds.meets(around))];
        Vector2[] onBorder = [.. (between(from, to)?.points ?? [over]).OrderBy(place => Vector2.DistanceSquared(place, over))];
        Vector2[] steps = [new(0, beside), new(0, -beside), new(beside, 0), new(-beside, 0)];
        var best = onBorder.MinBy(hidden);
        return hidden(best) == 0 ? best : onBorder.SelectMany(place => steps.Select(step => place + step)).Prepend(best).MinBy(hidden);

        float hidden(Vector2 place) => near.Sum(view => view.covered(new(place - size / 2, size)));
    }

    BorderView? between(RegionView from, RegionView to) =>
        lines.Where(border => border.isBetween(from, to)).MaxBy(border => border.points.Count);

    /// <summary>Draws roads and railways again if they have changed: cards can build railways and close roads.</summary>
    internal void updateWays()
    {
        foreach (var connection in sc.regionsConnections)
        {
            var old = ways.GetValueOrDefault(connection);
            if (old?.type == connection.locomotionType)
                continue;
            foreach (var line in old?.lines ?? [])
                line.remove();
            var way = ways[connection] = wayOf(connection);
            foreach (var line in way.lines)
                ground.add(line);
        }
    }

    Way wayOf(RegionConnection connection)
    {
        var type = connection.locomotionType;
        if (regionViewFor(connection.regionA) is not { } from || regionViewFor(connection.regionB) is not { } to)
            return new(type, [], []);
        var over = crossing(from, to);
        Vector2[] track = Outline.curve([from.hub, bend(from.hub, over), over, bend(to.hub, over), to.hub], 3);
        MapLine[] bridge = connection.hasBridge()
            ? [.. bridgeAt(over, track[track.Length / 2 - 1], track[track.Length / 2 + 1], type == LocomotionType.Bridge)]
            : [];
        return connection.hasRailRoad() ? new(type, track, [new(track, MapBands.railway) { order = GroundOrder.railways }, .. bridge])
            : connection.hasRoad() ? new(type, track, [new(track, MapBands.road) { order = GroundOrder.roads }, .. bridge])
            : new(type, [], bridge);
    }

    /// <summary>Returns a point beside the middle of a straight line, through which a road is drawn so that it looks natural.</summary>
    static Vector2 bend(Vector2 from, Vector2 to)
    {
        const float strength = .13f;
        var along = to - from;
        float side = ((int)(from.X * 3 + to.Y * 5) & 1) == 0 ? strength : -strength;
        return (from + to) / 2 + new Vector2(-along.Y, along.X) * side;
    }

    static IEnumerable<MapLine> bridgeAt(Vector2 over, Vector2 before, Vector2 after, bool alone)
    {
        var along = after == before ? Vector2.UnitX : Vector2.Normalize(after - before);
        var across = new Vector2(-along.Y, along.X);
        if (alone)
            yield return new([over - along * 4, over + along * 4], MapBands.road) { order = GroundOrder.roads };
        foreach (int side in new[] { -1, 1 })
            yield return new(
                Outline.curve(
                    [
                        over - along * 4.5f + across * side * 3.4f,
                        over - along * 2 + across * side * 2,
                        over + along * 2 + across * side * 2,
                        over + along * 4.5f + across * side * 3.4f,
                    ],
                    1
                ),
                Band.wide(.9f, Palette.ink)
            )
            {
                order = GroundOrder.bridges,
            };
    }
}
