namespace Orvane.App;

// The chart ends, the country does not: what lies at its edge runs on, paler, as far as anybody can look.
partial class Map
{
    const float farther = 480;

    static readonly Color unprinted = Palette.hex(0xDDE0D3).faded(.45f);

    /// All regions together.
    internal Rect chart { get; set; }

    /// Nothing that stands on the map leaves it, nor what stands beside it.
    internal Vector2 onChart(Vector2 place, float room, float beside = 0)
    {
        Vector2 apart = new(room + beside, room);
        return chart.isEmpty ? place : Vector2.Clamp(place, chart.corner + apart, chart.corner + chart.size - apart);
    }

    void measureChart()
    {
        Rect all = default;
        foreach (var view in views)
            all = all.isEmpty ? view.bounds : all.with(view.bounds);
        chart = all;
    }

    void drawSurroundings(IEnumerable<Border> borders)
    {
        Dictionary<Vector2, RegionView> begun = [];
        foreach (var border in borders)
        {
            if (border.left >= 0 || viewAt(border.right) is not { } view || !border.points.All(isAtEdge))
                continue;
            ground.add(
                new MapArea([
                    .. border.points,
                    .. wayOut(border.points[^1]),
                    .. border.points.Reverse().Select(beyond),
                    .. wayOut(border.points[0]).Reverse(),
                ])
                {
                    fill = view.look.color,
                    scatter = view.look.drawings,
                    wash = unprinted,
                    order = GroundOrder.surroundings,
                    touchable = false,
                }
            );
            ground.add(
                new MapLine(border.points, view.isLand ? MapBands.region : MapBands.seaBorder) { order = GroundOrder.surroundings + 2 }
            );
            // Neighbours meet in a corner: the second one knows the first.
            foreach (var corner in (ReadOnlySpan<Vector2>)[border.points[0], border.points[^1]])
                if (!begun.TryAdd(corner, view) && (view.isLand || begun[corner].isLand))
                    ground.add(
                        new MapLine([corner, .. wayOut(corner)], MapBands.region) { order = GroundOrder.surroundings + 1, alpha = .5f }
                    );
        }
    }

    bool isAtEdge(Vector2 point) => outwards(point) != default;

    Vector2 outwards(Vector2 point)
    {
        const float near = .3f;
        return new(
            point.X < chart.x + near ? -1
                : point.X > chart.right - near ? 1
                : 0,
            point.Y < chart.y + near ? -1
                : point.Y > chart.bottom - near ? 1
                : 0
        );
    }

    Vector2 beyond(Vector2 point) => point + outwards(point) * farther;

    /// Wanders like every border; both neighbours find the same line.
    Vector2[] wayOut(Vector2 from) => Outline.roughen([from, beyond(from)], 7, .06f, closed: false)[1..^1];
}
