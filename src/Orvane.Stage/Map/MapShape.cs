namespace Orvane.Stage;

/// Something flat on the map. It is drawn once, in units of the map, and again only after `redraw`.
public abstract class MapShape : Node
{
    readonly Sketch sketch = new();
    float drawnFor;

    protected MapShape() => anchor = Anchor.topLeft;

    /// Counts how often it was drawn, for who keeps a copy.
    internal int version { get; private set; }

    internal bool isStale { get; private set; } = true;

    /// Lines and bands are this much wider than they are given, so that they do not grow with the map as much as the land does.
    internal float thickness { get; set; } = 1;

    internal Sketch drawn
    {
        get
        {
            if (!isStale && (drawnFor == thickness || !hasLines))
                return sketch;
            isStale = false;
            drawnFor = thickness;
            sketch.clear();
            // The node lies at the corner of its shape.
            sketch.place = Matrix3x2.CreateTranslation(-corner);
            draw(sketch);
            version++;
            return sketch;
        }
    }

    /// False: a new thickness changes nothing.
    internal virtual bool hasLines => true;

    /// The corner of the area last given to `cover`.
    protected Vector2 corner { get; private set; }

    /// Call when something it shows has changed.
    protected internal void redraw() => isStale = true;

    /// Names the part of the map that it covers.
    protected void cover(Rect area)
    {
        position += area.corner - corner;
        corner = area.corner;
        size = area.size;
        redraw();
    }

    /// In units of the map.
    protected abstract void draw(Sketch pen);

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter) => drawn.paint(painter);
}
