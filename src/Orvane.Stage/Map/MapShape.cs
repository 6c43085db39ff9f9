namespace Orvane.Stage;

/// <summary>Base class of shapes on the map, such as areas and lines. Their sizes are in map units. A shape is drawn only once, and again
/// only after `redraw` or when its lines need another thickness.</summary>
public abstract class MapShape : Node
{
    readonly Sketch sketch = new();
    float drawnFor;

    protected MapShape() => anchor = Anchor.topLeft;

    /// <summary>How often the shape has been drawn. If this number has changed, copies of the drawing are out of date.</summary>
    internal int version { get; private set; }

    internal bool isStale { get; private set; } = true;

    /// <summary>The factor by which the width of lines and bands is multiplied. It is smaller when the map is zoomed in, so that lines do
    /// not grow as much as the land.</summary>
    internal float thickness { get; set; } = 1;

    internal Sketch drawn
    {
        get
        {
            bool isAsWide = drawnFor == thickness || !hasLines;
            if (!isStale && isAsWide)
                return sketch;
            isStale = false;
            drawnFor = thickness;
            version++;
            if (isAsWide && version > 1 && recolor(sketch))
                return sketch;
            sketch.clear();
            // `draw` uses the coordinates of the map. The coordinates of the node begin at the upper left corner of the shape, so the
            // drawing is moved there.
            sketch.place = Matrix3x2.CreateTranslation(-corner);
            draw(sketch);
            return sketch;
        }
    }

    /// <summary>Whether the shape contains lines or bands, so that it must be drawn again when their thickness changes.</summary>
    internal virtual bool hasLines => true;

    /// <summary>The upper left corner of the shape, in map units.</summary>
    protected Vector2 corner { get; private set; }

    /// <summary>Marks the drawing of the shape as out of date, so that the shape is drawn again. Call this after a change of anything that
    /// it shows.</summary>
    protected internal void redraw() => isStale = true;

    /// <summary>Sets the rectangle on the map that contains the whole shape. Call this when the shape has changed its place or
    /// size.</summary>
    protected void cover(Rect area)
    {
        position += area.corner - corner;
        corner = area.corner;
        size = area.size;
        redraw();
    }

    /// <summary>Draws the shape, in units of the map.</summary>
    protected abstract void draw(Sketch pen);

    /// <summary>Changes only the colours of the existing drawing, which is quick. Returns false if other things have changed too. The shape
    /// must then be drawn again.</summary>
    private protected virtual bool recolor(Sketch pen) => false;

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter) => drawn.paint(painter);
}
