using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws the ground behind a battle: pale and flat, so that the lines of both sides stand out. 1600 x 900, with
/// the horizon in the upper quarter.</summary>
sealed class Panorama(SKCanvas canvas)
{
    public const float width = 1600, height = 900;

    static readonly SKColor sky = 0xFFBCCBC1, haze = 0xFFAFC0B7, distance = 0xFF8FA89A, leaf = 0xFF6F8A62, leafShade = 0xFF5F7A56, water = 0xFF6E9DA9, foam = 0xFFA9CDD3, shore = 0xFFD6CFA9, snow = 0xFFE3E7DD, rock = 0xFF8E9A8E, rockShade = 0xFF76837A;

    readonly Random chance = new(11);

    static string f(FormattableString text) => FormattableString.Invariant(text);

    public void paint(string terrain)
    {
        block(sky, 0, 220);
        block(haze, 170, 70);
        switch (terrain)
        {
            case "open-sea" or "shore-sea":
                if (terrain == "shore-sea") far(120, 200);
                sea(terrain == "open-sea");
                break;
            case "mountains":
                far(40, 130);
                foreach (var (x, size) in new[] { (420f, 130f), (980f, 150f), (1250f, 120f), (120f, 190f), (700f, 110f), (1480f, 200f), (290f, 120f), (1130f, 105f) }) mountain(x, 258, size);
                fields(0xFFA3AA95, 0xFF949C86, 0xFF858E77, 0xFF777F6A);
                for (int i = 0; i < 20; i++) pine(chance.Next(1600), 236 + chance.Next(46), 11 + chance.Next(8));
                boulders();
                break;
            case "hills":
                far(110, 190);
                ridge(0xFFB5B48E, 178, 26, 300, 90);
                ridge(0xFFABAA81, 214, 30, 410, 20);
                for (int i = 0; i < 13; i++) tree(40 + i * 124 + chance.Next(60), 240 + chance.Next(22), 12 + chance.Next(7));
                ridge(0xFF9F9E74, 268, 26, 560, 300);
                ridge(0xFF92916A, 392, 30, 760, 80);
                ridge(0xFF84845D, 610, 34, 980, 500);
                break;
            case "forest":
                far(140, 200);
                fields(0xFF8B9C7A, 0xFF7F916D, 0xFF738561, 0xFF677956);
                for (int row = 0; row < 5; row++)
                    for (float x = -30; x < width + 40; x += 27 + 8 * row)
                        if (MathF.Abs(x - width / 2) > 130 * row) tree(x + chance.Next(18), 238 + row * 19 + chance.Next(12), 19 + row * 6 + chance.Next(8), .34f - row * .1f);
                break;
            case "farmland":
                far(140, 200);
                fields(0xFFB3B07F, 0xFFA7A673, 0xFF989A67, 0xFF8A8D5D);
                furrows(0xFF9C9A66);
                farm(300, 246);
                farm(1240, 240);
                for (int i = 0; i < 11; i++) tree(chance.Next(1600), 246 + chance.Next(14), 13 + chance.Next(7));
                break;
            default:
                far(140, 200);
                fields(0xFF93A27F, 0xFF8D9C77, 0xFF87976F, 0xFF7A8A64);
                foreach (var (x, y, size) in new[] { (60f, 236f, 20f), (96f, 244f, 26f), (470f, 216f, 16f), (500f, 222f, 20f), (240f, 300f, 17f), (1010f, 208f, 15f), (1102f, 232f, 22f), (1440f, 250f, 25f), (1476f, 262f, 20f), (1540f, 288f, 24f) }) tree(x, y + 20, size);
                break;
        }
    }

