namespace Orvane.App;

/// <summary>The result of a request to save. If nothing was written and there is no problem, there was nothing to save.</summary>
readonly record struct SaveAnswer(bool isWritten, string? problem = null, bool isDiskFull = false);

/// <summary>The automatic saves of one war: the newest, and copies from the previous phase, the start of this turn and the
/// start of the previous player's turn. The newest save always belongs to the war on the map. The older ones change only
/// when it is complete, so a failure loses nothing.</summary>
sealed class Autosaves(GlobalManager program, War war) : IWarListener
{
    const string notSaved = "Could not Autosave the game: ";

    ScenarioController sc => war.sc;

    bool isTold;

    // Whether the newest save belongs to this war already. The first one that this war writes must not replace that of another war.
    bool isOurs;

    /// <summary>Whether to leave out the save of the next phase. A war that was just loaded needs none.</summary>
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

    /// <summary>Saves the war if a save is due in the current phase. The war waits
    /// until the save is written, but the window does not.</summary>
    public Task<SaveAnswer> save() => isDue ? write(onlyCurrentPhase: isFight) : Task.FromResult(default(SaveAnswer));

    // A save from the start of a battle or siege continues from the list where it was chosen. The newest save does so already, so it is
    // replaced, and the one of the previous phase stays.
    bool isFight => sc.phases.currentPhaseType is GamePhaseType.Battle or GamePhaseType.Siege;

    /// <summary>Saves a war that has just been loaded, so that the newest save belongs to it. The save that was there before, of this
    /// war or another one, becomes that of the previous phase. If this fails, all saves stay as they are.</summary>
    public async Task takeOver()
    {
        string taken = sc.current!.baseDirPath!;
        isOurs = SystemUtil.isSameOrInside(taken, newest);
        if (isOurs)
        {
            last = new(true);
            // While the disk failed, an older save may have been the one to continue.
            program.remember(Path.GetFileName(newest), sc.current!.match);
        }
        else
            await write(movesUp: true, isTurnStart && !PathGameData.isAutosave(Path.GetFileName(taken)), makesRoom: false);
    }

    string newest => PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, sc.current!.match);

    bool isTurnStart => sc.phases.currentPhaseType == GamePhaseType.BeginTurn;

    /// <summary>Saves whoever's turn it is: the caller must know that the war can be continued from this state.</summary>
    public Task<SaveAnswer> write(bool onlyCurrentPhase) =>
        wanted == null
            ? write(!onlyCurrentPhase || !isOurs, !onlyCurrentPhase && isTurnStart)
            // The player leaves in order to load one of these saves, which must not be overwritten.
            : write(movesUp: isWanted(newest) && !isUnchanged, isTurnStart: false);

    /// <param name="movesUp">Whether the newest save becomes that of the previous phase when its successor is complete.</param>
    async Task<SaveAnswer> write(bool movesUp, bool isTurnStart, bool makesRoom = true)
    {
        await writing;
        // A match by e-mail may not have a folder yet.
        string folder = newest;
        if (folder == "")
            return default;
        // The menu continues from the last save until this one is complete.
        var (lastSave, lastMatch) = (program.userProfile.lastSave, program.userProfile.lastMatch);
        var remember = program.prepareToRemember(Path.GetFileName(folder), sc.current!.match);
        // The save that the player wants to load, and the one to continue from if this one cannot be written.
        string[] needed = [wanted ?? "", PathGameData.pathToSaveDir(lastSave, lastMatch)];
        bool mayDelete(string old) => makesRoom && !Array.Exists(needed, save => SystemUtil.isSameOrInside(old, save));

        Action? write = null;
        List<Exception> problems = [];
        if (tried(() => write = sc.prepareSave(folder, movesUp), notSaved, problems) == null)
        {
            var writeAchievements = program.achievements.prepareWriting();
            void writeAndRemember()
            {
                write!();
                remember?.Invoke();
            }
            writing = program.worker(() =>
            {
                rotate(folder, writeAndRemember, isTurnStart, mayDelete, problems);
                writeAchievements?.Invoke();
            });
            await writing;
        }
        last = problems is [var why, ..] ? new(false, why.Message, SystemUtil.isDiskFull(why)) : new(true);
        if (!last.isWritten)
            program.remember(lastSave, lastMatch);
        else if (movesUp && isWanted(folder))
            wanted = GameFolder.previousOf(newest);
        isOurs |= last.isWritten;
        war.hasUnsavedOrders = false;
        war.scene?.hud.markUnsaved(last.problem);
        // Without a scene, a war is being loaded, and a message would hold up the loading screen. If the next save fails too, it is
        // reported then.
        if (!war.isBeingLeft && war.scene != null)
            await tellOfFailure();
        return last;
    }

    // The save that the player leaves the war for.
    string? wanted;

    // Whether nothing has happened since the newest save. It may then be written again, and the one of the previous phase stays.
    bool isUnchanged;

    bool isWanted(string save) => wanted != null && SystemUtil.isSameOrInside(wanted, save);

    /// <summary>Leaves the war in order to load another save. Leaving overwrites the newest save, so if the player has chosen just that
    /// one, for example to return to the start of a phase, it first becomes that of the previous phase. Returns the folder to load, or null
    /// if the player stays.</summary>
    public async Task<string?> leaveFor(string chosen)
    {
        await writing;
        (wanted, isUnchanged) = (chosen, war.beginOfPhase() != null);
        try
        {
            return await program.mayLeave() ? wanted : null;
        }
        finally
        {
            wanted = null;
        }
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

    static string beside(string newest, string name) => Path.Combine(Path.GetDirectoryName(newest)!, name);

    static void rotate(string newest, Action write, bool isTurnStart, Predicate<string> mayDelete, List<Exception> problems)
    {
        var problem = tried(write, notSaved, problems);
        bool hadRoom = problem == null;
        // When the disk is full, older copies are deleted one by one, since the newest state matters more.
        foreach (string old in PathGameData.gameAutoSaves.Skip(1).Reverse().Select(name => beside(newest, name)).Where(Directory.Exists))
        {
            if (problem == null || !SystemUtil.isDiskFull(problem))
                break;
            if (!mayDelete(old))
                continue;
            SystemUtil.deleteDir(old, recursive: true);
            problems.Clear();
            problem = tried(write, notSaved, problems);
        }
        if (!hadRoom || !isTurnStart)
            return;
        copy(beside(newest, PathGameData.gameAutoSaveTurnStartDirName), PathGameData.gameAutoSavePreviousPlayerDirName);
        copy(newest, PathGameData.gameAutoSaveTurnStartDirName);

        static void copy(string from, string to)
        {
            if (Directory.Exists(from))
                tried(() => GameFolder.copy(from, beside(from, to)), "Could not copy current autosave as Turn Start Autosave: ", []);
        }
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
