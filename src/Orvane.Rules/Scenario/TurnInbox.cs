using System.IO.Compression;
using System.Text.RegularExpressions;

namespace Orvane.Rules;

/// <summary>The folder into which the player puts the turns that he receives, or his browser does. It may
/// be the one for all downloads: whatever else lies there is looked at once and left alone.</summary>
public sealed class TurnInbox(QV_UserProfile userProfile)
{
    const string unpackingDir = "tempUnzip";

    readonly Dictionary<string, Remnant> remnants = [];

    // By their folders, with the time at which their players saved them.
    readonly Dictionary<string, DateTime> takenInNow = [];

    /// <summary>What stays in the folder as it is.</summary>
    sealed record Remnant(long size, DateTime date, List<ArrivedTurn> found);

    /// <summary>Takes in every turn that lies there. Tells what became of each archive.</summary>
    /// <param name="putAway">Does away with an archive whose turn has been taken in.</param>
    public List<ArrivedTurn> takeIn(string shared, Action<string> putAway)
    {
        takenInNow.Clear();
        string unpacking = Path.Combine(shared, unpackingDir);
        List<ArrivedTurn> arrived = [.. archivesIn(shared).SelectMany(archive => look(archive, unpacking, shared, putAway))];
        arrived.AddRange(unpackedIn(shared).Select(folder => copyIn(folder, shared)).OfType<ArrivedTurn>());
        SystemUtil.deleteDir(unpacking, recursive: true);
        return arrived.ConvertAll(turn =>
            turn.arrival switch
            {
                TurnArrival.Damaged when hasComeWhole(turn, shared) => turn with { arrival = TurnArrival.Replaced },
                // The same turn lay there as well, saved earlier.
                TurnArrival.New when !takenInNow.ContainsKey(turn.save!) => turn with { arrival = TurnArrival.Known },
                _ => turn,
            }
        );
    }

    /// <summary>Some save a turn into the folder of its match. The archives packed there
    /// lie beside the folder of their turn; they may still have to be sent.</summary>
    static IEnumerable<string> archivesIn(string shared) =>
        archives(shared, inSight)
            .Concat(matchFoldersIn(shared).SelectMany(folder => archives(folder, inSight)).Where(archive => !isBesideItsTurn(archive)));

    static bool isBesideItsTurn(string archive) => Directory.Exists(Path.ChangeExtension(archive, null));

    // Without hidden files, which some systems put beside others, and where nobody may look there is nothing.
    static readonly EnumerationOptions inSight = new(),
        everywhere = new() { RecurseSubdirectories = true };

    static IEnumerable<string> archives(string folder, EnumerationOptions where) =>
        Directory.GetFiles(folder, "*", where).Where(isArchive).Order(StringComparer.Ordinal);

    // In an archive that was made on a Mac a hidden file of almost the same name lies beside each, and not every system hides it.
    static bool isArchive(string file) =>
        file.EndsWith(SharedData.zipFileExtension, StringComparison.OrdinalIgnoreCase) && !Path.GetFileName(file).StartsWith('.');

    static IEnumerable<string> matchFoldersIn(string shared) => foldersIn(shared).Where(folder => Regex.IsMatch(folder, "_[0-9a-f]{8}$"));

    static IEnumerable<string> foldersIn(string folder) =>
        (SystemUtil.getAllDirNameFromPath(folder) ?? []).Select(one => one.FullName).Where(one => !GameFolder.isPartOfSwap(one));

    /// <summary>Some browsers unpack whatever they fetch.</summary>
    static IEnumerable<string> unpackedIn(string shared) => foldersIn(shared).Where(folder => File.Exists(recordOf(folder)));

    static string recordOf(string save) => Path.Combine(save, PathGameData.scenarioDataFileName);

    List<ArrivedTurn> look(string archive, string unpacking, string shared, Action<string> putAway)
    {
        ArrivedTurn left = new(Path.GetFileName(archive), TurnArrival.Foreign) { date = File.GetLastWriteTimeUtc(archive) };
        try
        {
            FileInfo file = new(archive);
            if (remnants.GetValueOrDefault(archive) is { } seen && (seen.size, seen.date) == (file.Length, file.LastWriteTimeUtc))
                return seen.found.ConvertAll(turn => turn with { wasSeen = true });
            var arrived = takeIn(archive, unpacking, shared, left, out bool isEmptied);
            if (!isEmptied)
                Debugger.LogWarning($"{archive} holds more than whole turns of matches, or none, and stays where it is");
            else if (hasDoneItsWork(archive, arrived, shared) && isPutAway(archive, putAway))
                return arrived;
            remnants[archive] = new(
                file.Length,
                file.LastWriteTimeUtc,
                arrived.ConvertAll(turn => turn.isWhole ? turn with { arrival = TurnArrival.Known } : turn)
            );
            return arrived;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The archive stays and is tried again the next time.
            Debugger.LogWarning($"{archive} was not taken in: {e.Message}");
            return [left with { arrival = TurnArrival.NotStored }];
        }
    }