    /// <summary>Draws what is between the two lines. The rest stays transparent, because the picture is laid over the ground.</summary>
    public void paintObstacle(string obstacle)
    {
        switch (obstacle)
        {
            case "river": river(13, 70); break;
            case "great-river": river(28, 210); break;
            case "bridge": river(13, 70); bridge(54, .62f); break;
            case "great-bridge": river(28, 210); bridge(68, .8f); break;
            case "strait" or "lake":
                using (SKPaint bank = Brush.line(shore, 16), paint = Brush.fill(water))
                {
                    string edge = obstacle == "lake"
                        ? "M800 236C818 250 828 300 832 380C836 470 830 500 880 560C940 625 1130 600 1170 690C1200 760 1080 838 900 830C760 826 700 870 560 846C430 820 420 730 500 670C570 620 690 630 734 556C768 500 762 470 768 390C772 310 782 250 800 236Z"
                        : "M790 205H810C826 330 834 430 836 500C842 590 960 620 1040 700C1110 770 1130 830 1150 910H450C470 820 520 760 590 700C660 640 756 600 764 500C766 430 774 330 790 205Z";
                    canvas.path(bank, edge);
                    canvas.path(paint, edge);
                }
                waves(620, 1010, 680, obstacle == "lake" ? 800 : 890);
                break;
            case "beach":
                // The water ends before the middle, because the first line of the attacker is already on the beach.
                using (SKPaint sand = Brush.fill(0xFFDCD3AE), surf = Brush.line(foam, 7), paint = Brush.fill(water))
                {
                    canvas.path(sand, "M0 205H800C830 330 800 420 830 560C850 700 820 800 840 900H0Z");
                    canvas.path(paint, "M0 205H640C630 330 560 420 580 560C600 700 530 800 550 900H0Z");
                    canvas.path(surf, "M640 205C630 330 560 420 580 560C600 700 530 800 550 900");
                }
                waves(40, 500, 260, 860);
                break;
            case "sea":
                sea(false);
                break;
            case "pass":
                mountain(600, 470, 250);
                mountain(1000, 480, 260);
                using (SKPaint road = Brush.fill(0xFFE5DCC0), edge = Brush.line(0xFF7C6A4A, 2.5f))
                {
                    const string way = "M790 260H808C790 320 850 360 830 420C812 480 760 520 800 620C830 700 800 800 820 900H700C700 800 730 700 724 620C716 540 770 480 784 420C800 360 760 320 790 260Z";
                    canvas.path(road, way);
                    canvas.path(edge, way);
                }
                break;
            case "crest":
                foreach (var (x, y, size) in new[] { (800f, 330f, 130f), (770f, 450f, 170f), (830f, 590f, 210f), (790f, 770f, 260f) }) mountain(x, y, size);
                break;
        }
    }

    void block(SKColor colour, float y, float high)
    {
        using SKPaint paint = Brush.fill(colour);
        canvas.DrawRect(0, y, width, high, paint);
    }

    void far(float high, float low)
    {
        using SKPaint paint = Brush.fill(distance);
        canvas.path(paint, f($"M0 {low}L170 {high}L380 {low - 14}L520 {(high + low) / 2}L800 {low + 6}L1010 {high - 6}L1230 {low - 8}L1420 {(high + low) / 2 - 8}L1600 {low - 30}V260H0Z"));
    }

    void fields(params ReadOnlySpan<uint> tones)
    {
        (float left, float top, float right)[] edges = [(212, 204, 214), (305, 285, 330), (408, 380, 372), (640, 610, 606)];
        for (int i = 0; i < tones.Length; i++)
        {
            using SKPaint paint = Brush.fill(tones[i]);
            var (left, top, right) = edges[i];
            canvas.path(paint, f($"M0 {left}C400 {top} 700 {top + 14} 980 {(top + right) / 2}S1600 {right} 1600 {right}V900H0Z"));
        }
    }

    /// <summary>Hills in a wavy line from edge to edge of the picture.</summary>
    void ridge(SKColor colour, float top, float high, float wide, float shifted)
    {
        using SKPaint paint = Brush.fill(colour);
        using SKPathBuilder path = new();
        path.MoveTo(0, height);
        for (float x = 0; x <= width; x += 8)
            path.LineTo(x, top + high * (1 - MathF.Sin((x + shifted) / wide * 2 * MathF.PI) * .6f - MathF.Sin((x + shifted * 2) / wide * 3.3f) * .4f));
        path.LineTo(width, height);
        using SKPath shape = path.Detach();
        canvas.DrawPath(shape, paint);
    }

    void pine(float x, float foot, float size)
    {
        using SKPaint light = Brush.fill(leaf), dark = Brush.fill(leafShade);
        canvas.fill(light, new(x - size * .5f, foot), new(x, foot - size * 2), new(x, foot));
        canvas.fill(dark, new(x, foot), new(x, foot - size * 2), new(x + size * .5f, foot));
    }

