using Orvane.App;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.App.Tests;

/// <summary>The whole program as a player meets it, with data of its own.
/// Its wars are seated for the program, so one runs at a time.</summary>
sealed class PlayedProgram : IDisposable
{
    readonly string data;
    readonly bool isBorrowed;
    readonly SystemLanguage language = LocalizeManager.Instance.currentLocale;

    /// <param name="folder">Data of an earlier run, to go on with. It stays.</param>
    public PlayedProgram(
        StageHand hand,
        Action<GlobalManager>? prepared = null,
        bool threaded = false,
        string? folder = null,
        Sounds? sounds = null
    )
    {
        isBorrowed = folder != null;
        data = folder ?? Directory.CreateTempSubdirectory("orvane").FullName;
        this.hand = hand;
        GM.seat(null);
        PathGameData.useFolders(data);
        Debugger.divert((_, _) => { });
        program = new(hand.stage, sounds)
        {
            endProgram = () => hasEnded = true,
            openOutside = address =>
            {
                opened.Add(address);
                return true;
            },
            savePicture = (path, _) => pictures.Add(path),
            worker = threaded
                ? Task.Run
                : work =>
                {
                    work();
                    return Task.CompletedTask;
                },
        };
        SharedData.debugRandomSeedString = "11";
        prepared?.Invoke(program);
    }

