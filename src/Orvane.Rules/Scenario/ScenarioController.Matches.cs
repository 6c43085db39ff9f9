namespace Orvane.Rules;

// Matches played by e-mail. Turns arrive as archives in a folder that the player has chosen; each match gets a folder there.
public partial class ScenarioController
{
    const string unpackingDir = "tempUnzip";
    const long largestTurn = 200_000_000;

    public List<QV_Match>? availableEmailMatches { get; private set; }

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
            try
            {
                if (takeIn(archive, unpacking, shared))
                    putAway(archive);
                else
                    Debugger.LogWarning($"{archive} holds no whole turn of a match and stays where it is");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The archive stays and is tried again the next time.
                Debugger.LogWarning($"{archive} was not taken in: {e.Message}");
            }
        }
        SystemUtil.deleteDir(unpacking, recursive: true);
    }

    /// True when the turn stands in its match's folder, now or since an earlier time.
    bool takeIn(string archive, string unpacking, string shared)
    {
        string? saveName = SystemUtil.singleName(Path.GetFileNameWithoutExtension(archive));
        if (saveName == null || GameFolder.isPartOfSwap(saveName))
            return false;

        string unpacked = Path.Combine(unpacking, saveName);
        if (!ZipUtils.DecompressArchiveFile(archive, unpacked, mostBytes: largestTurn))
            return false;
        string inner = Path.Combine(unpacked, saveName);
        string save = Directory.Exists(inner) ? inner : unpacked;

        QV_ScenarioModel? game = null;
        if (!loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game))
            return false;
        if (!GameFolder.isWhole(save))
            return false;
        if (PathGameData.getPBEMMatchDirName(game!.match) is not { } matchName)
            return false;

        string place = Path.Combine(shared, matchName, saveName);
        if (Directory.Exists(place) && GameFolder.isWhole(place))
            return true;
        Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        // Whole or not at all: half a turn would pass for the whole one.
        if (Directory.Exists(place))
            GameFolder.copy(save, place); // sent again, because the first one came damaged
        else
            Directory.Move(save, place);
        (newPBEMMatches ??= []).Add(game.match.id);
        return true;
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
