using System.Diagnostics;
using System.Globalization;
using Orvane.Rules.Checks;

namespace Orvane.App;

/// <summary>Checks a downloaded scenario in a second process. If its data contain an endless loop or need too much memory, only that
/// process is stopped and not the game.</summary>
static class ScenarioTrial
{
    /// <summary>The word on the command line that starts the check of a scenario. It is followed by the name of the scenario.</summary>
    public const string word = "try";

    const long mostMemory = 3L << 30,
        mostPixels = 500_000_000;

    // How long the check of a scenario may take. Even for the longest war it needs only some seconds.
    static readonly TimeSpan patience = TimeSpan.FromMinutes(3);

    /// <summary>Checks whether a war can be played with the scenario. Returns the reason if that is not possible, otherwise null.</summary>
    /// <param name="data">A folder that is structured like the data folder of the program and contains the scenario.</param>
    public static string? fault(string name, string data)
    {
        ProcessStartInfo start = new(Environment.ProcessPath!) { RedirectStandardOutput = true, CreateNoWindow = true };
        var program = typeof(ScenarioTrial).Assembly;
        if (Path.GetFileNameWithoutExtension(start.FileName) != program.GetName().Name)
            start.ArgumentList.Add(program.Location);
        foreach (string argument in new[] { "--data", data, word, name })
            start.ArgumentList.Add(argument);
        start.Environment["DOTNET_GCHeapHardLimit"] = mostMemory.ToString("X", CultureInfo.InvariantCulture);
        using var trial = Process.Start(start)!;
        var said = trial.StandardOutput.ReadToEndAsync();
        if (!trial.WaitForExit(patience + TimeSpan.FromSeconds(10)))
            trial.Kill();
        return trial is { HasExited: true, ExitCode: 0 } ? null
            : said.Result.Trim() is { Length: > 0 } reason ? reason
            : "it ends the program";
    }

    /// <summary>Checks a scenario. This runs in the second process and has a time limit of its own, because the game that has started it
    /// may have ended.</summary>
    public static int play(string name)
    {
        var look = Task.Run(() => ScenarioCheck.whatBreaks(PathGameData.pathToDownloadedScenario(name), PathGameData.dataRoot));
        string? fault =
            !look.Wait(patience) ? "its first turn does not end"
            : look.Result is { } found ? $"{found.file}: {found.name}: {found.fault}"
            : pixels(PathGameData.pathToGraphics(name)) > mostPixels ? "its pictures are too large"
            : null;
        Console.Out.Write(fault);
        return fault == null ? 0 : 1;
    }

    /// <summary>Returns how many pixels all pictures of the scenario have together. If there are too many, a war that shows all of them
    /// would need too much memory.</summary>
    static long pixels(string folder)
    {
        if (!Directory.Exists(folder))
            return 0;
        PictureStore pictures = new(folder);
        return Directory
            .EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Sum(file => pictures.get(file) is { } picture ? (long)picture.width * picture.height : 0);
    }
}