    /// <summary>Plays it in a window, for pictures of its screens.</summary>
    /// <param name="language">Else the one that the command for pictures names.</param>
    /// <param name="drawsAll">Else only what is saved: without a graphics card drawing takes its time.</param>
    public static void draw(
        Action<PlayedProgram> script,
        SystemLanguage? language = null,
        Action<GlobalManager>? prepared = null,
        bool drawsAll = false
    ) => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            LocalizeManager.seat(new(language ?? named));
            try
            {
                using var play = new PlayedProgram(hand, prepared);
                if (!drawsAll)
                    hand.afterFrame = null;
                script(play);
            }
            finally
            {
                LocalizeManager.seat(null);
            }
        });

    static SystemLanguage named =>
        Enum.TryParse(Environment.GetEnvironmentVariable("ORVANE_LANGUAGE"), out SystemLanguage language)
            ? language
            : SystemLanguage.English;

    public StageHand hand { get; }
    public GlobalManager program { get; }
    public bool hasEnded { get; private set; }

    /// <summary>Taken by the player.</summary>
    public List<string> pictures { get; } = [];

    /// <summary>Pages and mails that a player would see now.</summary>
    public List<string> opened { get; } = [];
    public string saves => PathGameData.pathToSavesDir;

    public GameScene scene => program.war?.scene ?? throw new InvalidOperationException("No war is on the screen.");
    public ScenarioController sc => scene.sc;

    /// <summary>The folder of a war by somebody else, which lies among the tests.</summary>
    public static string otherWar(string name) => Path.Combine(PathGameData.assetsRoot, "..", "tests", "Wars", name);

    public void start(params string[] words)
    {
        if (
            words is ["new", var scenario]
            && Directory.Exists(otherWar(scenario))
            && !Directory.Exists(PathGameData.pathToScenario(scenario))
        )
            SystemUtil.copyDir(otherWar(scenario), PathGameData.pathToDownloadedScenario(scenario), true, true, false);
        using (hand.stage.loop.hold())
            program.start(words);
        hand.runUntil(
            () =>
            {
                // Who plays here has no heart for the war before.
                if (hand.stage.screens.top is KeepWarBox)
                    hand.click(hand.button(L.str("KeepWar_Drop")));
                return program.war is { scene: not null }
                    || hand.stage.screens.top is GUIMessageBox
                    || words is not ["new", ..] && hand.stage.screens.top is MainMenu;
            },
            what: "the war has begun"
        );
    }

    /// <summary>Passes phases by their button until one of that kind is open.</summary>
    public void playUntil(GamePhaseType type)
    {
        hand.runUntil(
            () =>
            {
                passScreens();
                if (scene.hud.isAwaitingPlayer && sc.phases.currentPhaseType == type)
                    return true;
                if (scene.hud.isAwaitingPlayer)
                    hand.click(scene.hud.nextPhaseButton);
                return false;
            },
            3000,
            $"{type} can be played"
        );
    }

    /// <summary>Goes on as a hasty player does until this screen of a phase stands there.</summary>
    public T open<T>()
        where T : GUIScene
    {
        goOnUntil(() => hand.stage.screens.top is T, $"{typeof(T).Name} is open");
        hand.run(1);
        return (T)hand.stage.screens.top!;
    }

    public void goOnUntil(Func<bool> reached, string what) =>
        hand.runUntil(
            () =>
            {
                if (reached())
                    return true;
                passScreens();
                if (scene.hud.isAwaitingPlayer)
                    hand.click(scene.hud.nextPhaseButton);
                return false;
            },
            5000,
            what
        );

    /// <summary>Has units of the player who plays now come in that turn, to a region of his choice.</summary>
    public void expectArrivals(int turn)
    {
        var side = sc.players.current!.nationSide!;
        var waiting = sc.units.withSide(side)!.withStatus(UnitStatusType.In_Force_Pool).withMoveDomain(DomainType.Land);
        sc.phases.the<ZUN_PhaseReinforcement>()
            .addReinforcement(
                new()
                {
                    side = side,
                    turnNumber = turn,
                    units = [.. waiting.toUnit().Take(4)],
                    destType = ReinforcementDestination.OnUserChoosenRegion,
                    destChoice = ChoiceType.PlayerChoice,
                    destRegions = new(sc.regions.regionsFor(side)!.Where(region => region.domain == DomainType.Land).Take(6)),
                    ifRegionControlled = true,
                }
            );
    }

    /// <summary>Brings so many of the player's land units together in a region where some of them stand.</summary>
    public void gather(int count, string region)
    {
        var side = sc.players.current!.nationSide!;
        var slot = sc.regions.regionWithName(region)!.unitsAnchors().First(slot => slot.unitCount > 0);
        var crowd = sc.units.Where(unit => side.contains(unit.nation) && unit.hasMoveDomain(DomainType.Land)).Take(count).ToList();
        foreach (var unit in crowd)
            unit.poolStatus = UnitStatusType.On_Map;
        sc.place(new(crowd), slot);
        scene.map.updateRegionsAnchors();
    }

    /// <summary>Touches nothing but cards.</summary>
    public void playCardsUntil(Func<bool> reached) =>
        hand.runUntil(() =>
        {
            if (reached())
                return true;
            HastyCards.dismiss(hand);
            return false;
        });

    /// <summary>Answers questions and reads messages as a hasty player does.</summary>
    public void dismiss()
    {
        if (top is GUIMessageBox or PhaseScreenTitle or InGameStaticMessageCanvas { isModal: true } || phaseScreen is { alpha: 1 })
            hand.tap(Keys.Enter);
        else
            HastyCards.dismiss(hand);
    }

    // A message may stand beside it.
    Screen? top => hand.stage.screens.all.LastOrDefault(screen => screen is not InGameStaticMessageCanvas { isModal: false });

    /// <summary>That of the game which waits for the player. A test's own screen waits for its test.</summary>
    public GUIScene? phaseScreen =>
        top is GUIScene { isPhaseScene: true } screen && screen.GetType().Assembly == typeof(GUIScene).Assembly ? screen : null;

    /// <summary>He has no time for the screens of phases either.</summary>
    public void passScreens()
    {
        dismiss();
        if (phaseScreen is not { alpha: 1 } screen)
            return;
        if (hand.all<NextPhaseButton>(next => next.isEnabled && next.isSeen && next.screen == screen).FirstOrDefault() is { } next)
            hand.click(next);
        else if (hand.all<PlaceButtons>(places => places.isSeen).FirstOrDefault() is { } places)
            hand.click(hand.find<Button>(button => button.isInside(places)));
    }

    public void Dispose()
    {
        LostErrors.tell();
        PathGameData.useFolders(null);
        GM.seatForProgram(null);
        Debugger.divert(null);
        // The log stays open between wars, and an open file keeps its folder on some systems.
        FLog.Instance.closeLogFile();
        // Its player may have chosen another.
        LocalizeManager.Instance.setLocale(language);
        // A download may still be writing there.
        for (int tries = 0; !isBorrowed && Directory.Exists(data); tries++)
            try
            {
                Directory.Delete(data, recursive: true);
            }
            catch (IOException) when (tries < 50)
            {
                Thread.Sleep(20);
            }
    }
}
