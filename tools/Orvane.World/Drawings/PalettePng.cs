using System.Buffers.Binary;
using System.IO.Compression;
using SkiaSharp;

namespace Orvane.World.Drawings;

/// <summary>Writes PNG files with a palette of 256 colours. Flat drawings need no more, and the files are a quarter as large.</summary>
static class PalettePng
{
    public static byte[] of(SKSurface surface)
    {
        using SKImage image = surface.Snapshot();
        using SKBitmap bitmap = new(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        image.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        return write(bitmap.GetPixelSpan(), image.Width, image.Height);
    }

    /// <summary>Returns the picture of a file, shrunk to the given width in pixels.</summary>
    public static byte[] shrunk(string path, int width)
    {
        using SKBitmap whole = SKBitmap.Decode(path) ?? throw new InvalidDataException($"{path} is no picture.");
        int height = whole.Height * width / whole.Width;
        using SKBitmap small = whole.Resize(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), new SKSamplingOptions(SKCubicResampler.Mitchell));
        return write(small.GetPixelSpan(), width, height);
    }

    static byte[] write(ReadOnlySpan<byte> pixels, int width, int height)
    {
        Dictionary<uint, int> counts = [];
        uint[] colours = new uint[width * height];
        for (int i = 0; i < colours.Length; i++)
        {
            uint colour = BinaryPrimitives.ReadUInt32BigEndian(pixels[(4 * i)..]);
            if ((colour & 255) == 0) colour = 0;
            colours[i] = colour;
            counts[colour] = counts.GetValueOrDefault(colour) + 1;
        }
        uint[] palette = choose(counts);
        Dictionary<uint, byte> places = [];
        foreach (uint colour in counts.Keys) places[colour] = nearest(palette, colour);
        byte[] rows = new byte[(width + 1) * height];
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) rows[y * (width + 1) + x + 1] = places[colours[y * width + x]];

        using MemoryStream png = new();
        png.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        byte[] header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        (header[8], header[9]) = (8, 3);
        chunk(png, "IHDR", header);
        chunk(png, "PLTE", [.. palette.SelectMany(c => new[] { (byte)(c >> 24), (byte)(c >> 16), (byte)(c >> 8) })]);
        chunk(png, "tRNS", [.. palette.Select(c => (byte)c)]);
        using MemoryStream packed = new();
        using (ZLibStream zip = new(packed, CompressionLevel.SmallestSize, leaveOpen: true)) zip.Write(rows);
        chunk(png, "IDAT", packed.ToArray());
        chunk(png, "IEND", []);
        return png.ToArray();
    }

    // The 48 most frequent colours come first. The rest of the palette is for the many half tones at the edges: first those that are
    // frequent and differ most from all chosen colours.
    static uint[] choose(Dictionary<uint, int> counts)
    {
        (uint colour, int count)[] byUse = [.. counts.Select(p => (p.Key, p.Value)).OrderByDescending(p => p.Value).ThenBy(p => p.Key)];
        if (byUse.Length <= 256) return [.. byUse.Select(p => p.colour)];
        List<uint> chosen = [.. byUse.Take(48).Select(p => p.colour)];
        int[] away = [.. byUse.Select(p => chosen.Min(c => distance(c, p.colour)))];
        while (chosen.Count < 256)
        {
            int best = 0;
            double most = -1;
            for (int i = 0; i < byUse.Length; i++)
            {
                double gain = away[i] * Math.Sqrt(byUse[i].count);
                if (gain > most) (best, most) = (i, gain);
            }
            if (most <= 0) break;
            uint next = byUse[best].colour;
            chosen.Add(next);
            for (int i = 0; i < byUse.Length; i++) away[i] = Math.Min(away[i], distance(next, byUse[i].colour));
        }
        return [.. chosen];
    }

    static byte nearest(uint[] palette, uint colour)
    {
        int best = 0, least = int.MaxValue;
        for (int i = 0; i < palette.Length && least > 0; i++)
            if (distance(palette[i], colour) is var d && d < least) (best, least) = (i, d);
        return (byte)best;
    }

    static int distance(uint a, uint b)
    {
        int sum = 0;
        for (int shift = 0; shift < 32; shift += 8)
        {
            int step = (int)(a >> shift & 255) - (int)(b >> shift & 255);
            sum += step * step;
        }
        return sum;
    }

    static void chunk(Stream png, string name, byte[] content)
    {
        byte[] named = [.. name.Select(letter => (byte)letter), .. content];
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, content.Length);
        png.Write(number);
        png.Write(named);
        BinaryPrimitives.WriteUInt32BigEndian(number, checksum(named));
        png.Write(number);
    }

    static uint checksum(byte[] bytes)
    {
        uint sum = uint.MaxValue;
        foreach (byte value in bytes)
        {
            sum ^= value;
            for (int bit = 0; bit < 8; bit++) sum = (sum & 1) != 0 ? sum >> 1 ^ 0xEDB88320 : sum >> 1;
        }
        return ~sum;
    }
}
