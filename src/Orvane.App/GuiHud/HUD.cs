namespace Orvane.App;

/// <summary>The head-up display: all bars, buttons and panels around the map. It shows the state of the war at its last update, so call an
/// update after every change.</summary>
sealed partial class HUD : Node, IWarListener
{
    readonly GameScene scene;
    readonly HUDPlayersInfos playerInfos;
    readonly HUDPhaseLabel phaseLabel = new();
    readonly HUDAIComputation aiComputation = new();
    readonly StackCycleButton stackCycleButton;
    readonly HUDVersionInfos versionInfos = new();

    public HUD(GameScene scene)
    {
        this.scene = scene;
        stretch = Stretch.Both;
        leftCorner.add(log);
        playerInfos = new(scene);
        stackCycleButton = new(scene);
        info = new(scene);
        stack = new(scene);
        nextPhaseButton.clicked = () => onNextPhase().unawaited();
        movementButtons.children.Add([stackCycleButton, nextPhaseButton]);
        scene.map.onMoveEndedEvent += updateMovement;
        children.Add([
            playerInfos,
            phaseLabel,
            aiComputation,
            versionInfos,
            new FPSDisplay(),
            developerLog,
            leftCorner,
            new Column
            {
                anchor = Anchor.bottomRight,
                margin = new(0, 0, 16, 16),
                width = 347,
                gap = 8,
                // The button that hurries other players is above the tools of the map, so that the tools do not move when it appears.
                children = { unsaved, new HurryButton(scene), mapTools(), movementButtons },
            },
            stack,
            info,
        ]);
        listen();
    }

    // The dark background fills the gap between the two buttons, so that the map is not visible in it.
    readonly Column movementButtons = new()
    {
        stretch = Stretch.Width,
        gap = 3,
        surface = new Flat(Palette.edge),
    };

    readonly Row unsaved = new()
    {
        visible = false,
        stretch = Stretch.Width,
        padding = (14, 9),
        gap = 10,
        surface = GameTheme.panel,
        children =
        {
            Icons.image("warning", 24, Palette.alarm),
            new Label(L.str("HUD_Unsaved")) { font = Cuts.caption, color = Palette.alarm },
        },
    };

    /// <summary>Shows a warning while the newest state of the war could not be saved. With null, hides the warning.</summary>
    public void markUnsaved(string? problem)
    {
        unsaved.visible = problem != null;
        unsaved.tipContent = problem == null ? null : Tooltip.of(problem);
    }

    public GameLogStrip log { get; } = new();

    /// <summary>The log in the lower left corner of the screen, with room above it for panels that are open only for a moment.</summary>
    readonly Column leftCorner = new()
    {
        anchor = Anchor.bottomLeft,
        margin = new(16, 0, 0, 16),
        width = 430,
        gap = 8,
    };

