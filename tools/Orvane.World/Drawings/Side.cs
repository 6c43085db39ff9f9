using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>What the pictures of a side need: its colours, its emblem and its hoist, a patterned strip along an edge.</summary>
sealed record Side(string name, SKColor colour, SKColor dark, SKColor figures)
{
    public static readonly SKColor ink = 0xFF14211E, paper = 0xFFF3EEDF, pale = 0xFFFBF3DC, cream = 0xFFFDF6E8;

    public static readonly Side
        velmar = new("velmar", 0xFFB8352E, 0xFF7E1D1B, cream),
        sorrin = new("sorrin", 0xFF1E5292, 0xFF123A6B, cream),
        dask = new("dask", 0xFFE2A02C, 0xFFA86F12, ink),
        freeLands = new("free-lands", 0xFF8A8F86, 0xFF62675F, ink),
        common = new("", 0xFF6F9488, 0xFF2D564D, cream);

    static readonly Side[] all = [velmar, sorrin, dask, freeLands];

    // Nations that follow a side, and those of the free lands.
    static readonly Dictionary<string, Side> followers = new() { ["tarn"] = velmar, ["ide"] = sorrin, ["orlen"] = freeLands, ["uhl"] = freeLands, ["ebb"] = freeLands };

    /// <summary>Finds the side by the first words of a file's name.</summary>
    public static Side? of(string file) =>
        all.FirstOrDefault(side => file.StartsWith(side.name, StringComparison.Ordinal)) ?? followers.GetValueOrDefault(file.Split('-')[0]);

    /// <summary>Three tones for a sky, from top to bottom.</summary>
    public SKColor[] sky => [mix(colour, SKColors.White, .1f), colour, mix(colour, SKColors.White, .16f)];

    public static SKColor mix(SKColor a, SKColor b, float part) =>
        new(between(a.Red, b.Red, part), between(a.Green, b.Green, part), between(a.Blue, b.Blue, part));

    static byte between(byte a, byte b, float part) => (byte)MathF.Round(a + (b - a) * part);

    /// <summary>Draws the patterned strip of the side. `unit` is the width of a stripe.</summary>
    public void paintHoist(SKCanvas canvas, SKRect area, float unit)
    {
        using SKPaint base_ = Brush.fill(this == dask ? ink : dark), stripe = Brush.fill(this == dask ? 0xFFFBE6BE : this == sorrin ? 0xFFF4F6F4 : cream);
        canvas.Save();
        canvas.ClipRect(area);
        canvas.DrawRect(area, base_);
        if (this == velmar)
            for (float y = area.Top - unit; y < area.Bottom + area.Width; y += 2.15f * unit)
                canvas.fill(stripe, new(area.Left, y), new(area.Right, y - area.Width), new(area.Right, y - area.Width + unit), new(area.Left, y + unit));
        else if (this == sorrin)
            for (float y = area.Top; y < area.Bottom; y += 2 * unit) canvas.DrawRect(area.Left, y, area.Width, unit, stripe);
        else if (this == dask)
        {
            float cell = area.Width / MathF.Max(3, MathF.Round(area.Width / unit));
            for (int row = 0; row * cell < area.Height; row++)
                for (int column = row % 2; column * cell < area.Width - .1f; column += 2)
                    canvas.DrawRect(area.Left + column * cell, area.Top + row * cell, cell, cell, stripe);
        }
        canvas.Restore();
    }

    /// <summary>Draws the emblem of the side. `size` is its height. A nation has an
    /// emblem of its own, in the colours of its side.</summary>
    public void paintEmblem(SKCanvas canvas, SKPoint center, float size, string nation = "")
    {
        float half = size / 2;
        SKPoint at(float x, float y) => new(center.X + x * half, center.Y + y * half);
        using SKPaint brush = Brush.fill(figures), pen = Brush.line(figures, half * .4f);
        switch (nation == "" ? name : nation)
        {
            case "velmar": canvas.fill(brush, at(0, -1), at(1.3f, 1), at(.5f, 1), at(0, .25f), at(-.5f, 1), at(-1.3f, 1)); break;
            case "sorrin": pen.StrokeWidth = half * .55f; canvas.DrawCircle(center, half * .725f, pen); break;
            case "dask": canvas.outline(pen, at(0, -.85f), at(.85f, 0), at(0, .85f), at(-.85f, 0)); break;
            case "tarn":
                canvas.fill(brush, at(-.55f, -1), at(0, .2f), at(-1.1f, .2f));
                canvas.fill(brush, at(.55f, -1), at(1.1f, .2f), at(0, .2f));
                canvas.DrawRect(SKRect.Create(at(-1.1f, .5f).X, at(0, .5f).Y, 2.2f * half, .4f * half), brush);
                break;
            case "ide":
                pen.StrokeWidth = half * .34f;
                canvas.DrawCircle(at(0, -.35f), half * .5f, pen);
                for (int wave = 0; wave < 2; wave++) canvas.DrawRect(at(-.9f + .25f * wave, .5f + .34f * wave).X, at(0, .5f + .34f * wave).Y, half * (1.8f - .5f * wave), half * .18f, brush);
                break;
            case "orlen":
                canvas.DrawRect(at(-.17f, -1).X, at(0, -1).Y, .34f * half, 2 * half, brush);
                canvas.DrawRect(at(-.75f, -.45f).X, at(0, -.45f).Y, 1.5f * half, .34f * half, brush);
                break;
            case "uhl":
                canvas.DrawCircle(center, half * .85f, brush);
                using (SKPaint shade = Brush.fill(colour)) canvas.DrawCircle(at(.42f, -.12f), half * .68f, shade);
                break;
            case "ebb": canvas.fill(brush, [.. star(center, half, half * .4f, 8)]); break;
        }
    }

    public static IEnumerable<SKPoint> star(SKPoint center, float far, float near, int points, float turn = 0) =>
        Enumerable.Range(0, 2 * points).Select(i => (radius: i % 2 == 0 ? far : near, angle: MathF.PI * (i / (float)points - .5f) + turn))
            .Select(p => new SKPoint(center.X + p.radius * MathF.Cos(p.angle), center.Y + p.radius * MathF.Sin(p.angle)));
}
