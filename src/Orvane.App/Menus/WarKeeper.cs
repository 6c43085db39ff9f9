namespace Orvane.App;

/// <summary>The autosaves belong to one war at a time, those of a match by e-mail to one turn.
/// Before another takes them over, the player may keep the first under a name.</summary>
sealed class WarKeeper(GlobalManager program)
{
    /// <summary>False: the player stays where he is.</summary>
    /// <param name="copies">Of the war that is to be loaded, the best first; none for a new one.</param>
    public async Task<bool> mayBegin(params IReadOnlyList<string> copies)
    {
        SavedGame? atStake = null;
        bool goesBack = false;
        await program.worker(() =>
        {
            // The best may be damaged.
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
                case var name when await keep(atStake, name):
                    return true;
            }
        }
    }

    async Task<bool> keep(SavedGame war, string name)
    {
        string folder = PathGameData.pathToSaveDir(name, war.scenario.match);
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

    /// <summary>The newest autosave, when it holds turns that stand nowhere else.</summary>
    SavedGame? warAtStake(SavedGame? next)
    {
        var match = next?.scenario.match;
        var saves = SavedGames.all(match);
        // What was played of a turn that was sent since is no longer of use.
        if (match is { type: Rules.MatchType.Email } && saves.Count > 0)
            saves = [.. new EmailMatch(match, saves, isNew: false).saves];
        // The newest may be damaged or deleted.
        var newest = PathGameData.gameAutoSaves.Select(name => saves.Find(save => save.name == name)).FirstOrDefault(save => save != null);
        if (newest is not { isOver: false } war)
            return null;
        // Taken up in the menu, an older copy of a match by e-mail is written anew, and this one moves up among the others.
        if (
            program.war == null
            && match is { type: Rules.MatchType.Email }
            && match.id == war.scenario.match.id
            && PathGameData.isAutosave(next!.name)
        )
            return null;
        return saves.Exists(save => (!PathGameData.isAutosave(save.name) || isSameFolder(save.folder, next?.folder)) && isSame(save, war))
            ? null
            : war;

        static bool isSameFolder(string one, string? other) => SystemUtil.isSameOrInside(one, other);
    }

    /// <summary>Saved at another moment, the same war differs in its scenario's record alone.</summary>
    static bool isSame(SavedGame one, SavedGame other) =>
        one.scenario.match.id == other.scenario.match.id
        && one.scenario.currentTurn == other.scenario.currentTurn
        && GameFolder
            .filesOfEverySave.Where(file => file != PathGameData.scenarioDataFileName)
            .All(file =>
                File.ReadAllBytes(Path.Combine(one.folder, file))
                    .AsSpan()
                    .SequenceEqual(File.ReadAllBytes(Path.Combine(other.folder, file)))
            );
}
