namespace Orvane.App;

/// <summary>Everything around the map that a player needs to know at any time. The HUD reads the model
/// only when it is told to update.</summary>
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
                children =
                {
                    unsaved,
                    mapTools(),
                    // The background hides the map between the two buttons.
                    new Column
                    {
                        stretch = Stretch.Width,
                        gap = 3,
                        surface = new Flat(Palette.edge),
                        children = { stackCycleButton, nextPhaseButton },
                    },
                    new HurryButton(scene),
                },
            },
            stack,
            info,
        ]);
        listen();
    }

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

    /// <summary>Warns the player as long as the newest state of the war is not saved. Null: it is saved.</summary>
    public void markUnsaved(string? problem)
    {
        unsaved.visible = problem != null;
        unsaved.tipContent = problem == null ? null : Tooltip.of(problem);
    }

    public GameLogStrip log { get; } = new();

    /// <summary>The log, and above it panels that open only for a moment.</summary>
    readonly Column leftCorner = new()
    {
        anchor = Anchor.bottomLeft,
        margin = new(16, 0, 0, 16),
        width = 430,
        gap = 8,
    };

    /// <summary>The distance from the left at which the log opens at the upper edge, because something else needs the lower one. Null:
    /// it is in the lower left corner.</summary>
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

    /// <summary>Whether the war waits for a person to move units.</summary>
    public bool isAwaitingPlayer { get; private set; }

    ScenarioController sc => scene.sc;

    /// <summary>In a narrow window, the plate with the phase moves into the free part of the bar, so
    /// that it does not cover anything.</summary>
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

    /// <summary>Shows or hides the HUD. While it is hidden, it takes no clicks or keys either.</summary>
    public void show(bool state) => visible = state;

    public void updateHUDInfos()
    {
        if (sc.table.isThinking)
            return;
        log.showTo(sc.personHere);
        playerInfos.update();
        phaseLabel.update(sc);
    }

    /// <summary>Called when another person has taken the seat, who must not see what the last one had open.</summary>
    public void turnToWatcher()
    {
        stack.close();
        info.forget();
        updateHUDInfos();
    }

    public void onPhaseChanged()
    {
        closePhase();
        updateHUDInfos();
    }

    /// <summary>Closes everything that belongs to the last phase. Only its name stays on the screen, because no phase may follow: the war
    /// may be decided, or the player is leaving it.</summary>
    public void closePhase()
    {
        isAwaitingPlayer = false;
        showNextPhaseButton(false);
        stackCycleButton.hide();
        showAIComputation(false);
        stack.close();
        info.close();
    }

    /// <summary>Announces the phase. Ends when the title is gone, also if the player closes it.</summary>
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

    /// <summary>In the first turn of the tutorial, shows once how to get information about the things on the map.</summary>
    void teachToAsk()
    {
        if (hasTaughtToAsk || info.page != null || sc.current is not { tutorial: true } lesson || lesson.currentTurn != lesson.firstTurn)
            return;
        hasTaughtToAsk = true;
        info.open(scene);
    }

    bool hasTaughtToAsk;

    /// <summary>Shows how many stacks are left, and whether the phase can be ended. Call this after every move.</summary>
    public void updateMovement()
    {
        if (!isAwaitingPlayer || sc.phases.current is not ZUN_MovementPhase phase)
            return;
        stackCycleButton.update();
        // The move may have caused a battle, which is then the next phase.
        phaseLabel.update(sc);
        if ((phase.showNextPhaseButton || !sc.isLesson) && !nextPhaseButton.visible)
            showNextPhaseButton(true);
        nextPhaseButton.glow(phase.notMovedUnits is not { isEmpty: false });
    }

    public void onAllUnitsMoved()
    {
        stackCycleButton.hide();
        updateMovement();
    }

    /// <summary>Shows in the bar whether cards are being played.</summary>
    public void setCardPlay(bool state)
    {
        if (phaseLabel.isCardPlay == state)
            return;
        phaseLabel.isCardPlay = state;
        phaseLabel.update(sc);
    }

    public void setShowVersionInfos(bool state) => versionInfos.visible = state;

    public void showAIComputation(bool state) => aiComputation.show(state);

    async Task onNextPhase()
    {
        if (sc.phases.current is not ZUN_MovementPhase { nobodyHasMoved: true } || await scene.alerts.alertNoMove())
            pass();
    }

    // The button is disabled at once, because a second press must not end the next phase too.
    void pass()
    {
        if (!isAwaitingPlayer)
            return;
        isAwaitingPlayer = false;
        nextPhaseButton.enabled = false;
        scene.nextPhase();
    }
}
