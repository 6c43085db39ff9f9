namespace Orvane.Stage;

/// <summary>Decides how large nodes are and where they are placed. Each child gets an area from its parent, its slot: the whole parent, or
/// a place in a row or grid. The `origin` of the child is put on the `anchor` of its slot, and the child is then moved by
/// `position`.</summary>
public partial class Node
{
    bool measureStale = true,
        arrangeStale = true;
    Vector2 measuredFor,
        wanted,
        actual;

    /// <summary>The width of the node in stage units. NaN means that the node is as wide as its content. `height` works in the same
    /// way.</summary>
    public float width
    {
        get;
        set => change(ref field, value);
    } = float.NaN;
    public float height
    {
        get;
        set => change(ref field, value);
    } = float.NaN;
    public float minWidth
    {
        get;
        set => change(ref field, value);
    }
    public float minHeight
    {
        get;
        set => change(ref field, value);
    }
    public float maxWidth
    {
        get;
        set => change(ref field, value);
    } = float.PositiveInfinity;
    public float maxHeight
    {
        get;
        set => change(ref field, value);
    } = float.PositiveInfinity;

    /// <summary>Whether the node becomes as wide or high as the room that its parent has for it. In a row or column, such nodes share the
    /// room that the other ones do not need.</summary>
    public Stretch stretch
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>How much of the free room in a row or column this node gets, in relation to the other stretched nodes there. With 2, it
    /// gets twice as much as a node with 1.</summary>
    public float weight
    {
        get;
        set => change(ref field, value);
    } = 1;

    public Edges margin
    {
        get;
        set => change(ref field, value);
    }
    public Edges padding
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>The point of the available room at which the node is placed, for example its middle. If null, the parent decides, which is
    /// mostly the upper left corner.</summary>
    public Vector2? anchor
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>The point of the node that is put on the `anchor` of its slot. If null, it is the same point as `anchor`. So with `anchor =
    /// Anchor.bottomRight`, the lower right corner of the node is in the lower right corner of the slot.</summary>
    public Vector2? origin
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>The size that the node has got in the last layout. Setting it gives the node a fixed width and height.</summary>
    public Vector2 size
    {
        get => actual;
        set
        {
            width = value.X;
            height = value.Y;
            if (actual == value)
                return;
            actual = value;
            moved();
        }
    }

    public Rect area => new(Vector2.Zero, actual);

    /// <summary>Whether the node is shown. An invisible node takes no room.</summary>
    public bool visible
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            parent?.relayout();
            parent?.outgrown();
        }
    } = true;

    protected virtual Vector2 childAnchor => Anchor.topLeft;

    /// <summary>Causes a new calculation of the layout. Call this when the node may need another size, or when its content may need other
    /// places.</summary>
    protected internal void relayout()
    {
        for (var node = this; node != null && !(node.measureStale && node.arrangeStale); node = node.parent)
            node.measureStale = node.arrangeStale = true;
    }

    /// <summary>Returns the size that the node would like to have if this much room is available. Its margin is included.</summary>
    public Vector2 measure(Vector2 room)
    {
        if (!measureStale && (room == measuredFor || sameAnswer(room)))
            return wanted + margin.size;
        var inner = new Vector2(
            float.IsNaN(width) ? MathF.Min(room.X - margin.wide, maxWidth) : width,
            float.IsNaN(height) ? MathF.Min(room.Y - margin.high, maxHeight) : height
        );
        var content =
            float.IsNaN(width) || float.IsNaN(height)
                ? measureContent(Vector2.Max(Vector2.Zero, inner - padding.size)) + padding.size
                : Vector2.Zero;
        wanted = new(
            Math.Clamp(float.IsNaN(width) ? content.X : width, minWidth, MathF.Max(minWidth, maxWidth)),
            Math.Clamp(float.IsNaN(height) ? content.Y : height, minHeight, MathF.Max(minHeight, maxHeight))
        );
        measuredFor = room;
        measureStale = false;
        return wanted + margin.size;
    }

    // Whether the size from the last measurement is still valid. That is so if there is now less room, but still enough for that size.
    // Without this check, large screens would be measured many times.
    bool sameAnswer(Vector2 room)
    {
        var need = wanted + margin.size;
        return room.X <= measuredFor.X && room.Y <= measuredFor.Y && need.X <= room.X + .01f && need.Y <= room.Y + .01f;
    }

    /// <summary>Gives the node its size and place. `slot` is the area that the parent has for it, in the parent's coordinates. Call
    /// `measure` before.</summary>
    public void arrange(Rect slot)
    {
        slot = slot.shrink(margin);
        var size = new Vector2(
            stretch.HasFlag(Stretch.Width) ? Math.Clamp(slot.width, minWidth, MathF.Max(minWidth, maxWidth)) : wanted.X,
            stretch.HasFlag(Stretch.Height) ? Math.Clamp(slot.height, minHeight, MathF.Max(minHeight, maxHeight)) : wanted.Y
        );
        var held = anchor ?? parent?.childAnchor ?? Anchor.topLeft;
        var next = slot.corner + held * slot.size - (origin ?? held) * size;
        if (next != corner || size != actual)
        {
            corner = next;
            moved();
        }
        if (!arrangeStale && size == actual)
            return;
        actual = size;
        arrangeStale = false;
        arrangeContent(area.shrink(padding));
        outgrown();
    }

    protected virtual Vector2 measureContent(Vector2 room)
    {
        var most = Vector2.Zero;
        if (list == null)
            return most;
        foreach (var child in list)
            if (child.visible)
                most = Vector2.Max(most, child.measure(room) + Vector2.Max(Vector2.Zero, child.position));
        return most;
    }

    protected virtual void arrangeContent(Rect room)
    {
        if (list == null)
            return;
        foreach (var child in list)
        {
            if (!child.visible)
                continue;
            child.measure(room.size);
            child.arrange(room);
        }
    }

    void change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        relayout();
    }
}
