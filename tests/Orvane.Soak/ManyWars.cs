using Orvane.App;
using Orvane.App.Tests;
using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Plays one war after the other in the same program, all sides by computer players, and leaves each. Nothing of a war may stay in
/// memory. If there is a display, everything is drawn, because only then do the textures for letters and pictures fill up.</summary>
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

    // This must be a method of its own, otherwise a local variable would keep the war in memory.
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
