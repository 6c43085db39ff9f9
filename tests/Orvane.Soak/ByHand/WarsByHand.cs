using System.Diagnostics;
using System.Globalization;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Tests the whole program through its screens. Wars "by hand" are played by random clicks and keys on what the screen shows, as a
/// player would do, and not by calls to the rules. Every error, every war that gets stuck and every secret that the screen shows to the
/// wrong player counts as a fault. Each war has a process of its own: --by-hand --games 4 --seed 7 --scenario Tutorial --turns 6 --table.
/// With --console 2500, each war also gets this many lines in the console. With --email, two players play by e-mail.</summary>
sealed class WarsByHand(string[] words)
{
    const int atOnce = 4;

    readonly Dictionary<(string screen, string thing), int> used = [];
    int passed,
        failed;

    int number(string option, int usual) =>
        Array.IndexOf(words, option) is >= 0 and var at ? int.Parse(words[at + 1], CultureInfo.InvariantCulture) : usual;

    public async Task<int> run()
    {
        int seed = number("--seed", 1);
        if (words.Contains("--alone"))
            return new WarByHand(seed, scenarioOf(seed), number("--console", 0))
            {
                lastTurn = number("--turns", int.MaxValue),
                isByEmail = words.Contains("--email"),
            }.run();

        var parallel = new ParallelOptions { MaxDegreeOfParallelism = atOnce };
        await Parallel.ForEachAsync(Enumerable.Range(seed, number("--games", 4)), parallel, async (one, _) => await play(one));
        showTable();
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    string scenarioOf(int seed) =>
        Array.IndexOf(words, "--scenario") is >= 0 and var at ? words[at + 1]
        : seed % 2 == 0 && !words.Contains("--email") ? "Tutorial"
        : "MarrowLine";

    async Task play(int seed)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!)
        {
            RedirectStandardOutput = true,
            ArgumentList =
            {
                "--by-hand",
                "--alone",
                "--seed",
                $"{seed}",
                "--scenario",
                scenarioOf(seed),
                "--turns",
                $"{number("--turns", int.MaxValue)}",
                "--console",
                $"{number("--console", 0)}",
            },
        };
        if (words.Contains("--email"))
            start.ArgumentList.Add("--email");
        // With `dotnet run` the process is the program itself. Otherwise it is `dotnet`, which
        // needs the program's file as its first argument.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Insert(0, typeof(WarsByHand).Assembly.Location);
        using var war = Process.Start(start)!;
        string told = await war.StandardOutput.ReadToEndAsync();
        await war.WaitForExitAsync();
        lock (used)
        {
            foreach (string line in told.Split('\n', StringSplitOptions.RemoveEmptyEntries))
                if (line.Split('\t') is ["USED", var screen, var thing, var times])
                    used[(screen, thing)] = used.GetValueOrDefault((screen, thing)) + int.Parse(times, CultureInfo.InvariantCulture);
                else
                    Console.WriteLine(line);
            if (war.ExitCode == 0)
                passed++;
            else
                failed++;
        }
    }

    /// <summary>Shows which screens and controls were used and how often, and so what is never reached.</summary>
    void showTable()
    {
        foreach (var screen in used.GroupBy(entry => entry.Key.screen).OrderBy(screen => screen.Key))
        {
            Console.WriteLine($"{screen.Key}: {screen.Sum(entry => entry.Value)}");
            if (words.Contains("--table"))
                foreach (var ((_, thing), times) in screen.OrderByDescending(entry => entry.Value).Take(40))
                    Console.WriteLine($"    {times, 5} {thing}");
            foreach (var ((name, thing), times) in screen)
                if (times > 4 && thing.StartsWith(BlindHand.covered) && !used.ContainsKey((name, thing[(BlindHand.covered.Length + 1)..])))
                    Console.WriteLine($"    never reached, since something lies on it: {thing}");
        }
    }
}
