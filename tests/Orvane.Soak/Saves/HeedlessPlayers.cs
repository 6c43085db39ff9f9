using System.Diagnostics;
using System.Globalization;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Tests that the game never loses a saved war, however careless its player is. Starts many simulated players (see
/// `HeedlessPlayer`), each with other random steps: --heedless 100 --seed 1. With --steps 6 each of them does little, which makes a fault
/// easier to understand. They share the work between several processes, because a process can run only one program of the game: --threads
/// 3.</summary>
sealed class HeedlessPlayers(string[] words)
{
    readonly int count = number(words, "--heedless", 100),
        seed = number(words, "--seed", 1),
        steps = number(words, "--steps", 16),
        threads = number(words, "--threads", Math.Min(4, Environment.ProcessorCount));

    public static int run(string[] words) =>
        words is ["--heedless", "--alone", .. var own] ? new HeedlessPlayers(own).playAlone() : new HeedlessPlayers(words).share();

    static int number(string[] words, string option, int usual) =>
        Array.IndexOf(words, option) is >= 0 and var at ? int.Parse(words[at + 1], CultureInfo.InvariantCulture) : usual;

    int share()
    {
        var clock = Stopwatch.StartNew();
        string folder = Directory.CreateTempSubdirectory("orvane").FullName;
        var disk = SmallDisk.command(folder);
        if (disk == null)
            Console.WriteLine("No disk becomes full: this system does not allow the test to make a small one.");
        int failed = 0;
        Parallel.For(0, threads, new() { MaxDegreeOfParallelism = threads }, part =>
        {
            using var process = start(disk, ["--part", $"{part}", .. disk == null ? (string[])[] : ["--disk", folder]]);
            int faults = 0;
            while (process.StandardOutput.ReadLine() is { } line)
            {
                lock (clock)
                    Console.WriteLine(line);
                if (line.StartsWith("Seed "))
                    faults++;
            }
            process.WaitForExit();
            // A process that has broken off counts as one more failure.
            Interlocked.Add(ref failed, faults + (process.ExitCode == 0 ? 0 : 1));
        });
        Directory.Delete(folder);
        Console.WriteLine($"{clock.Elapsed.TotalSeconds:0} s");
        Console.WriteLine($"{count - failed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    Process start(IReadOnlyList<string>? disk, string[] more)
    {
        List<string> command = [.. disk ?? [], Environment.ProcessPath!];
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            command.Add(typeof(HeedlessPlayers).Assembly.Location);
        string[] numbers =
        [
            "--heedless",
            "--alone",
            "--heedless",
            $"{count}",
            "--seed",
            $"{seed}",
            "--steps",
            $"{steps}",
            "--threads",
            $"{threads}",
        ];
        return Process.Start(
            new ProcessStartInfo(
                command[0],
                [.. command[1..], .. numbers, .. more, .. words.Contains("--tell") ? (string[])["--tell"] : []]
            )
            {
                RedirectStandardOutput = true,
                RedirectStandardInput = true,
                // These short processes would spend a third of their time on compiling the same code twice.
                Environment = { ["DOTNET_TieredCompilation"] = "0", ["DOTNET_gcConcurrent"] = "0" },
            }
        )!;
    }

    /// <summary>Runs the simulated players that this process has to run.</summary>
    int playAlone()
    {
        StageLog.warn = _ => { };
        // The input ends when the process that has started this one is killed.
        Task.Run(() =>
        {
            Console.In.ReadToEnd();
            Environment.Exit(1);
        });
        string? disk = Array.IndexOf(words, "--disk") is >= 0 and var at ? words[at + 1] : null;
        for (int one = seed + number(words, "--part", 0); one < seed + count; one += threads)
        {
            using HeedlessPlayer player = new(one, disk);
            string? fault;
            try
            {
                fault = player.run(steps);
            }
            catch (Exception problem) when (problem is not OutOfMemoryException)
            {
                fault = problem.ToString();
            }
            if (fault != null || words.Contains("--tell"))
                Console.WriteLine(
                    $"{(fault == null ? "All is well with seed" : "Seed")} {one}:\n    {string.Join("\n    ", player.steps)}\n  {fault}"
                );
        }
        return 0;
    }
}
