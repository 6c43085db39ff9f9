using System.Text;

namespace Orvane.Rules;

/// A saved game's folder. A game is written whole into a new folder beside the old one, then the two are swapped: whenever
/// the program dies, the old game or the new one stands there whole.
public static class GameFolder
{
    public static readonly string[] filesOfEverySave =
    [
        PathGameData.regionsDataFilename,
        PathGameData.scenarioDataFileName,
        PathGameData.nationsDataFileName,
        PathGameData.playersDataFileName,
        PathGameData.unitsDataFileName,
        PathGameData.structuresDataFilename,
        PathGameData.theatersDataFileName,
        PathGameData.cardsDataFileName,
        PathGameData.terrainsDataFileName,
        PathGameData.phasesDataFileName,
    ];

    /// The statistics join once there are any.
    public static readonly string[] allFiles = [.. filesOfEverySave, PathGameData.statisticsDataFileName];

    // No player can type a point into the name of a save.
    const string ofNew = ".saving";
    const string ofOld = ".replaced";

    public static bool isPartOfSwap(string folder) =>
        folder.EndsWith(ofNew, StringComparison.Ordinal) || folder.EndsWith(ofOld, StringComparison.Ordinal);

    /// <param name="files">Names and contents, in the order written.</param>
    public static void write(string folder, IEnumerable<(string name, Dictionary<string, object?> content)> files) =>
        replace(folder, beside =>
        {
            foreach (var (name, content) in files)
            {
                using var stream = new FileStream(Path.Combine(beside, name), FileMode.Create, FileAccess.Write);
                stream.Write(Encoding.ASCII.GetBytes(ParserUtil.encode(content)));
                stream.Flush(flushToDisk: true);
            }
            keepOtherFiles(folder, beside);
        });

    /// Puts a copy of a saved game in place of another, as autosaves move up.
    public static void copy(string game, string folder) =>
        replace(folder, beside => SystemUtil.copyDir(game, beside, copySubDirs: true, overwriteFiles: true, deleteDestFirst: false));

    static void replace(string folder, Action<string> fill)
    {
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        finishSwap(folder);
        string beside = folder + ofNew;
        try
        {
            Directory.CreateDirectory(beside);
            fill(beside);
            if (Directory.Exists(folder))
                Directory.Move(folder, folder + ofOld);
            Directory.Move(beside, folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            finishSwap(folder);
            throw new IOException($"The game was not saved in {folder}. {e.Message}", e);
        }
        finishSwap(folder);
    }

    /// What somebody else has put beside the game's files is not ours to lose.
    static void keepOtherFiles(string folder, string beside)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (string path in Directory.EnumerateFiles(folder))
        {
            string name = Path.GetFileName(path);
            if (!allFiles.Contains(name))
                File.Copy(path, Path.Combine(beside, name));
        }
        foreach (string path in Directory.EnumerateDirectories(folder))
            SystemUtil.copyDir(
                path,
                Path.Combine(beside, Path.GetFileName(path)),
                copySubDirs: true,
                overwriteFiles: true,
                deleteDestFirst: false
            );
    }

    /// Finishes a save that was cut off, or takes back what it had begun.
    public static void finishSwap(string folder)
    {
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        string old = folder + ofOld,
            beside = folder + ofNew;

        // The old game steps aside only once the new one is whole.
        if (!Directory.Exists(folder) && Directory.Exists(old))
            Directory.Move(Directory.Exists(beside) ? beside : old, folder);
        if (Directory.Exists(beside))
            Directory.Delete(beside, recursive: true);
        if (Directory.Exists(old))
            Directory.Delete(old, recursive: true);
    }

    /// For every game in the folder. To be called before its games are listed.
    public static void finishSwaps(string parent)
    {
        if (!Directory.Exists(parent))
            return;
        var cutOff = (SystemUtil.getAllDirNameFromPath(parent) ?? [])
            .Select(folder => folder.FullName)
            .Where(isPartOfSwap)
            .Select(path => path[..path.LastIndexOf('.')])
            .Distinct();
        foreach (string folder in cutOff)
        {
            try
            {
                finishSwap(folder);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Debugger.LogWarning($"{folder} could not be put in order: {e.Message}"); // loading it tries again
            }
        }
    }
}
