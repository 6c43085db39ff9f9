namespace Orvane.App;

/// <summary>Protects the last autosave when another war is about to begin, because that war would overwrite it. The player can keep it
/// under a name of its own. All wars at this device share the same autosaves, but each match by e-mail has its own.</summary>
sealed class WarKeeper(GlobalManager program)
{
    /// <summary>Asks the player whether to keep the last autosave, if it would be lost. Call this before a war begins or is loaded. Returns
    /// false when the player cancels.</summary>
    /// <param name="copies">The folders from which the next war will be loaded, the best first. Null for a new war.</param>
    public async Task<bool> mayBegin(IReadOnlyList<string>? copies = null)
    {
        SavedGame? atStake = null;
        bool goesBack = false;
        await program.worker(() =>
        {
            // The best folder may be damaged, so this takes the first one that can be read. If there is none, no war will begin.
            var next = copies?.Select(SavedGame.read).FirstOrDefault(copy => copy != null);
            if (copies != null && next == null)
                return;
            atStake = warAtStake(next);
            goesBack = next != null && next.scenario.match.id == atStake?.scenario.match.id;
        });
        if (atStake == null)
            return true;
        program.showBehindQuestion();
        while (true)
        {
            switch (await program.stage.screens.push(new KeepWarBox(atStake, goesBack)).answer)
            {
                case null:
                    return false;
                case "":
                    return true;
                case var name when await keep(atStake, name, copies ?? []):
                    return true;
            }
        }
    }

    async Task<bool> keep(SavedGame war, string name, IReadOnlyList<string> copies)
    {
        name = SavedGames.nameBesideTurns(name, war.scenario.match);
        string folder = PathGameData.pathToSaveDir(name, war.scenario.match);
        // The player must not choose the name of the save that is about to be loaded, because that save would be overwritten.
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

    /// <summary>Returns the newest autosave if its state would be lost when the `next` war begins. Null if that state is also in another
    /// save, or if the war is over.</summary>
    SavedGame? warAtStake(SavedGame? next)
    {
        var match = next?.scenario.match;
        var saves = SavedGames.all(match);
        // In a match by e-mail, leaves out the autosaves of turns that have already been sent, because nobody needs them any more.
        if (match is { type: Rules.MatchType.Email } && saves.Count > 0)
            saves = [.. new EmailMatch(match, saves, isNew: false).saves];
        var (last, lastMatch) = (program.userProfile.lastSave, program.userProfile.lastMatch);
        string toContinue = PathGameData.pathToSaveDir(last, lastMatch);
        // Takes the autosave from which the player would continue the war. If there is none that can be read, takes the newest readable one.
        var newest = PathGameData
            .gameAutoSaves.Select(name => saves.Find(save => save.name == name))
            .OfType<SavedGame>()
            .OrderByDescending(save => isSameFolder(save.folder, toContinue))
            .FirstOrDefault();
        if (newest is not { isOver: false } war)
            return null;
        // If the player loads the save that was written last, the autosave contains an earlier state of the same war, which need not be
        // kept.
        if (next?.scenario.match.id == war.scenario.match.id && isSameFolder(next.folder, toContinue))
            return null;
        return saves.Exists(save => (!PathGameData.isAutosave(save.name) || isSameFolder(save.folder, next?.folder)) && isSame(save, war))
            ? null
            : war;

        static bool isSameFolder(string one, string? other) => SystemUtil.isSameOrInside(one, other);
    }

    /// <summary>Whether two saves contain the same state of a war. The scenario file is not compared, because it contains the time of
    /// saving.</summary>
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
