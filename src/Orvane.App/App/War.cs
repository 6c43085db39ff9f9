namespace Orvane.App;

/// <summary>One war from its launch until it is left: the rules with everybody who sits at their table.</summary>
sealed partial class War : IAudience
{
    readonly GlobalManager program;
    readonly Dictionary<QV_Player, ICommander> commanders = [];
    Task? running;
    TurnLoop? loop;
    TaskCompletionSource pressed = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public War(GlobalManager program)
    {
        this.program = program;
        autosaves = new(program, this);
        sc = new(new Table(this, commanderOf) { worker = program.worker })
        {
            userProfile = program.userProfile,
            achievements = program.achievements,
        };
    }

    public ScenarioController sc { get; }
    public GameScene? scene { get; private set; }

    // People at other devices are not here to answer: the computer does. Who plays a side may change, but not in the middle of a phase.
    ICommander commanderOf(QV_Player player)
    {
        if (
            commanders.TryGetValue(player, out var known)
            && (known is PersonCommander { isPlaying: true } || known is PersonCommander == sc.isLocalHuman(player))
        )
            return known;
        var computer = new ComputerCommander(sc, player);
        return commanders[player] = sc.isLocalHuman(player)
            ? new PersonCommander(sc, this, player, computer)
            : new WatchedCommander(this, computer);
    }

    PersonCommander? person => sc.players.current is { } player ? commanders.GetValueOrDefault(player) as PersonCommander : null;

    /// <summary>The war waits until somebody here has played a card or wants none.</summary>
    public bool waitsForCard => commanders.Values.Any(one => one is PersonCommander { isAtCards: true });

    /// <summary>For clicks and drags: notes what the player wants done. The phase
    /// does one after the other. False when nobody takes orders now.</summary>
    public bool order(Func<Task> wish) => person?.order(wish) == true;

    /// <summary>Ends the part that people here have in the running phase. It counts also while the phase is still at work.</summary>
    public void pass() => pressed.TrySetResult();

    public Task passed => pressed.Task;

    public Task show(IReadOnlyList<GameEvent> happened)
    {
        if (happened.Any(one => one is PhaseBegan))
            pressed = new(TaskCreationOptions.RunContinuationsAsynchronously);
        // A war that was left on its outcome has it already when it goes on: nothing new would end the turns.
        if (happened.Any(one => one is PhaseEnded) && sc.current!.outcomeType != GameOutcomeType.None && !isPlayedOn)
            loop!.stopBeforeNext = true;
        // What comes then is played at another device.
        if (happened.Any(one => one is PhaseReady { phase: ZUN_PhaseEndTurn end } && end.isToBeSent(sc)))
            loop!.stopBeforeNext = isToBeSent = true;
        return happened.Any(one => one is PhaseBegan or PhaseEnded) ? turnTo(happened) : scene?.show(happened) ?? Task.CompletedTask;
    }

    // From the end of a phase until the next one is announced, with all that people read and answer meanwhile.
    async Task turnTo(IReadOnlyList<GameEvent> happened)
    {
        isTurning = true;
        try
        {
            if (scene == null)
                return;
            await scene.show(happened);
            await scene.rest();
        }
        finally
        {
            isTurning = false;
        }
    }

    bool isTurning;

    /// <summary>A person here gives the orders, and has a place on the screen to do it.</summary>
    public bool isPlayedByHand(QV_Phase phase) => sc.isLocalHuman(sc.players.current) && (phase is ZUN_MovementPhase || opensScreen(phase));

    /// <summary>Whoever plays the phase sees its screen; people here see that of another player only when it is their business.</summary>
    public bool opensScreen(QV_Phase phase) =>
        program.warScreens.knows(phase.initSceneName)
        && phase.opensScreenFor(sc.players.current!)
        && (
            sc.isLocalHuman(sc.players.current)
            || sc.players.Any(player => sc.isLocalHuman(player) && phase.concerns(player))
            // Also where only computers play somebody has to send their turns.
            || phase is ZUN_PhaseEndTurn end && end.isToBeSent(sc)
        );

    public void begin(GameScene scene)
    {
        this.scene = scene;
        if (isOnlyShown)
            scene.showOutcome();
        else
            run();
        program.stage.clock.eachFrame(_ => watch(), scene);
    }

    /// <summary>False between the outcome and the player's wish to go on.</summary>
    public bool isRunning => running != null;

    void run() => running = (loop = new TurnLoop(sc)).run();

    public bool isByEmail => sc.current!.match.type == Rules.MatchType.Email;

    /// <summary>Nobody plays on after the end of a match by e-mail.</summary>
    public bool isOnlyShown => isByEmail && sc.current!.outcomeType != GameOutcomeType.None && !wasLeftOnOutcome;

    /// <summary>The turn that ends now goes to another player's device. The war rests until it is on its way.</summary>
    public bool isToBeSent { get; private set; }

    /// <summary>Over when the last phase of that turn is. False when the
    /// war has ended otherwise, so that there is nothing to send.</summary>
    public async Task<bool> finishTurn()
    {
        pass();
        while (running != null)
            if (!await program.stage.clock.wait(0))
                return false;
        return isToBeSent && program.war == this;
    }

    /// <summary>The player has seen the outcome and wants no other end of it.</summary>
    public bool isPlayedOn { get; set; }

    /// <summary>Of a war that was saved: only one decided in an earlier turn has been played on.</summary>
    public void recallOutcome() => isPlayedOn = !isByEmail && sc.current!.outcomeType != GameOutcomeType.None && !wasLeftOnOutcome;

    /// <summary>The turn that has decided the war still has to end, and may have to be sent.</summary>
    bool wasLeftOnOutcome => sc.phases.current is ZUN_PhaseEndTurn end && end.hasOutcomeToTell(sc);

    /// <summary>A war decided before its last turn is over may be played on. After it the map can only be looked at.</summary>
    public bool goOn()
    {
        if (running != null || isByEmail || sc.current!.isOver)
            return false;
        isPlayedOn = true;
        // Whoever plays next sits down before anything moves.
        scene!.seats.giveToWatcher().unawaited();
        run();
        return true;
    }

    // Nobody awaits the war: without this look its end, or its failure, would go unnoticed.
    void watch()
    {
        if (running is not { IsCompleted: true } over)
            return;
        running = null;
        if (over.Exception?.GetBaseException() is { } problem)
        {
            Debugger.LogException(problem);
            isToBeSent = false;
            scene!.stop();
            leaveFailed(problem).unawaited();
        }
        else if (over.IsCompletedSuccessfully && !isToBeSent && !(isPlayedOn && goOn()))
        {
            if (sc.current!.outcomeType == GameOutcomeType.None)
                program.backToMainMenu().unawaited();
            else
                scene!.showOutcome();
        }
    }

    async Task leaveFailed(Exception problem)
    {
        await program
            .alerts.showAlert(L.str("Alert_WarFailed_Title"), $"{L.str("Alert_WarFailed_Msg")}\n{problem.Message}", MsBoxType.ERROR)
            .answer;
        await program.backToMainMenu();
    }
}
