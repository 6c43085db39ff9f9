using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Draws a leader from the chest up. Words choose cap, beard, coat and what hangs on it. Small portraits show only
/// the middle square of the picture.</summary>
sealed class Portrait(SKCanvas canvas, Side side, string[] traits)
{
    readonly SKColor hair = traits.Contains("grey") ? Side.mix(Side.paper, Side.ink, .3f) : traits.Contains("white") ? Side.paper : Side.ink;
    readonly SKColor shade = Side.mix(Side.pale, side.colour, .42f), cloth = Side.mix(side.colour, side.dark, .25f);

    bool has(string trait) => traits.Contains(trait);

    public void paint(SKPoint face)
    {
        canvas.Save();
        canvas.Translate(face.X, face.Y);
        paintCoat();
        canvas.Save();
        canvas.Scale(has("broad") ? 1.12f : has("thin") ? .9f : 1, 1);
        paintFace();
        paintBeard();
        paintHat();
        canvas.Restore();
        paintExtras();
        canvas.Restore();
    }

    void fill(SKColor colour, string path)
    {
        using SKPaint paint = Brush.fill(colour);
        canvas.path(paint, path);
    }

    void line(SKColor colour, float width, string path)
    {
        using SKPaint paint = Brush.line(colour, width);
        canvas.path(paint, path);
    }

    void edged(SKColor colour, string path, float width = 1.5f)
    {
        fill(colour, path);
        line(Side.ink, width, path);
    }

    /// <summary>Paints the same on both sides, for example on both shoulders.</summary>
    void twice(Action paint)
    {
        paint();
        canvas.Save();
        canvas.Scale(-1, 1);
        paint();
        canvas.Restore();
    }

    void dot(SKColor colour, float x, float y, float size)
    {
        using SKPaint paint = Brush.fill(colour);
        canvas.DrawCircle(x, y, size, paint);
    }

    void paintCoat()
    {
        canvas.Save();
        if (has("woman")) canvas.Scale(.88f, 1);
        if (has("cape")) fill(cloth, "M-14 24C-44 26 -58 40 -62 62H62C58 40 44 26 14 24Z");
        fill(Side.ink, "M-12 16L-14 26C-34 29 -47 37 -51 62H51C47 37 34 29 14 26L12 16Z");
        if (has("fur")) fill(Side.mix(Side.paper, side.dark, .15f), "M-17 20L-23 25L-21 30L-28 33L-25 38L-30 43L-24 47L-27 53L-19 62H-2L0 42L2 62H19L27 53L24 47L30 43L25 38L28 33L21 30L23 25L17 20L8 30H-8Z");
        if (has("robe")) line(cloth, 3, "M-10 28L0 44L10 28M0 44V62");
        if (has("tie")) { fill(Side.paper, "M-10 24L0 46L10 24Z"); fill(cloth, "M-5 29L0 32L5 29V35L0 33L-5 35ZM-1.500 33H1.500L3 48H-3Z"); }
        if (has("sash")) fill(cloth, "M-34 32L-24 29L22 62H4Z");
        if (has("braid")) for (int i = 0; i < 5; i++) line(Side.pale, 1.5f, FormattableString.Invariant($"M{-15 + i} {34 + 6 * i}H{15 - i}"));
        if (has("buttons")) for (int i = 0; i < 4; i++) { dot(Side.pale, -8 + i * .6f, 36 + i * 7, 1.6f); dot(Side.pale, 8 - i * .6f, 36 + i * 7, 1.6f); }
        if (has("epaulettes"))
            twice(() =>
            {
                edged(Side.pale, "M-48 44C-47 35 -38 31 -27 31L-28 37C-36 37 -40 40 -42 45Z", 1);
                line(Side.pale, 1.2f, "M-49 46V52M-46.500 46V52M-44 46V51M-41.500 45V50");
            });
        if (has("straps")) twice(() => fill(side.colour, "M-42 38L-26 31L-24 34L-40 42Z"));
        if (!has("robe") && !has("tie") && !has("fur")) edged(cloth, "M-11 20L-13 30L0 34L13 30L11 20L0 28Z", 1);
        if (has("tabs")) twice(() => fill(Side.pale, "M-11 24L-5 27.500V30.500L-11.500 28Z"));
        if (has("cross")) { line(Side.pale, 1, "M-8 30L0 38L8 30"); fill(Side.pale, "M-1.500 37H1.500V40.500H5V43.500H1.500V47H-1.500V43.500H-5V40.500H-1.500Z"); }
        if (has("medals"))
            for (int i = 0; i < 3; i++)
            {
                fill(i == 1 ? Side.pale : side.colour, FormattableString.Invariant($"M{17 + 6 * i} 42H{21.5f + 6 * i}V47H{17 + 6 * i}Z"));
                dot(Side.pale, 19.2f + 6 * i, 49.5f, 2.4f);
            }
        if (has("star"))
            using (SKPaint pale = Brush.fill(Side.pale)) canvas.fill(pale, [.. Side.star(new(-20, 48), 6.5f, 2.8f, 8)]);
        if (has("cord")) line(Side.pale, 1.5f, "M-36 34C-30 54 -14 52 -9 36M-36 34C-34 60 -10 60 -7 38");
        canvas.Restore();
        fill(shade, "M-7 12H7V23L0 28L-7 23Z");
    }