    /// <summary>The distance of the log from the left edge, in stage units, while it is at the upper edge of the screen because something
    /// else needs the lower one. Null while it is in its usual place in the lower left corner.</summary>
    public float? logAside
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            (leftCorner.anchor, leftCorner.margin) = value is { } left
                ? (Anchor.topLeft, new(left, 76, 0, 0))
                : (Anchor.bottomLeft, new Edges(16, 0, 0, 16));
            log.stepsAside = value != null;
        }
    }

    public void showAboveLog(Node panel) => leftCorner.children.Insert(0, panel);

    public GameLogViewer developerLog { get; } = new();

    public InfoWindow info { get; }

    public UnitStackViewer stack { get; }

    public NextPhaseButton nextPhaseButton { get; } =
        new("")
        {
            activateOnReturnKey = true,
            allowAIAutoPass = true,
            visible = false,
            stretch = Stretch.Width,
        };

    /// <summary>Whether the war waits until a person at this device has moved units or ended the phase.</summary>
    public bool isAwaitingPlayer { get; private set; }

    ScenarioController sc => scene.sc;

    /// <summary>In a narrow window, moves the name of the phase into the free part of the bar at the top, so that it covers
    /// nothing.</summary>
    protected override void arrangeContent(Rect room)
    {
        const float apart = 14;
        base.arrangeContent(room);
        var (left, right) = (playerInfos.freeFrom + apart, playerInfos.freeTo - apart);
        float wide = Math.Clamp(right - left, 240, 420),
            middle = Math.Clamp(room.center.X, left + wide / 2, MathF.Max(left + wide / 2, right - wide / 2));
        phaseLabel.width = wide;
        phaseLabel.position = new(middle - room.center.X, phaseLabel.position.Y);
    }

    /// <summary>Shows or hides all bars and panels around the map. While they are hidden, they take no clicks or keys.</summary>
    public void show(bool state) => visible = state;

    public void updateHUDInfos()
    {
        if (sc.table.isThinking)
            return;
        log.showTo(scene.seats.viewer);
        playerInfos.update();
        phaseLabel.update(sc, scene.seats.viewer);
    }

    /// <summary>Called when another person has taken the seat at this screen. Closes the panels that the previous player has opened,
    /// because they may show secrets.</summary>
    public void turnToWatcher()
    {
        stack.close();
        info.forget();
        updateHUDInfos();
    }

    public void onPhaseChanged()
    {
        endPhase();
        // In the turn of a computer player the info window stays open, so that the player can go on reading.
        if (sc.players.current is not { isComputer: true })
            info.close();
        updateHUDInfos();
    }

    /// <summary>Closes everything that belongs to the last phase, and keeps only its name on the screen. Use this when perhaps no other
    /// phase follows, because the war is decided or is being left.</summary>
    public void closePhase()
    {
        endPhase();
        info.close();
    }

    void endPhase()
    {
        isAwaitingPlayer = false;
        showNextPhaseButton(false);
        stackCycleButton.hide();
        keepPlaces();
        showAIComputation(false);
        stack.close();
    }

    /// <summary>Shows the title of the phase for a moment. Ends when the title has disappeared or the player has closed it.</summary>
    public Task showPhaseTitle(QV_Phase phase, QV_Player player) =>
        sc.userProfile.enableAnimations ? stage!.screens.push(new PhaseScreenTitle(phase, player)).gone : Task.CompletedTask;

    public void showNextPhaseButton(bool activated)
    {
        nextPhaseButton.visible = nextPhaseButton.enabled = activated;
        nextPhaseButton.glow(false);
    }

    public void openMovement(ZUN_MovementPhase phase)
    {
        isAwaitingPlayer = true;
        nextPhaseButton.text = L.str("NextPhase_Movement");
        showNextPhaseButton(phase.showNextPhaseButton);
        stackCycleButton.init();
        updateMovement();
        if (stage?.keyboard is { hasMovedFocus: true } keys)
            keys.leadTo(stackCycleButton);
        teachToAsk();
    }

    /// <summary>Opens the info window once in the first turn of the tutorial. The window then explains how to get information about things
    /// on the map.</summary>
    void teachToAsk()
    {
        if (hasTaughtToAsk || info.page != null || sc.current is not { tutorial: true } lesson || lesson.currentTurn != lesson.firstTurn)
            return;
        hasTaughtToAsk = true;
        info.open(scene);
    }

    bool hasTaughtToAsk;

    /// <summary>Shows how many stacks can still be moved, and whether the phase can be ended. Call this after every move.</summary>
    public void updateMovement()
    {
        if (!isAwaitingPlayer || sc.phases.current is not ZUN_MovementPhase phase)
            return;
        stackCycleButton.update();
        // Updates the name of the next phase, because the move may have caused a battle.
        phaseLabel.update(sc, scene.seats.viewer);
        if ((phase.showNextPhaseButton || !sc.isLesson) && !nextPhaseButton.visible)
            showNextPhaseButton(true);
        nextPhaseButton.glow(phase.notMovedUnits is not { isEmpty: false });
        keepPlaces();
    }

    /// <summary>Leaves the place of the button that ends the phase empty while a lesson hides that button. Otherwise the button for the next
    /// stack would be there, and a player who clicks it several times would end the phase as soon as the other button appears.</summary>
    void keepPlaces() =>
        movementButtons.margin =
            stackCycleButton.visible && !nextPhaseButton.visible
                ? new(0, 0, 0, GameTheme.nextButton.height + movementButtons.gap)
                : default;

    public void onAllUnitsMoved()
    {
        stackCycleButton.hide();
        updateMovement();
    }

    /// <summary>Shows in the bar above the map whether cards are being played.</summary>
    public void setCardPlay(bool state)
    {
        if (phaseLabel.isCardPlay == state)
            return;
        phaseLabel.isCardPlay = state;
        phaseLabel.update(sc, scene.seats.viewer);
    }

    public void setShowVersionInfos(bool state) => versionInfos.visible = state;

    public void showAIComputation(bool state) => aiComputation.show(state);

    async Task onNextPhase()
    {
        if (sc.phases.current is not ZUN_MovementPhase { nobodyHasMoved: true } || await scene.alerts.alertNoMove())
            pass();
    }

    // Ends the phase. Disables the button at once, so that a second press cannot end the next phase too.
    void pass()
    {
        if (!isAwaitingPlayer)
            return;
        isAwaitingPlayer = false;
        nextPhaseButton.enabled = false;
        scene.nextPhase();
    }
}
