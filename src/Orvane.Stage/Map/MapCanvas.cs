namespace Orvane.Stage;

/// <summary>A node that shows a part of a map. Its children are the layers of the map. A layer covers those that were added before it. All
/// places are in map units, and y increases downwards.</summary>
public class MapCanvas : Node
{
    public MapCanvas()
    {
        camera = new(this);
        stretch = Stretch.Both;
        clip = true;
    }

    public MapCamera camera { get; }

    /// <summary>The zoom at which lines, counters and names have their normal size. Each layer decides how much larger they become when the
    /// user zooms in.</summary>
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

    /// <summary>Returns zero, because the canvas does not need room for the whole map. It shows a part of the map in whatever room it
    /// gets.</summary>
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
