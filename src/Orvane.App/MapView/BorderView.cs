namespace Orvane.App;

/// <summary>Draws the border between two regions on the map as a coast, a river or a plain line. Along it are bands in the colours of the
/// sides that hold the regions.</summary>
sealed class BorderView
{
    readonly RegionView? right,
        left;
    readonly MapLine? ofRight,
        ofLeft;
    readonly float river;
    readonly Map map;
    MapLine[] limit = [];

    public BorderView(Map map, Border border)
    {
        this.map = map;
        (right, left) = (map.viewAt(border.right), map.viewAt(border.left));
        points = border.points;
        bool landRight = right?.isLand == true,
            landLeft = left?.isLand == true;
        if (landRight != landLeft && border.left >= 0)
            // The water along coasts has several shades, from deep to shallow. Each shade is drawn for all coasts before the next one.
            // Otherwise the deep water of one coast would cover the shallow water of another.
            for (int depth = 0; depth < MapBands.shallows.Length; depth++)
                map.ground.add(new MapLine(points, MapBands.shallows[depth]) { order = GroundOrder.shallows + depth });
        map.ground.add(
            new MapLine(
                points,
                landRight && landLeft ? MapBands.region
                    : landRight || landLeft ? MapBands.coast
                    : MapBands.seaBorder
            )
            {
                order = GroundOrder.lines,
            }
        );

        var between = right?.region.connectionWith(left?.region)?.naturalType;
        if (landRight && landLeft && between is NaturalType.LittleRiver or NaturalType.BigRiver)
        {
            var bands = between == NaturalType.BigRiver ? MapBands.largeRiver : MapBands.river;
            river = bands[0].to;
            map.ground.add(new MapLine(points, bands) { order = GroundOrder.rivers });
        }
        if (landRight)
            ofRight = map.ground.add(new MapLine(points) { order = GroundOrder.frontiers });
        if (landLeft)
            ofLeft = map.ground.add(new MapLine(points.Reverse()) { order = GroundOrder.frontiers });
        updateFrontier();
    }

    public IReadOnlyList<Vector2> points { get; }

    public bool touches(RegionView view) => right == view || left == view;

    public bool isBetween(RegionView one, RegionView other) => touches(one) && touches(other);

    public IEnumerable<RegionView> sides => new[] { right, left }.OfType<RegionView>();

    public Vector2 middle => points[points.Count / 2];

    /// <summary>Updates the bands in the colours of the sides. They are drawn along coasts, and between regions that different sides
    /// hold.</summary>
    public void updateFrontier()
    {
        bool differs = left != null && (right?.isLand != left.isLand || right?.owner != left.owner);
        if (ofRight != null)
            ofRight.bands = bandsOf(right!, differs);
        if (ofLeft != null)
            ofLeft.bands = bandsOf(left!, differs);
    }

    /// <summary>Draws a line on the border if the selected stack can reach only one of its two regions. Otherwise hides that
    /// line.</summary>
    public void showLimit(HashSet<RegionView> reached)
    {
        bool isLimit = right != null && left != null && reached.Contains(right) != reached.Contains(left);
        if (isLimit && limit.Length == 0)
            // The line has a dark rim. The rims of all borders are drawn first, because otherwise each of them would cover part of the line
            // on the next border.
            limit =
            [
                map.overlay.add(new MapLine(points, MapBands.limitRim) { order = GroundOrder.limitRims }),
                map.overlay.add(new MapLine(points, MapBands.limit) { order = GroundOrder.limits }),
            ];
        foreach (var line in limit)
            line.visible = isLimit;
    }

    Band[] bandsOf(RegionView view, bool differs) =>
        differs && view.owner is { } owner ? MapBands.frontier(SideLooks.of(owner), river) : [];
}

/// <summary>The order in which the parts of the map's ground are drawn. A part with a higher number covers those with lower
/// numbers.</summary>
static class GroundOrder
{
    public const int sea = 0,
        shallows = 1,
        land = 4,
        reach = 5,
        pointed = 6,
        frontiers = 7,
        lines = 8,
        rivers = 9,
        roads = 10,
        railways = 11,
        bridges = 12,
        margin = 13;
    public const int stripes = 0,
        states = 1,
        fog = 2,
        reachInFog = 3,
        limitRims = 4,
        limits = 5;
}
