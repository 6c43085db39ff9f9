using System.IO.Compression;

namespace Orvane.Rules;

/// <summary>Packs and unpacks the archives of e-mail turns and scenarios. Nothing is ever written outside the target folder.</summary>
public static class ZipUtils
{
    /// <summary>Packs a folder without its empty subfolders. The archive gets its final name only when it is complete.</summary>
    public static bool CompressDirectory(string outPathname, string folderName)
    {
        string unfinished = outPathname + ".part";
        try
        {
            using (var packed = new FileStream(unfinished, FileMode.Create))
            {
                using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
                    foreach (
                        string file in Directory.EnumerateFiles(folderName, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
                    )
                        archive.CreateEntryFromFile(file, Path.GetRelativePath(folderName, file).Replace('\\', '/'));
                packed.Flush(flushToDisk: true);
            }
            SystemUtil.insist(() => File.Move(unfinished, outPathname, overwrite: true));
            return true;
        }
        catch (Exception e)
        {
            Debugger.LogError($"Could not compress directory {folderName} : {e}");
            SystemUtil.deleteFile(unfinished);
            return false;
        }
    }

    /// <summary>Unpacks an archive. False when that failed. If a file in the archive is refused or damaged, the remaining files are still
    /// unpacked. Progress runs from 0 to 1.</summary>
    /// <param name="mostBytes">An archive that would unpack to more bytes is not unpacked at all.</param>
    public static bool DecompressArchiveFile(
        string fileName,
        string targetDir,
        bool removeZipFile = false,
        Action<float>? progressCallback = null,
        long mostBytes = long.MaxValue
    )
    {
        bool done = reported(() =>
        {
            using var file = File.OpenRead(fileName);
            using var archive = new ZipArchive(file);
            // The stated lengths are enough for this check, because a file is never unpacked to more than its stated length.
            if (archive.Entries.Sum(entry => (decimal)entry.Length) > mostBytes)
                throw new InvalidDataException($"{fileName} would unpack to more than {mostBytes} bytes");
            return extract(archive, targetDir, progressCallback);
        });
        if (removeZipFile)
            SystemUtil.deleteFile(fileName);
        return done;
    }

    static bool extract(ZipArchive archive, string targetDir, Action<float>? progressCallback)
    {
        bool all = true;
        int handled = 0;
        foreach (var entry in archive.Entries)
        {
            if (!isFolder(entry) && !ExtractFile(entry, targetDir))
            {
                Debugger.LogWarning("Extraction failed " + entry.FullName);
                all = false;
            }
            progressCallback?.Invoke((float)++handled / archive.Entries.Count);
        }
        return all;
    }

    /// <summary>Unpacks one file of an archive. False when its name leads out of the folder, or when it is damaged.</summary>
    public static bool ExtractFile(ZipArchiveEntry entry, string targetDir)
    {
        if (SystemUtil.pathInside(targetDir, withoutRoot(entry.FullName)) is not { } target)
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        SystemUtil.beforeChange?.Invoke();
        entry.ExtractToFile(target, overwrite: true);
        if (isWhole(entry, target))
            return true;
        File.Delete(target);
        return false;
    }

    // The archive contains a checksum of each file. This checksum must be compared here, because reading the file does not check it.
    static bool isWhole(ZipArchiveEntry entry, string file)
    {
        using var content = File.OpenRead(file);
        return Checksum.of(content) == entry.Crc32;
    }

    static string withoutRoot(string name) => (name is [_, ':', ..] && char.IsAsciiLetter(name[0]) ? name[2..] : name).TrimStart('/', '\\');

    static bool isFolder(ZipArchiveEntry entry) => entry.FullName.EndsWith('/');

    static bool reported(Func<bool> work)
    {
        try
        {
            return work();
        }
        catch (Exception e)
        {
            Debugger.Log("Exception decompressing - " + e);
            return false;
        }
    }
}
