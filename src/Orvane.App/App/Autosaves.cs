namespace Orvane.App;

/// <summary>What became of a request to save. There may be nothing to write; when it went wrong, the problem says why.</summary>
readonly record struct SaveAnswer(bool isWritten, string? problem = null, bool isDiskFull = false);

/// <summary>The copies that the program makes of one war. The newest one is rotated
/// through three others: a phase, a turn and a player's turn ago.</summary>
sealed class Autosaves(GlobalManager program, War war) : IWarListener
{
    const string notSaved = "Could not Autosave the game: ";

    ScenarioController sc => war.sc;

    bool isTold;

    /// <summary>The next phase begins without one: a war that was just loaded needs no copy.</summary>
    public bool skipNext { get; set; }

    /// <summary>Of the last request that had something to write.</summary>
    public SaveAnswer last { get; private set; }

    /// <summary>The copy that is being written: leaving a war waits for it.</summary>
    public Task writing { get; private set; } = Task.CompletedTask;

    // A phase is current and nothing of it has happened yet. The end of a war is kept as soon as it is known, whoever's turn it is:
    // nobody wins it a second time.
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

    /// <summary>The war waits meanwhile; the window does not.</summary>
    public Task<SaveAnswer> save() => isDue ? write(onlyCurrentPhase: false) : Task.FromResult(default(SaveAnswer));

    /// <summary>Whoever's turn it is: the caller knows that a copy made now can be gone on with.</summary>
    public async Task<SaveAnswer> write(bool onlyCurrentPhase)
    {
        await writing;
        // A match by e-mail may have no folder yet.
        string folder = PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, sc.current!.match);
        if (folder == "")
            return default;
        // Also when the program dies while it writes. Where nothing can be written the last copy is still the one to go on with.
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

    /// <summary>Leaving the war writes its newest copy anew. Whoever wants to go back to just that one, as to the begin
    /// of a phase in which he has moved, finds it in place of the one before.</summary>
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

    /// <summary>The war goes on without its copy, once the player has read it: else the next phase would open its screen over the
    /// message. He hears of it once, until a copy has succeeded again.</summary>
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
        // The war itself is safe without its older copies: what goes wrong with them is only noted.
        void copy(string from, string to, string complaint)
        {
            if (Directory.Exists(from))
                tried(() => GameFolder.copy(from, other(to)), complaint, []);
        }

        if (!onlyCurrentPhase)
            copy(newest, PathGameData.gameAutoSavePreviousPhaseDirName, "Could not copy Autosave as Previous Phase Autosave: ");
        var problem = tried(write, notSaved, problems);
        bool hadRoom = problem == null;
        // The newest state is worth more than any older copy.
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
