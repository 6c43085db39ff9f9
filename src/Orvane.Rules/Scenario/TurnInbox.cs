using System.IO.Compression;
using System.Text.RegularExpressions;

namespace Orvane.Rules;

/// <summary>The folder into which the player puts the turns that he receives, or his browser does. It may
/// be the one for all downloads: whatever else lies there is looked at once and left alone.</summary>
public sealed class TurnInbox
{
    const string unpackingDir = "tempUnzip";
    const long largestTurn = 200_000_000;

    readonly Dictionary<string, Remnant> remnants = [];

    /// <summary>What stays in the folder as it is.</summary>
    sealed record Remnant(long size, DateTime date, ArrivedTurn found);

    /// <summary>Takes in every turn that lies there. Tells what became of each archive.</summary>
    /// <param name="putAway">Does away with an archive whose turn has been taken in.</param>
    public List<ArrivedTurn> takeIn(string shared, Action<string> putAway)
    {
        string unpacking = Path.Combine(shared, unpackingDir);
        SystemUtil.deleteDir(unpacking, recursive: true);
        List<ArrivedTurn> arrived = [.. archivesIn(shared).Select(archive => look(archive, unpacking, shared, putAway))];
        arrived.AddRange(unpackedIn(shared).Select(folder => copyIn(folder, shared)).OfType<ArrivedTurn>());
        SystemUtil.deleteDir(unpacking, recursive: true);
        return arrived.ConvertAll(turn =>
            turn.arrival == TurnArrival.Damaged && hasComeWhole(turn, shared) ? turn with { arrival = TurnArrival.Replaced } : turn
        );
    }

    /// <summary>Some save a turn into the folder of its match. The archives packed there
    /// lie beside the folder of their turn; they may still have to be sent.</summary>
    static IEnumerable<string> archivesIn(string shared) =>
        archives(shared)
            .Concat(matchFoldersIn(shared).SelectMany(archives).Where(archive => !Directory.Exists(Path.ChangeExtension(archive, null))));

    // Without hidden files, which some systems put beside others, and where nobody may look there is nothing.
    static readonly EnumerationOptions inSight = new();

    static IEnumerable<string> archives(string folder) =>
        Directory
            .GetFiles(folder, "*", inSight)
            .Where(file => Path.GetExtension(file).Equals(SharedData.zipFileExtension, StringComparison.OrdinalIgnoreCase))
            .Order(StringComparer.Ordinal);

    static IEnumerable<string> matchFoldersIn(string shared) => foldersIn(shared).Where(folder => Regex.IsMatch(folder, "_[0-9a-f]{8}$"));

    static IEnumerable<string> foldersIn(string folder) =>
        (SystemUtil.getAllDirNameFromPath(folder) ?? []).Select(one => one.FullName).Where(one => !GameFolder.isPartOfSwap(one));

    /// <summary>Some browsers unpack whatever they fetch.</summary>
    static IEnumerable<string> unpackedIn(string shared) => foldersIn(shared).Where(folder => File.Exists(recordOf(folder)));

    static string recordOf(string save) => Path.Combine(save, PathGameData.scenarioDataFileName);

    ArrivedTurn look(string archive, string unpacking, string shared, Action<string> putAway)
    {
        string name = Path.GetFileName(archive);
        try
        {
            FileInfo file = new(archive);
            if (remnants.GetValueOrDefault(archive) is { } seen && (seen.size, seen.date) == (file.Length, file.LastWriteTimeUtc))
                return seen.found with { wasSeen = true };
            var arrived = takeIn(archive, unpacking, shared);
            if (!arrived.isWhole)
                Debugger.LogWarning($"{archive} holds no whole turn of a match and stays where it is");
            else if ((arrived.arrival == TurnArrival.New || isMail(archive, shared)) && isPutAway(archive, putAway))
                return arrived;
            remnants[archive] = new(
                file.Length,
                file.LastWriteTimeUtc,
                arrived.isWhole ? arrived with { arrival = TurnArrival.Known } : arrived
            );
            return arrived;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The archive stays and is tried again the next time.
            Debugger.LogWarning($"{archive} was not taken in: {e.Message}");
            return new(name, TurnArrival.NotStored);
        }
    }

