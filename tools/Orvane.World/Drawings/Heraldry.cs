using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws the flags, banners and counters of the sides. Sizes are those on a screen of 1600 x 900.</summary>
static class Heraldry
{
    public static byte[] flag(Side side, string nation) => Gallery.drawn(64, 38, 4, canvas =>
    {
        using SKPaint edge = Brush.fill(Side.ink), cloth = Brush.fill(side.colour);
        canvas.DrawRect(0, 0, 64, 38, edge);
        side.paintHoist(canvas, new(.75f, .75f, 15.4f, 37.25f), 3.85f);
        canvas.DrawRect(16.4f, .75f, 46.85f, 36.5f, cloth);
        side.paintEmblem(canvas, new(39.8f, 19), 21.3f, nation);
    });

    public static void paintCounter(SKCanvas canvas, Side side)
    {
        using SKPaint edge = Brush.fill(Side.ink), plate = Brush.fill(side.colour);
        canvas.DrawRoundRect(0, 0, 48, 46, 4, 4, edge);
        using SKRoundRect inner = new(new(1.6f, 1.6f, 46.4f, 44.4f), 3);
        canvas.DrawRoundRect(inner, plate);
        canvas.Save();
        canvas.ClipRoundRect(inner, SKClipOperation.Intersect, true);
        side.paintHoist(canvas, new(0, 1.6f, 10, 44.4f), 3.1f);
        canvas.DrawRect(10, 0, 1.3f, 46, edge);
        canvas.Restore();
    }

    /// <summary>The three banners above the name of the game in the menu. They begin at the upper edge of the window.</summary>
    public static byte[] banners() => Gallery.drawn(424, 392, 2, canvas =>
    {
        (Side side, float left, float length)[] hung = [(Side.velmar, 2, 328), (Side.sorrin, 142, 369), (Side.dask, 282, 328)];
        foreach (var (_, left, length) in hung) cloth(canvas, 0xFF0A1715, left + 9, length + 12, 0);
        foreach (var (side, left, length) in hung)
        {
            cloth(canvas, Side.ink, left, length, 1.3f);
            cloth(canvas, side.colour, left, length, 0);
            canvas.Save();
            using (SKPath shape = banner(left, length, 0)) canvas.ClipPath(shape, SKClipOperation.Intersect, true);
            using SKPaint fold = Brush.fill(Side.ink.WithAlpha(34)), crease = Brush.fill(Side.ink.WithAlpha(14)), ink = Brush.fill(Side.ink), seam = Brush.fill(side.figures.WithAlpha(190));
            canvas.DrawRect(left + 61, 0, 22, length, fold);
            canvas.DrawRect(left + 83, 0, 23, length, crease);
            canvas.DrawRect(left + 106, 0, 16, length, fold);
            side.paintHoist(canvas, new(left, 0, left + 122, 30), 3.4f);
            canvas.DrawRect(left, 30, 122, 1.8f, ink);
            canvas.DrawRect(left + 7, 42, 1.6f, length - 58, seam);
            canvas.DrawRect(left + 113, 42, 1.6f, length - 58, seam);
            canvas.Restore();
            side.paintEmblem(canvas, new(left + 61, length / 2), side == Side.dask ? 68 : 70);
        }
    });

    static void cloth(SKCanvas canvas, SKColor colour, float left, float length, float wider)
    {
        using SKPaint paint = Brush.fill(colour);
        using SKPath shape = banner(left, length, wider);
        canvas.DrawPath(shape, paint);
    }

    static SKPath banner(float left, float length, float wider)
    {
        using SKPathBuilder path = new();
        path.AddPoly([new(left - wider, -2), new(left + 122 + wider, -2), new(left + 122 + wider, length + 1.6f * wider), new(left + 61, length - 43 + wider), new(left - wider, length + 1.6f * wider)]);
        return path.Detach();
    }

    /// <summary>The flags with which players choose their language.</summary>
    public static byte[] language(string name) => Gallery.drawn(60, 36, 4, canvas =>
    {
        using SKPaint blue = Brush.fill(0xFF1F3A68), red = Brush.fill(0xFFB8352E), white = Brush.fill(Side.paper), edge = Brush.line(Side.ink, 1.5f);
        edge.StrokeCap = SKStrokeCap.Butt;
        canvas.DrawRect(0, 0, 60, 36, white);
        if (name == "French")
        {
            canvas.DrawRect(0, 0, 20, 36, blue);
            canvas.DrawRect(40, 0, 20, 36, red);
        }
        else
        {
            canvas.DrawRect(0, 0, 60, 36, blue);
            using SKPaint broad = Brush.line(Side.paper, 7), thin = Brush.line(0xFFB8352E, 2.4f);
            foreach (SKPaint pen in new[] { broad, thin })
            {
                canvas.DrawLine(-4, -2.4f, 64, 38.4f, pen);
                canvas.DrawLine(64, -2.4f, -4, 38.4f, pen);
            }
            canvas.DrawRect(24, 0, 12, 36, white);
            canvas.DrawRect(0, 12, 60, 12, white);
            canvas.DrawRect(26.4f, 0, 7.2f, 36, red);
            canvas.DrawRect(0, 14.4f, 60, 7.2f, red);
        }
        canvas.DrawRect(.75f, .75f, 58.5f, 34.5f, edge);
    });
}
