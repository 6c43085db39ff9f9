namespace Orvane.App;

// Saved games. The newest autosave is rotated through three others: a phase, a turn and a player's turn ago.
partial class GlobalManager
{
    bool toldOfFailedSave;

    /// The next request is dropped: a war that was just loaded needs no copy.
    public bool skipNextAutoSave { get; set; }

    /// Raises what goes wrong: nobody may take a lost save for a good one.
    public void save(bool force)
    {
        userProfile.save(true);
        scenarioCtrl.save(force);
    }

    /// True when a copy was written.
    public bool autoSave(bool onlyCurrentPhase)
    {
        if (skipNextAutoSave)
        {
            skipNextAutoSave = false;
            return false;
        }
        var sc = scenarioCtrl;
        if (sc.current is not { } scenario || sc.phases.currentPhaseType is var phase && phase == GamePhaseType.Summary
            || sc.players.current is { isComputer: true } && phase != GamePhaseType.BeginTurn) return false;

        string folder = autosave(PathGameData.gameAutoSaveDirName);
        // A match by e-mail may have no folder yet.
        if (folder == "") return false;
        string before = sc.scenarioBaseDirPath;
        try
        {
            sc.scenarioBaseDirPath = folder;
            (userProfile.lastSave, userProfile.lastMatchType) = (Path.GetFileName(folder), scenario.match.type);
            (userProfile.lastMatchName, userProfile.lastMatchId) = (scenario.match.name, scenario.match.id);

            if (!onlyCurrentPhase) copy(PathGameData.gameAutoSaveDirName, PathGameData.gameAutoSavePreviousPhaseDirName, "Could not copy Autosave as Previous Phase Autosave: ");
            bool isSaved = tried(() => save(true), "Could not Autosave the game: ");
            if (onlyCurrentPhase || !isSaved || phase != GamePhaseType.BeginTurn) return isSaved;
            const string late = "Could not copy current autosave as Turn Start Autosave: ";
            copy(PathGameData.gameAutoSaveTurnStartDirName, PathGameData.gameAutoSavePreviousPlayerDirName, late);
            copy(PathGameData.gameAutoSaveDirName, PathGameData.gameAutoSaveTurnStartDirName, late);
            return true;
        }
        finally
        {
            scenario.baseDirPath = before;
        }
    }

    string autosave(string name) => PathGameData.pathToSaveDir(name, scenarioCtrl.current?.match);

    void copy(string from, string to, string complaint)
    {
        if (Directory.Exists(autosave(from))) tried(() => GameFolder.copy(autosave(from), autosave(to)), complaint);
    }

    /// The war goes on without its copy. The player hears of it once, not in every phase.
    bool tried(Action write, string complaint)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError(complaint + problem.Message);
            if (!toldOfFailedSave) alerts.showAlert(L.str("Alert_AutosaveFailed_Title"), $"{L.str("Alert_AutosaveFailed_Msg")}\n{problem.Message}", MsBoxType.WARNING);
            toldOfFailedSave = true;
            return false;
        }
    }

    /// In the middle of a move, a fight or the computer's planning the copy made at the phase's begin is the good one.
    public void saveBeforeLeaving()
    {
        if (war is { mayBeSaved: true }) autoSave(onlyCurrentPhase: true);
    }

    /// The newest first.
    static IEnumerable<string> newestAutosaves()
    {
        GameFolder.finishSwaps(PathGameData.pathToSavesDir);
        string[] names =
        [
            PathGameData.gameAutoSaveDirName, PathGameData.gameAutoSavePreviousPhaseDirName,
            PathGameData.gameAutoSaveTurnStartDirName, PathGameData.gameAutoSavePreviousPlayerDirName
        ];
        return names.Select(name => PathGameData.pathToSaveDir(name, null)).Where(Directory.Exists);
    }
}
