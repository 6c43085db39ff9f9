using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>One war after the other in one program, each played by computers while somebody watches, and left: nothing of it
/// may stay in memory. With a display all of it is drawn, as only that fills the sheets of letters and pictures.</summary>
static class ManyWars
{
    const int wars = 10,
        mostFrames = 200_000;

    public static int run(int turns)
    {
        StageLog.warn = _ => { };
        if (Environment.GetEnvironmentVariable("DISPLAY") is not { Length: > 0 })
            return run(new(new(new NoPictures(), GameTheme.theme)), turns);
        int result = 0;
        Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand => result = run(hand, turns));
        return result;
    }

    static int run(StageHand hand, int turns)
    {
        hand.frame = .1f;
        using PlayedProgram play = new(hand);
        play.start();
        List<WeakReference> left = [];
        for (int war = 1; war <= wars; war++)
        {
            left.Add(fight(play, war % 3 == 0 ? "Tutorial" : "MarrowLine", turns));
            for (int i = 0; i < 3; i++)
            {
                GC.Collect();
                GC.WaitForPendingFinalizers();
            }
            Console.WriteLine(
                $"after {war} wars: {GC.GetTotalMemory(true) / 1_000_000.0:0.0} MB, {Environment.WorkingSet / 1_000_000} MB of the machine, {GC.GetGCMemoryInfo().TotalCommittedBytes / 1_000_000} MB committed, {left.Count(one => one.IsAlive)} wars remembered"
            );
        }
        return left.Count(one => one.IsAlive) > 1 ? 1 : 0;
    }

    // A method of its own, or the war would live on in a local variable.
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    static WeakReference fight(PlayedProgram play, string scenario, int turns)
    {
        play.start("new", scenario);
        var sc = play.sc;
        foreach (var player in sc.players)
            player.playerType = PlayerType.Computer;
        play.hand.runUntil(
            () =>
            {
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    play.hand.click(play.scene.hud.nextPhaseButton);
                return sc.currentTurn > turns || sc.current!.outcomeType != GameOutcomeType.None;
            },
            mostFrames,
            $"turn {turns} is over"
        );
        play.hand.play(() => play.program.backToMainMenu());
        play.hand.run(30);
        return new(sc);
    }
}