    /// <summary>In the folder of its match it may have been packed here, and still have to be sent: somebody
    /// has renamed its turn, or thrown that away, as both have the same name.</summary>
    bool hasDoneItsWork(string archive, List<ArrivedTurn> arrived, string shared) =>
        Path.GetDirectoryName(archive) == Path.TrimEndingDirectorySeparator(shared)
        || arrived.Exists(turn => turn.arrival == TurnArrival.New && !isForAnother(turn.save!));

    bool isForAnother(string save) =>
        SystemUtil.outsideTheWar(() =>
        {
            var players = new PlayerController();
            return DatabaseManager.load(Path.Combine(save, PathGameData.playersDataFileName), players)
                && players.current?.matchIdentifier != userProfile.userEmail
                && players.Any(player => player.matchIdentifier == userProfile.userEmail);
        });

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

    /// <param name="isEmptied">Nothing that somebody has saved would be lost with the archive.</param>
    List<ArrivedTurn> takeIn(string archive, string unpacking, string shared, ArrivedTurn left, out bool isEmptied)
    {
        isEmptied = false;
        SystemUtil.deleteDir(unpacking, recursive: true);
        string unpacked = Path.Combine(unpacking, left.archive);
        if (unpack(archive, unpacked, new(), mayHoldArchives: true) is { } failure)
            return [left with { arrival = failure }];

        // The deepest first: a folder takes along what lies in it.
        List<string> saves =
        [
            .. foldersWithRecord(unpacked).OrderByDescending(save => save.Length).ThenBy(save => save, StringComparer.Ordinal),
        ];
        // Whoever packs all that he has of a match sends his turns, not what he was still playing.
        var meant = saves.Count > 1 ? saves.FindAll(save => !PathGameData.isAutosave(Path.GetFileName(save))) : saves;
        var turns = meant.ConvertAll(save =>
        {
            bool hasName = saves.Count > 1 || PathGameData.isPBEMTurnDirName(save);
            return store(save, hasName ? save : Path.ChangeExtension(archive, null), shared, left, place => Directory.Move(save, place));
        });
        isEmptied = saves.Count > 0 && turns.Count == saves.Count && turns.TrueForAll(turn => turn.isWhole);
        var news = turns.FindAll(turn => turn.arrival is TurnArrival.New or TurnArrival.Damaged);
        return news.Count > 0 ? news
            // His own copy of a match, which he keeps here.
            : !isEmptied && turns.Exists(turn => turn.isWhole) ? [left]
            : [turns.FirstOrDefault(left)];
    }

    /// <summary>With the archives in it: some people and programs pack once more what they send. Null when all is well.</summary>
    static TurnArrival? unpack(string archive, string folder, TurnBounds bounds, bool mayHoldArchives)
    {
        if (!TurnBounds.allowToOpen(archive))
            return TurnArrival.Foreign;
        try
        {
            using var zip = ZipFile.OpenRead(archive);
            bool holdsGame = zip.Entries.Any(entry => entry.Name == PathGameData.scenarioDataFileName);
            if (!holdsGame && !(mayHoldArchives && zip.Entries.Any(entry => isArchive(entry.Name))))
                return TurnArrival.Foreign;
            if (!bounds.admit(zip))
                return holdsGame ? TurnArrival.NoTurn : TurnArrival.Foreign;
        }
        // Nobody knows what else a damaged one can say of itself.
        catch (Exception e) when (e is not (IOException or UnauthorizedAccessException or OutOfMemoryException))
        {
            Debugger.LogWarning($"{archive} is damaged: {e.Message}");
            return TurnArrival.Damaged;
        }
        bool isWhole = ZipUtils.DecompressArchiveFile(archive, folder);
        if (mayHoldArchives)
            foreach (string inner in archives(folder, everywhere).Where(inner => !isBesideItsTurn(inner)).ToList())
                isWhole &= unpack(inner, Path.ChangeExtension(inner, null), bounds, mayHoldArchives: false) != TurnArrival.Damaged;
        return isWhole ? null : TurnArrival.Damaged;
    }

    /// <summary>The archive of one turn.</summary>
    internal static bool unpack(string archive, string folder) => unpack(archive, folder, new(), mayHoldArchives: false) == null;

    static IEnumerable<string> foldersWithRecord(string folder) =>
        Directory.GetFiles(folder, PathGameData.scenarioDataFileName, everywhere).Select(record => Path.GetDirectoryName(record)!);

