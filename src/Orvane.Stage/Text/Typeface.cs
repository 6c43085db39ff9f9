using System.Buffers.Binary;
using System.Text;
using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace Orvane.Stage;

/// One font file. Widths are taken once at a great size and scaled down: letters never drift when the window is scaled.
public sealed class Typeface
{
    const float measured = 2048;
    const char unknown = '\uFFFD';

    readonly Dictionary<int, float> advances = [];
    readonly float[] latin = new float[0x250];

    /// Stands in when no font can be read: text takes room but is not seen.
    internal Typeface()
    {
        ascent = 1.07f;
        descent = .29f;
        Array.Fill(latin, .55f);
    }

    public Typeface(byte[] file)
    {
        source = new StbTrueTypeSharpLoader(new()).Load(file);
        int units = BinaryPrimitives.ReadUInt16BigEndian(table(file, "head"u8)[18..]);
        var lines = table(file, "hhea"u8);
        ascent = BinaryPrimitives.ReadInt16BigEndian(lines[4..]) / (float)units;
        descent = -BinaryPrimitives.ReadInt16BigEndian(lines[6..]) / (float)units;
        Array.Fill(latin, float.NaN);
    }

    /// Draws the single letters; null when the font could not be read. It counts sizes by the height of a line: multiply an em by `lineHeight`.
    public IFontSource? source { get; }

    /// All in parts of the em.
    public float ascent { get; }
    public float descent { get; }
    public float lineHeight => ascent + descent;

    public int glyph(Rune letter) => source?.GetGlyphId(letter.Value) ?? source?.GetGlyphId(unknown) ?? 0;

    public float advance(Rune letter)
    {
        if (letter.Value < latin.Length)
            return float.IsNaN(latin[letter.Value]) ? latin[letter.Value] = measure(letter) : latin[letter.Value];
        return advances.TryGetValue(letter.Value, out float known) ? known : advances[letter.Value] = measure(letter);
    }

    float measure(Rune letter)
    {
        if (Rune.IsControl(letter)) return 0;
        if (source == null) return .55f;
        source.GetGlyphMetrics(glyph(letter), measured * lineHeight, out int advance, out _, out _, out _, out _);
        return advance / measured;
    }

    static ReadOnlySpan<byte> table(byte[] file, ReadOnlySpan<byte> name)
    {
        int tables = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4));
        for (int i = 0; i < tables; i++)
        {
            var entry = file.AsSpan(12 + 16 * i, 16);
            if (entry[..4].SequenceEqual(name)) return file.AsSpan((int)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]));
        }
        throw new InvalidDataException($"The font has no table \"{Encoding.ASCII.GetString(name)}\".");
    }
}
