using System.Text;
using System.Text.RegularExpressions;

namespace Orvane.Rules;

/// <summary>The folder of a saved war. A save is written completely into a new folder next to the old one, then the two are swapped. So
/// there is always a complete save, old or new, even if the program is killed.</summary>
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

    /// <summary>All files of a save. The file of statistics is missing as long as there are none.</summary>
    public static readonly string[] allFiles = [.. filesOfEverySave, PathGameData.statisticsDataFileName];

    // Another thread may list the saves while the running war is being saved. The lock prevents that thread from deleting the unfinished
    // folder as if it were left over from an interrupted save.
    static readonly Lock swapping = new();

    // Players cannot type a dot into the name of a save, so no save that a player names can have one of these endings.
    const string ofNew = ".saving";
    const string ofOld = ".replaced";

    // The last automatic save gets this ending while it is being renamed to the save of the previous phase.
    const string ofPrevious = ".moving";

    public static bool isPartOfSwap(string folder) => baseOf(folder) != folder;

    static string baseOf(string folder) => partOfSwap.Replace(folder, "");

    [GeneratedRegex(@"\.(saving|replaced|moving)(-\d+)?$")]
    private static partial Regex partOfSwap { get; }

    [GeneratedRegex(@"-(\d+)$")]
    private static partial Regex lastNumber { get; }

    [GeneratedRegex(@",""seal"":""(\w+)""(?=}$)")]
    private static partial Regex sealOfRecord { get; }

    /// <summary>Whether all files exist and can be read. Only loading shows whether they fit together.</summary>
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

    /// <param name="files">The names and contents of the files, in the order in which they are written.</param>
    /// <param name="movesUp">Whether the old save is kept as the save of the previous phase. Otherwise it is deleted.</param>
    public static void write(string folder, IEnumerable<(string name, Dictionary<string, object?> content)> files, bool movesUp = false)
    {
        replace(
            folder,
            beside =>
            {
                foreach (var (name, text) in withSeal(files.ToDictionary(file => file.name, file => ParserUtil.encode(file.content))))
                {
                    SystemUtil.beforeChange?.Invoke();
                    using var stream = new FileStream(Path.Combine(beside, name), FileMode.Create, FileAccess.Write);
                    stream.Write(Encoding.ASCII.GetBytes(text));
                    stream.Flush(flushToDisk: true);
                }
                keepOtherFiles(folder, beside);
            },
            movesUp
        );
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

    /// <summary>Whether no file was changed or exchanged since the save was written. The rules could not notice this: one changed letter
    /// can, for example, take a nation from its side. True for older saves, because they have no checksum.</summary>
    public static bool isAsWritten(string folder)
    {
        var texts = filesOfEverySave.ToDictionary(name => name, name => File.ReadAllText(Path.Combine(folder, name), Encoding.Latin1));
        string record = texts[PathGameData.scenarioDataFileName];
        var seal = sealOfRecord.Match(record);
        texts[PathGameData.scenarioDataFileName] = record.Remove(seal.Index, seal.Length);
        return !seal.Success || seal.Groups[1].Value == sumOf(texts);
    }

    /// <summary>Returns the checksum that is stored in a save. It also differs between two saves of the same state, because they contain the
    /// time of saving. Empty if there is no save that can be read, or an old one without a checksum.</summary>
    public static string sealOf(string folder)
    {
        string record = "";
        SystemUtil.tried(() => record = File.ReadAllText(Path.Combine(folder, PathGameData.scenarioDataFileName), Encoding.Latin1));
        return sealOfRecord.Match(record).Groups[1].Value;
    }

    /// <summary>Whether the save is complete and unchanged. Menus ask for this again and again, so the last folder that passed is
    /// recognised by the times and sizes of its files.</summary>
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

    /// <summary>Replaces a save by a copy of another one, for example when automatic saves are rotated.</summary>
    public static void copy(string game, string folder) => replace(folder, beside =>
        {
            SystemUtil.copyDir(game, beside, copySubDirs: true, overwriteFiles: true, deleteDestFirst: false);
            // Waits until the system has stored the copy, because the old save is deleted next. If the power failed in between, both would
            // be lost.
            foreach (string file in allFiles.Select(name => Path.Combine(beside, name)).Where(File.Exists))
            {
                using var stream = new FileStream(file, FileMode.Open, FileAccess.Write);
                stream.Flush(flushToDisk: true);
            }
        });

    static void replace(string folder, Action<string> fill, bool movesUp = false)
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
                SystemUtil.moveDir(folder, folder + (movesUp ? ofPrevious : ofOld) + mark);
            SystemUtil.moveDir(beside, folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            finishSwap(folder);
            throw new IOException($"The game was not saved in {folder}. {e.Message}", e);
        }
        finishSwap(folder);
    }

    /// <summary>Copies files that do not belong to the game into the new folder, so that they are not lost.</summary>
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

    // If a leftover folder could not be deleted, its name is still in use, so the next save gets a higher number.
    static string unusedMark(string folder) =>
        leftovers(folder).Select(numberOf).DefaultIfEmpty(-1).Max() is >= 0 and var last ? $"-{last + 1}" : "";

    /// <summary>The folders that unfinished or replaced saves have left, latest first.</summary>
    static List<string> leftovers(string folder, string kind = ".")
    {
        string? parent = Path.GetDirectoryName(folder);
        return !Directory.Exists(parent)
            ? []
            :
            [
                .. Directory
                    // Names are compared here, because systems disagree about what a search pattern with a dot and a star finds.
                    .GetDirectories(parent)
                    .Where(path => path != folder && baseOf(path) == folder && path.StartsWith(folder + kind, StringComparison.Ordinal))
                    .OrderByDescending(numberOf),
            ];
    }

    static int numberOf(string leftover) => int.TryParse(lastNumber.Match(leftover).Groups[1].Value, out int number) ? number : 0;

    /// <summary>Completes a save that was interrupted, or removes its unfinished folder. Players' own folders may have similar names, so
    /// only folders that hold a game or are empty are deleted.</summary>
    public static void finishSwap(string folder)
    {
        using var _ = swapping.EnterScope();
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        // If the save is missing, the program ended while it exchanged the old save for the new one. The new one was complete by then, so
        // it is used if it is there. The old folder may be empty, because the folder of a turn is created before its archive.
        if (
            !Directory.Exists(folder)
            && leftovers(folder).Find(one => !isNew(one) && (holdsGame(one) || isEmpty(one) && holdsGame(newFor(one)))) is { } old
        )
            SystemUtil.moveDir(holdsGame(newFor(old)) ? newFor(old) : old, folder);
        // There may be several old automatic saves that could not yet be renamed to the save of the previous phase. Each one replaces the
        // one before it, so the latest must be renamed last.
        foreach (string previous in Enumerable.Reverse(leftovers(folder, ofPrevious)).Where(holdsGame))
            moveUp(previous);
        bool hasGame = holdsGame(folder);
        leftovers(folder).FindAll(leftover => holdsGame(leftover) ? !isPrevious(leftover) : hasGame && isEmpty(leftover)).ForEach(discard);

        // The folders of the old and the new save have the same number.
        static string newFor(string old) => partOfSwap.Replace(old, match => ofNew + match.Groups[2].Value);
        bool isNew(string leftover) => leftover.StartsWith(folder + ofNew, StringComparison.Ordinal);
        bool isPrevious(string leftover) => leftover.StartsWith(folder + ofPrevious, StringComparison.Ordinal);
    }

    /// <summary>Returns the folder that contains the save of the previous phase. If that save could not be renamed yet, because the folder
    /// that it replaces is in use, it is still next to the newest save.</summary>
    public static string previousOf(string newest)
    {
        newest = Path.TrimEndingDirectorySeparator(Path.GetFullPath(newest));
        return leftovers(newest, ofPrevious).Find(holdsGame) ?? placeOfPrevious(newest);
    }

    static string placeOfPrevious(string newest) =>
        Path.Combine(Path.GetDirectoryName(newest)!, PathGameData.gameAutoSavePreviousPhaseDirName);

    /// <summary>Makes this save the save of the previous phase. The folder is only renamed, so this also works when the disk is full. If it
    /// fails, the folder keeps its name, and the next save tries again.</summary>
    static void moveUp(string save)
    {
        string place = placeOfPrevious(save);
        try
        {
            finishSwap(place);
            if (Directory.Exists(place))
                SystemUtil.moveDir(place, place + ofOld + unusedMark(place));
            SystemUtil.moveDir(save, place);
            finishSwap(place);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError("Could not copy Autosave as Previous Phase Autosave: " + e.Message);
            finishSwap(place);
        }
    }

    static bool holdsGame(string folder) => allFiles.Any(file => File.Exists(Path.Combine(folder, file)));

    static bool isEmpty(string folder) => !Directory.EnumerateFileSystemEntries(folder).Any();

    // Deleting can fail, because another program uses the folder or rights are missing. This must not stop the caller, because the complete
    // save is in another folder.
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

    /// <summary>Completes or removes interrupted saves in all subfolders. Call this before listing the saves there.</summary>
    /// <param name="isShared">Whether another player's program may be saving there now. Saves with changes in the last minute are then left
    /// alone, unless their old version has already been moved away.</param>
    public static void finishSwaps(string parent, bool isShared = false)
    {
        if (!Directory.Exists(parent))
            return;
        var cutOff = (SystemUtil.getAllDirNameFromPath(parent) ?? [])
            .Select(folder => folder.FullName)
            .Where(isPartOfSwap)
            .GroupBy(baseOf)
            .Where(parts =>
                !isShared
                || !parts.Any(isFresh)
                || leftovers(parts.Key, ofPrevious).Count > 0
                || !Directory.Exists(parts.Key) && leftovers(parts.Key, ofOld).Count > 0
            )
            .Select(parts => parts.Key);
        foreach (string folder in cutOff)
        {
            try
            {
                finishSwap(folder);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Debugger.LogWarning($"{folder} could not be put in order: {e.Message}"); // loading the save tries again
            }
        }
    }
}
