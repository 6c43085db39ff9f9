namespace Orvane.Stage;

/// <summary>Shows a part of a map. Its children are layers of shapes, pictures, counters and texts, with later ones above earlier ones.
/// They use the map's own units, with y downwards.</summary>
public class MapCanvas : Node
{
    public MapCanvas()
    {
        camera = new(this);
        stretch = Stretch.Both;
        clip = true;
    }

    public MapCamera camera { get; }

    /// <summary>The zoom at which lines, counters and names have their normal size. Each layer sets how
    /// much they grow with a larger zoom.</summary>
    public float usualZoom
    {
        get;
        set
        {
            field = value;
            cameraMoved();
        }
    } = 1;

    protected internal override Matrix3x2 inner => camera.matrix;

    protected override Vector2 childAnchor => Anchor.center;

    /// <summary>Returns no size of its own, because the size of the canvas does not depend on the map.</summary>
    protected override Vector2 measureContent(Vector2 room) => Vector2.Zero;

    protected override void arrangeContent(Rect room)
    {
        MapLayer.arrange(this);
        cameraMoved();
    }

    internal void cameraMoved()
    {
        outgrown();
        foreach (var child in children)
            (child as MapLayer)?.zoomed(camera.zoom, usualZoom);
    }
}
