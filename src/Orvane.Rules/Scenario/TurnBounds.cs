using System.IO.Compression;

namespace Orvane.Rules;

/// <summary>How much of one thing that arrives is unpacked or read. A turn has eleven files and a third of a megabyte,
/// and somebody may send all turns of a match: whatever is larger was made to keep the game from running.</summary>
sealed class TurnBounds
{
    const int mostFiles = 2000;

    const long mostBytes = 64 << 20;

    // Data grow to many times their size. But the statistics of a long war on a large map have some megabytes,
    // and a match whose turns are too large would be gone.
    const long mostData = 16 << 20;

    int files;
    long bytes;

    public static bool allow(string folder)
    {
        try
        {
            // Links may lead round in a circle.
            EnumerationOptions all = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
            return new TurnBounds().admit(
                new DirectoryInfo(folder)
                    .EnumerateFileSystemInfos("*", all)
                    .Select(one => (one.Name, one is FileInfo file ? file.Length : 0))
            );
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{folder} cannot be looked into: {problem.Message}");
            return false;
        }
    }

    /// <summary>To be asked before an archive is opened: that puts its whole list into memory, and
    /// a million names hold up everything else. So its files are counted where they lie.</summary>
    public static bool allowToOpen(string archive)
    {
        const int listEntry = 0x02014b50,
            longestEnd = 22 + ushort.MaxValue;
        using var file = File.OpenRead(archive);
        using BinaryReader reader = new(file);
        byte[] end = new byte[Math.Min(file.Length, longestEnd)];
        file.Seek(-end.Length, SeekOrigin.End);
        file.ReadExactly(end);
        int at = end.AsSpan().LastIndexOf("PK\x05\x06"u8);
        // Whoever opens it will find that it is none, or only a part.
        if (at < 0 || at + 22 > end.Length)
            return true;
        uint list = BitConverter.ToUInt32(end, at + 16);
        // Another list, for what is too much for this one, would count instead.
        if (list == uint.MaxValue || new[] { 4, 6, 8, 10 }.Any(field => BitConverter.ToUInt16(end, at + field) == ushort.MaxValue))
            return false;
        file.Position = list;
        int count = 0;
        while (count <= mostFiles && file.Position + 46 <= file.Length && reader.ReadInt32() == listEntry)
        {
            file.Seek(24, SeekOrigin.Current);
            int name = reader.ReadUInt16(),
                more = reader.ReadUInt16(),
                comment = reader.ReadUInt16();
            file.Seek(12 + name + more + comment, SeekOrigin.Current);
            count++;
        }
        return count <= mostFiles;
    }

    /// <summary>Whatever one archive holds counts together, also what lies in archives inside it.</summary>
    public bool admit(ZipArchive archive) => admit(archive.Entries.Select(entry => (entry.Name, entry.Length)));

    bool admit(IEnumerable<(string name, long size)> more)
    {
        foreach (var (name, size) in more)
        {
            bool isData = name.EndsWith(PathGameData.dataFileExt, StringComparison.OrdinalIgnoreCase);
            if (++files > mostFiles || size > (isData ? mostData : mostBytes) || (bytes += size) > mostBytes)
                return false;
        }
        return true;
    }
}