    /// <summary>The folder stays: nobody has asked for it to be taken away. Null when it brings nothing new.</summary>
    ArrivedTurn? copyIn(string folder, string shared)
    {
        if (!TurnBounds.allow(folder))
            return null;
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

    /// <param name="from">Gives the turn its name.</param>
    ArrivedTurn store(string save, string from, string shared, ArrivedTurn left, Action<string> put)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(recordOf(save), ref game))
            return left with { arrival = TurnArrival.Damaged };
        // Before anything is called damaged: a scenario lacks files that a turn has.
        if (game!.match.type != MatchType.Email || PathGameData.getPBEMMatchDirName(game.match) is not { } matchName)
            return left with { arrival = TurnArrival.NoTurn };
        if (!GameFolder.isWhole(save) || turnOf(save) is not { } turn)
            return left with { arrival = TurnArrival.Damaged };

        // Mail programs rename what they store: neither does the same name mean the same turn, nor another one another turn.
        string matchFolder = Path.Combine(shared, matchName);
        if (savesOf(matchFolder).FirstOrDefault(known => turnOf(known) == turn && GameFolder.isWhole(known)) is { } twin)
        {
            // Its player has played it twice. What he saved first counts, unless it comes too late.
            if (takenInNow.GetValueOrDefault(twin) <= game.lastDatePlayed)
                return left with { arrival = TurnArrival.Known, save = twin };
            takenInNow.Remove(twin);
            SystemUtil.deleteDir(twin, recursive: true);
        }
        string name = SystemUtil.singleName(Path.GetFileName(from)) is { } single && !GameFolder.isPartOfSwap(single) ? single : unnamed;
        string place = Path.Combine(matchFolder, name);
        for (int n = 2; PathGameData.isAutosave(Path.GetFileName(place)) || Directory.Exists(place) && GameFolder.isWhole(place); n++)
            place = Path.Combine(matchFolder, $"{name} {n}");
        Directory.CreateDirectory(matchFolder);
        // Whole or not at all: half a turn would pass for the whole one.
        if (Directory.Exists(place))
            GameFolder.copy(save, place); // sent again, because the first one came damaged
        else
            put(place);
        takenInNow[place] = game.lastDatePlayed;
        return left with { arrival = TurnArrival.New, save = place, match = game.match.id };
    }

    const string unnamed = "Turn";

    static IEnumerable<string> savesOf(string matchFolder) =>
        Directory.Exists(matchFolder)
            ? Directory
                .GetDirectories(matchFolder, "*", inSight)
                .Where(save => !PathGameData.isAutosave(Path.GetFileName(save)) && TurnBounds.allow(save))
            : [];

    internal static bool isTurn(string save) => turnOf(save) != null;

    /// <summary>How far the match has come in a save, and who is to play; null when it does not tell. Whoever has
    /// two devices may bring half a turn from the other one: when that was left tells it from the turn as it was sent.</summary>
    static (int turn, Guid side, DateTime? left)? turnOf(string save)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(recordOf(save), ref game))
            return null;
        try
        {
            return SystemUtil.outsideTheWar(() => turnOf(save, game!));
        }
        // Who made it may have written anything there.
        catch (Exception e) when (e is not (IOException or UnauthorizedAccessException or OutOfMemoryException))
        {
            Debugger.LogWarning($"{save} does not tell whose turn it is: {e.Message}");
            return null;
        }
    }

    static (int turn, Guid side, DateTime? left)? turnOf(string save, QV_ScenarioModel game)
    {
        var players = new PlayerController();
        string file = Path.Combine(save, PathGameData.playersDataFileName);
        // Where nobody is named the first player takes his seat: he must not get the turn of another.
        return
            DatabaseManager.load(file, players)
            && players[ParserUtil.getGuidFromDict(ParserUtil.load(file), "current", Guid.Empty)]?.nationSide is { } side
            && ParserUtil.load(Path.Combine(save, PathGameData.phasesDataFileName)) is { } phases
            ? (game.currentTurn, side.id, ParserUtil.getInt32FromDict(phases, "current", 0) == 0 ? null : game.lastDatePlayed)
            : null;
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

    /// <summary>A turn with all that would bring it back at the next look: those first, so that it
    /// stays as it is where one of them is held. False when something of it still stands there.</summary>
    public static bool delete(string save)
    {
        try
        {
            if (Path.GetDirectoryName(Path.GetDirectoryName(save)) is { } shared && File.Exists(recordOf(save)))
            {
                string record = File.ReadAllText(recordOf(save));
                foreach (
                    string copy in unpackedIn(shared).Where(copy => TurnBounds.allow(copy) && File.ReadAllText(recordOf(copy)) == record)
                )
                    Directory.Delete(copy, recursive: true);
            }
            File.Delete(TurnOutbox.archiveOf(save));
            if (Directory.Exists(save))
                Directory.Delete(save, recursive: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogWarning($"{save} could not be deleted: {e.Message}");
            return false;
        }
    }
}
