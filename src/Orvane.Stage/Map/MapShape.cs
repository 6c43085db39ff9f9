namespace Orvane.Stage;

/// <summary>Something flat on the map. It is drawn once, in units of the map, and again only after `redraw`.</summary>
public abstract class MapShape : Node
{
    readonly Sketch sketch = new();
    float drawnFor;

    protected MapShape() => anchor = Anchor.topLeft;

    /// <summary>Counts how often it was drawn, for who keeps a copy.</summary>
    internal int version { get; private set; }

    internal bool isStale { get; private set; } = true;

    /// <summary>Lines and bands are this much wider than they are given, so
    /// that they do not grow with the map as much as the land does.</summary>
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
            // The node lies at the corner of its shape.
            sketch.place = Matrix3x2.CreateTranslation(-corner);
            draw(sketch);
            return sketch;
        }
    }

    /// <summary>False: a new thickness changes nothing.</summary>
    internal virtual bool hasLines => true;

    /// <summary>The corner of the area last given to `cover`.</summary>
    protected Vector2 corner { get; private set; }

    /// <summary>Call when something it shows has changed.</summary>
    protected internal void redraw() => isStale = true;

    /// <summary>Names the part of the map that it covers.</summary>
    protected void cover(Rect area)
    {
        position += area.corner - corner;
        corner = area.corner;
        size = area.size;
        redraw();
    }

    /// <summary>In units of the map.</summary>
    protected abstract void draw(Sketch pen);

    /// <summary>False when more than colours has changed since it was drawn.</summary>
    private protected virtual bool recolor(Sketch pen) => false;

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter) => drawn.paint(painter);
}
