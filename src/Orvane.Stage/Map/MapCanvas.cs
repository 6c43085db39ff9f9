namespace Orvane.Stage;

/// <summary>A window onto a map. Its children lie on the map in the map's own units, y downwards:
/// layers of shapes, pictures, counters and texts, later ones above earlier ones.</summary>
public class MapCanvas : Node
{
    public MapCanvas()
    {
        camera = new(this);
        stretch = Stretch.Both;
        clip = true;
    }

    public MapCamera camera { get; }

    /// <summary>The zoom for which lines, counters and names have their own size. Layers say how much these grow beyond it.</summary>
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

    /// <summary>The map is as large as it is, whatever the canvas.</summary>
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
