using Orvane.App;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.App.Tests;

/// The whole program as a player meets it, with data of its own. Its wars are seated for the program, so one runs at a time.
sealed class PlayedProgram : IDisposable
{
    readonly string data;
    readonly bool isBorrowed;

    /// <param name="folder">Data of an earlier run, to go on with. It stays.</param>
    public PlayedProgram(StageHand hand, Action<GlobalManager>? prepared = null, bool threaded = false, string? folder = null)
    {
        isBorrowed = folder != null;
        data = folder ?? Directory.CreateTempSubdirectory("orvane").FullName;
        this.hand = hand;
        GM.seat(null);
        PathGameData.useFolders(data);
        Debugger.divert((_, _) => { });
        program = new(hand.stage)
        {
            endProgram = () => hasEnded = true,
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

    public StageHand hand { get; }
    public GlobalManager program { get; }
    public bool hasEnded { get; private set; }
    public string saves => PathGameData.pathToSavesDir;

    public GameScene scene => program.war?.scene ?? throw new InvalidOperationException("No war is on the screen.");
    public ScenarioController sc => scene.sc;

    public void start(params string[] words)
    {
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

    /// Passes phases by their button until one of that kind is open.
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

    /// Touches nothing but cards.
    public void playCardsUntil(Func<bool> reached) =>
        hand.runUntil(() =>
        {
            if (reached())
                return true;
            HastyCards.dismiss(hand);
            return false;
        });

    /// Answers questions and reads messages as a hasty player does.
    public void dismiss()
    {
        var top = hand.stage.screens.all.LastOrDefault(screen => screen is not InGameStaticMessageCanvas { isModal: false });
        if (top is GUIMessageBox or PhaseScreenTitle or InGameStaticMessageCanvas { isModal: true } || isOfTheGame(top as GUIScene))
            hand.tap(Keys.Enter);
        else
            HastyCards.dismiss(hand);
    }

    // A test's own screen waits for its test.
    static bool isOfTheGame(GUIScene? screen) => screen is { isPhaseScene: true } && screen.GetType().Assembly == typeof(GUIScene).Assembly;

    /// He has no time for the screens of phases either.
    public void passScreens()
    {
        dismiss();
        if (
            hand.stage.screens.top is GUIScene { isPhaseScene: true } screen
            && hand.all<NextPhaseButton>().FirstOrDefault(next => next.isEnabled && next.screen == screen) is { } next
        )
            hand.click(next);
    }

    public void Dispose()
    {
        PathGameData.useFolders(null);
        GM.seatForProgram(null);
        Debugger.divert(null);
        if (!isBorrowed)
            Directory.Delete(data, recursive: true);
    }
}
