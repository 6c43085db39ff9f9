using SkiaSharp;

namespace Orvane.World.Map;

/// <summary>Writes names into their regions on a printed map, on one or two lines. The letters are
/// smaller only if nothing else fits.</summary>
sealed class RegionNames(SKCanvas canvas, float width) : IDisposable
{
    const float step = 4,
        farthest = 120,
        air = 5;
    static readonly float[] sizes = [26, 24, 22, 20];

    readonly SKTypeface face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", "OpenSans_Condensed-Bold.ttf"));
    readonly SKPaint ink = new() { IsAntialias = true, Color = 0xFF14211E };
    readonly List<SKRect> taken = [];

    /// <param name="middle">The best place for the middle of the name.</param>
    public void write(string name, SKPath region, SKPoint middle)
    {
        string[] onOne = [name],
            onTwo = inTwo(name);
        foreach (float size in sizes)
        foreach (string[] lines in (string[][])[onOne, onTwo])
        {
            using SKFont font = new(face, size);
            SKSize room = new(lines.Max(line => font.MeasureText(line)) + 2 * air, lines.Length * size + air);
            if (place(room, middle, area => isInside(region, area)) is { } found)
            {
                set(lines, font, found);
                return;
            }
        }
        // A name that fits nowhere, as on a small island, is written below the region.
        using SKFont smallest = new(face, sizes[^1]);
        float length = smallest.MeasureText(name);
        set([name], smallest, SKRect.Create(region.Bounds.MidX - length / 2, region.Bounds.Bottom + 2, length, sizes[^1]));
    }

    /// <summary>Breaks the name at the space that is nearest to its middle.</summary>
    static string[] inTwo(string name) =>
        Enumerable
            .Range(0, name.Length)
            .Where(at => name[at] == ' ')
            .OrderBy(at => Math.Abs(at - name.Length / 2))
            .Select(at => new[] { name[..at], name[(at + 1)..] })
            .FirstOrDefault([name]);

    /// <summary>Returns the free place nearest to `middle` that suits, or null.</summary>
    SKRect? place(SKSize room, SKPoint middle, Func<SKRect, bool> suits)
    {
        for (float away = 0; away <= farthest; away += step)
        for (float x = -away; x <= away; x += step)
            foreach (float y in (ReadOnlySpan<float>)[Math.Abs(x) - away, away - Math.Abs(x)])
            {
                SKRect area = SKRect.Create(middle.X + x - room.Width / 2, middle.Y + y - room.Height / 2, room.Width, room.Height);
                if (area.Left >= 0 && area.Right <= width && !taken.Exists(area.IntersectsWith) && suits(area))
                    return area;
            }
        return null;
    }

    /// <summary>Checks many points, because a region can have narrow parts.</summary>
    static bool isInside(SKPath region, SKRect area)
    {
        for (float x = area.Left; x <= area.Right; x += 2)
            if (!region.Contains(x, area.Top) || !region.Contains(x, area.Bottom))
                return false;
        return region.Contains(area.Right, area.Top) && region.Contains(area.Right, area.Bottom);
    }

    void set(string[] lines, SKFont font, SKRect area)
    {
        taken.Add(area);
        for (int i = 0; i < lines.Length; i++)
            canvas.DrawText(lines[i], area.MidX, area.Top + air / 2 + font.Size * (i + .86f), SKTextAlign.Center, font, ink);
    }

    public void Dispose()
    {
        face.Dispose();
        ink.Dispose();
    }
}
