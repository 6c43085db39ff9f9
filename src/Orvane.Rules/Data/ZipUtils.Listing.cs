using System.IO.Compression;
using System.Text;

namespace Orvane.Rules;

// What is in an archive, for developers.
public static partial class ZipUtils
{
    const string rule = "------------  ---------- ----- ---------- ------------------- --------   ------\n";

    /// <summary>Whole per cent saved, halves to the even neighbour.</summary>
    public static int GetCompressionRatio(long packedSize, long unpackedSize) =>
        unpackedSize < 1 || unpackedSize < packedSize ? 0 : (int)Math.Round((1 - (double)packedSize / unpackedSize) * 100);

    /// <summary>Letters of the file attributes that MS-DOS (0) and NTFS (10) keep; empty for other systems.</summary>
    public static string InterpretExternalAttributes(int hostSystem, int attributes)
    {
        (char letter, int bit)[] letters = [('D', 0x10), ('V', 0x08), ('r', 0x01), ('a', 0x20), ('s', 0x04), ('h', 0x02), ('d', 0x04)];
        (char letter, int bit)[] more =
        [
            ('E', 0x4000),
            ('n', 0x2000),
            ('O', 0x1000),
            ('C', 0x0800),
            ('R', 0x0400),
            ('S', 0x0200),
            ('T', 0x0100),
        ];
        return hostSystem is not (0 or 10)
            ? ""
            : string.Concat(
                (hostSystem == 10 ? letters.Concat(more) : letters).Select(one => (attributes & one.bit) != 0 ? one.letter : '-')
            );
    }

    static string table(string fileName, IReadOnlyCollection<ZipArchiveEntry> entries)
    {
        var files = entries.Where(entry => !isFolder(entry)).ToList();
        if (files.Count == 0)
            return "\nArchive is empty!";

        var text = new StringBuilder("\nName              Length Ratio Size           Date & time     CRC-32     Attr\n").Append(rule);
        foreach (var entry in entries)
            if (isFolder(entry))
                text.Append($"\nDirectory {entry.FullName}");
            else
                // Entries written elsewhere than on MS-DOS keep other attributes in the upper half.
                text.Append($"{entry.FullName}\n\n{"", -12}{(entry.IsEncrypted ? "*" : " ")} ")
                    .Append(sizes(entry.Length, entry.CompressedLength, entry.LastWriteTime.DateTime))
                    .Append($" {entry.Crc32, 8:x}   {InterpretExternalAttributes(0, entry.ExternalAttributes & 0xFF), 4}\n")
                    .Append(rule);

        long total = files.Sum(entry => entry.Length);
        long packed = files.Sum(entry => entry.CompressedLength);
        int saved = GetCompressionRatio(packed, total);
        var archive = new FileInfo(fileName);
        return text.Append($"\n{files.Count + " entries", -12}  {total, 10:0}  {saved, 3}% {archive.Length, 10:0} ")
            .Append($"{archive.LastWriteTime, 10:d} {archive.LastWriteTime:hh:mm:ss}\n")
            .Append(rule)
            .ToString();
    }

    static string sizes(long size, long packed, DateTime written) =>
        $"{size, 10:0}  {GetCompressionRatio(packed, size), 3}% {packed, 10:0} {written, 10:d} {written:hh:mm:ss}";
}
