namespace Orvane.App;

/// <summary>Finds the save for the entry "Continue" in the main menu. This is the war that was saved last. If its newest save is lost or
/// damaged, an older save of the same war is used, but never another war.</summary>
static class ContinueButton
{
    public static bool isShown(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).Any(save => save != null && SavedGames.scenarioOf(save).scenario != null);

    /// <summary>Returns the newest readable save of the war that can be continued. Null when there is none.</summary>
    public static SavedGame? warToContinue(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).FirstOrDefault(save => save != null);

    /// <summary>Returns the name of the war that can be continued, with its turn. Empty when there is none.</summary>
    public static string nameOfWar(QV_UserProfile profile) =>
        warToContinue(profile) is { } save
            ? L.str("KeepWar_Name", SavedGames.scenarioOf(save).scenario?.longName ?? save.scenario.name, save.scenario.currentTurn)
            : "";

    /// <summary>Returns the folders from which the last war can be loaded, the best one first. The newest save is included even if it is
    /// damaged, because the player must be told about that.</summary>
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
        // Saves belong to the same war if they have the same id. The id is read from the newest save, because the settings may be lost. If
        // that save is missing or was changed by somebody, the id is read from the settings.
        var newest = copies.GetValueOrDefault(last);
        if (newest != null && match.id != Guid.Empty && !GameFolder.isSound(last))
            newest = null;
        var war = newest?.scenario.match.id
            ?? (match.id != Guid.Empty ? match.id : copies.Values.FirstOrDefault(copy => copy != null)?.scenario.match.id);
        return [.. copies.Keys.Where(folder => folder == last || copies[folder]?.scenario.match.id == war)];
    }

    /// <summary>Returns the folders of the newest turn in a match by e-mail. Empty if another player has to play now, or if the match is
    /// over.</summary>
    static IReadOnlyList<string> copiesOfTurn(QV_Match match, QV_UserProfile profile) =>
        EmailMatch.read(match) is { latest: { isDecided: false } latest } known
        && profile.userEmail != ""
        && latest.matchIdentifier == profile.userEmail
            ? known.copies
            : [];
}
