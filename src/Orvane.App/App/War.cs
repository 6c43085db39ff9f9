namespace Orvane.App;

/// <summary>One war, from its beginning until the player leaves it. It contains the rules, and knows which people and computers decide for
/// the players.</summary>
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

    // Returns who decides for a player: the person at this device, or the computer, which also replaces people at other devices. A change
    // takes effect only after the current phase.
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

    /// <summary>Whether the war is waiting for a person at this device, who may play a card now.</summary>
    public bool waitsForCard => commanders.Values.Any(one => one is PersonCommander { isAtCards: true });

    /// <summary>Accepts an order that the player has given with the mouse or the keyboard. The phase carries out such orders one after the
    /// other. False when no orders are accepted now.</summary>
    public bool order(Func<Task> wish) => person?.order(wish) == true;

    /// <summary>Ends the current phase for the people at this device. If an order is still being carried out, the phase ends after
    /// it.</summary>
    public void pass() => pressed.TrySetResult();

    public Task passed => pressed.Task;

    public Task show(IReadOnlyList<GameEvent> happened)
    {
        if (happened.Any(one => one is PhaseBegan))
            pressed = new(TaskCreationOptions.RunContinuationsAsynchronously);
        // If a loaded war was already decided when it was saved, no event reports its outcome again. So the war is stopped here, at the end
        // of the phase.
        if (happened.Any(one => one is PhaseEnded) && sc.current!.outcomeType != GameOutcomeType.None && !isPlayedOn)
            loop!.stopBeforeNext = true;
        // If this turn has to be sent by e-mail, the next turn is played at another device, so the war stops here.
        if (happened.Any(one => one is PhaseReady { phase: ZUN_PhaseEndTurn end } && end.isToBeSent(sc)))
            loop!.stopBeforeNext = isToBeSent = true;
        return happened.Any(one => one is PhaseBegan or PhaseEnded) ? turnTo(happened) : scene?.show(happened) ?? Task.CompletedTask;
    }

    // Sets `isTurning` from the end of a phase until the next phase has been announced to the player.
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

    /// <summary>Whether a person at this device plays this phase, on the map or on a screen. Otherwise the computer plays it.</summary>
    public bool isPlayedByHand(QV_Phase phase) => sc.isLocalHuman(sc.players.current) && (phase is ZUN_MovementPhase || opensScreen(phase));

    /// <summary>Whether this phase opens a screen at this device. In another player's turn, it does so only if the phase matters to a
    /// person at this device.</summary>
    public bool opensScreen(QV_Phase phase) =>
        program.warScreens.knows(phase.type)
        && phase.opensScreenFor(sc.players.current!)
        && (
            sc.isLocalHuman(sc.players.current)
            || sc.players.Any(player => sc.isLocalHuman(player) && phase.concerns(player))
            // If a turn has to be sent by e-mail, a person must do that, even if only computers play at this device.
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

    /// <summary>Whether the war is going on. False when it has been decided, unless the player has chosen to continue it.</summary>
    public bool isRunning => running != null;

    void run() => running = (loop = new TurnLoop(sc)).run();

    public bool isByEmail => sc.current!.match.type == Rules.MatchType.Email;

    /// <summary>Whether the player can only look at the map, because this match by e-mail is over.</summary>
    public bool isOnlyShown => isByEmail && sc.current!.outcomeType != GameOutcomeType.None && !wasLeftOnOutcome;

    /// <summary>Whether the turn that has just ended must be sent to another player by e-mail. The war does not continue before
    /// that.</summary>
    public bool isToBeSent { get; private set; }

    /// <summary>Ends the last phase of a turn and waits for it. Returns whether the turn now has to be sent by e-mail.</summary>
    public async Task<bool> finishTurn()
    {
        pass();
        while (running != null)
            if (!await program.stage.clock.wait(0))
                return false;
        return isToBeSent && program.war == this;
    }

    /// <summary>Whether the player has continued the war after its outcome was shown. No other outcome will be shown then.</summary>
    public bool isPlayedOn { get; set; }

    /// <summary>Finds out whether the player of a loaded war had already seen its outcome and played on.</summary>
    public void recallOutcome() => isPlayedOn = !isByEmail && sc.current!.outcomeType != GameOutcomeType.None && !wasLeftOnOutcome;

    /// <summary>Whether the war was decided in the current turn, and the player has not been told the outcome yet.</summary>
    bool wasLeftOnOutcome => sc.phases.current is ZUN_PhaseEndTurn end && end.hasOutcomeToTell(sc);

    /// <summary>Continues a war that was decided before its last turn, because the player wants to play on. False when that is not
    /// possible.</summary>
    public bool goOn()
    {
        if (running != null || isByEmail || sc.current!.isOver)
            return false;
        isPlayedOn = true;
        // If people share the screen, the next player must take the seat before anything moves on the map.
        scene!.seats.giveToWatcher().unawaited();
        run();
        return true;
    }

    // Checks whether the war has ended or has thrown an exception. This is necessary because no other code waits for its task.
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