    /// <summary>Draws a tree. `pale` goes from 0 to 1, for trees that are far away.</summary>
    void tree(float x, float foot, float size, float pale = 0)
    {
        using SKPaint crown = Brush.fill(Side.mix(leaf, distance, pale)), shade = Brush.fill(Side.mix(leafShade, distance, pale));
        canvas.path(shade, f($"M{x - 1.25f * size} {foot}C{x - 1.5f * size} {foot - size * .9f} {x - .8f * size} {foot - 1.1f * size} {x - .7f * size} {foot - 1.2f * size}C{x - .4f * size} {foot - 2 * size} {x + .6f * size} {foot - 1.9f * size} {x + .7f * size} {foot - 1.2f * size}C{x + 1.4f * size} {foot - 1.1f * size} {x + 1.5f * size} {foot - .5f * size} {x + 1.25f * size} {foot}Z"));
        canvas.path(crown, f($"M{x - 1.25f * size} {foot}C{x - 1.5f * size} {foot - size * .9f} {x - .8f * size} {foot - 1.1f * size} {x - .7f * size} {foot - 1.2f * size}C{x - .4f * size} {foot - 2 * size} {x + .4f * size} {foot - 1.9f * size} {x + .45f * size} {foot - 1.3f * size}C{x + .2f * size} {foot - .9f * size} {x + .7f * size} {foot - .4f * size} {x + .5f * size} {foot}Z"));
    }

    void mountain(float x, float foot, float size)
    {
        using SKPaint light = Brush.fill(rock), dark = Brush.fill(rockShade), cap = Brush.fill(snow);
        SKPoint at(float dx, float dy) => new(x + dx * size, foot - dy * size);
        canvas.fill(light, at(-1, 0), at(-.55f, .42f), at(-.4f, .4f), at(0, 1), at(.1f, 0));
        canvas.fill(dark, at(0, 1), at(.3f, .52f), at(.44f, .5f), at(1, 0), at(.05f, 0), at(.12f, .4f), at(-.04f, .62f));
        canvas.fill(cap, at(0, 1), at(.17f, .73f), at(.08f, .68f), at(.02f, .76f), at(-.08f, .64f), at(-.13f, .72f), at(-.2f, .7f));
    }

    void boulders()
    {
        using SKPaint light = Brush.fill(0xFFA9B0A2), dark = Brush.fill(0xFF6B7466);
        for (int i = 0; i < 26; i++)
        {
            float x = chance.Next(1600), y = 400 + chance.Next(470), size = 5 + (y - 380) / 45;
            canvas.fill(dark, new(x - size, y), new(x - size * .6f, y - size), new(x + size * .5f, y - size * 1.1f), new(x + size * 1.2f, y));
            canvas.fill(light, new(x - size, y), new(x - size * .6f, y - size), new(x + size * .5f, y - size * 1.1f), new(x, y));
        }
    }

    void furrows(SKColor colour)
    {
        using SKPaint line = Brush.line(colour, 3);
        for (int i = -14; i <= 14; i++) canvas.DrawLine(800 + i * 44, 330, 800 + i * 150, 900, line);
    }

    void farm(float x, float foot)
    {
        using SKPaint wall = Brush.fill(0xFFD9D6BE), roof = Brush.fill(0xFF8B6F5A), dark = Brush.fill(0xFF6F5B4B);
        canvas.DrawRect(x, foot - 20, 46, 20, wall);
        canvas.fill(roof, new(x - 5, foot - 20), new(x + 6, foot - 36), new(x + 42, foot - 36), new(x + 51, foot - 20));
        canvas.DrawRect(x + 60, foot - 26, 18, 26, wall);
        canvas.fill(roof, new(x + 56, foot - 26), new(x + 69, foot - 42), new(x + 82, foot - 26));
        canvas.DrawRect(x + 10, foot - 12, 6, 12, dark);
    }

    // The first lines of both armies are to the left and right of the middle, down to `linesEnd`. Water between
    // them must stay within `between` of the middle.
    const float horizon = 232, between = 42, linesEnd = 540;

