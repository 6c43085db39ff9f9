using System.IO.Compression;
using Debugger = Orvane.Rules.Debugger;

namespace Orvane.App;

/// <summary>Why a downloaded scenario is not installed.</summary>
/// <param name="remedy">The text that tells the player how he can help himself, if he can.</param>
sealed record Refusal(string reason, string remedy = "");

/// <summary>The folders of downloaded scenarios. A new one is made ready elsewhere and then takes its place in
/// one step: whenever the program dies, each scenario stands there whole, the old one or the new one.</summary>
static class ScenarioFolders
{
    const long mostBytes = 2L << 30;
    const int mostFiles = 20_000;

    // Files are read whole: a larger one could ask for more memory than there is. Data grow to many times their size.
    static long mostIn(ZipArchiveEntry entry) =>
        entry.Name.EndsWith(PathGameData.dataFileExt, StringComparison.OrdinalIgnoreCase) ? 8L << 20 : 64L << 20;

    // Beside the scenarios on the same disk, so that a folder can change places without being copied.
    static string working => PathGameData.pathToTempDownloadDir;
    static string replaced => Path.Combine(working, "replaced");
    static string rubbish => Path.Combine(working, "rubbish");
    static string prepared => Path.Combine(working, "new");
    static string archives => Path.Combine(working, "archives");

    /// <summary>Where the download of a scenario is written to.</summary>
    public static string archive(string name) => Path.Combine(archives, name + SharedData.zipFileExtension);

    // Laid out like the program's own data, so that its pictures and texts are found where they will be.
    static string preparation(string name) => Path.Combine(prepared, name);

    /// <summary>The new version, before it takes its place.</summary>
    public static string readied(string name) => Path.Combine(preparation(name), PathGameData.gameLevelsDir, name);

    static string place(string name) => Path.Combine(PathGameData.pathToDownloadedScenarios, name);

    /// <summary>The name when it can be that of a folder of its own on every
    /// system, else null. Those of the built-in scenarios are taken.</summary>
    public static string? folderName(string name) =>
        SystemUtil.singleName(name) is { Length: <= 100 } single
        // Some systems drop these, and the name would lead to another folder.
        && single.TrimEnd('.', ' ') == single
        && Path.GetFullPath(place(single)) == Path.Combine(Path.GetFullPath(PathGameData.pathToDownloadedScenarios), single)
        && !SharedData.defaultScenarios.Contains(single, StringComparer.OrdinalIgnoreCase)
            ? single
            : null;

    /// <summary>A scenario of that name stands there and can be read.</summary>
    public static bool isWhole(string name) => isScenario(place(name), name);

    public static bool exists(string name) => Directory.Exists(place(name));

    static bool isScenario(string folder, string name)
    {
        QV_ScenarioModel? scenario = null;
        string file = Path.Combine(folder, PathGameData.scenarioDataFileName);
        return File.Exists(file) && ScenarioController.loadScenarioFile(file, ref scenario) && scenario!.name == name;
    }

    /// <summary>Unpacks the archive and looks whether a war could be played with it. Takes a while, and touches nothing but files.
    /// Null when all is well.</summary>
    public static Refusal? prepare(string archive, string name, Action<float> progress)
    {
        string folder = preparation(name);
        SystemUtil.deleteDir(folder, recursive: true);
        Refusal? refusal;
        try
        {
            refusal = refuse(archive) ?? unpack(archive, name, progress);
        }
        // Whatever is in the archive, the next one must have its turn.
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

    /// <summary>What this program does not understand may well be right.</summary>
    static bool isForNewerGame(string folder)
    {
        var record = ParserUtil.getFromDict<Dictionary<string, object?>>(
            ParserUtil.load(Path.Combine(folder, PathGameData.scenarioDataFileName)),
            "scenario"
        );
        return version(ParserUtil.getStringFromDict(record, "saveVersion", "")) > version(SharedData.saveSystemVersion);

        static float version(string text) => ParserUtil.toFloat(text, 0);
    }

    /// <summary>Before anything is unpacked.</summary>
    static Refusal? refuse(string archive)
    {
        try
        {
            using var zip = ZipFile.OpenRead(archive);
            decimal bytes = zip.Entries.Sum(entry => (decimal)entry.Length);
            return zip.Entries.Count > mostFiles || bytes > mostBytes || zip.Entries.Any(entry => entry.Length > mostIn(entry))
                    ? new($"{zip.Entries.Count} files of {bytes} bytes are too much")
                // Small files take more room than they hold.
                : bytes + 4096 * zip.Entries.Count > new DriveInfo(Path.GetFullPath(working)).AvailableFreeSpace
                    ? new($"{bytes} bytes find no room", "Store_DeviceFull")
                : null;
        }
        catch (Exception problem) when (problem is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return new(problem.Message);
        }
    }

    // Which version has passed its trial. It moves with the folder: whenever the program dies, it is known what stands there.
    static string mark(string folder) => Path.Combine(folder, "version");

    /// <summary>What was prepared outlives the program.</summary>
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

    /// <summary>What earlier runs have kept.</summary>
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

    /// <summary>Null when it is not known.</summary>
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

    /// <summary>Puts what was prepared in its place. False when the system does not let us; then all is as before.</summary>
    public static bool install(string name)
    {
        string old = Path.Combine(replaced, name);
        try
        {
            Directory.CreateDirectory(PathGameData.pathToDownloadedScenarios);
            Directory.CreateDirectory(replaced);
            // Without one in its place, the old one is the only one there is.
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

    /// <summary>It is out of the way at once, also when something still holds one of its files.</summary>
    public static bool delete(string name) =>
        !exists(name)
        // What an update has left would come back at the next start.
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
            // The next start tries again.
            Debugger.LogError($"{name} could not be put back: {problem.Message}");
        }
    }

    /// <summary>At the start: takes back what the last run could not finish, and clears away what it left.</summary>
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
        // What could not be put back is not rubbish. Players may have files of their own beside these folders.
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
