namespace Orvane.Bench;

/// Frames of a war as it is played, phase by phase: what the program does in each of them up to the graphics driver.
static class WarFrames
{
    const int turns = 2,
        mostFrames = 6000;
    const double longest = 8;

    public static int run()
    {
        StageLog.warn = _ => { }; // it plays in silence
        string data = Directory.CreateTempSubdirectory("orvane").FullName;
        Orvane.Rules.PathGameData.dataRoot = data;
        var stage = new StageRoot(new PictureStore(Orvane.Rules.PathGameData.assetsRoot), GameTheme.theme);
        var painter = new FramePainter((Fonts)stage.fonts);
        var program = new Orvane.App.GlobalManager(stage) { worker = Task.Run };
        using (stage.loop.hold())
            _ = program.launchNewGame("MarrowLine");

        List<(double time, string phase)> frames = [];
        while (program.war?.scene == null || program.war.sc.currentTurn <= turns && frames.Count < mostFrames)
        {
            double start = OwnTime.now;
            ((PictureStore)stage.pictures).update();
            stage.update(1 / 60f);
            painter.begin(1600, 900);
            stage.draw(painter);
            painter.end();
            double time = OwnTime.now - start;
            if (
                program.war is { scene: not null, sc: var sc }
                && !stage.screens.all.Any(screen => screen is Orvane.App.GameSceneLoadingScreen)
            )
                frames.Add((time, $"{sc.players.current?.name} {sc.phases.currentPhaseType}, turn {sc.currentTurn}"));
            play(program, stage);
            // The worker needs its time as well.
            Thread.Sleep(Math.Max(0, 4 - (int)time));
        }
        Directory.Delete(data, recursive: true);

        var sorted = frames.Select(frame => frame.time).Order().ToArray();
        Console.WriteLine(
            $"a war: {frames.Count} frames, {sorted[sorted.Length / 2]:0.0} ms in the middle, {frames.Count(frame => frame.time > longest)} over {longest} ms"
        );
        foreach (var (time, phase) in frames.Where(frame => frame.time > longest).OrderByDescending(frame => frame.time).Take(12))
            Console.WriteLine($"  {time:0.0} ms: {phase}");
        return 0;
    }

    static void play(Orvane.App.GlobalManager program, StageRoot stage)
    {
        if (stage.screens.top is { isModal: true } or Orvane.App.GUIScene)
            stage.keyboard.tap(Microsoft.Xna.Framework.Input.Keys.Enter);
        else if (program.war?.scene is { hud.isAwaitingPlayer: true } scene)
        {
            scene.hud.nextPhaseButton.click();
        }
    }
}
