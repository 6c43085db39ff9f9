namespace Orvane.Stage;

/// <summary>A layer of the map with nodes such as counters, towns or names. The `position` of a node is the place of its middle on the map,
/// unless it has an anchor.</summary>
public class MapLayer : Node
{
    float zoom = 1,
        usual = 1,
        piece = 1;

    /// <summary>How much the children grow when the user zooms in. 0: they keep their size on the screen. 1: they grow as much as the map.
    /// A value in between keeps counters readable without letting them cover too much. Null: the children are part of the map, and their
    /// sizes are in map units. With a number, their sizes are those on the screen at the usual zoom.</summary>
    public float? growth
    {
        get;
        set
        {
            field = value;
            zoomed(zoom, usual);
        }
    }

    /// <summary>How much lines, bands and arrows become thicker when the user zooms in: 0 not at all, 1 as much as the land.</summary>
    public float lineGrowth { get; set; } = 1;

    /// <summary>The factor by which the width of lines is multiplied at the current zoom, so that they grow as `lineGrowth` says.</summary>
    internal virtual float thickness => MathF.Pow(zoom / usual, lineGrowth - 1);

    protected override Vector2 childAnchor => Anchor.center;

    protected internal override Matrix3x2 innerFor(Node child) =>
        piece == 1 ? Matrix3x2.Identity : Matrix3x2.CreateScale(piece, child.position);

    protected override Vector2 measureContent(Vector2 room) => Vector2.Zero;

    protected override void arrangeContent(Rect room) => arrange(this);

    protected override void drawChildren(IPainter painter, in Matrix3x2 place)
    {
        if (piece == 1)
        {
            foreach (var child in children)
                if (child is MapShape shape)
                    shape.thickness = thickness;
            base.drawChildren(painter, place);
            return;
        }
        foreach (var child in inDrawingOrder())
            child.draw(painter, innerFor(child) * place);
    }

    protected internal virtual void zoomed(float zoom, float usual)
    {
        (this.zoom, this.usual) = (zoom, usual);
        float next = growth is { } part ? MathF.Pow(zoom / usual, part) / zoom : 1;
        if (next == piece)
            return;
        piece = next;
        outgrown();
    }

    /// <summary>Gives each child the size that it wants, at its own position.</summary>
    internal static void arrange(Node parent)
    {
        foreach (var child in parent.children)
        {
            if (!child.visible)
                continue;
            child.measure(new(float.PositiveInfinity));
            child.arrange(default);
        }
    }
}
