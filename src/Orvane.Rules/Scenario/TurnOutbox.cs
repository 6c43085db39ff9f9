namespace Orvane.Rules;

/// <summary>Turns that were played here for somebody at another device. Each turn has its own folder inside the folder of its match. The
/// archive that is sent is next to the turn's folder.</summary>
public static class TurnOutbox
{
    public static string archiveOf(string turn) => turn + SharedData.zipFileExtension;

    /// <summary>Whether the turn was packed here. Its archive is kept, because it may have to be sent again.</summary>
    public static bool holds(string turn) => File.Exists(archiveOf(turn));

    /// <summary>Creates an empty folder for packing. It is not in the folder of the match, so that a turn whose packing was interrupted
    /// cannot be mistaken for one that was sent.</summary>
    public static string packingFolder() => emptyFolder("packing");

    static string emptyFolder(string name)
    {
        string folder = Path.Combine(PathGameData.pathToTempTurnDir, name);
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>Removes what is left if the last run ended while it packed a turn. Call this when the program starts.</summary>
    public static void clear() => SystemUtil.deleteDir(PathGameData.pathToTempTurnDir, recursive: true);

    /// <summary>Packs a saved war as this turn. The archive is written before the files in the turn's folder, because the match waits for
    /// the other players as soon as that folder is complete.</summary>
    /// <returns>The path that could not be written. Null when everything was written.</returns>
    public static string? put(Action save, string packing, string turn)
    {
        string place = packing;
        try
        {
            save();
            place = turn;
            // The empty folder of the turn is created first. Without this folder, the archive next to it would be mistaken for one that has
            // arrived.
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

    /// <summary>Restores damaged turns from their archives. Otherwise their player would have to play them again.</summary>
    public static void restore(string matchFolder)
    {
        // Uses the default options, because they skip files that cannot be read.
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
