namespace Orvane.Stage;

/// <summary>A flat shape on the map, in units of the map. It is drawn once, and again only after `redraw` or when
/// its lines need another thickness.</summary>
public abstract class MapShape : Node
{
    readonly Sketch sketch = new();
    float drawnFor;

    protected MapShape() => anchor = Anchor.topLeft;

    /// <summary>Counts how often the shape was drawn, so that a copy of it can be updated.</summary>
    internal int version { get; private set; }

    internal bool isStale { get; private set; } = true;

    /// <summary>How many times wider than their given width lines and bands are drawn. This way they do not grow with
    /// the map as much as the land does.</summary>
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
            // The drawing uses coordinates of the map, but the node's own ones begin at the corner of its shape.
            sketch.place = Matrix3x2.CreateTranslation(-corner);
            draw(sketch);
            return sketch;
        }
    }

    /// <summary>Whether a new thickness changes the drawing.</summary>
    internal virtual bool hasLines => true;

    /// <summary>The top left corner of the area that was last given to `cover`.</summary>
    protected Vector2 corner { get; private set; }

    /// <summary>Call this after a change of anything that the shape shows.</summary>
    protected internal void redraw() => isStale = true;

    /// <summary>Sets the part of the map that the shape covers.</summary>
    protected void cover(Rect area)
    {
        position += area.corner - corner;
        corner = area.corner;
        size = area.size;
        redraw();
    }

    /// <summary>Draws the shape, in units of the map.</summary>
    protected abstract void draw(Sketch pen);

    /// <summary>Changes only colours in the existing drawing. Returns false if something else has changed too, so
    /// that the shape must be drawn again.</summary>
    private protected virtual bool recolor(Sketch pen) => false;

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter) => drawn.paint(painter);
}
