using System.Diagnostics;
using System.Globalization;
using Orvane.Stage;

namespace Orvane.Soak;

/// <summary>Runs random test players that are careless with their saves, one after the other: --heedless 100 --seed 1. With --steps 6 each of
/// them does little, which makes a fault easier to understand.</summary>
static class HeedlessPlayers
{
    public static int run(string[] words)
    {
        int count = number("--heedless", 100),
            seed = number("--seed", 1),
            steps = number("--steps", 16),
            failed = 0;
        StageLog.warn = _ => { };
        var clock = Stopwatch.StartNew();
        foreach (int one in Enumerable.Range(seed, count))
        {
            using HeedlessPlayer player = new(one);
            string? fault;
            try
            {
                fault = player.run(steps);
            }
            catch (Exception problem) when (problem is InvalidOperationException or TimeoutException)
            {
                fault = problem.ToString();
            }
            if (fault == null)
                continue;
            failed++;
            Console.WriteLine($"Seed {one}: {string.Join("; ", player.steps)}\n  {fault}");
        }
        Console.WriteLine($"{clock.Elapsed.TotalSeconds:0} s");
        Console.WriteLine($"{count - failed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;

        int number(string option, int usual) =>
            Array.IndexOf(words, option) is >= 0 and var at ? int.Parse(words[at + 1], CultureInfo.InvariantCulture) : usual;
    }
}
