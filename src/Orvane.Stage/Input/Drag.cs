namespace Orvane.Stage;

/// <summary>Something carried by the pointer. However the drag ends, `ended` is called once, after the target has got its drop.</summary>
public sealed class Drag(object? load = null)
{
    public object? load { get; } = load;

    /// <summary>Follows the pointer above everything.</summary>
    public Node? ghost { get; init; }

    /// <summary>Where the ghost is held, from its middle, in units.</summary>
    public Vector2 grip { get; init; }

    public Action<Drag>? moved { get; init; }
    public Action<Drag>? ended { get; init; }

    public Node source { get; internal set; } = null!;

    /// <summary>The node under the pointer that would take it.</summary>
    public Node? target { get; internal set; }

    /// <summary>In pixels of the window: `node.ownPoint(drag.at)`.</summary>
    public Vector2 at { get; internal set; }

    public bool wasDropped { get; internal set; }
}
