using System.Runtime.InteropServices;
using System.Text;

namespace Orvane.Stage;

/// <summary>The letters of one font in one size. Each letter is drawn when it is needed for the first time.</summary>
sealed class GlyphSet
{
    const int latin = 0x250;

    public readonly struct Glyph
    {
        public Sheet? sheet { get; init; }
        public Vector2 spot { get; init; }

        /// <summary>How far the left edge of the letter's picture is from the point at which the letter begins on the baseline, in pixels.
        /// `top` is the distance to its upper edge.</summary>
        public float left { get; init; }
        public float top { get; init; }
        public Vector2 size { get; init; }
        public bool isMade { get; init; }
    }

    readonly Typeface face;
    readonly Glyph[] near;
    readonly Dictionary<int, Glyph> far = [];
    readonly int fine;
    readonly bool canWait;
    Glyph answer;

    public GlyphSet(Typeface face, float size, bool exact)
    {
        this.face = face;
        this.size = size;
        canWait = exact;
        // Letters are drawn several times larger and then shrunk, so that they can also be placed between two pixels.
        fine =
            !exact ? 1
            : size <= 44 ? 4
            : size <= 100 ? 2
            : 1;
        near = new Glyph[latin * fine];
    }

    public float size { get; }

    /// <summary>How many positions within one pixel a letter can have. With several positions, the letters of a word are spaced
    /// evenly.</summary>
    public int phases => fine;

    /// <summary>Returns a letter, and draws it if it is new. If too many new letters were already drawn in this frame, the letter is drawn
    /// in a later frame, and `isMade` is false until then. Letters of the large sizes that are shrunk before they are shown never have to
    /// wait, because there are only few of them.</summary>
    public ref readonly Glyph get(Rune letter, int phase, Atlas atlas)
    {
        if (letter.Value < latin)
        {
            ref var known = ref near[letter.Value * fine + phase];
            if (!known.isMade)
                known = make(letter, phase, atlas);
            return ref known;
        }
        int key = letter.Value * fine + phase;
        if (!far.TryGetValue(key, out answer) && (answer = make(letter, phase, atlas)).isMade)
            far[key] = answer;
        return ref answer;
    }

    Glyph make(Rune letter, int phase, Atlas atlas)
    {
        if (canWait && atlas.lettersLeft-- <= 0)
            return default;
        var empty = new Glyph { isMade = true };
        var drawer = face.drawerOf(letter);
        int glyph = drawer.glyph(letter);
        float large = size * drawer.lineHeight * fine;
        drawer.source!.GetGlyphMetrics(glyph, large, out _, out int x0, out int y0, out int x1, out int y1);
        int wide = x1 - x0,
            high = y1 - y0;
        if (wide <= 0 || high <= 0 || Rune.IsControl(letter))
            return empty;
        byte[] ink = new byte[wide * high];
        drawer.source.RasterizeGlyphBitmap(glyph, large, ink, 0, wide, high, wide);

        int left = floor(x0 + phase),
            top = floor(y0);
        int across = floor(x1 + phase + fine - 1) - left,
            down = floor(y1 + fine - 1) - top;
        int[] sums = new int[across * down];
        int shiftX = x0 + phase - left * fine,
            shiftY = y0 - top * fine,
            step = fine / 2; // `fine` is 2 to the power of `step`
        for (int y = 0; y < high; y++)
        {
            var line = sums.AsSpan((y + shiftY >> step) * across, across);
            for (int x = 0; x < wide; x++)
                line[x + shiftX >> step] += ink[y * wide + x];
        }
        byte[] pixels = new byte[sums.Length * 4];
        // Writes four equal bytes at once. `Fill` is not used here, because its first call during the game would be slow.
        var whole = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (int i = 0; i < sums.Length; i++)
            whole[i] = 0x01010101u * (byte)(sums[i] >> 2 * step);
        if (atlas.take(across, down) is not { } place)
            return empty;
        Atlas.copy(place.sheet, place.x, place.y, across, down, pixels);
        return new()
        {
            isMade = true,
            sheet = place.sheet,
            spot = new Vector2(place.x, place.y) / Atlas.side,
            left = left,
            top = top,
            size = new(across, down),
        };
    }

    int floor(int value) => (int)MathF.Floor((float)value / fine);
}
