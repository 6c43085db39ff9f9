namespace Orvane.Stage;

public partial class Node
{
    /// <summary>Whether the node and everything inside it can be used. Disabled nodes look different and ignore clicks. They still stop
    /// clicks from reaching anything behind them.</summary>
    public bool enabled { get; set; } = true;

    /// <summary>Whether the user can reach the node and everything inside it. If not, clicks go to what is behind the node, and keys ignore
    /// it.</summary>
    public bool touchable { get; set; } = true;

    /// <summary>Whether clicks on the node itself stop there and do not reach what is behind it. If null, clicks stop there only if the
    /// node has a background or reacts to the pointer.</summary>
    public bool? solid { get; set; }

    public bool isEnabled
    {
        get
        {
            for (var node = this; node != null; node = node.parent)
                if (!node.enabled)
                    return false;
            return true;
        }
    }

    /// <summary>Called when the pointer moves onto the node or something inside it. `left` is called when the pointer has left
    /// both.</summary>
    public Action? entered { get; set; }
    public Action? left { get; set; }
    public Action? clicked { get; set; }
    public Action? rightClicked { get; set; }

    public Action<Press>? pressed { get; set; }

    /// <summary>Called when a mouse button that was pressed on the node is released, even if the pointer has left the node.</summary>
    public Action<Press>? released { get; set; }

    /// <summary>Called when the pointer moves over the node, and also elsewhere while a button that was pressed on the node is held. The
    /// argument is the place of the pointer in the node's own coordinates.</summary>
    public Action<Vector2>? pointerMoved { get; set; }

    /// <summary>Called when the user turns the mouse wheel over the node. The number of steps is positive if the wheel is turned away from
    /// the user. If this returns false, the node around it gets the event.</summary>
    public Func<float, bool>? wheeled { get; set; }

    /// <summary>Called when the user begins to drag the node. Returns what is dragged, or null if the node cannot be dragged now.</summary>
    public Func<Drag?>? dragged { get; set; }

    /// <summary>Returns whether the dragged thing can be dropped on this node. If null, everything can be dropped as long as `dropped` is
    /// set.</summary>
    public Func<Drag, bool>? accepts { get; set; }

    /// <summary>Called when something is dropped on this node. Returns false if it is not accepted.</summary>
    public Func<Drag, bool>? dropped { get; set; }

    public Action<Drag>? dragEntered { get; set; }
    public Action<Drag>? dragLeft { get; set; }

    /// <summary>The text of the tooltip, which may contain tags. It is shown after the pointer has rested on the node.</summary>
    public string? tip { get; set; }

    /// <summary>Creates a tooltip that contains more than a text. It is called each time the tooltip appears.</summary>
    public Func<Node?>? tipContent { get; set; }

    /// <summary>How many seconds the pointer must rest on the node before its tooltip appears. If null, the theme decides. Large nodes in
    /// the background, such as regions, should have a longer time.</summary>
    public float? tipDelay { get; set; }

    /// <summary>The shape of the pointer while it is over the node. If null, it is that of the node around it.</summary>
    public PointerShape? pointerShape { get; set; }

    /// <summary>Whether the pointer is on the node or on anything inside it.</summary>
    public bool isUnderPointer { get; internal set; }

    /// <summary>Whether a mouse button was pressed on this node and is still held down.</summary>
    public bool isHeld => stage?.pointer.held == this;

    /// <summary>Does the same as a click of the user. Nothing happens if the node is disabled or not on a stage.</summary>
    public void click()
    {
        if (isEnabled && stage != null)
            onClick();
    }

    protected internal virtual void onClick() => clicked?.Invoke();

    protected internal virtual void onPress(Press press) => pressed?.Invoke(press);

    protected internal virtual void onRelease(Press press) => released?.Invoke(press);

    protected internal virtual void onPointerMoved(Vector2 at) => pointerMoved?.Invoke(at);

    protected internal virtual bool onWheel(float steps) => wheeled?.Invoke(steps) ?? false;

    /// <summary>Whether the node reacts to this mouse button. If not, the node around it gets the press.</summary>
    protected internal virtual bool takes(PointerButton button) =>
        pressed != null
        || released != null
        || button switch
        {
            PointerButton.Left => clicked != null || dragged != null,
            PointerButton.Right => rightClicked != null,
            _ => false,
        };

    /// <summary>Returns the topmost node at this point that stops the pointer. It can be this node or one inside it. The point is in the
    /// coordinates of the parent.</summary>
    internal Node? hit(Vector2 point)
    {
        if (!visible || !touchable || alpha <= 0 || !Matrix3x2.Invert(toParent, out var back))
            return null;
        point = Vector2.Transform(point, back);
        if (!reach.contains(point))
            return null;
        if (hasChildren && (!clip || area.contains(point)))
        {
            var nodes = inDrawingOrder();
            for (int i = nodes.Length - 1; i >= 0; i--)
                if (Matrix3x2.Invert(innerFor(nodes[i]), out back) && nodes[i].hit(Vector2.Transform(point, back)) is { } found)
                    return found;
        }
        return covers(point) && stopsPointer ? this : null;
    }

    /// <summary>Whether the point is inside the shape of the node. Override this if the shape is not a rectangle.</summary>
    public virtual bool covers(Vector2 point) => area.contains(point);

    protected virtual bool stopsPointer =>
        solid
        ?? (
            surface != null
            || takes(PointerButton.Left)
            || rightClicked != null
            || entered != null
            || left != null
            || pointerMoved != null
            || wheeled != null
            || tip != null
            || tipContent != null
            || dropped != null
        );
}
