namespace Orvane.App;

// The chart is a printed sheet: it has a margin and lies on a table.
partial class Map
{
    /// <summary>All regions together.</summary>
    internal Rect chart { get; set; }

    /// <summary>Nothing that stands on the map leaves it, nor what stands beside it.</summary>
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

    /// <summary>It also covers what of the coasts and rivers reaches beyond the sheet.</summary>
    sealed class SheetMargin : MapShape
    {
        // From the edge of the chart outwards, in pixels.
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
