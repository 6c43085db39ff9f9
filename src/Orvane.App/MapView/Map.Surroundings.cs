namespace Orvane.App;

// Draws a margin and a table around the map, so that it looks like a printed sheet on a table.
partial class Map
{
    /// <summary>The smallest rectangle that contains all regions, in map units.</summary>
    internal Rect chart { get; set; }

    /// <summary>Returns the place itself if it is far enough from the edge of the map, otherwise the nearest place that is. The distance is
    /// `room` map units at the top and bottom, and `room` plus `beside` on the left and right.</summary>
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

    void frameChart() => ground.add(new SheetMargin(chart) { order = GroundOrder.margin, touchable = false });

    /// <summary>Draws the margin of the map and the table around it. It also covers coasts and rivers that extend beyond the edge of the
    /// map.</summary>
    sealed class SheetMargin : MapShape
    {
        // The strips of which the margin consists, from the edge of the map outwards, with their widths in pixels.
        static readonly (float width, Color color)[] strips =
        [
            (1.8f, Palette.ink),
            (12, Palette.paper),
            (.9f, Palette.ink),
            (4, Palette.paper),
            (40, Palette.table),
        ];

        readonly Rect chart;

        public SheetMargin(Rect chart)
        {
            this.chart = chart;
            cover(chart.grow(strips.Sum(strip => strip.width) * Terrain.pixel));
        }

        protected override void draw(Sketch pen)
        {
            var edge = chart;
            foreach (var (width, color) in strips)
            {
                edge = edge.grow(width * Terrain.pixel);
                pen.outline(edge, width * Terrain.pixel, color);
            }
        }
    }
}
