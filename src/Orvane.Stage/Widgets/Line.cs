namespace Orvane.Stage;

/// <summary>Base class of rows and columns. The children are placed one after another. Those that stretch share the room that the others do
/// not need.</summary>
public abstract class Line : Node
{
    public float gap
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }

    /// <summary>Where the children are placed if there is room left: 0 at the start, 0.5 in the middle, 1 at the end.</summary>
    public float pack
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }

    protected abstract bool isRow { get; }
    Stretch along => isRow ? Stretch.Width : Stretch.Height;

    protected override Vector2 measureContent(Vector2 room)
    {
        if (!hasChildren)
            return Vector2.Zero;
        float used = measureFixed(room, out float weights),
            wide = 0;
        float left = main(room) - used,
            taken = 0;
        foreach (var child in children)
        {
            if (!child.visible)
                continue;
            if (child.stretch.HasFlag(along))
            {
                bool open = float.IsInfinity(left);
                var size = child.measure(with(room, open ? float.PositiveInfinity : MathF.Max(0, left) * child.weight / weights));
                used += main(size);
                wide = MathF.Max(wide, cross(size));
            }
            else
            {
                var size = child.measure(besides(room, taken));
                taken += main(size);
                wide = MathF.Max(wide, cross(size));
            }
            taken += gap;
        }
        return isRow ? new(used, wide) : new(wide, used);
    }

    protected override void arrangeContent(Rect room)
    {
        if (!hasChildren)
            return;
        float used = measureFixed(room.size, out float weights),
            left = MathF.Max(0, main(room.size) - used);
        float at = weights > 0 ? 0 : left * pack,
            taken = 0;
        foreach (var child in children)
        {
            if (!child.visible)
                continue;
            float length = child.stretch.HasFlag(along) ? left * child.weight / weights : main(child.measure(besides(room.size, taken)));
            var size = with(room.size, length);
            if (child.stretch.HasFlag(along))
                child.measure(size);
            else
                taken += length;
            taken += gap;
            child.arrange(new(room.corner + (isRow ? new Vector2(at, 0) : new(0, at)), size));
            at += length + gap;
        }
    }

    // Returns the length that is not available for stretched children: all gaps, and all children that do not stretch.
    float measureFixed(Vector2 room, out float weights)
    {
        float used = 0;
        weights = 0;
        foreach (var child in children)
        {
            if (!child.visible)
                continue;
            if (child.stretch.HasFlag(along))
                weights += child.weight;
            else
                used += main(child.measure(besides(room, used)));
            used += gap;
        }
        return MathF.Max(0, used - gap);
    }

    /// <summary>Returns how much room is left for the next child in a row. Without this, a long name beside an icon would be wider than the
    /// button that contains both.</summary>
    Vector2 besides(Vector2 room, float taken) => isRow ? room with { X = MathF.Max(0, room.X - taken) } : room;

    float main(Vector2 size) => isRow ? size.X : size.Y;

    float cross(Vector2 size) => isRow ? size.Y : size.X;

    Vector2 with(Vector2 size, float length) => isRow ? size with { X = length } : size with { Y = length };
}

public class Row : Line
{
    protected override bool isRow => true;
    protected override Vector2 childAnchor => Anchor.left;
}

public class Column : Line
{
    protected override bool isRow => false;
}

/// <summary>Empty room between the children of a row or column. It has a fixed size, or takes all the room that is left.</summary>
public sealed class Space : Node
{
    public Space() => stretch = Stretch.Both;

    public Space(float size)
    {
        width = height = size;
    }
}
