namespace Orvane.Stage;

public partial class Node
{
    /// <summary>False: the node and all below it do nothing and look it; they still stop the pointer.</summary>
    public bool enabled { get; set; } = true;

    /// <summary>False: the pointer passes through the node and all below it.</summary>
    public bool touchable { get; set; } = true;

    /// <summary>Whether the node itself stops the pointer. Null: when it has a surface or listens to the pointer.</summary>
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

    /// <summary>The pointer came onto the node or something on it, and went away from both.</summary>
    public Action? entered { get; set; }
    public Action? left { get; set; }
    public Action? clicked { get; set; }
    public Action? rightClicked { get; set; }

    public Action<Press>? pressed { get; set; }

    /// <summary>Follows every press, wherever the pointer is then.</summary>
    public Action<Press>? released { get; set; }

    /// <summary>While the pointer moves over the node, and while it is held after a press on it. In the node's own coordinates.</summary>
    public Action<Vector2>? pointerMoved { get; set; }

    /// <summary>Positive: away from the user. False: someone below may use it.</summary>
    public Func<float, bool>? wheeled { get; set; }

    /// <summary>The pointer pulls the node away: gives what is carried, or null when it stays.</summary>
    public Func<Drag?>? dragged { get; set; }

    /// <summary>Whether something carried may be let go here. Without it, all that `dropped` takes.</summary>
    public Func<Drag, bool>? accepts { get; set; }

    /// <summary>False sends it back. The source hears of the end after this.</summary>
    public Func<Drag, bool>? dropped { get; set; }

    public Action<Drag>? dragEntered { get; set; }
    public Action<Drag>? dragLeft { get; set; }

    /// <summary>Shown after a moment of rest on the node; may hold rich text.</summary>
    public string? tip { get; set; }

    /// <summary>A tooltip with more than a text; built when it is shown.</summary>
    public Func<Node?>? tipContent { get; set; }

    /// <summary>How long the pointer rests before the tip comes; without it as long
    /// as the theme says. Ground that lies under everything can wait.</summary>
    public float? tipDelay { get; set; }

    /// <summary>Null: that of the parent.</summary>
    public PointerShape? pointerShape { get; set; }

    /// <summary>The pointer is on the node or on something on it.</summary>
    public bool isUnderPointer { get; internal set; }

    /// <summary>A press began here and still lasts.</summary>
    public bool isHeld => stage?.pointer.held == this;

    /// <summary>Acts like a click of the user, and only when the user could click.</summary>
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

    /// <summary>Whether a press of that button ends here or goes on to the parent.</summary>
    protected internal virtual bool takes(PointerButton button) =>
        pressed != null
        || released != null
        || button switch
        {
            PointerButton.Left => clicked != null || dragged != null,
            PointerButton.Right => rightClicked != null,
            _ => false,
        };

    /// <summary>The topmost node that stops the pointer there, in the parent's coordinates.</summary>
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

    /// <summary>Override for shapes that are no rectangle.</summary>
    protected virtual bool covers(Vector2 point) => area.contains(point);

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
