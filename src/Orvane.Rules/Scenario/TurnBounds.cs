using System.IO.Compression;

namespace Orvane.Rules;

/// <summary>How much of one thing that arrives is unpacked or read. A turn has eleven files and a third of a megabyte,
/// and somebody may send all turns of a match: whatever is larger was made to keep the game from running.</summary>
sealed class TurnBounds
{
    const int mostFiles = 2000;
    const long mostBytes = 64 << 20;

    // Data grow to many times their size.
    const long mostData = 4 << 20;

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
