namespace Orvane.App;

/// Which saved war waits to be gone on with: the one saved last, else the newest autosave that is left.
static class ContinueButton
{
    public static bool isShown(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).Any(save => save != null && SavedGames.scenarioOf(save).scenario != null);

    /// Which scenario, and how far it has come.
    public static string nameOfWar(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).FirstOrDefault(save => save != null) is { } save
            ? L.str("KeepWar_Name", SavedGames.scenarioOf(save).scenario?.longName ?? save.scenario.name, save.scenario.currentTurn)
            : "";

    /// The best first. A damaged one stays among them: whoever wants to go on must hear of it.
    public static IEnumerable<string> savesToContinue(QV_UserProfile profile)
    {
        GameFolder.finishSwaps(PathGameData.pathToSavesDir);
        var match = new QV_Match(profile.lastMatchId, Guid.Empty) { type = profile.lastMatchType, name = profile.lastMatchName };
        return PathGameData
            .gameAutoSaves.Select(name => PathGameData.pathToSaveDir(name, null))
            .Prepend(PathGameData.pathToSaveDir(profile.lastSave, match))
            .Where(Directory.Exists)
            .Distinct()
            .Where(folder => !waitsForOthers(folder, profile));
    }

    // At the end of a match nothing is left to go on with either.
    static bool waitsForOthers(string folder, QV_UserProfile profile) =>
        SavedGame.read(folder) is { scenario.match.type: Rules.MatchType.Email } save
        && (save.isDecided || profile.userEmail == "" || save.matchIdentifier != profile.userEmail);
}
