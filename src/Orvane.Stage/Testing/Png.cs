using System.Buffers.Binary;
using System.IO.Compression;

namespace Orvane.Stage;

/// <summary>Writes PNG files without a graphics device.</summary>
public static class Png
{
    static readonly uint[] checks =
    [
        .. Enumerable
            .Range(0, 256)
            .Select(start =>
            {
                uint value = (uint)start;
                for (int bit = 0; bit < 8; bit++)
                    value = (value & 1) != 0 ? 0xEDB88320 ^ value >> 1 : value >> 1;
                return value;
            }),
    ];

    /// <summary>Writes a picture. `pixels` has four bytes per pixel: red, green, blue
    /// and alpha, with colours not multiplied by alpha.</summary>
    public static void write(string path, int width, int height, byte[] pixels)
    {
        using var file = File.Create(path);
        file.Write([0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A]);
        Span<byte> head = stackalloc byte[13];
        BinaryPrimitives.WriteInt32BigEndian(head, width);
        BinaryPrimitives.WriteInt32BigEndian(head[4..], height);
        head[8] = 8;
        head[9] = 6;
        chunk(file, "IHDR"u8, head);

        using var packed = new MemoryStream();
        using (var zip = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            for (int row = 0; row < height; row++)
            {
                zip.WriteByte(0);
                zip.Write(pixels, row * width * 4, width * 4);
            }
        chunk(file, "IDAT"u8, packed.GetBuffer().AsSpan(0, (int)packed.Length));
        chunk(file, "IEND"u8, []);
    }

    static void chunk(Stream file, ReadOnlySpan<byte> name, ReadOnlySpan<byte> data)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        file.Write(number);
        file.Write(name);
        file.Write(data);
        uint check = uint.MaxValue;
        foreach (byte one in name)
            check = checks[(byte)(check ^ one)] ^ check >> 8;
        foreach (byte one in data)
            check = checks[(byte)(check ^ one)] ^ check >> 8;
        BinaryPrimitives.WriteUInt32BigEndian(number, ~check);
        file.Write(number);
    }
}
