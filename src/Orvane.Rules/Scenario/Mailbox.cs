namespace Orvane.Rules;

/// <summary>The matches that are played by e-mail. Turns arrive as archives in a folder that the player has chosen. Each
/// match has its own subfolder there.</summary>
public sealed class Mailbox(QV_UserProfile userProfile)
{
    // This object is kept between searches, because it remembers which archives it has seen.
    readonly TurnInbox inbox = new(userProfile);

    /// <summary>The archives that the last search has found in the folder for matches, and what has become of each.</summary>
    public IReadOnlyList<ArrivedTurn> arrivedTurns { get; private set; } = [];

    /// <summary>The ids of matches whose turns have arrived since the list was last shown.</summary>
    public HashSet<Guid> newPBEMMatches { get; } = [];

    public bool hasNewPBEMSaves => newPBEMMatches.Count > 0;

    public void onNewPBEMSavesDisplayed() => newPBEMMatches.Clear();

    /// <summary>Imports the turns that have arrived, then lists the matches by the ids in their saves. Null when there is no folder for
    /// them.</summary>
    public QV_Match[]? updateEmailMatches()
    {
        string? shared = userProfile.pathToPBEMSavesDir;
        if (!Directory.Exists(shared))
            return null;
        manageZipPBEMSaves();

        List<QV_Match> matches = [];
        // The player may have chosen a folder that also contains subfolders which the program may not read. They are skipped.
        foreach (var matchFolder in SystemUtil.getAllDirNameFromPath(shared) ?? [])
        {
            var saves = savesIn(matchFolder.FullName);
            TurnOutbox.restore(matchFolder.FullName);
            foreach (string save in saves)
                listSave(save, matches);
        }
        return [.. matches];
    }

    /// <summary>The subfolders that may be saves of a match. Very large subfolders are left out, because `matchFolder` may be a private
    /// folder of the player whose name only looks like that of a match.</summary>
    public static IEnumerable<string> savesIn(string matchFolder)
    {
        GameFolder.finishSwaps(matchFolder, isShared: true);
        return (SystemUtil.getAllDirNameFromPath(matchFolder) ?? [])
            .Select(save => save.FullName)
            .Where(save => !GameFolder.isPartOfSwap(save) && TurnBounds.allow(save));
    }

    static void listSave(string save, List<QV_Match> matches)
    {
        QV_ScenarioModel? game = null;
        if (!ScenarioController.loadScenarioFile(Path.Combine(save, PathGameData.scenarioDataFileName), ref game))
            return;
        if (game!.match.type != MatchType.Email)
            return;

        var match = QV_Match.getMatchWithId(matches, game.match.id);
        if (match == null)
        {
            match = new QV_Match(game.match.id, game.id) { type = MatchType.Email, name = game.match.name };
            matches.Add(match);
        }
        match.addSave(save);
    }

    void manageZipPBEMSaves()
    {
        arrivedTurns = Directory.Exists(userProfile.pathToPBEMSavesDir) ? inbox.takeIn(userProfile.pathToPBEMSavesDir, putAway) : [];
        foreach (var turn in arrivedTurns.Where(turn => turn.arrival == TurnArrival.New))
            newPBEMMatches.Add(turn.match);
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
        // The backup folder may already contain an archive with this name: one of another match, or the same turn that was sent again.
        for (int n = 2; File.Exists(kept); n++)
            kept = Path.Combine(backups, $"{Path.GetFileNameWithoutExtension(archive)} ({n}){SharedData.zipFileExtension}");
        SystemUtil.beforeChange?.Invoke();
        File.Move(archive, kept);
    }
}