    /// <summary>In the folder of its match it may have been packed here, and still have to be sent: somebody has renamed its turn.</summary>
    static bool isMail(string archive, string shared) => Path.GetDirectoryName(archive) == Path.TrimEndingDirectorySeparator(shared);

    /// <summary>Its turn is there, whatever becomes of the archive: a browser may still hold it.</summary>
    static bool isPutAway(string archive, Action<string> putAway)
    {
        try
        {
            putAway(archive);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{archive} was taken in, but stays where it is: {e.Message}");
            return false;
        }
    }

    static ArrivedTurn takeIn(string archive, string unpacking, string shared)
    {
        ArrivedTurn left = new(Path.GetFileName(archive), TurnArrival.NoTurn) { date = File.GetLastWriteTimeUtc(archive) };
        string? name = SystemUtil.singleName(Path.GetFileNameWithoutExtension(archive));
        if (name == null || GameFolder.isPartOfSwap(name))
            return left;
        if (listed(archive) is not { } files)
            return left with { arrival = TurnArrival.Damaged };
        // Whoever packs the folder himself packs its name as well.
        if (!files.Any(file => Regex.IsMatch(file, $"^([^/]+/)?{Regex.Escape(PathGameData.scenarioDataFileName)}$")))
            return left;

        string unpacked = Path.Combine(unpacking, name);
        if (!ZipUtils.DecompressArchiveFile(archive, unpacked, mostBytes: largestTurn))
            return left with { arrival = TurnArrival.Damaged };
        string save = Directory.GetDirectories(unpacked).Prepend(unpacked).First(folder => File.Exists(recordOf(folder)));
        return store(save, name, shared, left, place => Directory.Move(save, place));
    }

    /// <summary>The names of its files; null when it is no archive, or only a part of one.</summary>
    static List<string>? listed(string archive)
    {
        try
        {
            using var zip = ZipFile.OpenRead(archive);
            return [.. zip.Entries.Select(entry => entry.FullName.Replace('\\', '/'))];
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>The folder stays: nobody has asked for it to be taken away. Null when it brings nothing new.</summary>
    static ArrivedTurn? copyIn(string folder, string shared)
    {
        ArrivedTurn left = new(Path.GetFileName(folder), TurnArrival.NoTurn) { date = Directory.GetLastWriteTimeUtc(folder) };
        try
        {
            var arrived = store(folder, left.archive, shared, left, place => GameFolder.copy(folder, place));
            return arrived.arrival is TurnArrival.New or TurnArrival.Damaged ? arrived : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{folder} was not taken in: {e.Message}");
            return left with { arrival = TurnArrival.NotStored };
        }
    }

    static ArrivedTurn store(string save, string name, string shared, ArrivedTurn left, Action<string> put)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(recordOf(save), ref game))
            return left with { arrival = TurnArrival.Damaged };
        // Before anything is called damaged: a scenario lacks files that a turn has.
        if (game!.match.type != MatchType.Email || PathGameData.getPBEMMatchDirName(game.match) is not { } matchName)
            return left;
        if (!GameFolder.isWhole(save) || turnOf(save) is not { } turn)
            return left with { arrival = TurnArrival.Damaged };

        // Mail programs rename what they store: neither does the same name mean the same turn, nor another one another turn.
        string matchFolder = Path.Combine(shared, matchName);
        if (savesOf(matchFolder).FirstOrDefault(known => turnOf(known) == turn && GameFolder.isWhole(known)) is { } twin)
            return left with { arrival = TurnArrival.Known, save = twin };
        string place = Path.Combine(matchFolder, name);
        for (int n = 2; PathGameData.isAutosave(Path.GetFileName(place)) || Directory.Exists(place) && GameFolder.isWhole(place); n++)
            place = Path.Combine(matchFolder, $"{name} {n}");
        Directory.CreateDirectory(matchFolder);
        // Whole or not at all: half a turn would pass for the whole one.
        if (Directory.Exists(place))
            GameFolder.copy(save, place); // sent again, because the first one came damaged
        else
            put(place);
        return left with { arrival = TurnArrival.New, save = place, match = game.match.id };
    }

