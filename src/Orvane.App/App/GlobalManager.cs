namespace Orvane.App;

/// The program around the wars: its settings, its screens, and the one war that is being played.
sealed partial class GlobalManager
{
    const string firstScenario = "MarrowLine";

    bool configurationIsMissing;
    GUIMessageBox? failure;

    /// Without sounds of its own the program plays in silence.
    public GlobalManager(StageRoot stage, Sounds? sounds = null)
    {
        this.stage = stage;
        this.sounds = new(sounds ?? new(stage, silent: true));
        alerts = new(stage);
        GM.seatForProgram(withoutWar());
        configurationIsMissing = !userProfile.load();
        welcomeVersion();
        this.sounds.takeVolumes(userProfile);
        listen();
        achievements.onAchieved += reached => war?.scene?.hud.log.tell(L.str("Report_Achieved", reached.name));
        stage.screens.define(ScreenNames.sceneNameMainMenuScene, () => new MainMenu(this));
        stage.screens.define(ScreenNames.sceneNameOptionsInGameScene, () => new InGameMenu(this));
    }

    public StageRoot stage { get; }
    public QV_UserProfile userProfile { get; } = new();

    /// What the person at this device has done in all wars.
    public AchievementManager achievements { get; } = new(PathGameData.gameAchievementFile, PathGameData.gameDefaultAchievementFile);

    public AlertManager alerts { get; }

    /// The scenarios that can be played here or fetched.
    public ScenarioShelf shelf { get; } = new();
    public WarScreens warScreens { get; } = new();
    public SoundManager sounds { get; }

    /// How long work runs: on the spot, or beside the window so that it stays alive.
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    public Action endProgram { get; init; } = () => { };

    /// Into a file, so many times as fine as the screen.
    public Action<string, int> savePicture { get; init; } = (_, _) => { };

    /// The war on the screen.
    public War? war { get; set; }

    /// The menus have a game of their own, in which nothing happens.
    public ScenarioController scenarioCtrl => GM.scenarioController;

    public ScenarioController withoutWar(string lastScenario = "") =>
        new()
        {
            userProfile = userProfile,
            achievements = achievements,
            previousScenarioName = lastScenario,
        };

    /// From the first frame of a war until it is left.
    public bool playingScenario => war != null;

    public bool loadingGame => launcher.isLaunching;

    public WarLauncher launcher => field ??= new(this);

    public Task launchNewGame(string scenario) => launchNewGame(new NewWar(scenario));

    public Task launchNewGame(NewWar chosen) => launcher.begin(chosen);

    public Task launchSavedGame(params IReadOnlyList<string> copies) => launcher.goOnWith(copies);

    public Task continueWar() => launcher.goOnWithLast();

    /// `new` opens a war, also one named after it, and `continue` the last one; without a word the menu follows the title.
    public void start(string[] words)
    {
        // A scenario whose update was cut off must be whole before its war goes on.
        _ = store;
        if (words is ["new", ..])
        {
            // There may be a question first, about the war that waits.
            if (canContinue)
                showMainMenu();
            _ = launchNewGame(words.ElementAtOrDefault(1) ?? firstScenario);
        }
        else if (words is ["continue", ..] && canContinue)
            _ = continueWar();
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
        if (!configurationIsMissing)
            return;
        configurationIsMissing = false;
        _ = alerts.alertNoConfigurationFileFound();
    }

    /// The running war waits below it.
    public bool isMenuOpen => stage.screens.contains(ScreenNames.sceneNameOptionsInGameScene);

    /// What a click or a key set off has failed: the player is told and goes on. When even the telling fails, the program ends.
    public bool survives(Exception problem)
    {
        Debugger.LogException(problem);
        if (failure is { isOpen: true })
            return false;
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
