namespace Orvane.App;

/// <summary>Draws the background of panels: a dark edge, one colour inside it, and a thin line with notches at its corners.</summary>
sealed class PanelSurface : ISurface
{
    const float inset = 5.5f,
        notch = 5;
    const int steps = 4;

    public void paint(IPainter painter, Rect area)
    {
        painter.roundFill(area, 3, Palette.edge);
        painter.roundFill(area.grow(-1.5f), 2, Palette.panel);
        var line = area.grow(-inset);
        Span<Vector2> points = stackalloc Vector2[4 * (steps + 1)];
        int count = 0;
        for (int corner = 0; corner < 4; corner++)
        {
            var center = new Vector2(corner is 1 or 2 ? line.right : line.x, corner < 2 ? line.y : line.bottom);
            // At each corner the thin line bends inwards in a quarter of a circle.
            for (int i = 0; i <= steps; i++)
            {
                float angle = MathF.PI / 2 * (corner + 1 - (float)i / steps);
                points[count++] = center + notch * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            }
        }
        painter.stroke(points, 1, Palette.keyline, closed: true);
    }
}

/// <summary>Draws the background of buttons, with lines at the upper and lower edge that make the button look raised.</summary>
sealed record ButtonSurface(Color fill, Color top, Color foot, float footHeight = 2.5f) : ISurface
{
    public void paint(IPainter painter, Rect area)
    {
        painter.roundFill(area, 3, Palette.edge);
        var face = area.grow(-1.25f);
        painter.roundFill(face, 2, fill);
        painter.fill(new(face.x + 1, face.y, face.width - 2, 1.75f), top);
        if (footHeight > 0)
            painter.fill(new(face.x + 1, face.bottom - footHeight, face.width - 2, footHeight), foot);
    }
}

/// <summary>Draws the background of a row in a list, with a coloured strip at its left edge. The colour shows to which side the row
/// belongs, or what kind of row it is.</summary>
sealed record RowSurface(Color fill, Color line, float thick, Color strip) : ISurface
{
    public void paint(IPainter painter, Rect area)
    {
        painter.fill(area, fill);
        painter.outline(area, thick, line);
        painter.fill(area with { width = 9 }, strip);
    }
}
