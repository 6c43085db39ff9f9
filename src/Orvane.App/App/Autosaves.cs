namespace Orvane.App;

/// <summary>The result of an autosave. If nothing was written and there is no `problem` either, there was nothing to save.</summary>
readonly record struct SaveAnswer(bool isWritten, string? problem = null, bool isDiskFull = false);

/// <summary>The automatic saves of one war: the newest state, and the states of the previous phase, of the start of this turn and of the
/// start of the previous player's turn. The older saves are replaced only after the newest one has been written completely, so a failed
/// write loses nothing.</summary>
sealed class Autosaves(GlobalManager program, War war) : IWarListener
{
    const string notSaved = "Could not Autosave the game: ";

    ScenarioController sc => war.sc;

    bool isTold;

    // Whether the folder of the newest autosave already contains this war. If it still contains another war, that save is kept as an older
    // autosave and not overwritten.
    bool isOurs;

    /// <summary>Whether the save at the beginning of the next phase is left out. A war that has just been loaded does not need
    /// it.</summary>
    public bool skipNext { get; set; }

    /// <summary>The result of the last save. Requests that had nothing to save do not change it.</summary>
    public SaveAnswer last { get; private set; }

    /// <summary>Ends when the autosave that is being written is complete. The war must not be left before that.</summary>
    public Task writing { get; private set; } = Task.CompletedTask;

    // Saves at the beginning of every phase, before anything has happened in it. The end of a war is saved at once, so that the player
    // cannot load the war again just before its end and win it a second time.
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

    /// <summary>Saves the war if that is due in the current phase. The war waits until the save has been written, but the window still
    /// reacts.</summary>
    public Task<SaveAnswer> save() => isDue ? write(onlyCurrentPhase: isFight) : Task.FromResult(default(SaveAnswer));

    // A save from the start of a battle or siege continues from the list in which the player chose that fight. The newest autosave does the
    // same, so the new save replaces it, and the autosave of the previous phase stays.
    bool isFight => sc.phases.currentPhaseType is GamePhaseType.Battle or GamePhaseType.Siege;

    /// <summary>Writes the war that has just been loaded into the newest autosave, unless it was loaded from there. The autosave that it
    /// replaces may belong to another war. It is kept as the autosave of the previous phase. If writing fails, all saves stay as they
    /// are.</summary>
    public async Task takeOver()
    {
        string taken = sc.current!.baseDirPath!;
        isOurs = SystemUtil.isSameOrInside(taken, newest);
        if (isOurs)
        {
            last = new(true);
            // The main menu must offer to continue from this save. If saving has failed before, the settings may still name an older one.
            program.remember(Path.GetFileName(newest), sc.current!.match);
        }
        else
            await write(movesUp: true, isTurnStart && !PathGameData.isAutosave(Path.GetFileName(taken)), makesRoom: false);
    }

    string newest => PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, sc.current!.match);

    bool isTurnStart => sc.phases.currentPhaseType == GamePhaseType.BeginTurn;

    /// <summary>Writes the newest autosave without checking whether this is a good moment: the caller must know that the war can be
    /// continued from its present state.</summary>
    public Task<SaveAnswer> write(bool onlyCurrentPhase) =>
        wanted == null
            ? write(!onlyCurrentPhase || !isOurs, !onlyCurrentPhase && isTurnStart)
            // The player is leaving the war in order to load one of its autosaves, so that autosave must not be overwritten.
            : write(movesUp: isWanted(newest) && !isUnchanged, isTurnStart: false);

    /// <param name="movesUp">Whether the present newest autosave is kept as the autosave of the previous phase, once the new one has been
    /// written.</param>
    async Task<SaveAnswer> write(bool movesUp, bool isTurnStart, bool makesRoom = true)
    {
        await writing;
        // A match by e-mail may have no folder for its autosaves yet. Then nothing can be saved.
        string folder = newest;
        if (folder == "")
            return default;
        // The settings name the new save only when it is complete. If the program ends before that, the main menu must offer to continue
        // from the previous save, because this folder may still contain an older one.
        var (lastSave, lastMatch) = (program.userProfile.lastSave, program.userProfile.lastMatch);
        var remember = program.prepareToRemember(Path.GetFileName(folder), sc.current!.match);
        // Two saves must not be deleted to make room: the one that the player wants to load, and the one to continue from if this new save
        // cannot be written.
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
        // If the war is still being loaded, the player is not told now, because the message would be behind the loading screen. If the next
        // save fails too, it is reported then.
        if (!war.isBeingLeft && war.scene != null)
            await tellOfFailure();
        return last;
    }

    // The save that the player wants to load after leaving this war. Null if the player is not leaving for another save.
    string? wanted;

    // Whether nothing has happened in the war since the newest autosave. That save may then be overwritten, because the new one has the
    // same content.
    bool isUnchanged;

    bool isWanted(string save) => wanted != null && SystemUtil.isSameOrInside(wanted, save);

    /// <summary>Leaves the war in order to load the `chosen` save. Leaving writes a new autosave. If the player has chosen the newest
    /// autosave, it is therefore kept as the autosave of the previous phase. Returns the folder to load, or null if the player stays in the
    /// war.</summary>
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

    /// <summary>Tells the player that saving has failed, and waits until the message has been closed, because the screen of the next phase
    /// would cover it. Further failures are not reported until a save has succeeded again.</summary>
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
        // When the disk is full, older autosaves are deleted one after another until there is room for the newest state, which matters
        // more.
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
