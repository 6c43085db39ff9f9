using System.Buffers.Binary;
using System.Text;
using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace Orvane.Stage;

/// <summary>A single font. The widths of its letters are measured once at a large size. So the letters of a text keep their distances when
/// the window changes its size.</summary>
public sealed class Typeface
{
    const float measured = 2048;
    const char unknown = '\uFFFD';

    readonly Dictionary<int, float> advances = [];
    readonly float[] latin = new float[0x250];

    /// <summary>Creates a replacement for fonts that cannot be read. Texts then need their usual room, but are invisible.</summary>
    internal Typeface()
    {
        ascent = 1.07f;
        descent = .29f;
        Array.Fill(latin, .55f);
    }

    /// <param name="isOfSystem">Whether the font belongs to the operating system. Its checksums are not compared then. They are sometimes
    /// wrong, although the file is not damaged.</param>
    public Typeface(byte[] file, bool isOfSystem = false)
    {
        unpack(file);
        prove(file, !isOfSystem);
        source = new StbTrueTypeSharpLoader(new()).Load(file);
        int units = BinaryPrimitives.ReadUInt16BigEndian(table(file, "head"u8)[18..]);
        var lines = table(file, "hhea"u8);
        ascent = BinaryPrimitives.ReadInt16BigEndian(lines[4..]) / (float)units;
        descent = -BinaryPrimitives.ReadInt16BigEndian(lines[6..]) / (float)units;
        Array.Fill(latin, float.NaN);
    }

    /// <summary>Draws single letters of the font. Null if the font could not be read. Its methods expect the height of a line and not the
    /// size of the font, so multiply the size by `lineHeight`.</summary>
    public IFontSource? source { get; }

    /// <summary>The distance from the top of a line to its baseline. `descent` is the distance from the baseline to the bottom. Both are
    /// for a font size of 1.</summary>
    public float ascent { get; }
    public float descent { get; }
    public float lineHeight => ascent + descent;

    public int glyph(Rune letter) => source?.GetGlyphId(letter.Value) ?? source?.GetGlyphId(unknown) ?? 0;

    public bool has(Rune letter) => source?.GetGlyphId(letter.Value) is > 0;

    /// <summary>Returns the font that can draw this letter. If this font does not contain it, that is a font of the operating
    /// system.</summary>
    public Typeface drawerOf(Rune letter) =>
        source == null || has(letter) || Rune.IsControl(letter) ? this : SpareFonts.ofSystem.with(letter) ?? this;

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
        var face = drawerOf(letter);
        face.source!.GetGlyphMetrics(face.glyph(letter), measured * face.lineHeight, out int advance, out _, out _, out _, out _);
        return advance / measured;
    }

    /// <summary>Lets the program use a file that contains several fonts. The list of the first font's tables is copied to the start of the
    /// file, so that the file looks as if it contained only this font. The copy overwrites only data that is not needed.</summary>
    static void unpack(byte[] file)
    {
        if (!file.AsSpan(0, 4).SequenceEqual("ttcf"u8))
            return;
        int first = (int)BinaryPrimitives.ReadUInt32BigEndian(file.AsSpan(12)),
            tables = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(first + 4));
        file.AsSpan(first, 12 + 16 * tables).CopyTo(file);
    }

    /// <summary>Throws an exception if the font file is damaged. This check is necessary because the library that draws letters does not
    /// check anything, so a damaged file would crash the program.</summary>
    static void prove(byte[] file, bool bySums)
    {
        bool hasCurves = file.AsSpan(0, 4).SequenceEqual("OTTO"u8);
        if (!hasCurves && BinaryPrimitives.ReadUInt32BigEndian(file) != 0x00010000)
            throw new InvalidDataException("This is no TrueType font.");
        foreach (string name in (string[])["cmap", "head", "hhea", "hmtx", "maxp", .. hasCurves ? (string[])["CFF "] : ["glyf", "loca"]])
            table(file, Encoding.ASCII.GetBytes(name));
        int tables = BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4));
        for (int i = 0; i < tables; i++)
        {
            var entry = file.AsSpan(12 + 16 * i, 16);
            uint sum = 0,
                start = BinaryPrimitives.ReadUInt32BigEndian(entry[8..]),
                length = BinaryPrimitives.ReadUInt32BigEndian(entry[12..]);
            var data = file.AsSpan(checked((int)start), checked((int)length));
            if (!bySums)
                continue;
            for (; data.Length >= 4; data = data[4..])
                sum += BinaryPrimitives.ReadUInt32BigEndian(data);
            for (int place = 0; place < data.Length; place++)
                sum += (uint)data[place] << 24 - 8 * place;
            // One number in this table of the font is the checksum of the whole file. It was written after the checksum of the table had
            // been calculated, so it is left out of the sum.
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
