namespace Orvane.Rules;

// Matches played by e-mail. Turns arrive as archives in a folder that the player has chosen; each match gets a folder there.
public partial class ScenarioController
{
    const string unpackingDir = "tempUnzip";
    const long largestTurn = 200_000_000;

    public List<QV_Match>? availableEmailMatches { get; private set; }

    /// What became of each archive that the last look has found.
    public List<ArrivedTurn> arrivedTurns { get; } = [];

    /// Matches whose turns arrived since the list was last shown.
    public List<Guid>? newPBEMMatches { get; private set; }

    public bool hasNewPBEMSaves => newPBEMMatches is { Count: > 0 };

    public void onNewPBEMSavesDisplayed() => newPBEMMatches = null;

    public bool hasMatchWithName(string matchName) =>
        matchName != "" && availableEmailMatches?.Exists(match => match.name == matchName) == true;

    public void removeMatch(QV_Match match) => availableEmailMatches?.Remove(match);

    /// Takes in the turns that have arrived, then lists the matches by the ids inside their saves.
    public QV_Match[]? updateEmailMatches()
    {
        string? shared = userProfile.pathToPBEMSavesDir;
        if (!Directory.Exists(shared))
            return null;
        manageZipPBEMSaves();

        availableEmailMatches = [];
        // The player may have chosen a folder with others in it that nobody can look into.
        foreach (var matchFolder in SystemUtil.getAllDirNameFromPath(shared) ?? [])
        {
            GameFolder.finishSwaps(matchFolder.FullName);
            foreach (var save in SystemUtil.getAllDirNameFromPath(matchFolder.FullName) ?? [])
                listSave(save.FullName);
        }
        return [.. availableEmailMatches];
    }

    void listSave(string save)
    {
        QV_ScenarioModel? game = null;
        if (!loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game))
            return;
        if (game!.match.type != MatchType.Email)
            return;

        var match = QV_Match.getMatchWithId(availableEmailMatches, game.match.id);
        if (match == null)
        {
            match = new QV_Match(game.match.id, game.id) { type = MatchType.Email, name = game.match.name };
            availableEmailMatches!.Add(match);
        }
        match.addSave(save);
    }

    public void manageZipPBEMSaves()
    {
        arrivedTurns.Clear();
        string? shared = userProfile.pathToPBEMSavesDir;
        if (!Directory.Exists(shared))
            return;
        string[] archives =
        [
            .. Directory
                .GetFiles(shared)
                .Where(file => Path.GetExtension(file).Equals(SharedData.zipFileExtension, StringComparison.OrdinalIgnoreCase)),
        ];
        if (archives.Length == 0)
            return;

        string unpacking = Path.Combine(shared, unpackingDir);
        SystemUtil.deleteDir(unpacking, recursive: true);
        foreach (string archive in archives)
        {
            string name = Path.GetFileName(archive);
            try
            {
                var arrived = takeIn(archive, unpacking, shared);
                arrivedTurns.Add(arrived);
                if (arrived.isWhole)
                    putAway(archive);
                else
                    Debugger.LogWarning($"{archive} holds no whole turn of a match and stays where it is");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The archive stays and is tried again the next time.
                Debugger.LogWarning($"{archive} was not taken in: {e.Message}");
                if (!arrivedTurns.Exists(turn => turn.archive == name))
                    arrivedTurns.Add(new(name, TurnArrival.NotStored));
            }
        }
        SystemUtil.deleteDir(unpacking, recursive: true);
    }

    ArrivedTurn takeIn(string archive, string unpacking, string shared)
    {
        string file = Path.GetFileName(archive);
        string? archiveName = SystemUtil.singleName(Path.GetFileNameWithoutExtension(archive));
        if (archiveName == null || GameFolder.isPartOfSwap(archiveName))
            return new(file, TurnArrival.NoTurn);

        string unpacked = Path.Combine(unpacking, archiveName);
        if (!ZipUtils.DecompressArchiveFile(archive, unpacked, mostBytes: largestTurn))
            return new(file, TurnArrival.Damaged);
        // Whoever packs the folder himself packs its name as well.
        string save = Directory.GetFiles(unpacked).Length == 0 && Directory.GetDirectories(unpacked) is [var inner] ? inner : unpacked;

        QV_ScenarioModel? game = null;
        if (!File.Exists(Path.Combine(save, PathGameData.scenarioDataFileName)))
            return new(file, TurnArrival.NoTurn);
        if (!loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game) || !GameFolder.isWhole(save))
            return new(file, TurnArrival.Damaged);
        if (game!.match.type != MatchType.Email || PathGameData.getPBEMMatchDirName(game.match) is not { } matchName)
            return new(file, TurnArrival.NoTurn);

        if (turnOf(save) is not { } turn)
            return new(file, TurnArrival.Damaged);

        // Mail programs rename what they store: neither does the same name mean the same turn, nor another one another turn.
        string matchFolder = Path.Combine(shared, matchName);
        if (savesOf(matchFolder).FirstOrDefault(known => turnOf(known) == turn && GameFolder.isWhole(known)) is { } twin)
            return new(file, TurnArrival.Known, twin);
        string place = Path.Combine(matchFolder, archiveName);
        for (int n = 2; PathGameData.isAutosave(Path.GetFileName(place)) || Directory.Exists(place) && GameFolder.isWhole(place); n++)
            place = Path.Combine(matchFolder, $"{archiveName} {n}");
        Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        // Whole or not at all: half a turn would pass for the whole one.
        if (Directory.Exists(place))
            GameFolder.copy(save, place); // sent again, because the first one came damaged
        else
            Directory.Move(save, place);
        (newPBEMMatches ??= []).Add(game.match.id);
        return new(file, TurnArrival.New, place);
    }

    static IEnumerable<string> savesOf(string matchFolder) =>
        Directory.Exists(matchFolder)
            ? Directory.GetDirectories(matchFolder).Where(save => !PathGameData.isAutosave(Path.GetFileName(save)))
            : [];

    /// How far the match has come in a save, and who is to play; null when it does not tell.
    static (int turn, Guid side)? turnOf(string save)
    {
        QV_ScenarioModel? game = null;
        if (!loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game))
            return null;
        return SystemUtil.outsideTheWar(() =>
        {
            var players = new PlayerController();
            string file = Path.Combine(save, PathGameData.playersDataFileName);
            // Where nobody is named the first player takes his seat: he must not get the turn of another.
            return
                DatabaseManager.load(file, players)
                && players[ParserUtil.getGuidFromDict(ParserUtil.load(file), "current", Guid.Empty)]?.nationSide is { } side
                ? (game!.currentTurn, side.id)
                : ((int, Guid)?)null;
        });
    }

    void putAway(string archive)
    {
        if (userProfile.deletePBEMZipSavesAfterImport)
        {
            File.Delete(archive);
            return;
        }
        string backups = PathGameData.pathToPBEMZipBackupDir;
        string kept = Path.Combine(backups, Path.GetFileName(archive));
        Directory.CreateDirectory(backups);
        // Other matches, and turns sent again, bring archives of the same name.
        for (int n = 2; File.Exists(kept); n++)
            kept = Path.Combine(backups, $"{Path.GetFileNameWithoutExtension(archive)} ({n}){SharedData.zipFileExtension}");
        File.Move(archive, kept);
    }
}
