using System.Diagnostics;

namespace Orvane.App;

/// <summary>Measures for `./play measure` how long a player waits for the menu and for a new war.</summary>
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
        // Leaving waits until all files are written.
        await program.quit();
    }

    // A frame has been drawn completely only when the next one begins.
    async Task drawn()
    {
        await stage.clock.wait(0);
        await stage.clock.wait(0);
    }
}
