using System.IO.Compression;
using System.Text.RegularExpressions;

namespace Orvane.Rules;

/// <summary>Finds received turns in the folder where the player's mail program or browser saves them. This may be the folder for all
/// downloads. So files that are not turns stay there, and an archive that was read once is not opened again until it changes.</summary>
public sealed class TurnInbox(QV_UserProfile userProfile)
{
    const string unpackingDir = "tempUnzip";

    readonly Dictionary<string, Remnant> remnants = [];

    // The turns that this search has stored: the folder of each, and the time at which its player saved it.
    readonly Dictionary<string, DateTime> takenInNow = [];

    /// <summary>An archive that stays in the folder, and what was found in it. It is not opened again until its size or date
    /// changes.</summary>
    sealed record Remnant(long size, DateTime date, List<ArrivedTurn> found);

    /// <summary>Imports every turn in the folder. Returns the result for each archive.</summary>
    /// <param name="putAway">Removes an archive whose turn was imported.</param>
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
                // Later in this search, another copy of the same turn was found. That copy had been saved earlier, so it has replaced this
                // one.
                TurnArrival.New when !takenInNow.ContainsKey(turn.save!) => turn with { arrival = TurnArrival.Known },
                _ => turn,
            }
        );
    }

    /// <summary>The archives that may have arrived. They are in the common folder, or in the folder of their match, if a player has saved
    /// them there. Archives that were packed at this device are also in the folder of their match, next to the folder of their turn. They
    /// are left out, because they may still have to be sent.</summary>
    static IEnumerable<string> archivesIn(string shared) =>
        archives(shared, inSight)
            .Concat(matchFoldersIn(shared).SelectMany(folder => archives(folder, inSight)).Where(archive => !isBesideItsTurn(archive)));

    static bool isBesideItsTurn(string archive) => Directory.Exists(Path.ChangeExtension(archive, null));

    // Both searches leave out hidden files, which some systems create next to others, and folders that cannot be read.
    static readonly EnumerationOptions inSight = new(),
        everywhere = new() { RecurseSubdirectories = true };

    static IEnumerable<string> archives(string folder, EnumerationOptions where) =>
        Directory.GetFiles(folder, "*", where).Where(isArchive).Order(StringComparer.Ordinal);

    // An archive that was made on a Mac contains a hidden file next to each file. Its name begins
    // with a dot, but not every system hides it.
    static bool isArchive(string file) =>
        file.EndsWith(SharedData.zipFileExtension, StringComparison.OrdinalIgnoreCase) && !Path.GetFileName(file).StartsWith('.');

    static IEnumerable<string> matchFoldersIn(string shared) => foldersIn(shared).Where(folder => Regex.IsMatch(folder, "_[0-9a-f]{8}$"));

    static IEnumerable<string> foldersIn(string folder) =>
        (SystemUtil.getAllDirNameFromPath(folder) ?? []).Select(one => one.FullName).Where(one => !GameFolder.isPartOfSwap(one));

    /// <summary>Finds folders that contain a turn, because some browsers unpack everything that they download.</summary>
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
            // The archive stays in its folder, so the next search tries it again.
            Debugger.LogWarning($"{archive} was not taken in: {e.Message}");
            return [left with { arrival = TurnArrival.NotStored }];
        }
    }

    /// <summary>Whether the archive may be removed after its turn was imported. An archive in the folder of a match may have been packed at
    /// this device and may still have to be sent. So it is removed there only if it contains a new turn that is not meant for another
    /// player.</summary>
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

    /// <summary>Removes the archive, and returns whether that worked. It can fail, for example because a browser still uses the file.
    /// Nothing is lost then, because the turn has already been stored.</summary>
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

    /// <param name="isEmptied">Whether the archive can be removed without losing a save.</param>
    List<ArrivedTurn> takeIn(string archive, string unpacking, string shared, ArrivedTurn left, out bool isEmptied)
    {
        isEmptied = false;
        SystemUtil.deleteDir(unpacking, recursive: true);
        string unpacked = Path.Combine(unpacking, left.archive);
        if (unpack(archive, unpacked, new(), mayHoldArchives: true) is { } failure)
            return [left with { arrival = failure }];

        // The deepest folders come first, because moving a folder also moves everything in it.
        List<string> saves =
        [
            .. foldersWithRecord(unpacked).OrderByDescending(save => save.Length).ThenBy(save => save, StringComparer.Ordinal),
        ];
        // If a player has packed all saves of a match, only the turns are imported, not the automatic saves.
        var meant = saves.Count > 1 ? saves.FindAll(save => !PathGameData.isAutosave(Path.GetFileName(save))) : saves;
        var turns = meant.ConvertAll(save =>
        {
            bool hasName = saves.Count > 1 || PathGameData.isPBEMTurnDirName(save);
            return store(save, hasName ? save : Path.ChangeExtension(archive, null), shared, left, place =>
                SystemUtil.moveDir(save, place)
            );
        });
        isEmptied = saves.Count > 0 && turns.Count == saves.Count && turns.TrueForAll(turn => turn.isWhole);
        var news = turns.FindAll(turn => turn.arrival is TurnArrival.New or TurnArrival.Damaged);
        return news.Count > 0 ? news
            // The archive contains known turns and other saves. So it is probably a copy of the match that the player keeps here, and there
            // is nothing to report.
            : !isEmptied && turns.Exists(turn => turn.isWhole) ? [left]
            : [turns.FirstOrDefault(left)];
    }

    /// <summary>Unpacks an archive and the archives in it, because some people and programs put an archive into another archive before they
    /// send it. Null when everything was unpacked.</summary>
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
        // A damaged archive can cause any kind of exception.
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

    /// <summary>Unpacks the archive of one turn. False when that failed.</summary>
    internal static bool unpack(string archive, string folder) => unpack(archive, folder, new(), mayHoldArchives: false) == null;

    static IEnumerable<string> foldersWithRecord(string folder) =>
        Directory.GetFiles(folder, PathGameData.scenarioDataFileName, everywhere).Select(record => Path.GetDirectoryName(record)!);

    /// <summary>Copies a turn from a folder. The folder stays, because nobody has asked to remove it.
    /// Null when it contains nothing new.</summary>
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

    /// <param name="from">The path whose last part becomes the name of the turn.</param>
    ArrivedTurn store(string save, string from, string shared, ArrivedTurn left, Action<string> put)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(recordOf(save), ref game))
            return left with { arrival = TurnArrival.Damaged };
        // This comes before the check for damage. Otherwise a scenario would be reported as a damaged turn, because it lacks files that a
        // turn has.
        if (game!.match.type != MatchType.Email || PathGameData.getPBEMMatchDirName(game.match) is not { } matchName)
            return left with { arrival = TurnArrival.NoTurn };
        if (!GameFolder.isWhole(save) || turnOf(save) is not { } turn)
            return left with { arrival = TurnArrival.Damaged };

        // Mail programs rename files, so the name does not show whether two turns are the same.
        string matchFolder = Path.Combine(shared, matchName);
        if (savesOf(matchFolder).FirstOrDefault(known => turnOf(known) == turn && GameFolder.isWhole(known)) is { } twin)
        {
            // The same turn is already stored. If an earlier search has stored it, it is kept. Otherwise the copy that was saved first is
            // kept, because the turn may have been played twice.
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
        // The turn is stored completely or not at all, because an incomplete turn could be mistaken for a complete one.
        if (Directory.Exists(place))
            GameFolder.copy(save, place); // the first one was damaged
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

    /// <summary>Identifies the turn in a save by its number, its side and, if the turn was interrupted, the time of the save. Null when the
    /// save does not contain them. The time distinguishes an interrupted turn, which a player may bring from another device, from the turn
    /// as it was sent.</summary>
    static (int turn, Guid side, DateTime? left)? turnOf(string save)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(recordOf(save), ref game))
            return null;
        try
        {
            return SystemUtil.outsideTheWar(() => turnOf(save, game!));
        }
        // The file may contain anything, so reading it can cause any kind of exception.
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
        // Reads the id of the current player from the file. If it is missing there, `players.current` would return the first player, and
        // the turn would wrongly count as the first player's turn.
        return
            DatabaseManager.load(file, players)
            && players[ParserUtil.getGuidFromDict(ParserUtil.load(file), "current", Guid.Empty)]?.nationSide is { } side
            && ParserUtil.load(Path.Combine(save, PathGameData.phasesDataFileName)) is { } phases
            ? (game.currentTurn, side.id, ParserUtil.getInt32FromDict(phases, "current", 0) == 0 ? null : game.lastDatePlayed)
            : null;
    }

    /// <summary>Whether the turn of a damaged archive has also arrived undamaged, so that nobody has to send it again. Turns are compared
    /// by name. A name that the game has given belongs to only one turn. Any other name may be used again for the next turn, so the save
    /// must also be newer than the archive.</summary>
    static bool hasComeWhole(ArrivedTurn damaged, string shared) =>
        matchFoldersIn(shared)
            .SelectMany(savesOf)
            .Any(save =>
                withoutNumber(Path.GetFileName(save)) == withoutNumber(Path.GetFileNameWithoutExtension(damaged.archive))
                && GameFolder.isWhole(save)
                && (PathGameData.isPBEMTurnDirName(save) || Directory.GetLastWriteTimeUtc(save) >= damaged.date)
            );

    /// <summary>Removes the number that browsers add when they save a file with the same name again.</summary>
    static string withoutNumber(string name) => Regex.Replace(name, @" ?\(\d+\)$", "");

    /// <summary>Deletes a turn. Its archive and its copies are deleted first, because the next search would import them again. If one of
    /// these files is in use, the turn stays complete. False when something is left.</summary>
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
