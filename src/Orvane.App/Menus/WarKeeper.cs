namespace Orvane.App;

/// <summary>Lets the player keep the last autosave under a name before another war or turn overwrites it. There is one set of autosaves for
/// all wars at this device, and one for each match by e-mail.</summary>
sealed class WarKeeper(GlobalManager program)
{
    /// <summary>Returns false when the player cancels. Call this before a war begins or is loaded.</summary>
    /// <param name="copies">The copies of the war that is to be loaded, the best first. None for a new war.</param>
    public async Task<bool> mayBegin(params IReadOnlyList<string> copies)
    {
        SavedGame? atStake = null;
        bool goesBack = false;
        await program.worker(() =>
        {
            // The best copy may be damaged.
            var next = copies.Select(SavedGame.read).FirstOrDefault(copy => copy != null);
            atStake = warAtStake(next);
            goesBack = next != null && next.scenario.match.id == atStake?.scenario.match.id;
        });
        if (atStake == null)
            return true;
        while (true)
        {
            switch (await program.stage.screens.push(new KeepWarBox(atStake, goesBack)).answer)
            {
                case null:
                    return false;
                case "":
                    return true;
                case var name when await keep(atStake, name, copies):
                    return true;
            }
        }
    }

    async Task<bool> keep(SavedGame war, string name, IReadOnlyList<string> copies)
    {
        name = SavedGames.nameBesideTurns(name, war.scenario.match);
        string folder = PathGameData.pathToSaveDir(name, war.scenario.match);
        // The first undamaged copy is loaded, so it must still be there afterwards.
        if (copies.FirstOrDefault(GameFolder.isSound) is { } next && SavedGames.isSameFolder(folder, next))
        {
            await program.alerts.showAlert("", L.str("KeepWar_IsNext", Path.GetFileName(next)), MsBoxType.INFO).answer;
            return false;
        }
        if (Directory.Exists(folder) && !await program.alerts.alertOverwriteSavedGame())
            return false;
        string problem = "";
        await program.worker(() =>
        {
            try
            {
                GameFolder.copy(war.folder, folder);
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                problem = failure.Message;
            }
        });
        if (problem != "")
            await program.alerts.showAlert(L.str("Alert_AutosaveFailed_Title"), problem, MsBoxType.ERROR).answer;
        return problem == "";
    }

    /// <summary>Returns the newest autosave if it contains turns that are saved nowhere else, otherwise null.</summary>
    SavedGame? warAtStake(SavedGame? next)
    {
        var match = next?.scenario.match;
        var saves = SavedGames.all(match);
        // The autosaves of a turn that has been sent since are no longer needed.
        if (match is { type: Rules.MatchType.Email } && saves.Count > 0)
            saves = [.. new EmailMatch(match, saves, isNew: false).saves];
        // The newest autosave may be damaged or deleted.
        var newest = PathGameData.gameAutoSaves.Select(name => saves.Find(save => save.name == name)).FirstOrDefault(save => save != null);
        if (newest is not { isOver: false } war)
            return null;
        // The player saved this state last, so the autosave holds an earlier one of the same war: the program was killed after that.
        var (last, lastMatch) = (program.userProfile.lastSave, program.userProfile.lastMatch);
        if (next?.scenario.match.id == war.scenario.match.id && isSameFolder(next.folder, PathGameData.pathToSaveDir(last, lastMatch)))
            return null;
        return saves.Exists(save => (!PathGameData.isAutosave(save.name) || isSameFolder(save.folder, next?.folder)) && isSame(save, war))
            ? null
            : war;

        static bool isSameFolder(string one, string? other) => SystemUtil.isSameOrInside(one, other);
    }

    /// <summary>Whether both saves contain the same state. Their scenario files are ignored, because they
    /// also contain the time of saving.</summary>
    static bool isSame(SavedGame one, SavedGame other) =>
        one.scenario.match.id == other.scenario.match.id
        && one.scenario.currentTurn == other.scenario.currentTurn
        && GameFolder
            .filesOfEverySave.Where(file => file != PathGameData.scenarioDataFileName)
            .Select(file => (one: Path.Combine(one.folder, file), other: Path.Combine(other.folder, file)))
            .All(file =>
                File.Exists(file.one)
                && File.Exists(file.other)
                && File.ReadAllBytes(file.one).AsSpan().SequenceEqual(File.ReadAllBytes(file.other))
            );
}
