using System.Text;

namespace Orvane.Stage;

/// <summary>Draws text. Usually the letters are drawn in exactly the size that is needed. While a text rotates or changes its size, larger
/// letters are shrunk instead, because letters of the exact size could be used only once. The same is done if there is no time to draw new
/// letters in this frame.</summary>
public sealed partial class FramePainter
{
    const int mostScales = 16,
        newLettersPerFrame = 80;

    readonly Dictionary<(Typeface face, int size, bool exact), GlyphSet> sets = [];
    readonly float[] lastScales = new float[mostScales],
        scales = new float[mostScales];
    int lastScaleCount,
        scaleCount,
        setAge;
    bool isMoving;
    GlyphSet? set;
    (Typeface?, int, bool) setFor;

    public void text(string text, Font font, Vector2 at, Color color)
    {
        if (text.Length == 0 || color.A == 0 || alpha <= 0)
            return;
        var face = fonts.face(font);
        if (face.source == null)
            return;
        var matrix = toPixels;
        float scale = matrix.M11;
        uint packed = Corner.premultiplied(color, alpha);
        bool upright = matrix.M12 == 0 && matrix.M21 == 0 && scale > 0 && MathF.Abs(scale - matrix.M22) < .001f * scale;
        if (!upright)
            scale = MathF.Sqrt(MathF.Abs(matrix.GetDeterminant()));
        // Draws nothing if the text is smaller than a pixel, or if its size is not a valid number. The condition is written so that it is
        // also true for NaN.
        if (!(font.size * scale >= 1))
            return;
        if (upright && isStill(scale))
            sharp(text, face, font, Vector2.Transform(at, matrix), scale, packed);
        else
            soft(text, face, font, at, scale, packed);
    }

    void sharp(string text, Typeface face, Font font, Vector2 start, float scale, uint color)
    {
        float size = font.size * scale,
            spacing = font.spacing * scale;
        if (start.Y + size < seen.y || start.Y - 1.5f * size > seen.bottom || start.X > seen.right)
            return;
        var letters = setOf(face, size, true);
        float x = start.X,
            y = MathF.Round(start.Y);
        foreach (var letter in text.EnumerateRunes())
        {
            float left = MathF.Floor(x * letters.phases + .5f) / letters.phases,
                whole = MathF.Floor(left);
            ref readonly var glyph = ref letters.get(letter, (int)((left - whole) * letters.phases), atlas);
            if (glyph.sheet != null)
                quad(glyph.sheet, new(whole + glyph.left, y + glyph.top), glyph.size, color, glyph.spot, glyph.size / Atlas.side);
            else if (!glyph.isMade)
                standIn(letter, face, size, new(x, y), color);
            x += face.advance(letter) * size + spacing;
            if (x > seen.right)
                return;
        }
    }

    void standIn(Rune letter, Typeface face, float size, Vector2 at, uint color)
    {
        var letters = softSet(face, size);
        ref readonly var glyph = ref letters.get(letter, 0, atlas);
        float shrink = size / letters.size;
        if (glyph.sheet != null)
            quad(
                glyph.sheet,
                at + new Vector2(glyph.left, glyph.top) * shrink,
                glyph.size * shrink,
                color,
                glyph.spot,
                glyph.size / Atlas.side
            );
    }

    GlyphSet softSet(Typeface face, float size) => setOf(face, Math.Clamp(MathF.Pow(2, MathF.Ceiling(MathF.Log2(size))), 8, 256), false);

    void soft(string text, Typeface face, Font font, Vector2 at, float scale, uint color)
    {
        var letters = softSet(face, font.size * scale);
        float shrink = font.size / letters.size;
        foreach (var letter in text.EnumerateRunes())
        {
            ref readonly var glyph = ref letters.get(letter, 0, atlas);
            if (glyph.sheet != null)
            {
                var corner = at + new Vector2(glyph.left, glyph.top) * shrink;
                var span = glyph.size * shrink;
                turnedQuad(glyph.sheet, new(corner, span), color, glyph.spot, glyph.size / Atlas.side);
            }
            at.X += face.advance(letter) * font.size + font.spacing;
        }
    }

    void turnedQuad(Sheet from, in Rect area, uint color, Vector2 spot, Vector2 spotSize)
    {
        var around = area.seenThrough(toPixels);
        if (!around.meets(seen))
            return;
        use(from);
        reserve(4, 6);
        int first = cornerCount;
        corners[first] = new(Vector2.Transform(area.corner, toPixels), color, spot);
        corners[first + 1] = new(Vector2.Transform(new(area.right, area.y), toPixels), color, new(spot.X + spotSize.X, spot.Y));
        corners[first + 2] = new(Vector2.Transform(new(area.right, area.bottom), toPixels), color, spot + spotSize);
        corners[first + 3] = new(Vector2.Transform(new(area.x, area.bottom), toPixels), color, new(spot.X, spot.Y + spotSize.Y));
        addQuad(first, around.corner, around.corner + around.size);
    }

    void beginText(bool moves)
    {
        if (setAge != atlas.age)
        {
            sets.Clear();
            setFor = default;
            setAge = atlas.age;
        }
        isMoving = moves && lastScaleCount > 0;
        atlas.lettersLeft = moves ? newLettersPerFrame : int.MaxValue;
        scaleCount = 0;
    }

    void endText()
    {
        Array.Copy(scales, lastScales, scaleCount);
        lastScaleCount = scaleCount;
    }

    /// <summary>Whether the previous frame also contained text in this scale. If not, the text is probably changing its size, and drawing
    /// letters in the exact size would be a waste of time.</summary>
    bool isStill(float scale)
    {
        if (scaleCount == 0 || scales[scaleCount - 1] != scale)
        {
            bool known = false;
            for (int i = 0; i < scaleCount; i++)
                known |= scales[i] == scale;
            if (!known && scaleCount < mostScales)
                scales[scaleCount++] = scale;
        }
        if (!isMoving)
            return true;
        for (int i = 0; i < lastScaleCount; i++)
            if (lastScales[i] == scale)
                return true;
        return false;
    }

    GlyphSet setOf(Typeface face, float size, bool exact)
    {
        var key = (face, (int)(size * 16 + .5f), exact);
        if (set != null && setFor == key)
            return set;
        if (!sets.TryGetValue(key, out set))
            sets[key] = set = new(face, size, exact);
        setFor = key;
        return set;
    }
}
