namespace Orvane.App;

/// <summary>Finds the war that the menu offers to continue: the one that was saved last. If its newest copy is lost or damaged, only other
/// copies of the same war are considered.</summary>
static class ContinueButton
{
    public static bool isShown(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).Any(save => save != null && SavedGames.scenarioOf(save).scenario != null);

    /// <summary>Returns the newest copy of that war that can be read, or null when there is none.</summary>
    public static SavedGame? warToContinue(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).FirstOrDefault(save => save != null);

    /// <summary>Returns the name of that war's scenario, with the turn.</summary>
    public static string nameOfWar(QV_UserProfile profile) =>
        warToContinue(profile) is { } save
            ? L.str("KeepWar_Name", SavedGames.scenarioOf(save).scenario?.longName ?? save.scenario.name, save.scenario.currentTurn)
            : "";

    /// <summary>Returns the folders to load from, the best first. A damaged save is included, because the player must
    /// be told about it when continuing.</summary>
    public static IReadOnlyList<string> savesToContinue(QV_UserProfile profile)
    {
        var match = profile.lastMatch;
        return match.type == Rules.MatchType.Email ? copiesOfTurn(match, profile) : copiesOfWar(profile.lastSave, match);
    }

    static List<string> copiesOfWar(string lastSave, QV_Match match)
    {
        GameFolder.finishSwaps(PathGameData.pathToSavesDir);
        string last = lastSave == "" ? "" : PathGameData.pathToSaveDir(lastSave, match);
        var copies = PathGameData
            .gameAutoSaves.Select(name => PathGameData.pathToSaveDir(name, null))
            .Prepend(last)
            .Where(Directory.Exists)
            .Distinct()
            .ToDictionary(folder => folder, SavedGame.read);
        // Recognises the war by its newest save, because the settings may be lost. If somebody has changed that save, the settings decide.
        var newest = copies.GetValueOrDefault(last);
        if (newest != null && match.id != Guid.Empty && !GameFolder.isSound(last))
            newest = null;
        var war = newest?.scenario.match.id
            ?? (match.id != Guid.Empty ? match.id : copies.Values.FirstOrDefault(copy => copy != null)?.scenario.match.id);
        return [.. copies.Keys.Where(folder => folder == last || copies[folder]?.scenario.match.id == war)];
    }

    /// <summary>Returns the latest saves of the match, whichever was opened last. Empty while another player has to
    /// play, and when the match has ended.</summary>
    static IReadOnlyList<string> copiesOfTurn(QV_Match match, QV_UserProfile profile) =>
        EmailMatch.read(match) is { latest: { isDecided: false } latest } known
        && profile.userEmail != ""
        && latest.matchIdentifier == profile.userEmail
            ? known.copies
            : [];
}
