namespace Orvane.App;

// Saved games. The newest autosave is rotated through three others: a phase, a turn and a player's turn ago.
partial class GlobalManager
{
    const string notSaved = "Could not Autosave the game: ";

    bool toldOfFailedSave;
    string? saveProblem;

    /// The next request is dropped: a war that was just loaded needs no copy.
    public bool skipNextAutoSave { get; set; }

    /// Raises what goes wrong: nobody may take a lost save for a good one.
    public void save(bool force)
    {
        userProfile.save(true);
        achievements.push();
        scenarioCtrl.save(force);
    }

    /// True when a copy was written. The war waits meanwhile; the window does not.
    public async Task<bool> autoSave(bool onlyCurrentPhase)
    {
        saveProblem = null;
        if (skipNextAutoSave)
        {
            skipNextAutoSave = false;
            return false;
        }
        await saving;
        var sc = scenarioCtrl;
        if (
            sc.current is not { } scenario
            || sc.phases.isInFight
            || sc.phases.currentPhaseType is var phase && phase == GamePhaseType.Summary
            || sc.players.current is { isComputer: true } && phase != GamePhaseType.BeginTurn
        )
            return false;

        // A match by e-mail may have no folder yet.
        string folder = PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, scenario.match);
        if (folder == "")
            return false;
        (userProfile.lastSave, userProfile.lastMatchType) = (Path.GetFileName(folder), scenario.match.type);
        (userProfile.lastMatchName, userProfile.lastMatchId) = (scenario.match.name, scenario.match.id);
        userProfile.save(true);
        achievements.push();

        Action? write = null;
        List<string> problems = [];
        if (tried(() => write = inWords(sc, folder), notSaved, problems))
        {
            saving = worker(() => rotate(folder, write!, isTurnStart: phase == GamePhaseType.BeginTurn, onlyCurrentPhase, problems));
            await saving;
        }
        saveProblem = problems.FirstOrDefault();
        if (saveProblem != null && !leaving)
            tellOfFailedSave(saveProblem);
        return saveProblem == null;
    }

    /// Leaving a war waits for the copy that is being written.
    Task saving = Task.CompletedTask;

    static Action inWords(ScenarioController sc, string folder)
    {
        string? before = sc.current!.baseDirPath;
        try
        {
            sc.scenarioBaseDirPath = folder;
            return sc.prepareSave(force: true);
        }
        finally
        {
            sc.current.baseDirPath = before;
        }
    }

    static void rotate(string newest, Action write, bool isTurnStart, bool onlyCurrentPhase, List<string> problems)
    {
        string other(string name) => Path.Combine(Path.GetDirectoryName(newest)!, name);
        void copy(string from, string to, string complaint)
        {
            if (Directory.Exists(from))
                tried(() => GameFolder.copy(from, other(to)), complaint, problems);
        }

        if (!onlyCurrentPhase)
            copy(newest, PathGameData.gameAutoSavePreviousPhaseDirName, "Could not copy Autosave as Previous Phase Autosave: ");
        bool isSaved = tried(write, notSaved, problems);
        if (onlyCurrentPhase || !isSaved || !isTurnStart)
            return;
        const string late = "Could not copy current autosave as Turn Start Autosave: ";
        copy(other(PathGameData.gameAutoSaveTurnStartDirName), PathGameData.gameAutoSavePreviousPlayerDirName, late);
        copy(newest, PathGameData.gameAutoSaveTurnStartDirName, late);
    }

    static bool tried(Action write, string complaint, List<string> problems)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            Debugger.LogError(complaint + problem.Message);
            problems.Add(problem.Message);
            return false;
        }
    }

    // The war goes on without its copy. The player hears of it once, not in every phase.
    void tellOfFailedSave(string problem)
    {
        if (!toldOfFailedSave)
            alerts.showAlert(L.str("Alert_AutosaveFailed_Title"), $"{L.str("Alert_AutosaveFailed_Msg")}\n{problem}", MsBoxType.WARNING);
        toldOfFailedSave = true;
    }

    /// Where the war cannot be saved, it goes on unless the player says that he leaves it all the same.
    async Task<bool> mayLeave()
    {
        // In the middle of a move, a fight or the computer's planning the copy made at the phase's begin is the good one.
        if (war is not { mayBeSaved: true } running)
            return true;
        leaving = true;
        try
        {
            using var _ = running.scene?.map.holdInput();
            await autoSave(onlyCurrentPhase: true);
        }
        finally
        {
            leaving = false;
        }
        if (saveProblem == null)
            return true;
        return await alerts
            .showAlert(
                L.str("Alert_AutosaveFailed_Title"),
                $"{L.str("Alert_ConfirmQuitGameWithoutSave_Msg")}\n{saveProblem}",
                MsBoxType.QUESTION,
                hasChoice: true
            )
            .answer;
    }

    /// A war waits to be gone on with, if only in an older copy.
    public static bool canContinue => newestAutosaves().Any();

    /// The newest first.
    static IEnumerable<string> newestAutosaves()
    {
        GameFolder.finishSwaps(PathGameData.pathToSavesDir);
        string[] names =
        [
            PathGameData.gameAutoSaveDirName,
            PathGameData.gameAutoSavePreviousPhaseDirName,
            PathGameData.gameAutoSaveTurnStartDirName,
            PathGameData.gameAutoSavePreviousPlayerDirName,
        ];
        return names.Select(name => PathGameData.pathToSaveDir(name, null)).Where(Directory.Exists);
    }
}
