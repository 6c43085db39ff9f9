namespace Orvane.App;

/// <summary>The program as a whole: its settings, its screens, and the war that is being played.</summary>
sealed partial class GlobalManager
{
    const string firstScenario = "MarrowLine";

    const int mostFailures = 300;

    bool configurationIsMissing;
    long? faultyDebugLine;
    GUIMessageBox? failure;
    int failuresSince;

    /// <summary>Creates the program. Its screens are shown on the `stage`. If `sounds` is null, it is silent.</summary>
    public GlobalManager(StageRoot stage, Sounds? sounds = null)
    {
        this.stage = stage;
        this.sounds = new(sounds ?? new(stage, silent: true));
        alerts = new(stage);
        GM.seatForProgram(withoutWar());
        configurationIsMissing = !userProfile.load();
        faultyDebugLine = userProfile.faultyDebugLine;
        welcomeVersion();
        this.sounds.takeVolumes(userProfile);
        listen();
        achievements.worker = work => worker(work).unawaited();
        achievements.onAchieved += reached => war?.scene?.hud.log.tell(L.str("Report_Achieved", reached.name));
        stage.screens.define(ScreenNames.sceneNameMainMenuScene, () => new MainMenu(this));
        stage.screens.define(ScreenNames.sceneNameOptionsInGameScene, () => new InGameMenu(this));
    }

    public StageRoot stage { get; }
    public QV_UserProfile userProfile { get; } = new();

    /// <summary>The achievements of the player at this device. They are collected in all wars.</summary>
    public AchievementManager achievements { get; } = new(PathGameData.gameAchievementFile, PathGameData.gameDefaultAchievementFile);

    public AlertManager alerts { get; }

    /// <summary>Saves what the player has just changed in a menu. If that fails, a message says so, and the returned task ends when the
    /// player has read it.</summary>
    public Task keepChanges() =>
        userProfile.save(true)
            ? Task.CompletedTask
            : alerts.showAlert(L.str("Alert_NotKept_Title"), L.str("Alert_NotKept_Msg", PathGameData.dataRoot), MsBoxType.ERROR).answer;

    /// <summary>The scenarios that are installed or can be downloaded.</summary>
    public ScenarioShelf shelf { get; } = new();
    public WarScreens warScreens { get; } = new();
    public SoundManager sounds { get; }

    /// <summary>Runs slow work. In the real game this happens on another thread, so that the window still reacts. Tests run the work at
    /// once.</summary>
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    public Action endProgram { get; init; } = () => { };

    /// <summary>Saves a screenshot to a file. The number says how many times larger than the screen the picture is.</summary>
    public Action<string, int> savePicture { get; init; } = (_, _) => { };

    /// <summary>The war that is being played, or null.</summary>
    public War? war { get; set; }

    /// <summary>The rules of the running war. While there is no war, as in the menus, this is an empty war in which nothing
    /// happens.</summary>
    public ScenarioController scenarioCtrl => GM.scenarioController;

    public ScenarioController withoutWar(string lastScenario = "") =>
        new()
        {
            userProfile = userProfile,
            achievements = achievements,
            previousScenarioName = lastScenario,
        };

    public bool playingScenario => war != null;

    public bool loadingGame => launcher.isLaunching;

    public WarLauncher launcher => field ??= new(this);

    public Task launchNewGame(string scenario) => launchNewGame(new NewWar(scenario));

    public Task launchNewGame(NewWar chosen) => launcher.begin(chosen);

    public Task launchSavedGame(params IReadOnlyList<string> copies) => launcher.goOnWith(copies);

    public Task continueWar() => launcher.goOnWithLast();

    /// <summary>Starts the program with the words of the command line. `new` begins a war, and can be followed by the name of a scenario.
    /// `continue` loads the last war. Without any words, the title and the main menu appear.</summary>
    public void start(string[] words)
    {
        // Creates the store, which first finishes updates of scenarios that were interrupted. This must happen before a war is loaded.
        _ = store;
        TurnOutbox.clear();
        rememberUnnoticedAutosave();
        if (words is ["new", ..])
            launchNewGame(words.ElementAtOrDefault(1) ?? firstScenario).unawaited();
        else if (words is ["continue", ..] && canContinue)
            continueWar().unawaited();
        else if (words is [])
            stage.screens.pushAlone(new SplashScreen(this));
        else
            showMainMenu();
    }

    void listen()
    {
        stage.controlClicked = control =>
            sounds.playUI(
                control switch
                {
                    DiceButton => "Dice",
                    NextPhaseButton => "Choose",
                    _ => "Click",
                }
            );
        stage.screens.loaded += screen =>
        {
            if (signalOf(screen) is { } signal)
                sounds.playUI(signal);
        };
        stage.screens.closed += screen =>
        {
            if (screen is GUIScene or InGameMenu)
                sounds.playUI("Close");
            if (screen is InGameMenu)
                war?.scene?.resume();
        };
    }

    static string? signalOf(Screen screen) =>
        screen switch
        {
            GUIMessageBox => "Alert",
            InGameStaticMessageCanvas => "Message",
            PhaseScreenTitle => "Banner",
            GUIScene or InGameMenu => "Open",
            _ => null,
        };

    void welcomeVersion()
    {
        if (userProfile.lastGameVersionRun == BuildInfo.dateVers)
            return;
        userProfile.lastGameVersionRun = BuildInfo.dateVers;
        userProfile.reviewRequestedForCurrentVersion = false;
        userProfile.completedScenariosCurrentVersion = 0;
    }

    public void showMainMenu()
    {
        stage.screens.pushAlone(ScreenNames.sceneNameMainMenuScene);
        if (configurationIsMissing)
            alerts.alertNoConfigurationFileFound().unawaited();
        configurationIsMissing = false;
        if (faultyDebugLine is { } line)
            alerts.showAlert("", L.str("Alert_DebugParams_Msg", PathGameData.gameDebugParamsFile, line), MsBoxType.ERROR).widen();
        faultyDebugLine = null;
    }

    /// <summary>Opens the main menu if there is no screen yet in front of which a question could appear. This is so when the
    /// program was started with `new` or `continue`.</summary>
    public void showBehindQuestion()
    {
        if (stage.screens.top == null)
            showMainMenu();
    }

    /// <summary>Whether the menu is open over the running war. The war waits while it is.</summary>
    public bool isMenuOpen => stage.screens.contains(ScreenNames.sceneNameOptionsInGameScene);

    /// <summary>Called when an exception was thrown after a click or a key press. Tells the player, who can then continue. While this
    /// message is open, further exceptions are only logged. Returns false if there are so many that the program must end.</summary>
    public bool survives(Exception problem)
    {
        Debugger.LogException(problem);
        // If there is an exception in every frame, the player can neither read the message nor close the window. So the program ends.
        if (failure is { isOpen: true })
            return ++failuresSince < mostFailures;
        failuresSince = 0;
        failure = alerts.showAlert(
            L.str("Alert_ActionFailed_Title"),
            $"{L.str("Alert_ActionFailed_Msg")}\n{problem.Message}",
            MsBoxType.ERROR
        );
        return true;
    }

    public void showInGameOptions()
    {
        if (!stage.screens.contains(ScreenNames.sceneNameOptionsInGameScene))
            stage.screens.push(ScreenNames.sceneNameOptionsInGameScene);
    }
}
