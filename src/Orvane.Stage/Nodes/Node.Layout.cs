namespace Orvane.Stage;

/// <summary>Where a node lies. Its parent gives it a slot (all of the parent, or its place in a row or grid). In the slot the node's
/// `origin` is laid on the slot's `anchor`, then moved by `position`.</summary>
public partial class Node
{
    bool measureStale = true,
        arrangeStale = true;
    Vector2 measuredFor,
        wanted,
        actual;

    /// <summary>Not a number: as much as the content needs.</summary>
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

    /// <summary>Directions in which the node takes all the room of its slot.
    /// In a row or column such nodes share what the others leave.</summary>
    public Stretch stretch
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>The part of what is left, compared with the other stretched nodes of a row or column.</summary>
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

    /// <summary>Null: what suits the parent; top left, or the middle of a row.</summary>
    public Vector2? anchor
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>Null: the same as the anchor, so that `anchor = Anchor.bottomRight` lies inside that corner.</summary>
    public Vector2? origin
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>What was laid out last. Setting it fixes width and height.</summary>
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

    /// <summary>An invisible node takes no room.</summary>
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

    /// <summary>Call after a change that may need another size or other places inside.</summary>
    protected internal void relayout()
    {
        for (var node = this; node != null && !(node.measureStale && node.arrangeStale); node = node.parent)
            node.measureStale = node.arrangeStale = true;
    }

    /// <summary>The room the node wants, margin included, when there is this much.</summary>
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

    // Less room changes nothing while all that was wanted still fits. It spares each level of the tree a second measuring.
    bool sameAnswer(Vector2 room)
    {
        var need = wanted + margin.size;
        return room.X <= measuredFor.X && room.Y <= measuredFor.Y && need.X <= room.X + .01f && need.Y <= room.Y + .01f;
    }

    /// <summary>Lays the node into its slot, in the parent's coordinates, after measuring it.</summary>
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