    /// <summary>A turn that was sent stands beside its archive. Damaged it
    /// comes back from there, or its player would have it again.</summary>
    public static void restoreSent(string matchFolder)
    {
        foreach (string archive in Directory.GetFiles(matchFolder, "*" + SharedData.zipFileExtension))
        {
            string save = archive[..^SharedData.zipFileExtension.Length];
            if (!Directory.Exists(save) || turnOf(save) != null)
                continue;
            string unpacked = Directory.CreateTempSubdirectory("orvane").FullName;
            try
            {
                if (ZipUtils.DecompressArchiveFile(archive, unpacked) && turnOf(unpacked) != null)
                    GameFolder.copy(unpacked, save);
            }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
            {
                Debugger.LogWarning($"{save} is damaged and did not come back: {problem.Message}");
            }
            finally
            {
                SystemUtil.deleteDir(unpacked, recursive: true);
            }
        }
    }

    static IEnumerable<string> savesOf(string matchFolder) =>
        Directory.Exists(matchFolder)
            ? Directory.GetDirectories(matchFolder, "*", inSight).Where(save => !PathGameData.isAutosave(Path.GetFileName(save)))
            : [];

    /// <summary>How far the match has come in a save, and who is to play; null when it does not tell. Whoever has
    /// two devices may bring half a turn from the other one: when that was left tells it from the turn as it was sent.</summary>
    static (int turn, Guid side, DateTime? left)? turnOf(string save)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(recordOf(save), ref game))
            return null;
        return SystemUtil.outsideTheWar(() =>
        {
            var players = new PlayerController();
            string file = Path.Combine(save, PathGameData.playersDataFileName);
            // Where nobody is named the first player takes his seat: he must not get the turn of another.
            return
                DatabaseManager.load(file, players)
                && players[ParserUtil.getGuidFromDict(ParserUtil.load(file), "current", Guid.Empty)]?.nationSide is { } side
                && ParserUtil.load(Path.Combine(save, PathGameData.phasesDataFileName)) is { } phases
                ? (game!.currentTurn, side.id, ParserUtil.getInt32FromDict(phases, "current", 0) == 0 ? null : game.lastDatePlayed)
                : ((int, Guid, DateTime?)?)null;
        });
    }

    /// <summary>Nobody needs to be asked for it again. Names that the game has
    /// given stand for one turn; others may come again with the next one.</summary>
    static bool hasComeWhole(ArrivedTurn damaged, string shared) =>
        matchFoldersIn(shared)
            .SelectMany(savesOf)
            .Any(save =>
                withoutNumber(Path.GetFileName(save)) == withoutNumber(Path.GetFileNameWithoutExtension(damaged.archive))
                && GameFolder.isWhole(save)
                && (PathGameData.isPBEMTurnDirName(save) || Directory.GetLastWriteTimeUtc(save) >= damaged.date)
            );

    /// <summary>Browsers count files of the same name.</summary>
    static string withoutNumber(string name) => Regex.Replace(name, @" ?\(\d+\)$", "");

    /// <summary>A turn with all that would bring it back at the next look. False when something of it still stands there.</summary>
    public static bool delete(string save)
    {
        if (Path.GetDirectoryName(Path.GetDirectoryName(save)) is { } shared && File.Exists(recordOf(save)))
        {
            string record = File.ReadAllText(recordOf(save));
            foreach (string copy in unpackedIn(shared).Where(copy => File.ReadAllText(recordOf(copy)) == record))
                SystemUtil.deleteDir(copy, recursive: true);
        }
        SystemUtil.deleteDir(save, recursive: true);
        SystemUtil.deleteFile(save + SharedData.zipFileExtension);
        return !Directory.Exists(save);
    }
}
