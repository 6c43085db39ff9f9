namespace Orvane.App;

// Roads, railways and bridges. They cross the common border of two regions, and meet in the middle of each region.
partial class Map
{
    readonly List<BorderView> lines = [];
    readonly List<Vector2[]> tracks = [];

    /// <summary>Returns how many points of roads and railways are inside this area.</summary>
    internal int waysUnder(Rect place) => tracks.Sum(way => way.Count(place.contains));

    internal RegionView? viewAt(int place) => (uint)place < (uint)pRegionViews.Length ? pRegionViews[place] : null;

    internal IEnumerable<BorderView> bordersOf(RegionView view) => lines.Where(border => border.touches(view));

    internal void showLimits(HashSet<RegionView> reached)
    {
        foreach (var border in lines)
            border.showLimit(reached);
    }

    /// <summary>Returns where one crosses from one region to the other: the middle of their longest common border.</summary>
    internal Vector2 crossing(RegionView from, RegionView to) => between(from, to)?.middle ?? (from.position + to.position) / 2;

    /// <summary>Returns the place for a mark on the border: as close to the crossing as possible, without hiding a name or being hidden by
    /// a counter. Near a small island with an army and a port, this may be a little beside the border.</summary>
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
        lines.Where(border => border.lies(from, to)).MaxBy(border => border.points.Count);

    void drawWay(RegionConnection connection)
    {
        if (regionViewFor(connection.regionA) is not { } from || regionViewFor(connection.regionB) is not { } to)
            return;
        var over = crossing(from, to);
        Vector2[] way = Outline.curve([from.hub, bend(from.hub, over), over, bend(to.hub, over), to.hub], 3);
        if (connection.hasRailRoad() || connection.hasRoad())
            tracks.Add(way);
        if (connection.hasRailRoad())
            ground.add(new MapLine(way, MapBands.railway) { order = GroundOrder.railways });
        else if (connection.hasRoad())
            ground.add(new MapLine(way, MapBands.road) { order = GroundOrder.roads });
        if (connection.hasBridge())
            drawBridge(over, way[way.Length / 2 - 1], way[way.Length / 2 + 1], connection.locomotionType == LocomotionType.Bridge);
    }

    /// <summary>Returns a point beside the straight line, because real roads are not straight.</summary>
    static Vector2 bend(Vector2 from, Vector2 to)
    {
        const float strength = .13f;
        var along = to - from;
        float side = ((int)(from.X * 3 + to.Y * 5) & 1) == 0 ? strength : -strength;
        return (from + to) / 2 + new Vector2(-along.Y, along.X) * side;
    }

    void drawBridge(Vector2 over, Vector2 before, Vector2 after, bool alone)
    {
        var along = after == before ? Vector2.UnitX : Vector2.Normalize(after - before);
        var across = new Vector2(-along.Y, along.X);
        if (alone)
            ground.add(new MapLine([over - along * 4, over + along * 4], MapBands.road) { order = GroundOrder.roads });
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            ground.add(
                new MapLine(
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
                }
            );
    }
}
