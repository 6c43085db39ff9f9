namespace Orvane.Stage;

/// <summary>Nodes at the same depth of the map, for example counters, towns or names. The middle of each node is at its
/// `position`, unless it has an anchor.</summary>
public class MapLayer : Node
{
    float zoom = 1,
        usual = 1,
        piece = 1;

    /// <summary>How much the children grow with the map, from 0 (not at all) to 1 (like the land). Values in between keep a counter
    /// readable from afar without covering too much at close range. Sizes are then in units of the stage, at the canvas's usual zoom.
    /// Null: sizes are in units of the map.</summary>
    public float? growth
    {
        get;
        set
        {
            field = value;
            zoomed(zoom, usual);
        }
    }

    /// <summary>How much the width of lines, bands and arrows grows with the map: 1 like the land, 0 not at all.</summary>
    public float lineGrowth { get; set; } = 1;

    /// <summary>How many times wider than their given width lines are drawn at the current zoom.</summary>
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

    /// <summary>Gives each child all the room it wants, around its own position.</summary>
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
