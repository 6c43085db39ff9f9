using SkiaSharp;
using Svg.Skia;

namespace Orvane.World.Drawings;

/// <summary>Figures and things that appear in many pictures. Their files are black, white and grey, and are
/// drawn here in the colours of a side.</summary>
sealed class Motifs(string drawings) : IDisposable
{
    readonly Dictionary<(string, Side), SKSvg> known = [];

    /// <summary>Draws a motif. `foot` is the middle of its lower edge.</summary>
    public void paint(SKCanvas canvas, string name, Side side, SKPoint foot, float height, bool flip = false, float turn = 0, SKColor? alone = null, bool isIcon = false)
    {
        SKPicture picture = of(isIcon ? "icons/" + name : name, side);
        SKRect area = picture.CullRect;
        float scale = height / area.Height;
        canvas.Save();
        canvas.Translate(foot.X, foot.Y);
        if (turn != 0) canvas.RotateDegrees(turn, 0, -height / 2);
        canvas.Scale(flip ? -scale : scale, scale);
        canvas.Translate(-area.MidX, -area.Bottom);
        using SKPaint? tint = alone is { } colour ? new() { ColorFilter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcIn) } : null;
        canvas.DrawPicture(picture, tint);
        canvas.Restore();
    }

    SKPicture of(string name, Side side)
    {
        lock (known)
        {
            if (!known.TryGetValue((name, side), out SKSvg? svg))
            {
                string text = File.ReadAllText(find(name, side));
                text = text.Replace("#000", hex(Side.ink)).Replace("#fff", hex(Side.pale)).Replace("#888", hex(side.dark)).Replace("#bbb", hex(side.sky[2]));
                svg = known[(name, side)] = new();
                if (svg.FromSvg(text) == null) throw new InvalidDataException($"{name} is no drawing.");
            }
            return svg.Picture!;
        }
    }

    // A motif may have a version for each side, as flags do.
    string find(string name, Side side) =>
        new[] { "motifs", "figures", "icons", "" }.SelectMany(folder => new[] { $"{name}-{side.name}", name }.Select(file => Path.Combine(drawings, folder, file + ".svg"))).FirstOrDefault(File.Exists)
        ?? throw new FileNotFoundException($"Nobody has drawn the motif {name}.");

    static string hex(SKColor colour) => $"#{colour.Red:x2}{colour.Green:x2}{colour.Blue:x2}";

    public void Dispose()
    {
        foreach (SKSvg svg in known.Values) svg.Dispose();
    }
}
