using System.Diagnostics;

namespace Orvane.App;

/// <summary>Measures how long a player has to wait for the main menu, and then for a new war. Used by `./play measure`.</summary>
sealed class StartMeter(GlobalManager program)
{
    readonly StageRoot stage = program.stage;

    public async Task run()
    {
        program.showMainMenu();
        await drawn();
        var toMenu = DateTime.Now - Process.GetCurrentProcess().StartTime;
        var clock = Stopwatch.StartNew();
        await program.launchNewGame("MarrowLine");
        while (stage.screens.all.Any(screen => screen is GameSceneLoadingScreen))
            await drawn();
        Console.WriteLine(FormattableString.Invariant($"from the start to the menu: {toMenu.TotalSeconds:0.0} s"));
        Console.WriteLine(FormattableString.Invariant($"to a new war: {clock.Elapsed.TotalSeconds:0.0} s more"));
        // Quitting also waits until all files have been written.
        await program.quit();
    }

    // Waits until a frame has been drawn. This needs two waits, because the first one may end before the current frame has been drawn.
    async Task drawn()
    {
        await stage.clock.wait(0);
        await stage.clock.wait(0);
    }
}
