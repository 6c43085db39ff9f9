using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws the pointers. The game points with the middle of a picture, so the tip of the arrow is there, and the sign that
/// explains the pointer is below it.</summary>
sealed class Pointers(Motifs motifs)
{
    const float size = 64;
    static readonly SKColor signal = 0xFF86E3B8, alarm = 0xFFFFA27A;

    static readonly Dictionary<string, (string icon, SKColor disc)> badges = new()
    {
        ["Standard"] = ("", default), ["Information"] = ("info", Side.paper), ["Valid"] = ("confirm", signal), ["Refuse"] = ("close", alarm), ["Forbidden"] = ("", alarm),
        ["Siege"] = ("fortress", Side.paper), ["Enter"] = ("save", signal), ["Attack"] = ("battle", Side.paper), ["Production"] = ("production", Side.paper),
    };

    /// <summary>A moving pointer has a folder with its pictures, which are numbered.</summary>
    public static IEnumerable<string> files(string name) =>
        movements.TryGetValue(name, out int count) ? Enumerable.Range(1, count).Select(number => $"{name}/{number}.png") : [name + ".png"];

    static readonly Dictionary<string, int> movements = new() { ["Fusion"] = 4, ["Crush"] = 4, ["Wait"] = 4, ["Loading"] = 8 };

    public byte[] of(string path)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        return Gallery.drawn(size, size, 1, canvas =>
        {
            if (int.TryParse(name, out int number)) moving(canvas, Path.GetFileName(Path.GetDirectoryName(path)!), number - 1);
            else still(canvas, name);
        });
    }

    void moving(SKCanvas canvas, string name, int i)
    {
        switch (name)
        {
            case "Fusion":
                float apart = 4.5f - 1.5f * i;
                arrow(canvas);
                plate(canvas, 40 - apart, 49);
                plate(canvas, 45 + apart, 45);
                break;
            case "Crush":
                float strength = new[] { 6f, 10f, 14f, 10f }[i];
                arrow(canvas);
                disc(canvas, alarm);
                motifs.paint(canvas, "hit", Side.common, new(49, 49 + strength / 2), strength, alone: Side.ink, isIcon: true);
                break;
            case "Wait":
                motifs.paint(canvas, "wait", Side.common, new(32, 48), 32, turn: i * 45, alone: Side.ink, isIcon: true);
                motifs.paint(canvas, "wait", Side.common, new(32, 45), 26, turn: i * 45, alone: Side.paper, isIcon: true);
                break;
            case "Loading":
                for (int dot = 0; dot < 8; dot++)
                {
                    float angle = MathF.PI * dot / 4;
                    SKPoint at = new(32 + 12 * MathF.Cos(angle), 32 + 12 * MathF.Sin(angle));
                    using SKPaint edge = Brush.fill(Side.ink), fill = Brush.fill(Side.mix(Side.paper, Side.common.dark, (i - dot + 8) % 8 / 7f));
                    canvas.DrawCircle(at, 4.4f, edge);
                    canvas.DrawCircle(at, 3.2f, fill);
                }
                break;
        }
    }

    void still(SKCanvas canvas, string name)
    {
        var (icon, tone) = badges[name];
        arrow(canvas);
        if (tone == default) return;
        disc(canvas, tone);
        if (icon != "") motifs.paint(canvas, icon, Side.common, new(49, 55.5f), 13, alone: Side.ink, isIcon: true);
        else
        {
            using SKPaint bar = Brush.fill(Side.ink);
            canvas.DrawRect(43.5f, 47, 11, 4, bar);
        }
    }

    static void arrow(SKCanvas canvas)
    {
        using SKPaint edge = Brush.line(Side.ink, 3), fill = Brush.fill(Side.paper);
        edge.StrokeJoin = SKStrokeJoin.Round;
        SKPoint[] shape = [new(32.5f, 32.5f), new(32.5f, 51), new(36.8f, 47), new(40, 54), new(43.4f, 52.4f), new(40.3f, 45.7f), new(46, 45.3f)];
        canvas.outline(edge, shape);
        canvas.fill(fill, shape);
    }

    static void disc(SKCanvas canvas, SKColor tone)
    {
        using SKPaint edge = Brush.fill(Side.ink), fill = Brush.fill(tone);
        canvas.DrawCircle(49, 49, 10.5f, edge);
        canvas.DrawCircle(49, 49, 9, fill);
    }

    static void plate(SKCanvas canvas, float x, float y)
    {
        using SKPaint edge = Brush.fill(Side.ink), fill = Brush.fill(signal);
        canvas.DrawRoundRect(x, y, 14, 13, 2, 2, edge);
        canvas.DrawRoundRect(x + 1.5f, y + 1.5f, 11, 10, 1, 1, fill);
    }
}
