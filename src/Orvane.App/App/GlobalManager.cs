namespace Orvane.App;

/// <summary>The program around the wars: its settings, its screens, and the one war that is being played.</summary>
sealed partial class GlobalManager
{
    const string firstScenario = "MarrowLine";

    const int mostFailures = 300;

    bool configurationIsMissing;
    long? faultyDebugLine;
    GUIMessageBox? failure;
    int failuresSince;

    /// <summary>Creates the program around a stage. Without `sounds` it is silent.</summary>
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

    /// <summary>The achievements of the person at this device, in all wars.</summary>
    public AchievementManager achievements { get; } = new(PathGameData.gameAchievementFile, PathGameData.gameDefaultAchievementFile);

    public AlertManager alerts { get; }

    /// <summary>The scenarios that are installed or can be downloaded.</summary>
    public ScenarioShelf shelf { get; } = new();
    public WarScreens warScreens { get; } = new();
    public SoundManager sounds { get; }

    /// <summary>Runs work that takes long: at once, or on another thread so that the window stays responsive.</summary>
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    public Action endProgram { get; init; } = () => { };

    /// <summary>Saves a screenshot to a file. The number says how many times finer than the screen it is.</summary>
    public Action<string, int> savePicture { get; init; } = (_, _) => { };

    /// <summary>The war that is being played, or null.</summary>
    public War? war { get; set; }

    /// <summary>The running war. In the menus, an empty game in which nothing happens.</summary>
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

    /// <summary>Handles the words of the command line: `new` starts a war, optionally of the scenario named after it, and `continue` the
    /// last one. Without a word the title and the menu appear.</summary>
    public void start(string[] words)
    {
        // The store finishes interrupted updates of scenarios when it is created. That must happen before a war continues.
        _ = store;
        TurnOutbox.clear();
        if (words is ["new", ..])
        {
            // The game may first ask what to do with the war that could be continued. The menu is then visible behind the question.
            if (canContinue)
                showMainMenu();
            launchNewGame(words.ElementAtOrDefault(1) ?? firstScenario).unawaited();
        }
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

    /// <summary>Whether the menu over the running war is open. The war waits meanwhile.</summary>
    public bool isMenuOpen => stage.screens.contains(ScreenNames.sceneNameOptionsInGameScene);

    /// <summary>Called when something that a click or a key started has failed. Tells the player, who can then go on. Further errors are
    /// only logged while the message is open. Returns false when there are so many of them that the program must end.</summary>
    public bool survives(Exception problem)
    {
        Debugger.LogException(problem);
        // If errors come in every frame, nobody can read the message or close the window.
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