    /// <summary>Draws a river, which comes from behind a hill and winds more the farther away it is. `near` is half its width between the
    /// lines. Below them it widens to `wide`.</summary>
    void river(float near, float wide)
    {
        using SKPaint bank = Brush.fill(shore), paint = Brush.fill(water), shine = Brush.line(foam, 5);
        canvas.fill(bank, [.. flow(-1, 0, 900, 7), .. flow(1, 0, 900, 7).Reverse()]);
        canvas.fill(paint, [.. flow(-1, 0, 900), .. flow(1, 0, 900).Reverse()]);
        foreach (var (part, from, to) in new[] { (.3f, 330f, 410f), (-.3f, 420f, 600f), (.5f, 560f, 690f), (-.55f, 640f, 800f), (.1f, 720f, 860f) })
            using (SKPathBuilder path = new())
            {
                path.AddPoly([.. flow(part, from, to)], false);
                using SKPath line = path.Detach();
                canvas.DrawPath(line, shine);
            }
        woodedHill(792, 262);

        // A line that follows the water. `part` is -1 at the left bank and 1 at the right one.
        IEnumerable<SKPoint> flow(float part, float from, float to, float beside = 0)
        {
            for (float y = MathF.Max(from, horizon); y <= to; y += 4)
            {
                float above = MathF.Min(1, (y - horizon) / (linesEnd - horizon)), below = MathF.Max(0, (y - linesEnd) / (height - linesEnd));
                float shown = near * (.25f + .75f * above), half = shown + (wide - near) * below * MathF.Sqrt(below) * (2 - below),
                    bend = (between - shown - 7) * MathF.Sin(6.6f * MathF.Sqrt(above)) + .3f * wide * below * MathF.Sin(below * 4);
                yield return new(width / 2 + bend + part * (half + beside * (.4f + .6f * above)), y);
            }
        }
    }

    /// <summary>Hides the place where the river would shrink to a point at the horizon.</summary>
    void woodedHill(float x, float foot)
    {
        using SKPaint back = Brush.fill(0xFF8A9A72), shade = Brush.fill(0xFF7C8C66);
        canvas.path(back, f($"M{x - 130} {foot}C{x - 80} {foot - 12} {x - 60} {foot - 46} {x - 8} {foot - 48}C{x + 40} {foot - 48} {x + 70} {foot - 14} {x + 124} {foot}Z"));
        canvas.path(shade, f($"M{x + 10} {foot}C{x + 26} {foot - 16} {x + 22} {foot - 38} {x + 8} {foot - 47}C{x + 46} {foot - 44} {x + 72} {foot - 14} {x + 124} {foot}Z"));
        foreach (var (across, up, size) in new[] { (-22f, 44f, 9f), (6f, 46f, 11f), (30f, 38f, 9f), (-54f, 20f, 11f), (-30f, 14f, 13f), (58f, 12f, 12f) })
            tree(x + across, foot - up, size);
    }

    void bridge(float reach, float scale)
    {
        using SKPaint stone = Brush.fill(0xFFC9C3AA), shade = Brush.fill(0xFF8F8A74), edge = Brush.line(0xFF4D5347, 3);
        float left = width / 2 - reach, right = width / 2 + reach, top = 306, high = 46 * scale;
        canvas.DrawRect(left, top, right - left, high, stone);
        canvas.DrawRect(left, top + high, right - left, 14 * scale, shade);
        canvas.DrawLine(left, top, right, top, edge);
        canvas.DrawLine(left, top + high, right, top + high, edge);
    }

    void sea(bool open)
    {
        uint[] tones = [0xFF93B7BE, 0xFF86ACB5, 0xFF79A1AB, 0xFF6C95A0];
        float[] edges = [210, 290, 430, 620];
        for (int i = 0; i < 4; i++) block(open ? Side.mix(tones[i], 0xFF4F7F8C, .25f) : tones[i], edges[i], 900 - edges[i]);
        waves(0, 1600, 230, 890);
    }

    void waves(float left, float right, float top, float bottom)
    {
        using SKPaint line = Brush.line(foam.WithAlpha(170), 3);
        for (float y = top; y < bottom; y += 14 + (y - 200) * .07f)
            for (float x = left + chance.Next(120); x < right - 60; x += 190 + chance.Next(230))
            {
                float size = 10 + (y - 200) * .03f;
                canvas.path(line, f($"M{x} {y}q{size} {-size * .6f} {size * 2} 0t{size * 2} 0"));
            }
    }
}
