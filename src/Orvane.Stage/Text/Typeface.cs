using System.Buffers.Binary;
using System.Text;
using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace Orvane.Stage;

/// <summary>One font file. Widths are taken once at a great size and scaled down: letters never drift when the window is scaled.</summary>
public sealed class Typeface
{
    const float measured = 2048;
    const char unknown = '\uFFFD';

    readonly Dictionary<int, float> advances = [];
    readonly float[] latin = new float[0x250];

    /// <summary>Stands in when no font can be read: text takes room but is not seen.</summary>
    internal Typeface()
    {
        ascent = 1.07f;
        descent = .29f;
        Array.Fill(latin, .55f);
    }

    public Typeface(byte[] file)
    {
        prove(file);
        source = new StbTrueTypeSharpLoader(new()).Load(file);
        int units = BinaryPrimitives.ReadUInt16BigEndian(table(file, "head"u8)[18..]);
        var lines = table(file, "hhea"u8);
        ascent = BinaryPrimitives.ReadInt16BigEndian(lines[4..]) / (float)units;
        descent = -BinaryPrimitives.ReadInt16BigEndian(lines[6..]) / (float)units;
        Array.Fill(latin, float.NaN);
    }

    /// <summary>Draws the single letters; null when the font could not be read. It
    /// counts sizes by the height of a line: multiply an em by `lineHeight`.</summary>
    public IFontSource? source { get; }

    /// <summary>All in parts of the em.</summary>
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
        if (Rune.IsControl(letter))
            return 0;
        if (source == null)
            return .55f;
        source.GetGlyphMetrics(glyph(letter), measured * lineHeight, out int advance, out _, out _, out _, out _);
        return advance / measured;
    }

    /// <summary>What reads the letters trusts every number in the file: a damaged one would end the program, not throw.</summary>
    static void prove(byte[] file)
    {
        if (BinaryPrimitives.ReadUInt32BigEndian(file) != 0x00010000)
            throw new InvalidDataException("This is no TrueType font.");
        foreach (string name in (string[])["cmap", "glyf", "head", "hhea", "hmtx", "loca", "maxp"])
            table(file, Encoding.ASCII.GetBytes(name));
        int tables = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4));
        for (int i = 0; i < tables; i++)
        {
            var entry = file.AsSpan(12 + 16 * i, 16);
            uint sum = 0,
                start = BinaryPrimitives.ReadUInt32BigEndian(entry[8..]),
                length = BinaryPrimitives.ReadUInt32BigEndian(entry[12..]);
            var data = file.AsSpan(checked((int)start), checked((int)length));
            for (; data.Length >= 4; data = data[4..])
                sum += BinaryPrimitives.ReadUInt32BigEndian(data);
            for (int place = 0; place < data.Length; place++)
                sum += (uint)data[place] << 24 - 8 * place;
            // The sum of the whole file was written into this table afterwards.
            if (entry[..4].SequenceEqual("head"u8))
                sum -= BinaryPrimitives.ReadUInt32BigEndian(file.AsSpan((int)start + 8));
            if (sum != BinaryPrimitives.ReadUInt32BigEndian(entry[4..]))
                throw new InvalidDataException("The font is damaged.");
        }
    }

    static ReadOnlySpan<byte> table(byte[] file, ReadOnlySpan<byte> name)
    {
        int tables = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4));
        for (int i = 0; i < tables; i++)
        {
            var entry = file.AsSpan(12 + 16 * i, 16);
            if (entry[..4].SequenceEqual(name))
                return file.AsSpan((int)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]));
        }
        throw new InvalidDataException($"The font has no table \"{Encoding.ASCII.GetString(name)}\".");
    }
}
