using System.Globalization;
using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Paints a picture from one line of words: first grounds and lights by name, then figures as "name x foot height". "x4 38 -2"
/// makes a row of 4, each 38 to the right and 2 higher. Other words are "flip", "turn 20", "far", "pale" and "dark".</summary>
sealed class Scene(Motifs motifs, SKCanvas canvas, Side side, float width, float height)
{
    bool night, snow;

    SKColor far => Side.mix(side.dark, side.colour, night ? .15f : .4f);
    SKColor soil => snow ? Side.mix(Side.pale, side.colour, .12f) : night ? Side.mix(side.dark, Side.ink, .45f) : side.dark;

    /// <param name="below">How far the ground continues below the picture.</param>
    public void paint(string words, float below = 0)
    {
        string[][] parts = [.. words.Split(',').Select(part => part.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))];
        night = parts.Any(part => part[0] == "night");
        snow = parts.Any(part => part[0] == "snow");
        paintSky();
        foreach (string[] part in parts.Where(part => isLight(part[0]))) paintLight(part);
        foreach (string[] part in parts.Where(part => part.Contains("far"))) paintFigures(part);
        foreach (string[] part in parts) paintGround(part[0]);
        foreach (string[] part in parts.Where(part => !part.Contains("far") && !isLight(part[0]) && !isGround(part[0]))) paintFigures(part);
        foreach (string[] part in parts) paintWeather(part[0]);
        using SKPaint ground = Brush.fill(soil);
        canvas.DrawRect(0, height, width, below, ground);
    }

    static bool isLight(string word) => word is "sun" or "burst" or "moon" or "rays" or "stars" or "beam";
    static bool isGround(string word) => word is "land" or "flat" or "sea" or "hills" or "peaks" or "snow" or "field" or "trench" or "table" or "shore" or "night" or "rain" or "fog" or "sky";

    static float number(string[] part, int place, float otherwise = 0) =>
        part.Length > place && float.TryParse(part[place], CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    void paintSky()
    {
        SKColor[] tones = night ? [side.dark, Side.mix(side.dark, side.colour, .3f), Side.mix(side.dark, side.colour, .62f)] : side.sky;
        float[] edges = [0, MathF.Round(height * .23f), MathF.Round(height * .48f)];
        for (int i = 0; i < 3; i++)
        {
            using SKPaint paint = Brush.fill(tones[i]);
            canvas.DrawRect(0, edges[i], width, height - edges[i], paint);
        }
    }

    void paintLight(string[] part)
    {
        SKPoint at = new(number(part, 1, width * .75f), number(part, 2, height * .32f));
        float size = number(part, 3, 20);
        using SKPaint pale = Brush.fill(Side.pale), beam = Brush.fill(Side.pale.WithAlpha(115));
        switch (part[0])
        {
            case "sun": canvas.DrawCircle(at, size, pale); break;
            case "burst": canvas.fill(pale, [.. Side.star(at, size * 1.35f, size * .62f, 11)]); break;
            case "moon":
                using (SKPathBuilder whole = new(), bite = new())
                {
                    whole.AddCircle(at.X, at.Y, size);
                    bite.AddCircle(at.X + size * .5f, at.Y - size * .2f, size * .86f);
                    using SKPath disc = whole.Detach(), shade = bite.Detach(), crescent = disc.Op(shade, SKPathOp.Difference);
                    canvas.DrawPath(crescent, pale);
                }
                break;
            case "stars":
                foreach (var (x, y) in new[] { (.08f, .12f), (.2f, .3f), (.31f, .09f), (.45f, .22f), (.56f, .08f), (.66f, .33f), (.88f, .1f), (.94f, .31f) })
                    canvas.fill(pale, [.. Side.star(new(x * width, y * height), 2.6f, 1, 4)]);
                break;
            case "rays":
                for (int i = 0; i < 9; i++)
                {
                    float from = -MathF.PI + MathF.PI * (i * 2 + .5f) / 18 + .06f, to = from + MathF.PI / 18, reach = width * 1.3f;
                    canvas.fill(beam, at, new(at.X + reach * MathF.Cos(from), at.Y + reach * MathF.Sin(from)), new(at.X + reach * MathF.Cos(to), at.Y + reach * MathF.Sin(to)));
                }
                break;
            case "beam":
                float angle = number(part, 3, -40) * MathF.PI / 180, wide = number(part, 4, 9) * MathF.PI / 180;
                canvas.fill(beam, at, new(at.X + 300 * MathF.Cos(angle - wide), at.Y + 300 * MathF.Sin(angle - wide)), new(at.X + 300 * MathF.Cos(angle + wide), at.Y + 300 * MathF.Sin(angle + wide)));
                break;
        }
    }

    void paintGround(string word)
    {
        using SKPaint soil = Brush.fill(this.soil), far = Brush.fill(this.far), thin = Brush.line(Side.mix(this.soil, side.colour, .35f), 1.4f), pale = Brush.fill(Side.pale);
        float w = width, h = height;
        string curve(float left, float top, float right) => FormattableString.Invariant($"M0 {left}C{w * .25f} {top} {w * .5f} {top} {w * .68f} {(top + right) / 2}S{w} {right} {w} {right}V{h}H0Z");
        switch (word)
        {
            case "land" or "snow": canvas.path(soil, curve(h * .8f, h * .71f, h * .82f)); break;
            case "flat": canvas.DrawRect(0, h * .8f, w, h * .2f, soil); break;
            case "field":
                canvas.path(soil, curve(h * .78f, h * .7f, h * .78f));
                for (int i = -6; i < 15; i++) canvas.DrawLine(w * .5f + (i - 4) * 9, h * .77f, w * .5f + (i - 4) * 30, h, thin);
                break;
            case "hills":
                canvas.path(far, FormattableString.Invariant($"M0 {h * .7f}C{w * .12f} {h * .5f} {w * .24f} {h * .5f} {w * .4f} {h * .68f}C{w * .55f} {h * .46f} {w * .76f} {h * .42f} {w} {h * .66f}V{h}H0Z"));
                canvas.path(soil, curve(h * .8f, h * .74f, h * .84f));
                break;
            case "peaks":
                peak(far, .2f, .3f, .34f); peak(far, .84f, .34f, .3f); peak(far, .52f, .14f, .42f);
                canvas.path(soil, curve(h * .8f, h * .76f, h * .84f));
                break;
            case "sea" or "shore":
                canvas.DrawRect(0, h * .74f, w, h * .26f, soil);
                foreach (var (x, y, l) in new[] { (.06f, .83f, .2f), (.4f, .89f, .3f), (.76f, .81f, .2f), (.12f, .95f, .16f), (.8f, .95f, .14f) })
                    canvas.DrawRect(x * w, y * h, l * w, 1.7f, pale);
                if (word == "shore") canvas.path(far, FormattableString.Invariant($"M{w} {h * .62f}C{w * .72f} {h * .64f} {w * .5f} {h * .76f} {w * .32f} {h}H{w}Z"));
                break;
            case "trench":
                canvas.path(soil, curve(h * .72f, h * .66f, h * .72f));
                using (SKPaint cut = Brush.fill(Side.ink)) canvas.path(cut, FormattableString.Invariant($"M0 {h * .84f}L{w * .16f} {h * .82f}L{w * .2f} {h * .86f}L{w * .46f} {h * .84f}L{w * .5f} {h * .8f}L{w * .8f} {h * .82f}L{w * .84f} {h * .86f}L{w} {h * .84f}V{h}H0Z"));
                break;
            case "table":
                canvas.DrawRect(0, h * .78f, w, h * .22f, soil);
                canvas.DrawRect(0, h * .78f, w, 2, far);
                break;
        }

        void peak(SKPaint paint, float x, float top, float half)
        {
            SKPoint at(float dx, float y) => new((x + dx * half) * w, y * h);
            canvas.fill(paint, at(0, top), at(1, .86f), at(-1, .86f));
            float snow = top + (.86f - top) * .3f;
            canvas.fill(pale, at(0, top), at(.3f, snow), at(.12f, snow - .03f), at(.02f, snow + .05f), at(-.12f, snow - .02f), at(-.3f, snow));
        }
    }

    void paintWeather(string word)
    {
        using SKPaint pale = Brush.fill(Side.pale), line = Brush.line(Side.pale.WithAlpha(170), 1.3f), veil = Brush.fill(Side.pale.WithAlpha(120));
        Random chance = new(7);
        switch (word)
        {
            case "snow":
                for (int i = 0; i < 34; i++) canvas.DrawCircle(chance.NextSingle() * width, chance.NextSingle() * height * .8f, 1 + chance.NextSingle(), pale);
                break;
            case "rain":
                for (int i = 0; i < 38; i++)
                {
                    SKPoint drop = new(chance.NextSingle() * width * 1.1f, chance.NextSingle() * height * .9f);
                    canvas.DrawLine(drop, new(drop.X - 5, drop.Y + 11), line);
                }
                break;
            case "fog":
                foreach (var (x, y, l) in new[] { (-.1f, .4f, .62f), (.3f, .53f, .8f), (-.1f, .66f, .75f), (.42f, .78f, .7f) })
                    canvas.DrawRoundRect(x * width, y * height, l * width, 6, 3, 3, veil);
                break;
        }
    }

    void paintFigures(string[] part)
    {
        float x = number(part, 1), foot = number(part, 2, height), size = number(part, 3, 40);
        int row = Array.FindIndex(part, word => word.Length > 1 && word[0] == 'x' && char.IsDigit(word[1]));
        int count = row < 0 ? 1 : int.Parse(part[row][1..]), turn = Array.IndexOf(part, "turn");
        SKColor? alone = part.Contains("far") ? far : part.Contains("pale") ? Side.pale : part.Contains("dark") ? side.dark : null;
        for (int i = 0; i < count; i++)
            motifs.paint(canvas, part[0], side, new(x + i * number(part, row + 1), foot + i * number(part, row + 2)), size, part.Contains("flip"), turn < 0 ? 0 : number(part, turn + 1), alone);
    }
}
