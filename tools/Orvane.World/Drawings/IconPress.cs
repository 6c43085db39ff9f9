using SkiaSharp;
using Svg.Skia;

namespace Orvane.World.Drawings;

/// <summary>Turns drawings of one colour into white masks, which the game tints.</summary>
static class IconPress
{
    const int size = 128;

    public static void print(string drawings, string target)
    {
        Directory.CreateDirectory(target);
        foreach (string file in Directory.EnumerateFiles(drawings, "*.svg").Order(StringComparer.Ordinal))
        {
            using var svg = new SKSvg();
            var drawing = svg.Load(file) ?? throw new InvalidDataException($"{file} is no drawing.");
            using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
            using var white = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn) };
            float scale = size / MathF.Max(drawing.CullRect.Width, drawing.CullRect.Height);
            surface.Canvas.Scale(scale);
            surface.Canvas.Translate(-drawing.CullRect.Left, -drawing.CullRect.Top);
            surface.Canvas.DrawPicture(drawing, white);
            using var image = surface.Snapshot();
            using var png = image.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(Path.Combine(target, Path.GetFileNameWithoutExtension(file) + ".png"), png.ToArray());
        }
    }
}
