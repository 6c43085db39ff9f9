using System.IO.Compression;
using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

/// <summary>The reason why a downloaded scenario could not be installed.</summary>
/// <param name="remedy">The key of a text that tells the player what to do about it. Empty if there is none.</param>
sealed record Refusal(string reason, string remedy = "");

/// <summary>Manages the folders of downloaded scenarios. A new version is prepared in another folder and then moved to its place in a
/// single step. So the scenario is complete at any time, even after a crash.</summary>
static class ScenarioFolders
{
    const long mostBytes = 2L << 30;
    const int mostFiles = 20_000;

    // Returns the largest size that is allowed for a file in a downloaded archive, in bytes. Files are read into memory as a whole. The
    // limit for data files is lower, because they need many times their size in memory.
    static long mostIn(ZipArchiveEntry entry) =>
        entry.Name.EndsWith(PathGameData.dataFileExt, StringComparison.OrdinalIgnoreCase) ? 8L << 20 : 64L << 20;

    // The folders that downloads and updates use for their work. They are on the same disk as the installed scenarios, so that a folder can
    // be moved without copying it.
    static string working => PathGameData.pathToTempDownloadDir;
    static string replaced => Path.Combine(working, "replaced");
    static string rubbish => Path.Combine(working, "rubbish");
    static string prepared => Path.Combine(working, "new");
    static string archives => Path.Combine(working, "archives");

    /// <summary>Returns the path at which the downloaded archive of a scenario is stored.</summary>
    public static string archive(string name) => Path.Combine(archives, name + SharedData.zipFileExtension);

    // The folder in which a scenario is prepared. It is structured like the data folder of the program, so that the trial of the scenario
    // finds pictures and texts at their usual places.
    static string preparation(string name) => Path.Combine(prepared, name);

    /// <summary>The folder of a new version that has been unpacked but not installed yet.</summary>
    public static string readied(string name) => Path.Combine(preparation(name), PathGameData.gameLevelsDir, name);

    static string place(string name) => Path.Combine(PathGameData.pathToDownloadedScenarios, name);

    /// <summary>Returns the name if a downloaded scenario can have a folder with this name on every system, otherwise null. The names of
    /// scenarios that ship with the game are not allowed.</summary>
    public static string? folderName(string name) =>
        SystemUtil.singleName(name) is { Length: <= 100 } single
        // Some systems ignore dots and spaces at the end of a name, so such a name could lead to the folder of another scenario.
        && single.TrimEnd('.', ' ') == single
        && Path.GetFullPath(place(single)) == Path.Combine(Path.GetFullPath(PathGameData.pathToDownloadedScenarios), single)
        && !SharedData.defaultScenarios.Contains(single, StringComparer.OrdinalIgnoreCase)
            ? single
            : null;

    /// <summary>Whether a scenario of that name is installed and can be read.</summary>
    public static bool isWhole(string name) => isScenario(place(name), name);

    public static bool exists(string name) => Directory.Exists(place(name));

    static bool isScenario(string folder, string name)
    {
        QV_ScenarioModel? scenario = null;
        string file = Path.Combine(folder, PathGameData.scenarioDataFileName);
        return File.Exists(file) && ScenarioController.loadScenarioFile(file, ref scenario) && scenario!.name == name;
    }

    /// <summary>Unpacks a downloaded scenario, and checks whether a war can be played with it. Returns the reason if it cannot be
    /// installed, otherwise null. This is slow, so call it on another thread.</summary>
    public static Refusal? prepare(string archive, string name, Action<float> progress)
    {
        string folder = preparation(name);
        SystemUtil.deleteDir(folder, recursive: true);
        Refusal? refusal;
        try
        {
            refusal = refuse(archive) ?? unpack(archive, name, progress);
        }
        // Every exception is caught, because a damaged archive must not prevent the installation of other scenarios.
        catch (Exception problem)
        {
            refusal = new(problem.Message);
        }
        SystemUtil.deleteFile(archive);
        if (refusal != null)
            SystemUtil.deleteDir(folder, recursive: true);
        return refusal;
    }

    static Refusal? unpack(string archive, string name, Action<float> progress)
    {
        string folder = preparation(name);
        if (!ZipUtils.DecompressArchiveFile(archive, Path.Combine(folder, PathGameData.gameLevelsDir), false, progress, mostBytes))
            return new("the archive cannot be unpacked");
        string? fault = isScenario(readied(name), name) ? ScenarioTrial.fault(name, folder) : "the archive holds another scenario, or none";
        return fault == null ? null : new(fault, isForNewerGame(readied(name)) ? "Store_NeedsNewerGame" : "");
    }

    /// <summary>Whether the scenario was made for a newer version of the game. If this version cannot read it, that does not mean that it
    /// is damaged.</summary>
    static bool isForNewerGame(string folder)
    {
        var record = ParserUtil.getFromDict<Dictionary<string, object?>>(
            ParserUtil.load(Path.Combine(folder, PathGameData.scenarioDataFileName)),
            "scenario"
        );
        return version(ParserUtil.getStringFromDict(record, "saveVersion", "")) > version(SharedData.saveSystemVersion);

        static float version(string text) => ParserUtil.toFloat(text, 0);
    }

