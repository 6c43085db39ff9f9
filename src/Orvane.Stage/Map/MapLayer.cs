namespace Orvane.Stage;

/// Things at one depth of the map: counters, towns, names. The middle of each lies at its `position`, unless its anchor says otherwise.
public class MapLayer : Node
{
    float zoom = 1, piece = 1;

    public MapLayer() => solid = false;

    /// How much the things grow with the map: 1 as the land does, 0 not at all. In between, a counter stays readable from afar
    /// and leaves room when one looks closely.
    public float growth { get; set { field = value; zoomed(zoom); } } = 1;

    protected override Vector2 childAnchor => Anchor.center;

    protected internal override Matrix3x2 innerFor(Node child) =>
        piece == 1 ? Matrix3x2.Identity : Matrix3x2.CreateScale(piece, child.position);

    protected override Vector2 measureContent(Vector2 room) => Vector2.Zero;
    protected override void arrangeContent(Rect room) => arrange(this);

    protected override void drawChildren(IPainter painter, in Matrix3x2 place)
    {
        if (piece == 1)
        {
            base.drawChildren(painter, place);
            return;
        }
        foreach (var child in inDrawingOrder()) child.draw(painter, innerFor(child) * place);
    }

    protected internal virtual void zoomed(float zoom)
    {
        this.zoom = zoom;
        float next = growth == 1 ? 1 : MathF.Pow(zoom, growth - 1);
        if (next == piece) return;
        piece = next;
        outgrown();
    }

    /// Every child has all the room it wants, about the point where it lies.
    internal static void arrange(Node parent)
    {
        foreach (var child in parent.children)
        {
            if (!child.visible) continue;
            child.measure(new(float.PositiveInfinity));
            child.arrange(default);
        }
    }
}
