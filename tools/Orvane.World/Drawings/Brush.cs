using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Short names for things that all drawings do.</summary>
static class Brush
{
    public static SKPaint fill(SKColor colour) => new() { Color = colour, IsAntialias = true };

    public static SKPaint line(SKColor colour, float width) =>
        new() { Color = colour, IsAntialias = true, IsStroke = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Miter };

    public static void fill(this SKCanvas canvas, SKPaint paint, params ReadOnlySpan<SKPoint> corners) => draw(canvas, paint, corners);

    public static void outline(this SKCanvas canvas, SKPaint paint, params ReadOnlySpan<SKPoint> corners) => draw(canvas, paint, corners);

    static void draw(SKCanvas canvas, SKPaint paint, ReadOnlySpan<SKPoint> corners)
    {
        using SKPathBuilder path = new();
        path.AddPoly(corners.ToArray(), true);
        using SKPath shape = path.Detach();
        canvas.DrawPath(shape, paint);
    }

    /// <summary>Draws a path in the notation of SVG.</summary>
    public static void path(this SKCanvas canvas, SKPaint paint, string notation)
    {
        using SKPath shape = SKPath.ParseSvgPathData(notation) ?? throw new FormatException($"No path: {notation}");
        canvas.DrawPath(shape, paint);
    }
}
