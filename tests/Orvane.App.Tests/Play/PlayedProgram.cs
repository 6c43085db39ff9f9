using Orvane.App;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.App.Tests;

/// <summary>The whole program as a player uses it, with a data folder of its own. Only one can run at a time, because all its parts share
/// one running war.</summary>
sealed class PlayedProgram : IDisposable
{
    readonly string data;
    readonly bool isBorrowed;

    /// <param name="folder">The data folder of an earlier run, to continue with. It is not deleted. Null for a new folder.</param>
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
        // The player may choose another language, which must not reach the tests that run beside this one.
        LocalizeManager.seat(new(L.currentLocale));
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

    /// <summary>Plays the program in a window, to save pictures of its screens.</summary>
    /// <param name="language">Null for the language that the command for pictures names.</param>
    /// <param name="drawsAll">Whether the frames between the saved pictures are drawn too, which is slow without a graphics card.</param>
    public static void draw(
        Action<PlayedProgram> script,
        SystemLanguage? language = null,
        Action<GlobalManager>? prepared = null,
        bool drawsAll = false
    ) => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            LocalizeManager.seat(new(language ?? named));
            using var play = new PlayedProgram(hand, prepared);
            if (!drawsAll)
                hand.afterFrame = null;
            script(play);
        });

    static SystemLanguage named =>
        Enum.TryParse(Environment.GetEnvironmentVariable("ORVANE_LANGUAGE"), out SystemLanguage language)
            ? language
            : SystemLanguage.English;

    public StageHand hand { get; }
    public GlobalManager program { get; }
    public bool hasEnded { get; private set; }

    /// <summary>The files of the screenshots that the player has taken.</summary>
    public List<string> pictures { get; } = [];

    /// <summary>The web pages and mails that the program has opened.</summary>
    public List<string> opened { get; } = [];
    public string saves => PathGameData.pathToSavesDir;

    public GameScene scene => program.war?.scene ?? throw new InvalidOperationException("No war is on the screen.");
    public ScenarioController sc => scene.sc;

    /// <summary>The folder of a scenario by another author, which is kept among the tests.</summary>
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
                // Drops the war before, if the program asks whether to keep it.
                if (hand.stage.screens.top is KeepWarBox)
                    hand.click(hand.button(L.str("KeepWar_Drop")));
                return program.war is { scene: not null }
                    || hand.stage.screens.top is GUIMessageBox
                    || words is not ["new", ..] && hand.stage.screens.top is MainMenu;
            },
            what: "the war has begun"
        );
    }

    /// <summary>Passes phases with their button until one of this type waits for the player.</summary>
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

    /// <summary>Passes phases like a player in a hurry, until this screen of a phase is open.</summary>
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

    /// <summary>Lets units of the current player arrive in the given turn, in a region of his choice.</summary>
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

    /// <summary>Puts the given number of the current player's land units into a region where he has units already.</summary>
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

    /// <summary>Waits until the condition is true, and closes nothing but card windows.</summary>
    public void playCardsUntil(Func<bool> reached) =>
        hand.runUntil(() =>
        {
            if (reached())
                return true;
            HastyCards.dismiss(hand);
            return false;
        });

    /// <summary>Answers the topmost question or closes the topmost message, like a player in a hurry.</summary>
    public void dismiss()
    {
        if (top is GUIMessageBox or PhaseScreenTitle or InGameStaticMessageCanvas { isModal: true } || phaseScreen is { alpha: 1 })
            hand.tap(Keys.Enter);
        else
            HastyCards.dismiss(hand);
    }

    // Leaves out messages that are only beside the other screens.
    Screen? top => hand.stage.screens.all.LastOrDefault(screen => screen is not InGameStaticMessageCanvas { isModal: false });

    /// <summary>The open screen of a phase that waits for the player, or null. The screens that tests
    /// define are left to those tests.</summary>
    public GUIScene? phaseScreen =>
        top is GUIScene { isPhaseScene: true } screen && screen.GetType().Assembly == typeof(GUIScene).Assembly ? screen : null;

    /// <summary>Closes the topmost screen like `dismiss`, and the screen of a phase with its button.</summary>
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
        // The log file stays open between wars, and on some systems a folder with an open file cannot be deleted.
        FLog.Instance.closeLogFile();
        LocalizeManager.seat(null);
        // A download may still be writing into the folder.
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
