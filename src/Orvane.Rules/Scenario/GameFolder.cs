using System.Text;
using System.Text.RegularExpressions;

namespace Orvane.Rules;

/// <summary>A saved game's folder. A game is written whole into a new folder beside the old one, then the two are swapped: whenever
/// the program dies, the old game or the new one stands there whole.</summary>
public static partial class GameFolder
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

    /// <summary>The statistics join once there are any.</summary>
    public static readonly string[] allFiles = [.. filesOfEverySave, PathGameData.statisticsDataFileName];

    // Lists of saves are made while the running war is written: what stands half there is no leftover.
    static readonly Lock swapping = new();

    // No player can type a point into the name of a save.
    const string ofNew = ".saving";
    const string ofOld = ".replaced";

    public static bool isPartOfSwap(string folder) => baseOf(folder) != folder;

    static string baseOf(string folder) => partOfSwap.Replace(folder, "");

    [GeneratedRegex(@"\.(saving|replaced)(-\d+)?$")]
    private static partial Regex partOfSwap { get; }

    [GeneratedRegex(@"-(\d+)$")]
    private static partial Regex lastNumber { get; }

    [GeneratedRegex(@",""seal"":""(\w+)""(?=}$)")]
    private static partial Regex sealOfRecord { get; }

    /// <summary>Every file is there and can be read. Whether they fit together only loading tells.</summary>
    public static bool isWhole(string folder)
    {
        try
        {
            return filesOfEverySave.All(file => ParserUtil.load(Path.Combine(folder, file)) != null)
                && (
                    !File.Exists(Path.Combine(folder, PathGameData.statisticsDataFileName))
                    || ParserUtil.load(Path.Combine(folder, PathGameData.statisticsDataFileName)) != null
                );
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            Debugger.LogWarning($"{folder}: {e.Message}");
            return false;
        }
    }

    /// <param name="files">Names and contents, in the order written.</param>
    public static void write(string folder, IEnumerable<(string name, Dictionary<string, object?> content)> files)
    {
        replace(folder, beside =>
        {
            foreach (var (name, text) in withSeal(files.ToDictionary(file => file.name, file => ParserUtil.encode(file.content))))
            {
                using var stream = new FileStream(Path.Combine(beside, name), FileMode.Create, FileAccess.Write);
                stream.Write(Encoding.ASCII.GetBytes(text));
                stream.Flush(flushToDisk: true);
            }
            keepOtherFiles(folder, beside);
        });
        sound = stateOf(folder);
    }

    static Dictionary<string, string> withSeal(Dictionary<string, string> texts)
    {
        if (texts.TryGetValue(PathGameData.scenarioDataFileName, out string? record))
            texts[PathGameData.scenarioDataFileName] = $"{record[..^1]},\"seal\":\"{sumOf(texts)}\"}}";
        return texts;
    }

    static string sumOf(Dictionary<string, string> texts) =>
        $"{Checksum.of(new MemoryStream(Encoding.Latin1.GetBytes(string.Concat(filesOfEverySave.Select(texts.GetValueOrDefault))))):X8}";

    /// <summary>False when a file was changed since, or belongs to another save: one letter can take a nation from its side, and no
    /// rule would notice. Older saves have no seal.</summary>
    public static bool isAsWritten(string folder)
    {
        var texts = filesOfEverySave.ToDictionary(name => name, name => File.ReadAllText(Path.Combine(folder, name), Encoding.Latin1));
        string record = texts[PathGameData.scenarioDataFileName];
        var seal = sealOfRecord.Match(record);
        texts[PathGameData.scenarioDataFileName] = record.Remove(seal.Index, seal.Length);
        return !seal.Success || seal.Groups[1].Value == sumOf(texts);
    }

    /// <summary>Whole and as written. Menus ask for it again and again, so the last folder that was
    /// found sound is known by the times and sizes of its files.</summary>
    public static bool isSound(string folder)
    {
        string state = stateOf(folder);
        if (state == sound)
            return true;
        if (!isWhole(folder) || !isAsWritten(folder))
            return false;
        sound = state;
        return true;
    }

    static volatile string sound = "";

    static string stateOf(string folder) =>
        string.Join(
            '|',
            allFiles
                .Select(name => new FileInfo(Path.Combine(folder, name)))
                .Where(file => file.Exists)
                .Select(file => $"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}")
        );

    /// <summary>Puts a copy of a saved game in place of another, as autosaves move up.</summary>
    public static void copy(string game, string folder) =>
        replace(folder, beside => SystemUtil.copyDir(game, beside, copySubDirs: true, overwriteFiles: true, deleteDestFirst: false));

    static void replace(string folder, Action<string> fill)
    {
        using var _ = swapping.EnterScope();
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        finishSwap(folder);
        string mark = unusedMark(folder),
            beside = folder + ofNew + mark;
        try
        {
            Directory.CreateDirectory(beside);
            fill(beside);
            if (Directory.Exists(folder))
                SystemUtil.moveDir(folder, folder + ofOld + mark);
            SystemUtil.moveDir(beside, folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            finishSwap(folder);
            throw new IOException($"The game was not saved in {folder}. {e.Message}", e);
        }
        finishSwap(folder);
    }

    /// <summary>What somebody else has put beside the game's files is not ours to lose.</summary>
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

    // What could not be deleted keeps its name, and the next save gets a higher number: the two halves of a swap have the same.
    static string unusedMark(string folder) =>
        leftovers(folder).Select(numberOf).DefaultIfEmpty(-1).Max() is >= 0 and var last ? $"-{last + 1}" : "";

    /// <summary>The latest first.</summary>
    static List<string> leftovers(string folder, string kind = ".")
    {
        string? parent = Path.GetDirectoryName(folder);
        return !Directory.Exists(parent)
            ? []
            :
            [
                .. Directory
                    // Systems differ in what a pattern with a point and a star finds.
                    .GetDirectories(parent)
                    .Where(path => path != folder && baseOf(path) == folder && path.StartsWith(folder + kind, StringComparison.Ordinal))
                    .OrderByDescending(numberOf),
            ];
    }

    static int numberOf(string leftover) => int.TryParse(lastNumber.Match(leftover).Groups[1].Value, out int number) ? number : 0;

    /// <summary>Finishes a save that was cut off, or takes back what it had
    /// begun. Players' own folders may be called like its leftovers.</summary>
    public static void finishSwap(string folder)
    {
        using var _ = swapping.EnterScope();
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        // The old game steps aside only once the new one is whole.
        if (!Directory.Exists(folder) && leftovers(folder, ofOld).Find(holdsGame) is { } old)
        {
            string beside = folder + ofNew + old[(folder + ofOld).Length..];
            SystemUtil.moveDir(holdsGame(beside) ? beside : old, folder);
        }
        bool hasGame = holdsGame(folder);
        leftovers(folder).FindAll(leftover => holdsGame(leftover) || hasGame && isEmpty(leftover)).ForEach(discard);
    }

    static bool holdsGame(string folder) => allFiles.Any(file => File.Exists(Path.Combine(folder, file)));

    static bool isEmpty(string folder) => !Directory.EnumerateFileSystemEntries(folder).Any();

    // Somebody's program or a strange right may hold it: no reason to lose the good game beside it.
    static void discard(string leftover)
    {
        try
        {
            SystemUtil.insist(() => Directory.Delete(leftover, recursive: true));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{leftover} could not be deleted: {e.Message}");
        }
    }

    static bool isFresh(string folder) =>
        (Clock.now.ToUniversalTime() - Directory.GetLastWriteTimeUtc(folder)).Duration() < TimeSpan.FromMinutes(1);

    /// <summary>For every game in the folder. To be called before its games are listed.</summary>
    /// <param name="isShared">Another player's program may be at work there: what it has just begun is no leftover.</param>
    public static void finishSwaps(string parent, bool isShared = false)
    {
        if (!Directory.Exists(parent))
            return;
        var cutOff = (SystemUtil.getAllDirNameFromPath(parent) ?? [])
            .Select(folder => folder.FullName)
            .Where(isPartOfSwap)
            .GroupBy(baseOf)
            .Where(parts => !isShared || !Directory.Exists(parts.Key) || !parts.Any(isFresh))
            .Select(parts => parts.Key);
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
