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

    /// <summary>Without sounds of its own the program plays in silence.</summary>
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

    /// <summary>What the person at this device has done in all wars.</summary>
    public AchievementManager achievements { get; } = new(PathGameData.gameAchievementFile, PathGameData.gameDefaultAchievementFile);

    public AlertManager alerts { get; }

    /// <summary>The scenarios that can be played here or fetched.</summary>
    public ScenarioShelf shelf { get; } = new();
    public WarScreens warScreens { get; } = new();
    public SoundManager sounds { get; }

    /// <summary>How long work runs: on the spot, or beside the window so that it stays alive.</summary>
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    public Action endProgram { get; init; } = () => { };

    /// <summary>Into a file, so many times as fine as the screen.</summary>
    public Action<string, int> savePicture { get; init; } = (_, _) => { };

    /// <summary>The war on the screen.</summary>
    public War? war { get; set; }

    /// <summary>The menus have a game of their own, in which nothing happens.</summary>
    public ScenarioController scenarioCtrl => GM.scenarioController;

    public ScenarioController withoutWar(string lastScenario = "") =>
        new()
        {
            userProfile = userProfile,
            achievements = achievements,
            previousScenarioName = lastScenario,
        };

    /// <summary>From the first frame of a war until it is left.</summary>
    public bool playingScenario => war != null;

    public bool loadingGame => launcher.isLaunching;

    public WarLauncher launcher => field ??= new(this);

    public Task launchNewGame(string scenario) => launchNewGame(new NewWar(scenario));

    public Task launchNewGame(NewWar chosen) => launcher.begin(chosen);

    public Task launchSavedGame(params IReadOnlyList<string> copies) => launcher.goOnWith(copies);

    public Task continueWar() => launcher.goOnWithLast();

    /// <summary>`new` opens a war, also one named after it, and `continue`
    /// the last one; without a word the menu follows the title.</summary>
    public void start(string[] words)
    {
        // A scenario whose update was cut off must be whole before its war goes on.
        _ = store;
        TurnOutbox.clear();
        if (words is ["new", ..])
        {
            // There may be a question first, about the war that waits.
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

    /// <summary>The running war waits below it.</summary>
    public bool isMenuOpen => stage.screens.contains(ScreenNames.sceneNameOptionsInGameScene);

    /// <summary>What a click or a key set off has failed: the player is told and goes on. What
    /// fails while he reads is only logged. When even the telling fails, the program ends.</summary>
    public bool survives(Exception problem)
    {
        Debugger.LogException(problem);
        // Where no frame comes to its end any more, nobody can read the message or close the window.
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
