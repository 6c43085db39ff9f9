using System.IO.Compression;

namespace Orvane.Rules;

/// <summary>Limits the size of an archive or folder that arrives. A turn has eleven files with a third of a megabyte in total, and the
/// limits leave room for somebody who sends all turns of a match. Anything larger was made to block the game.</summary>
sealed class TurnBounds
{
    const int mostFiles = 2000;

    const long mostBytes = 64 << 20;

    // The limit for data files is lower, because they take many times their size in memory. It cannot be much lower, because the statistics
    // of a long war on a large map take several megabytes, and a match whose turns are refused would be lost.
    const long mostData = 16 << 20;

    int files;
    long bytes;

    public static bool allow(string folder)
    {
        try
        {
            // Links are skipped, because a link may lead back to a folder that contains it, and the search would never end.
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

    /// <summary>Whether an archive may be opened. Call this first, because opening an archive reads its whole list of files into memory,
    /// and a list with a million names would block the program. This method counts the files without keeping their names.</summary>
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
        // The file is not an archive, or is incomplete. This is not checked here, because opening the file will fail.
        if (at < 0 || at + 22 > end.Length)
            return true;
        uint list = BitConverter.ToUInt32(end, at + 16);
        // These values mean that the archive has a second list of its files, for very large archives. Opening the archive would read the
        // second list, whose length is not checked here, so the archive is refused.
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

    /// <summary>Whether the files of the archive are within the limits. If it contains other archives, the files in these count
    /// too.</summary>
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
