using System.Runtime;

namespace Orvane.Bench;

/// <summary>Measures each frame of a played war, phase by phase, without the graphics driver.</summary>
sealed class WarFrames(int turns)
{
    const double longest = 8;

    readonly record struct Frame(double time, int turn, string phase, double compiling, double collecting, double drawing);

    readonly StageRoot stage = new(new PictureStore(Orvane.Rules.PathGameData.assetsRoot), GameTheme.theme);
    readonly List<Frame> frames = [];

    public void run()
    {
        StageLog.warn = _ => { }; // the output is for the results alone
        _ = Task.Run(() => Foresight.read(stage));
        var painter = new FramePainter((Fonts)stage.fonts);
        var program = new Orvane.App.GlobalManager(stage) { worker = Task.Run };
        // Always plays the same war, so that two runs can be compared.
        using (stage.loop.hold())
            _ = program.launcher.launch(sc => new NewWar("MarrowLine").prepare(sc) && sc.launchNewGame(7));

        int told = 1;
        while (program.war?.scene == null || program.war.sc.currentTurn <= turns && program.war.sc.current!.outcomeType == 0)
        {
            var frame = turn(painter, program);
            if (
                program.war is { scene: not null, sc: var sc }
                && !stage.screens.all.Any(screen => screen is Orvane.App.GameSceneLoadingScreen)
            )
            {
                frames.Add(
                    frame with
                    {
                        turn = sc.currentTurn,
                        phase = $"{sc.players.current?.name} {sc.phases.currentPhaseType}, turn {sc.currentTurn}",
                    }
                );
                if (sc.currentTurn > told)
                {
                    tell($"turn {told}", frames.Where(one => one.turn == told));
                    told = sc.currentTurn;
                }
            }
            // Other threads need time as well.
            Thread.Sleep(Math.Max(0, 4 - (int)frame.time));
        }
        program.war.autosaves.writing.Wait();

        tell("the war", frames);
        foreach (var frame in frames.Where(frame => frame.time > longest).OrderByDescending(frame => frame.time).Take(20))
            Console.WriteLine(
                $"  {frame.time:0.0} ms: {frame.phase} (drawing {frame.drawing:0.0}, compiling {frame.compiling:0.0}, collecting {frame.collecting:0.0})"
            );
    }

    Frame turn(FramePainter painter, Orvane.App.GlobalManager program)
    {
        double compiled = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds,
            collected = GC.GetTotalPauseDuration().TotalMilliseconds,
            start = OwnTime.now;
        ((PictureStore)stage.pictures).update();
        // The work that a click causes counts as part of its frame.
        play(program);
        stage.update(1 / 60f);
        double drawn = OwnTime.now;
        painter.begin(1600, 900);
        stage.draw(painter);
        painter.end();
        double end = OwnTime.now;
        return new(
            end - start,
            0,
            "",
            JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds - compiled,
            GC.GetTotalPauseDuration().TotalMilliseconds - collected,
            end - drawn
        );
    }

    static void tell(string what, IEnumerable<Frame> frames)
    {
        double[] sorted = [.. frames.Select(frame => frame.time).Order()];
        Console.WriteLine(
            $"{what}: {sorted.Length} frames, {sorted[sorted.Length / 2]:0.0} ms in the middle, {sorted[^1]:0.0} ms at worst, "
                + $"{sorted.Count(time => time > longest)} over {longest} ms, {GC.GetTotalMemory(false) >> 20} MB in use"
        );
    }

    void play(Orvane.App.GlobalManager program)
    {
        // A player with too many cards must choose which to discard. Clicks one card after the other.
        if (
            stage.screens.top is GUICardChoice choice
            && choice.children.OfType<CardView>().ElementAtOrDefault(frames.Count % 12) is { } card
        )
            card.click();
        else if (stage.screens.top is { isModal: true } or Orvane.App.GUIScene)
            stage.keyboard.tap(Microsoft.Xna.Framework.Input.Keys.Enter);
        else if (program.war?.scene is { hud.isAwaitingPlayer: true } scene && !marks(scene))
            scene.hud.nextPhaseButton.click();
    }

    const int framesMarked = 20;

    int marked;

    /// <summary>Marks all regions once in the war, as when a stack is lifted that cannot go anywhere.
    /// True while the marks are shown.</summary>
    bool marks(Orvane.App.GameScene scene)
    {
        if (scene.map.allowedMovingDomain == Orvane.Rules.DomainType.None || marked > framesMarked)
            return false;
        if (marked++ == 0)
            foreach (var view in scene.map.views)
                view.setSelectState(Orvane.Rules.RegionState.MoveUnitNotAccepted);
        if (marked > framesMarked)
            scene.map.clearRegionsState();
        return true;
    }
}
