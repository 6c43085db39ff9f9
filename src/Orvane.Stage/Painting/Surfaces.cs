namespace Orvane.Stage;

public sealed record Flat(Color color, float radius = 0) : ISurface
{
    public void paint(IPainter painter, Rect area)
    {
        if (radius > 0)
            painter.roundFill(area, radius, color);
        else
            painter.fill(area, color);
    }
}

/// <summary>A background with one colour and a border inside its rectangle.</summary>
public sealed record Framed(Color fill, Color line, float thick = 1, float radius = 0) : ISurface
{
    public void paint(IPainter painter, Rect area)
    {
        if (radius > 0)
        {
            painter.roundFill(area, radius, line);
            painter.roundFill(area.grow(-thick), MathF.Max(0, radius - thick), fill);
            return;
        }
        painter.fill(area.grow(-thick), fill);
        painter.outline(area, thick, line);
    }
}

/// <summary>A border without any background. It is outside the rectangle, at the distance `gap`.</summary>
public sealed record Ring(Color line, float thick = 2, float radius = 0, float gap = 0) : ISurface
{
    public float bleed => gap + thick;

    public void paint(IPainter painter, Rect area) => painter.roundOutline(area.grow(gap + thick), radius, thick, line);
}

/// <summary>Several backgrounds in one. Each of them covers those before it.</summary>
public sealed class Layers(params ISurface[] layers) : ISurface
{
    public float bleed { get; } = layers.Max(layer => layer.bleed);

    public void paint(IPainter painter, Rect area)
    {
        foreach (var layer in layers)
            layer.paint(painter, area);
    }
}

/// <summary>A background that is painted by the given function.</summary>
public sealed class Drawn(Action<IPainter, Rect> draw, float bleed = 0) : ISurface
{
    public float bleed { get; } = bleed;

    public void paint(IPainter painter, Rect area) => draw(painter, area);
}
