using System.Diagnostics;
using System.Globalization;
using Orvane.Rules.Checks;

namespace Orvane.App;

/// <summary>A downloaded scenario is tried out by a second program: data that never come to an
/// end, or ask for more memory than there is, end only that one, and the game goes on.</summary>
static class ScenarioTrial
{
    /// <summary>What the second program is called with, before the name of the scenario.</summary>
    public const string word = "try";

    const long mostMemory = 3L << 30,
        mostPixels = 500_000_000;

    // The longest war is looked through in seconds.
    static readonly TimeSpan patience = TimeSpan.FromMinutes(3);

    /// <summary>Why no war can be played with it; null when all is well.</summary>
    /// <param name="data">The folder that holds its "Scenarios", as the program's own data do.</param>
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

    /// <summary>In the second program. Nobody may be left who would end it.</summary>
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

    /// <summary>All pictures may be shown in one war.</summary>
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
