namespace Orvane.Stage;

/// Something carried by the pointer. However the drag ends, `ended` is called once, after the target has got its drop.
public sealed class Drag(object? load = null)
{
    public object? load { get; } = load;

    /// Follows the pointer above everything.
    public Node? ghost { get; init; }

    /// Where the ghost is held, from its middle, in units.
    public Vector2 grip { get; init; }

    public Action<Drag>? moved { get; init; }
    public Action<Drag>? ended { get; init; }

    public Node source { get; internal set; } = null!;

    /// The node under the pointer that would take it.
    public Node? target { get; internal set; }

    /// In pixels of the window: `node.ownPoint(drag.at)`.
    public Vector2 at { get; internal set; }

    public bool wasDropped { get; internal set; }
}