    void paintFace()
    {
        const string head = "M-14 -10C-14 -24 -8 -28 0 -28S14 -24 14 -10C15 5 11 14 5 19C2 21 -2 21 -5 19C-11 14 -15 5 -14 -10Z";
        const string slim = "M-13 -10C-13 -24 -8 -28 0 -28S13 -24 13 -10C14 4 8 14 3 19C1 20.500 -1 20.500 -3 19C-8 14 -14 4 -13 -10Z";
        string face = has("woman") ? slim : head;
        twice(() => edged(shade, "M-14 -6C-18 -8 -18 3 -13 3Z", 1));
        fill(Side.pale, face);
        fill(shade, has("woman") ? "M3 -28C10 -26 13 -20 13 -10C14 4 8 14 3 19C5 8 3 2 4 -4Z" : "M3 -28C11 -26 14 -20 14 -10C15 5 11 14 5 19L3 20C6 10 4 2 5 -4Z");
        line(Side.ink, 1.4f, face);
        twice(() => line(Side.ink, has("woman") ? 1.2f : 2.1f, has("stern") ? "M-10 -9L-3.500 -6" : "M-10 -7.500C-8 -9.500 -5 -9 -3.500 -7.500"));
        twice(() => fill(Side.ink, "M-9 -3.500C-7.500 -5.500 -5 -5.500 -4 -3.500C-5.500 -2 -7.500 -2 -9 -3.500Z"));
        line(Side.ink, 1.2f, "M1 -5L3.500 4.500L-.500 5.500");
        if (has("woman")) fill(side.dark, "M-4 11C-2 9.500 -1 10 0 10.500C1 10 2 9.500 4 11C2 13.500 -2 13.500 -4 11Z");
        else line(Side.ink, 1.3f, "M-4 12C-1 11 2 11 5 12");
        if (has("scar")) line(side.dark, 1.3f, "M-11 -1L-6 9M-10 4L-7 3");
        if (has("lines")) twice(() => line(side.dark, .9f, "M-9 0L-6 1M-8 6C-7 8 -7 10 -8 12"));
    }

    void beard(string path) => edged(hair, path, hair == Side.ink ? 0 : 1.2f);

