namespace Orvane.Stage;

/// <summary>Something that the user drags with the pointer. `ended` is called exactly once, even if the drag was cancelled. If the thing
/// was dropped on a target, the target's `dropped` is called first.</summary>
public sealed class Drag(object? load = null)
{
    public object? load { get; } = load;

    /// <summary>A picture of the dragged thing. It follows the pointer and is in front of everything else.</summary>
    public Node? ghost { get; init; }

    public Action<Drag>? moved { get; init; }
    public Action<Drag>? ended { get; init; }

    public Node source { get; internal set; } = null!;

    /// <summary>The node under the pointer on which the dragged thing can be dropped. Null if there is none.</summary>
    public Node? target { get; internal set; }

    /// <summary>The position of the pointer in pixels of the window. `node.ownPoint(drag.at)` converts it for a node.</summary>
    public Vector2 at { get; internal set; }

    public bool wasDropped { get; internal set; }
}
