namespace Orvane.App;

/// <summary>What a player needs to know at any time, around the map. It shows
/// what it is told to; it looks at the model only when refreshed.</summary>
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
                    // Nothing of the map shows between them.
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

    /// <summary>As long as the newest state of the war stands nowhere but here.</summary>
    public void markUnsaved(string? problem)
    {
        unsaved.visible = problem != null;
        unsaved.tipContent = problem == null ? null : Tooltip.of(problem);
    }

    public GameLogStrip log { get; } = new();

    /// <summary>The log, and above it what is looked up for a moment.</summary>
    readonly Column leftCorner = new()
    {
        anchor = Anchor.bottomLeft,
        margin = new(16, 0, 0, 16),
        width = 430,
        gap = 8,
    };

    /// <summary>Something else needs the lower edge: whoever unfolds the log reads it at the upper one, that far from the left.</summary>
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

    /// <summary>All that may be known of one thing.</summary>
    public InfoWindow info { get; }

    /// <summary>The chosen stack.</summary>
    public UnitStackViewer stack { get; }

    public NextPhaseButton nextPhaseButton { get; } =
        new("")
        {
            activateOnReturnKey = true,
            allowAIAutoPass = true,
            visible = false,
            stretch = Stretch.Width,
        };

    /// <summary>The person at the screen has the next word.</summary>
    public bool isAwaitingPlayer { get; private set; }

    ScenarioController sc => scene.sc;

    /// <summary>In a narrow window the plate stands between what the bar tells, not on it.</summary>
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

    /// <summary>Hidden, the HUD is out of reach as well.</summary>
    public void show(bool state) => visible = state;

    public void updateHUDInfos()
    {
        if (sc.table.isThinking)
            return;
        log.showTo(sc.personHere);
        playerInfos.update();
        phaseLabel.update(sc);
    }

    /// <summary>Another person sits here: what the last one had open is not for him.</summary>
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

    /// <summary>Nothing of the last phase stays but its name: the next one may not begin before the war is over.</summary>
    public void closePhase()
    {
        isAwaitingPlayer = false;
        showNextPhaseButton(false);
        stackCycleButton.hide();
        showAIComputation(false);
        stack.close();
        info.close();
    }

    /// <summary>Ends when the title has gone, also when the player sends it away.</summary>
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

    /// <summary>Who learns the game is told once how to read about all that stands on the map.</summary>
    void teachToAsk()
    {
        if (hasTaughtToAsk || info.page != null || sc.current is not { tutorial: true } lesson || lesson.currentTurn != lesson.firstTurn)
            return;
        hasTaughtToAsk = true;
        info.open(scene);
    }

    bool hasTaughtToAsk;

    /// <summary>After every move: who is left, and whether the phase may be passed.</summary>
    public void updateMovement()
    {
        if (!isAwaitingPlayer || sc.phases.current is not ZUN_MovementPhase phase)
            return;
        stackCycleButton.update();
        // A march may have opened a battle, which then comes next.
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

    /// <summary>The bar says that cards are played now.</summary>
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

    // The button is used up at once: a second press must not pass a second phase.
    void pass()
    {
        if (!isAwaitingPlayer)
            return;
        isAwaitingPlayer = false;
        nextPhaseButton.enabled = false;
        scene.nextPhase();
    }
}
