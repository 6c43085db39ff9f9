namespace Orvane.App;

/// <summary>Which saved war waits to be gone on with: the one saved last. Where
/// its newest copy is lost or damaged, only others of the same war.</summary>
static class ContinueButton
{
    public static bool isShown(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).Any(save => save != null && SavedGames.scenarioOf(save).scenario != null);

    /// <summary>The newest copy of it that can be read.</summary>
    public static SavedGame? warToContinue(QV_UserProfile profile) =>
        savesToContinue(profile).Select(SavedGame.read).FirstOrDefault(save => save != null);

    /// <summary>Which scenario, and how far it has come.</summary>
    public static string nameOfWar(QV_UserProfile profile) =>
        warToContinue(profile) is { } save
            ? L.str("KeepWar_Name", SavedGames.scenarioOf(save).scenario?.longName ?? save.scenario.name, save.scenario.currentTurn)
            : "";

    /// <summary>The best first. A damaged one stays among them: whoever wants to go on must hear of it.</summary>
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
        // What is written there counts more than what the settings remember, as they may be lost: unless somebody has changed it.
        var newest = copies.GetValueOrDefault(last);
        if (newest != null && match.id != Guid.Empty && !GameFolder.isSound(last))
            newest = null;
        var war = newest?.scenario.match.id
            ?? (match.id != Guid.Empty ? match.id : copies.Values.FirstOrDefault(copy => copy != null)?.scenario.match.id);
        return [.. copies.Keys.Where(folder => folder == last || copies[folder]?.scenario.match.id == war)];
    }

    /// <summary>The match as it stands, whatever was looked at last; nothing while it
    /// waits for somebody else. At its end nothing is left to go on with either.</summary>
    static IReadOnlyList<string> copiesOfTurn(QV_Match match, QV_UserProfile profile) =>
        EmailMatch.read(match) is { latest: { isDecided: false } latest } known
        && profile.userEmail != ""
        && latest.matchIdentifier == profile.userEmail
            ? known.copies
            : [];
}
