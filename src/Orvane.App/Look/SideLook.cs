namespace Orvane.App;

enum Hoist
{
    Plain,
    Slanted,
    Level,
    Checks,
}

enum Emblem
{
    None,
    Peak,
    Ring,
    Diamond,
}

/// <summary>The colours, the patterned strip and the emblem that mark everything which belongs to a side. The strip is at the edge of
/// counters, cards and flags. Its pattern helps players who cannot tell the colours apart.</summary>
sealed record SideLook(Color color, Color dark, Color figures, Hoist hoist, Emblem emblem)
{
    public static readonly SideLook red = new(Palette.hex(0xB8352E), Palette.hex(0x7E1D1B), cream, Hoist.Slanted, Emblem.Peak),
        blue = new(Palette.hex(0x1E5292), Palette.hex(0x123A6B), cream, Hoist.Level, Emblem.Ring),
        ochre = new(Palette.hex(0xE2A02C), Palette.hex(0xA86F12), Palette.ink, Hoist.Checks, Emblem.Diamond),
        neutral = new(Palette.hex(0x8A8F86), Palette.hex(0x62675F), Palette.ink, Hoist.Plain, Emblem.None);

    static Color cream => Palette.hex(0xFDF6E8);

    /// <summary>The file of the flag that the scenario has for the side. Null if it has none. The game then draws a flag itself.</summary>
    public string? flag { get; init; }

    /// <summary>Draws the patterned strip that marks everything which belongs to the side. `unit` is the width of a stripe.</summary>
    public void paintHoist(Sketch sketch, Rect area, float unit = 3.7f)
    {
        sketch.fill(area, hoist == Hoist.Checks ? Palette.ink : dark);
        sketch.beginClip(area);
        switch (hoist)
        {
            case Hoist.Slanted:
                for (float y = area.y - unit; y < area.bottom + area.width; y += 2.15f * unit)
                    sketch.polygon(
                        [new(area.x, y), new(area.right, y - area.width), new(area.right, y - area.width + unit), new(area.x, y + unit)],
                        cream
                    );
                break;
            case Hoist.Level:
                for (float y = area.y; y < area.bottom; y += 2 * unit)
                    sketch.fill(area with { y = y, height = unit }, Palette.hex(0xF4F6F4));
                break;
            case Hoist.Checks:
                float cell = area.width / MathF.Max(2.5f, MathF.Round(area.width / unit));
                for (int row = 0; row * cell < area.height; row++)
                for (int column = row % 2; column * cell < area.width - .1f; column += 2)
                    sketch.fill(new(area.x + column * cell, area.y + row * cell, cell, cell), Palette.hex(0xFBE6BE));
                break;
        }
        sketch.endClip();
    }

    /// <summary>Returns a panel in the colours of the side. It replaces pictures that are missing.</summary>
    public Node panel() =>
        new()
        {
            stretch = Stretch.Both,
            surface = new Drawn(
                (painter, area) =>
                {
                    painter.fill(area, color);
                    paintEmblem(painter, area.center, area.height * .4f);
                }
            ),
        };

    /// <summary>Draws the emblem of the side, for example on its flag. `size` is its height.</summary>
    public void paintEmblem(IPainter painter, Vector2 center, float size)
    {
        float half = size / 2;
        Vector2 at(float x, float y) => center + new Vector2(x, y) * half;
        switch (emblem)
        {
            case Emblem.Peak:
                painter.polygon([at(0, -1), at(0, .25f), at(-.5f, 1), at(-1.3f, 1)], figures);
                painter.polygon([at(0, -1), at(1.3f, 1), at(.5f, 1), at(0, .25f)], figures);
                break;
            case Emblem.Ring:
                painter.ring(center, half, half * .45f, figures);
                break;
            case Emblem.Diamond:
                painter.stroke([at(0, -.72f), at(.72f, 0), at(0, .72f), at(-.72f, 0)], half * .4f, figures, closed: true);
                break;
        }
    }
}
