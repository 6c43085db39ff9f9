namespace Orvane.App;

/// <summary>What screens do with colours. The named ones are those of `Color`.</summary>
static class Colors
{
    public static Color toAlphaColor(this Color color, float alpha) =>
        new(color.R, color.G, color.B, (byte)MathF.Round(255 * Math.Clamp(alpha, 0, 1)));

    /// <summary>Of a value that rose, fell or stayed.</summary>
    public static Color variationColor(int delta) =>
        delta > 0 ? Palette.signal
        : delta < 0 ? Palette.alarm
        : Color.White;
}

enum GradientType
{
    Vertical,
    Horizontal,
}

/// <summary>Passes from one colour, at the top or left, to another. `offset` is the part
/// at the bottom or left that stays plain; a negative one lies at the other end.</summary>
sealed record MeshGradient(Color startColor, Color endColor, GradientType type = GradientType.Vertical, float offset = 0) : ISurface
{
    bool isVertical => type == GradientType.Vertical;

    // From the top or left.
    float shift => isVertical ? -offset : offset;

    public void paint(IPainter painter, Rect area)
    {
        if (area.isEmpty)
            return;
        // Between these stops the colour changes evenly, so that each part is one piece.
        ReadOnlySpan<float> stops = [0, Math.Clamp(shift, 0, 1), Math.Clamp(1 + shift, 0, 1), 1];
        for (int i = 1; i < stops.Length; i++)
        {
            float from = stops[i - 1],
                to = stops[i];
            if (to <= from)
                continue;
            Color first = at(from),
                last = at(to);
            var part = isVertical
                ? area with
                {
                    y = area.y + from * area.height,
                    height = (to - from) * area.height,
                }
                : area with
                {
                    x = area.x + from * area.width,
                    width = (to - from) * area.width,
                };
            ReadOnlySpan<Vertex> corners =
            [
                new(part.corner, first),
                new(new(part.right, part.y), isVertical ? first : last),
                new(new(part.right, part.bottom), last),
                new(new(part.x, part.bottom), isVertical ? last : first),
            ];
            painter.triangles(corners, [0, 1, 2, 0, 2, 3]);
        }
    }

    Color at(float part) => Color.Lerp(startColor, endColor, Math.Clamp(part - shift, 0, 1));
}
