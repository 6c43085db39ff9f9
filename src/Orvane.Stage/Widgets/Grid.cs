namespace Orvane.Stage;

/// <summary>Children in rows and columns. If `columns` is 0, there are as many columns as fit.</summary>
public class Grid : Node
{
    public int columns
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }
    public Vector2 gap
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }

    /// <summary>Whether columns can have different widths, so that each is only as wide as its content. Otherwise all columns have the same
    /// width.</summary>
    public bool ownWidths
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }

    /// <summary>Whether the columns become wider until they fill the whole grid.</summary>
    public bool fillWidth
    {
        get;
        set
        {
            field = value;
            relayout();
        }
    }

    float[] widths = [],
        heights = [];

    protected override Vector2 measureContent(Vector2 room)
    {
        fit(room);
        return new(sum(widths, gap.X), sum(heights, gap.Y));
    }

    protected override void arrangeContent(Rect room)
    {
        fit(room.size);
        float more = fillWidth && widths.Length > 0 ? MathF.Max(0, room.width - sum(widths, gap.X)) / widths.Length : 0;
        float x = 0,
            y = 0;
        int at = 0;
        foreach (var child in children)
        {
            if (!child.visible)
                continue;
            int column = at % widths.Length,
                row = at / widths.Length;
            var cell = new Vector2(widths[column] + more, heights[row]);
            child.measure(cell);
            child.arrange(new(room.corner + new Vector2(x, y), cell));
            x += cell.X + gap.X;
            if (++at % widths.Length != 0)
                continue;
            x = 0;
            y += cell.Y + gap.Y;
        }
    }

    void fit(Vector2 room)
    {
        int count = 0;
        float widest = 0;
        foreach (var child in children)
        {
            if (!child.visible)
                continue;
            count++;
            widest = MathF.Max(widest, child.measure(room).X);
        }
        int across =
            columns > 0 ? columns
            : float.IsInfinity(room.X) ? count
            : (int)((room.X + gap.X + .01f) / MathF.Max(1, widest + gap.X));
        across = Math.Clamp(across, 1, Math.Max(1, columns > 0 ? columns : count));
        resize(ref widths, across);
        resize(ref heights, (count + across - 1) / across);
        if (!ownWidths)
            Array.Fill(widths, widest);

        int at = 0;
        foreach (var child in children)
        {
            if (!child.visible)
                continue;
            if (ownWidths)
                widths[at % across] = MathF.Max(widths[at % across], child.measure(room).X);
            heights[at / across] = MathF.Max(heights[at / across], child.measure(room).Y);
            at++;
        }
    }

    static void resize(ref float[] numbers, int count)
    {
        if (numbers.Length != count)
            numbers = new float[count];
        else
            Array.Clear(numbers);
    }

    static float sum(float[] numbers, float gap)
    {
        float all = MathF.Max(0, numbers.Length - 1) * gap;
        foreach (float number in numbers)
            all += number;
        return all;
    }
}