    /// <summary>Returns the reason if the archive is too large to be unpacked, otherwise null. This is checked before anything is written
    /// to the disk.</summary>
    static Refusal? refuse(string archive)
    {
        try
        {
            using var zip = ZipFile.OpenRead(archive);
            decimal bytes = zip.Entries.Sum(entry => (decimal)entry.Length);
            return zip.Entries.Count > mostFiles || bytes > mostBytes || zip.Entries.Any(entry => entry.Length > mostIn(entry))
                    ? new($"{zip.Entries.Count} files of {bytes} bytes are too much")
                // Disks store files in blocks, so each file may need up to 4096 bytes more than its size.
                : bytes + 4096 * zip.Entries.Count > new DriveInfo(Path.GetFullPath(working)).AvailableFreeSpace
                    ? new($"{bytes} bytes find no room", "Store_DeviceFull")
                : null;
        }
        catch (Exception problem) when (problem is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return new(problem.Message);
        }
    }

    // The file that contains the version of a scenario. It is written when the scenario has been checked successfully. It is in the
    // scenario's own folder, so that both are always moved together.
    static string mark(string folder) => Path.Combine(folder, "version");

    /// <summary>Writes down the version of a scenario that was checked successfully. If it is not installed before the program ends, it can
    /// be installed after the next start.</summary>
    public static void keep(string name, string version)
    {
        try
        {
            File.WriteAllText(mark(readied(name)), version);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{name} will have to be fetched again after this run: {problem.Message}");
        }
    }

    /// <summary>The scenarios that were downloaded and checked in an earlier run of the program, but not installed.</summary>
    public static IEnumerable<(string name, string version)> kept() =>
        Directory.Exists(prepared)
            ? Directory
                .GetDirectories(prepared)
                .Select(Path.GetFileName)
                .OfType<string>()
                .Where(name => File.Exists(mark(readied(name))) && isScenario(readied(name), name))
                .Select(name => (name, File.ReadAllText(mark(readied(name)))))
                .ToList()
            : [];

    /// <summary>Returns the version of an installed scenario. Null when it is not known.</summary>
    public static string? installedVersion(string name)
    {
        try
        {
            return File.Exists(mark(place(name))) ? File.ReadAllText(mark(place(name))) : null;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public static void giveUp(string name) => throwAway(preparation(name));

    /// <summary>Replaces the installed version of a scenario by the new one. Returns false if the system does not allow that. The old
    /// version then stays.</summary>
    public static bool install(string name)
    {
        string old = Path.Combine(replaced, name);
        try
        {
            Directory.CreateDirectory(PathGameData.pathToDownloadedScenarios);
            Directory.CreateDirectory(replaced);
            // Moves the installed version to the folder `replaced`. If no version is installed, an interrupted update may have left the
            // only copy in `replaced`, so nothing there may be deleted yet.
            if (exists(name))
            {
                throwAway(old);
                SystemUtil.moveDir(place(name), old);
            }
            SystemUtil.moveDir(readied(name), place(name));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError($"{name} could not be installed: {problem.Message}");
            putBack(old);
            return false;
        }
        throwAway(old);
        throwAway(preparation(name));
        return true;
    }

    /// <summary>Deletes a scenario. Its folder is first moved away, so that the scenario disappears at once, even if one of its files is
    /// still being used.</summary>
    public static bool delete(string name) =>
        !exists(name)
        // An interrupted update may have left an old version in `replaced`. It must be deleted too, because it would otherwise be installed
        // again at the next start of the program.
        || throwAway(Path.Combine(replaced, name)) && throwAway(place(name));

    static bool throwAway(string folder)
    {
        if (!Directory.Exists(folder))
            return true;
        try
        {
            Directory.CreateDirectory(rubbish);
            string name = Path.GetFileName(folder);
            int number = 0;
            while (Directory.Exists(Path.Combine(rubbish, $"{name}-{number}")))
                number++;
            string thrown = Path.Combine(rubbish, $"{name}-{number}");
            SystemUtil.moveDir(folder, thrown);
            Task.Run(() => SystemUtil.deleteDir(thrown, recursive: true));
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError($"{folder} could not be deleted: {problem.Message}");
            return false;
        }
    }

    static void putBack(string old)
    {
        string name = Path.GetFileName(old);
        try
        {
            if (Directory.Exists(old) && !exists(name))
                SystemUtil.moveDir(old, place(name));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // The error is only logged, because the next start of the program tries to restore the old version again.
            Debugger.LogError($"{name} could not be put back: {problem.Message}");
        }
    }

    /// <summary>Called at the start of the program. If an update was interrupted, the old version is restored. All other remains of
    /// downloads are deleted.</summary>
    public static void finish()
    {
        try
        {
            putInOrder();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{working} could not be put in order: {problem.Message}");
        }
    }

    static void putInOrder()
    {
        if (Directory.Exists(replaced))
            foreach (string old in Directory.GetDirectories(replaced))
                putBack(old);
        // Deletes only the folders that were made for updates, because players may have put files of their own next to them. `replaced`
        // stays if one of the old versions in it could not be put back.
        bool isAllBack = !Directory.Exists(replaced) || Directory.GetDirectories(replaced).All(old => exists(Path.GetFileName(old)));
        foreach (string folder in isAllBack ? (string[])[replaced, rubbish, archives] : [rubbish, archives])
            SystemUtil.deleteDir(folder, recursive: true);
        if (Directory.Exists(prepared))
            foreach (
                string name in Directory
                    .GetDirectories(prepared)
                    .Select(path => Path.GetFileName(path))
                    .Except(kept().Select(one => one.name))
            )
                SystemUtil.deleteDir(preparation(name), recursive: true);
    }
}