    void paintBeard()
    {
        if (has("chops")) twice(() => beard("M-14.500 -8C-18 6 -15 17 -6 19C-8 13 -10 8 -11 -8Z"));
        if (has("full-beard")) beard("M-14 -5C-13 7 -10 7 -6 8C-3 9 3 9 6 8C10 7 13 7 14 -5C18 15 11 29 0 31C-11 29 -18 15 -14 -5Z");
        if (has("long-beard")) beard("M-14 -5C-13 7 -10 7 -6 8C-3 9 3 9 6 8C10 7 13 7 14 -5C18 15 14 30 7 42L0 50L-7 42C-14 30 -18 15 -14 -5Z");
        if (has("goatee")) beard("M-5 15C-2 14 2 14 5 15L2.500 25L0 28L-2.500 25Z");
        if (has("full-beard") || has("long-beard")) line(shade, 1.6f, "M-3.500 13.500C-1 12.500 1 12.500 3.500 13.500");
        if (has("handlebar")) beard("M0 8.500C-3 6 -7 8 -10 8C-13 8 -15 6 -15 3C-18 9 -13 13.500 -8 13C-4 12.500 -2 11.500 0 11C2 11.500 4 12.500 8 13C13 13.500 18 9 15 3C15 6 13 8 10 8C7 8 3 6 0 8.500Z");
        if (has("walrus")) beard("M0 6.500C-5 5 -10 9 -11 16C-7 14 -4 14 0 14C4 14 7 14 11 16C10 9 5 5 0 6.500Z");
        if (has("moustache")) beard("M0 8C-3 6.500 -7 8 -9 11C-5 11.500 -2 11 0 10.500C2 11 5 11.500 9 11C7 8 3 6.500 0 8Z");
    }

    void visor() => fill(Side.ink, "M-15.500 -13H15.500C18 -9 15 -6.500 13 -6.500C6 -9.500 -6 -9.500 -13 -6.500C-15 -6.500 -18 -9 -15.500 -13Z");

    void badge(float y, float size = 4.6f)
    {
        using SKPaint pale = Brush.fill(Side.pale);
        canvas.fill(pale, [.. Side.star(new(0, y), size, size * .42f, 5)]);
    }

