namespace Orvane.App;

/// <summary>The result of a request to save. If nothing was written and there is no problem, there was nothing to save.</summary>
readonly record struct SaveAnswer(bool isWritten, string? problem = null, bool isDiskFull = false);

/// <summary>The automatic saves of one war: the newest, and copies from the previous phase, the start of this turn and the
/// start of the previous player's turn.</summary>
sealed class Autosaves(GlobalManager program, War war) : IWarListener
{
    const string notSaved = "Could not Autosave the game: ";

    ScenarioController sc => war.sc;

    bool isTold;

    /// <summary>Leaves out the save of the next phase, because a war that was just loaded needs none.</summary>
    public bool skipNext { get; set; }

    /// <summary>The result of the last request that had something to save.</summary>
    public SaveAnswer last { get; private set; }

    /// <summary>The save that is being written. Leaving a war waits for it.</summary>
    public Task writing { get; private set; } = Task.CompletedTask;

    // Saves when a new phase is current and nothing has happened in it yet. The end of a war is saved as soon as it is known,
    // whoever's turn it is, so that nobody wins it twice.
    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        if (happened.Any(one => one is PhaseReady { phase: ZUN_PhaseEndTurn { endsWar: true } }))
        {
            await write(onlyCurrentPhase: true);
            program.userProfile.save(true);
        }
        else if (happened.Any(one => one is PhaseBegan) && !skipNext)
            await save();
        else if (happened.Any(one => one is PhaseBegan))
            skipNext = false;
    }

    /// <summary>The war waits until the save is written, but the window does not.</summary>
    public Task<SaveAnswer> save() => isDue ? write(onlyCurrentPhase: false) : Task.FromResult(default(SaveAnswer));

    /// <summary>Saves whoever's turn it is: the caller must know that the war can be continued from this state.</summary>
    public async Task<SaveAnswer> write(bool onlyCurrentPhase)
    {
        await writing;
        // A match by e-mail may not have a folder yet.
        string folder = PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, sc.current!.match);
        if (folder == "")
            return default;
        // Remember the new save first, in case the program dies while writing it. If nothing can be written,
        // the last save remains the one to continue.
        var (lastSave, lastMatch) = (program.userProfile.lastSave, program.userProfile.lastMatch);
        var remember = program.prepareToRemember(Path.GetFileName(folder), sc.current.match);

        Action? write = null;
        List<Exception> problems = [];
        if (tried(() => write = sc.prepareSave(folder), notSaved, problems) == null)
        {
            bool isTurnStart = sc.phases.currentPhaseType == GamePhaseType.BeginTurn;
            var writeAchievements = program.achievements.prepareWriting();
            writing = program.worker(() =>
            {
                remember?.Invoke();
                rotate(folder, write!, isTurnStart, onlyCurrentPhase, problems);
                writeAchievements?.Invoke();
            });
            await writing;
        }
        last = problems is [var why, ..] ? new(false, why.Message, SystemUtil.isDiskFull(why)) : new(true);
        if (!last.isWritten)
            program.remember(lastSave, lastMatch);
        war.hasUnsavedOrders = false;
        war.scene?.hud.markUnsaved(last.problem);
        if (!war.isBeingLeft)
            await tellOfFailure();
        return last;
    }

    /// <summary>Leaving a war overwrites its newest save. If the player wants to load just that one, for example to return to the start of
    /// a phase, it is first copied over the save of the previous phase. Returns the folder to load.</summary>
    public async Task<string> keepAside(string chosen)
    {
        string newest = PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, sc.current!.match);
        if (!SystemUtil.isSameOrInside(chosen, newest) || war.beginOfPhase() != null)
            return chosen;
        await writing;
        string aside = Path.Combine(Path.GetDirectoryName(newest)!, PathGameData.gameAutoSavePreviousPhaseDirName);
        await program.worker(() => GameFolder.copy(newest, aside));
        return aside;
    }

    bool isDue =>
        sc.current != null
        && !sc.phases.isInFight
        && sc.phases.currentPhaseType is var phase
        && phase != GamePhaseType.Summary
        && (sc.players.current is not { isComputer: true } || phase == GamePhaseType.BeginTurn);

    /// <summary>Tells the player that saving failed, and waits until the message has been read: the next phase would open its screen over
    /// it. The player is told only once, until a save succeeds again.</summary>
    async Task tellOfFailure()
    {
        if (last.problem == null)
            isTold = false;
        else if (!isTold)
        {
            isTold = true;
            string advice = L.str(last.isDiskFull ? "Alert_AutosaveFailed_DiskFull" : "Alert_AutosaveFailed_Msg");
            await program.alerts.showAlert(L.str("Alert_AutosaveFailed_Title"), $"{advice}\n{last.problem}", MsBoxType.WARNING).answer;
        }
    }

    static void rotate(string newest, Action write, bool isTurnStart, bool onlyCurrentPhase, List<Exception> problems)
    {
        string other(string name) => Path.Combine(Path.GetDirectoryName(newest)!, name);
        // The war is safe without its older copies, so problems with them are only logged.
        void copy(string from, string to, string complaint)
        {
            if (Directory.Exists(from))
                tried(() => GameFolder.copy(from, other(to)), complaint, []);
        }

        if (!onlyCurrentPhase)
            copy(newest, PathGameData.gameAutoSavePreviousPhaseDirName, "Could not copy Autosave as Previous Phase Autosave: ");
        var problem = tried(write, notSaved, problems);
        bool hadRoom = problem == null;
        // When the disk is full, older copies are deleted one by one, since the newest state matters more.
        foreach (string old in PathGameData.gameAutoSaves.Skip(1).Reverse().Select(other).Where(Directory.Exists))
        {
            if (problem == null || !SystemUtil.isDiskFull(problem))
                break;
            SystemUtil.deleteDir(old, recursive: true);
            problems.Clear();
            problem = tried(write, notSaved, problems);
        }
        if (onlyCurrentPhase || !hadRoom || !isTurnStart)
            return;
        const string late = "Could not copy current autosave as Turn Start Autosave: ";
        copy(other(PathGameData.gameAutoSaveTurnStartDirName), PathGameData.gameAutoSavePreviousPlayerDirName, late);
        copy(newest, PathGameData.gameAutoSaveTurnStartDirName, late);
    }

    static Exception? tried(Action write, string complaint, List<Exception> problems)
    {
        try
        {
            write();
            return null;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            Debugger.LogError(complaint + problem.Message);
            problems.Add(problem);
            return problem;
        }
    }
}
