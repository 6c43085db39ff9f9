namespace Orvane.Stage;

/// <summary>Things at one depth of the map: counters, towns, names. The middle
/// of each lies at its `position`, unless its anchor says otherwise.</summary>
public class MapLayer : Node
{
    float zoom = 1,
        usual = 1,
        piece = 1;

    /// <summary>Null: sizes are in units of the map. Else they are in units of the stage, as everywhere, at
    /// the canvas's usual zoom, and this tells how much they grow with the map: 1 as the land does, 0 not at
    /// all. In between, a counter stays readable from afar and leaves room when one looks closely.</summary>
    public float? growth
    {
        get;
        set
        {
            field = value;
            zoomed(zoom, usual);
        }
    }

    /// <summary>How much the width of lines, bands and arrows grows with the map, beyond the usual zoom.</summary>
    public float lineGrowth { get; set; } = 1;

    /// <summary>So much wider than they are given they are drawn now.</summary>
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

    /// <summary>Every child has all the room it wants, about the point where it lies.</summary>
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
