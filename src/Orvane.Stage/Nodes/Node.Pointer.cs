namespace Orvane.Stage;

public partial class Node
{
    /// False: the node and all below it do nothing and look it; they still stop the pointer.
    public bool enabled { get; set; } = true;

    /// False: the pointer passes through the node and all below it.
    public bool touchable { get; set; } = true;

    /// Whether the node itself stops the pointer. Null: when it has a surface or listens to the pointer.
    public bool? solid { get; set; }

    public bool isEnabled
    {
        get
        {
            for (var node = this; node != null; node = node.parent)
                if (!node.enabled) return false;
            return true;
        }
    }

    public Action? entered { get; set; }
    public Action? left { get; set; }
    public Action? clicked { get; set; }
    public Action? rightClicked { get; set; }

    /// Shown after a moment of rest on the node; may hold rich text.
    public string? tip { get; set; }

    /// Null: that of the parent.
    public PointerShape? pointerShape { get; set; }

    /// With the place in the node's own coordinates.
    public Action<Vector2>? pressed { get; set; }
    public Action<Vector2>? released { get; set; }

    /// While the pointer moves over the node, and while it is held after a press on it.
    public Action<Vector2>? pointerMoved { get; set; }

    /// Positive: away from the user. False: someone below may use it.
    public Func<float, bool>? wheeled { get; set; }

    /// The topmost node that stops the pointer there, in the parent's coordinates.
    internal Node? hit(Vector2 point, Func<Node, bool>? wanted = null)
    {
        if (!visible || !touchable || alpha <= 0 || !Matrix3x2.Invert(toParent, out var back)) return null;
        point = Vector2.Transform(point, back);
        if (!reach.contains(point)) return null;
        if (hasChildren && (!clip || area.contains(point)) && Matrix3x2.Invert(inner, out back))
        {
            var inside = Vector2.Transform(point, back);
            var nodes = inDrawingOrder();
            for (int i = nodes.Length - 1; i >= 0; i--)
                if (nodes[i].hit(inside, wanted) is { } found) return found;
        }
        return covers(point) && (wanted?.Invoke(this) ?? stopsPointer) ? this : null;
    }

    /// Override for shapes that are no rectangle.
    protected virtual bool covers(Vector2 point) => area.contains(point);

    protected virtual bool stopsPointer =>
        solid ?? (surface != null || clicked != null || rightClicked != null || entered != null || pressed != null || wheeled != null || tip != null);
}
