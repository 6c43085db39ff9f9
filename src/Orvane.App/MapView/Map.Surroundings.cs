namespace Orvane.App;

// The map looks like a printed sheet: it has a margin and lies on a table.
partial class Map
{
    /// <summary>The rectangle around all regions.</summary>
    internal Rect chart { get; set; }

    /// <summary>Returns the nearest place at least `room` map units inside the map, so that nothing extends beyond its edge. `beside`
    /// is added on the left and right.</summary>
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

    /// <summary>The margin and the table around the map. Also covers the parts of coasts and rivers that extend beyond the map.</summary>
    sealed class SheetMargin : MapShape
    {
        // The strips of the margin, from the edge of the map outwards. Widths are in pixels.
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