    void paintHat()
    {
        if (has("woman") && !has("hood")) twice(() => fill(hair, has("curls") ? "M-12 -18C-22 -12 -16 -6 -20 0C-24 6 -18 14 -12 12C-15 6 -11 0 -13 -10Z" : "M-12 -18C-18 -10 -18 4 -14 8C-13 2 -13 -4 -12 -12Z"));
        if (has("cap"))
        {
            fill(Side.ink, "M-21 -24C-22 -34 -12 -38 0 -38S22 -34 21 -24L16 -17H-16Z");
            fill(cloth, "M-16 -18H16V-12H-16Z");
            visor();
            badge(-27);
        }
        if (has("kepi"))
        {
            fill(Side.ink, "M-14 -12L-13 -34C-6 -38 4 -38 11 -34L14 -12Z");
            fill(cloth, "M-14.500 -18H14.200V-12H-15Z");
            line(Side.pale, 1, "M-13 -33C-6 -29 5 -29 11 -33M-1 -30V-19");
            visor();
        }
        if (has("spike"))
        {
            fill(Side.ink, "M-16 -12C-18 -32 -9 -37 -3 -37L0 -52L3 -37C9 -37 18 -32 16 -12Z M-20 -13H20L15 -7C5 -10 -5 -10 -15 -7Z");
            badge(-23, 6);
            line(Side.pale, 1.2f, "M-15 -12H15");
        }
        if (has("bicorne"))
        {
            fill(Side.ink, "M-32 -10C-28 -32 -12 -42 0 -42S28 -32 32 -10C20 -19 9 -17 0 -17S-20 -19 -32 -10Z");
            line(Side.pale, 1.6f, "M-30 -13C-26 -31 -12 -39 0 -39S26 -31 30 -13");
            dot(Side.pale, 0, -27, 4.5f);
            dot(side.colour, 0, -27, 2.4f);
        }
        if (has("crown"))
        {
            edged(Side.pale, "M-14 -16L-18 -36L-8 -28L0 -41L8 -28L18 -36L14 -16C5 -19 -5 -19 -14 -16Z");
            dot(side.dark, 0, -25, 2.8f);
            dot(side.dark, -9, -22, 1.8f);
            dot(side.dark, 9, -22, 1.8f);
            line(Side.ink, 1.2f, "M-14.500 -18C-5 -21.500 5 -21.500 14.500 -18");
        }
        if (has("hood"))
        {
            fill(Side.ink, "M-20 28C-29 -8 -18 -38 0 -40C18 -38 29 -8 20 28L11 24C18 4 14 -20 0 -22C-14 -20 -18 4 -11 24Z");
            line(Side.paper, 3, "M-12 14C-17 -4 -13 -19 0 -21C13 -19 17 -4 12 14");
        }
        if (has("fur-hat"))
        {
            fill(Side.ink, "M-21 -9L-24 -14L-21 -18L-25 -23L-21 -27L-23 -33L-17 -35L-15 -41L-9 -39L-5 -44L0 -40L5 -44L9 -39L15 -41L17 -35L23 -33L21 -27L25 -23L21 -18L24 -14L21 -9C10 -14 -10 -14 -21 -9Z");
            fill(side.colour, "M-7 -41L0 -40L7 -41L3 -30H-3Z");
            badge(-23);
        }
        if (has("slouch"))
        {
            fill(Side.ink, "M-31 -16C-20 -14 -15 -19 -14 -31C-8 -37 7 -37 13 -32C15 -19 19 -16 31 -10C16 -7 -14 -9 -31 -16Z");
            fill(cloth, "M-15 -22C-5 -18 5 -18 14.500 -21L15 -16C5 -13 -6 -13 -16 -17Z");
            edged(Side.pale, "M8 -20C12 -34 22 -44 36 -44C32 -40 33 -36 28 -34C28 -29 22 -28 20 -24C16 -23 12 -22 8 -20Z", 1);
        }
        if (has("top-hat")) { fill(Side.ink, "M-13 -14L-15 -44H15L13 -14Z M-23 -17C-12 -12 12 -12 23 -17L21 -11C10 -8 -10 -8 -21 -11Z"); fill(cloth, "M-13.600 -22H13.600L13.200 -17H-13.200Z"); }
        if (has("pilot"))
        {
            fill(Side.ink, "M-15 16C-21 -22 -13 -32 0 -32S21 -22 15 16L11 12C15 -6 12 -14 0 -15S-15 -6 -11 12Z");
            twice(() => { edged(Side.pale, "M-14 -19C-14 -25 -2 -25 -2 -19C-2 -13 -14 -13 -14 -19Z"); });
            line(Side.pale, 1.2f, "M-17 -20H-14M14 -20H17M-2 -20H2");
        }
        if (has("beret")) { fill(Side.ink, "M-16 -12C-26 -20 -18 -34 2 -34C20 -34 28 -26 24 -20C22 -16 18 -14 15 -12C5 -17 -6 -17 -16 -12Z"); dot(Side.pale, -9, -20, 3); }
        if (has("parted")) beard("M-15 -2C-19 -22 -10 -32 2 -31C14 -31 18 -18 15 -2L12.500 -13C4 -13 -3 -16 -7 -20C-8 -13 -12 -11 -15 -2Z");
        if (has("bald")) twice(() => beard("M-14.500 0C-18 -8 -16 -16 -12 -18C-13 -12 -13 -6 -13 -2Z"));
        if (has("bun"))
        {
            dot(hair, 0, -34, 8);
            beard("M-15 2C-20 -20 -11 -31 0 -31S20 -20 15 2C14 -8 11 -14 1 -18C-5 -12 -12 -10 -15 2Z");
        }
    }

    void paintExtras()
    {
        if (has("monocle")) { line(Side.ink, 1.3f, "M2 -3.500A4.700 4.700 0 1 0 11.400 -3.500A4.700 4.700 0 1 0 2 -3.500M11 -1C14 8 12 18 8 30"); }
        if (has("glasses")) twice(() => line(Side.ink, 1.3f, "M-11 -3.500A4.300 4.300 0 1 0 -2.400 -3.500A4.300 4.300 0 1 0 -11 -3.500M-2.400 -4H0M-11 -4H-14"));
        if (has("patch")) { fill(Side.ink, "M-11 -7H-2.500L-3 -.500C-5 2 -8 2 -10.500 -.500Z"); line(Side.ink, 1.4f, "M-14 -12L-2 -6L14 -8"); }
        if (has("pipe")) { line(Side.ink, 2.4f, "M3 13L15 17"); fill(Side.ink, "M13 10H20V19C18 22 14 21 13 18Z"); line(Side.pale, 1.4f, "M17 7C14 3 20 1 17 -3"); }
        if (has("cigar")) { line(Side.ink, 3, "M3 13L14 15"); dot(side.colour, 15.5f, 15.2f, 1.8f); }
    }
}
