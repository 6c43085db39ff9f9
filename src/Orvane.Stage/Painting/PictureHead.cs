using System.Buffers.Binary;

namespace Orvane.Stage;

/// <summary>Reads only the size of a picture, and not its pixels. Damaged files cannot cause an endless loop.</summary>
static class PictureHead
{
    /// <summary>Returns the size of the picture in pixels. Null if the file is damaged, or if it is neither PNG nor JPEG.</summary>
    public static (int width, int height)? read(Stream file)
    {
        Span<byte> head = stackalloc byte[24];
        int length = file.ReadAtLeast(head, 24, throwOnEndOfStream: false);
        if (length < 24)
            return null;
        if (head[0] == 0x89 && head[1..4].SequenceEqual("PNG"u8))
            return (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
        if (head[0] != 0xFF || head[1] != 0xD8)
            return null;
        file.Position = 2;
        return jpeg(file);
    }

    static (int, int)? jpeg(Stream file)
    {
        Span<byte> part = stackalloc byte[7];
        while (file.ReadByte() == 0xFF)
        {
            int mark = file.ReadByte();
            while (mark == 0xFF)
                mark = file.ReadByte();
            // Gives up, because the pixels begin or the file ends before a size was found.
            if (mark is < 0xC0 or 0xD9 or 0xDA)
                return null;
            if (file.ReadAtLeast(part, 7, throwOnEndOfStream: false) < 7)
                return null;
            if (mark is <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (BinaryPrimitives.ReadUInt16BigEndian(part[5..]), BinaryPrimitives.ReadUInt16BigEndian(part[3..]));
            file.Position += Math.Max(2, (int)BinaryPrimitives.ReadUInt16BigEndian(part)) - 7;
        }
        return null;
    }
}
