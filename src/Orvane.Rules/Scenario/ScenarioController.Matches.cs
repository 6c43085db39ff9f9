namespace Orvane.Rules;

// Matches played by e-mail. Turns arrive as archives in a folder that the player has chosen; each match gets a folder there.
public partial class ScenarioController
{
    public List<QV_Match>? availableEmailMatches { get; private set; }

    /// Knows what it has seen: whoever looks again hands it on.
    public TurnInbox inbox { get; set; } = new();

    /// What became of each archive that the last look has found.
    public IReadOnlyList<ArrivedTurn> arrivedTurns { get; private set; } = [];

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
            TurnInbox.restoreSent(matchFolder.FullName);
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
        arrivedTurns = Directory.Exists(userProfile.pathToPBEMSavesDir) ? inbox.takeIn(userProfile.pathToPBEMSavesDir, putAway) : [];
        foreach (var turn in arrivedTurns.Where(turn => turn.arrival == TurnArrival.New))
            (newPBEMMatches ??= []).Add(turn.match);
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
