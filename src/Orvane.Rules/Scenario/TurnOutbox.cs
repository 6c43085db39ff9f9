namespace Orvane.Rules;

/// <summary>Turns that were played here for somebody at another device. Each stands in the
/// folder of its match, and beside it the archive in which it travels.</summary>
public static class TurnOutbox
{
    public static string archiveOf(string turn) => turn + SharedData.zipFileExtension;

    /// <summary>The archives stay: whoever has sent one may have to send it again.</summary>
    public static bool holds(string turn) => File.Exists(archiveOf(turn));

    /// <summary>An empty folder. Cut off here, nothing stands in the match that would pass for a turn that was sent.</summary>
    public static string packingFolder() => emptyFolder("packing");

    static string emptyFolder(string name)
    {
        string folder = Path.Combine(PathGameData.pathToTempTurnDir, name);
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>At the start: the last run may have ended while it packed.</summary>
    public static void clear() => SystemUtil.deleteDir(PathGameData.pathToTempTurnDir, recursive: true);

    /// <summary>Packs a saved game as this turn. First comes the archive, then the turn's folder:
    /// once that stands there, the match waits for the others.</summary>
    /// <returns>What could not be written; null when all is well.</returns>
    public static string? put(Action save, string packing, string turn)
    {
        string place = packing;
        try
        {
            save();
            place = turn;
            // Without a folder beside it the archive would pass for one that has arrived.
            Directory.CreateDirectory(turn);
            if (!ZipUtils.CompressDirectory(archiveOf(turn), packing))
                return archiveOf(turn);
            GameFolder.copy(packing, turn);
            return null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError(failure.Message);
            return place;
        }
        finally
        {
            SystemUtil.deleteDir(packing, recursive: true);
            if (Directory.Exists(turn) && !Directory.EnumerateFileSystemEntries(turn).Any())
            {
                SystemUtil.deleteFile(archiveOf(turn));
                SystemUtil.deleteDir(turn, recursive: false);
            }
        }
    }

    /// <summary>Damaged, a turn comes back from its archive, or its player would have it again.</summary>
    public static void restore(string matchFolder)
    {
        // Where nobody may look there is nothing.
        foreach (string archive in Directory.GetFiles(matchFolder, "*" + SharedData.zipFileExtension, new EnumerationOptions()))
        {
            string turn = archive[..^SharedData.zipFileExtension.Length];
            if (!Directory.Exists(turn) || TurnInbox.isTurn(turn))
                continue;
            string unpacked = "";
            try
            {
                unpacked = emptyFolder("restoring");
                if (TurnInbox.unpack(archive, unpacked) && TurnInbox.isTurn(unpacked))
                    GameFolder.copy(unpacked, turn);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                Debugger.LogWarning($"{turn} is damaged and did not come back: {problem.Message}");
            }
            finally
            {
                SystemUtil.deleteDir(unpacked, recursive: true);
            }
        }
    }
}
