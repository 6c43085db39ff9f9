using System.Collections.Concurrent;
using Orvane.Rules;

namespace Orvane.Soak;

/// Plays many wars side by side and reports on them.
sealed class Campaigns(SoakOptions options)
{
    readonly ConcurrentBag<double> medians = [];
    readonly ConcurrentDictionary<string, bool> bought = [],
        played = [];
    readonly ConcurrentDictionary<string, int> victories = [];
    readonly Contest[] contests = Contest.all;
    double worst;
    int passed,
        failed;

    public async Task<int> run()
    {
        PathGameData.dataRoot = Path.Combine(Path.GetTempPath(), $"orvane-soak-{Environment.ProcessId}");
        // Wars end in the order of their seeds on the screen, whatever order they are fought in.
        var parallel = new ParallelOptions { MaxDegreeOfParallelism = options.threads };
        await Parallel.ForEachAsync(Enumerable.Range(0, options.games), parallel, async (index, _) => await play(index));
        SystemUtil.deleteDir(PathGameData.dataRoot, recursive: true);

        if (options.levels)
            foreach (var contest in contests)
                Console.WriteLine(contest);
        else
            foreach (var (side, wins) in victories.OrderByDescending(entry => entry.Value))
                Console.WriteLine($"{side} won {wins}");
        Console.WriteLine($"a side's turn: median {median(medians):0.0} ms, worst {worst:0.0} ms");
        tellUse("kinds of units bought", bought);
        tellUse("cards played", played);
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    async Task play(int index)
    {
        string scenario = options.scenarios[index % options.scenarios.Count];
        int seed = options.seed + index;
        var war =
            options.levels ? contests[index % contests.Length].war(scenario, seed, index / contests.Length)
            : options.random
                ? new War(scenario, seed, (sc, _) => new RandomCommander(sc))
                {
                    saves = options.saves,
                    prepare = sc => sc.players.setPlayersHuman(),
                }
            : new War(scenario, seed, (sc, player) => new ComputerCommander(sc, player)) { saves = options.saves };
        await war.play();
        report(scenario, seed, war);
    }

    void report(string scenario, int seed, War war)
    {
        note(bought, war.buyable, war.bought);
        note(played, war.playable, war.played);
        var sc = war.game;
        double middle = median(war.turnTimes),
            longest = war.turnTimes.DefaultIfEmpty().Max();
        lock (medians)
        {
            medians.Add(middle);
            worst = Math.Max(worst, longest);
            string winner = sc.players.winners is [var only]
                ? $"{only.name} by {sc.current?.winningConditions?.FirstOrDefault()?.type.ToString() ?? "survival"}"
                : "nobody";
            victories.AddOrUpdate($"{scenario}: {winner}", 1, (_, wins) => wins + 1);
            Console.WriteLine($"{scenario} {seed}: {sc.currentTurn} turns, {winner}, {war.fingerprint}, {middle:0.0} / {longest:0.0} ms");
            foreach (string fault in war.problems)
                Console.WriteLine($"  FAULT {fault}");
            if (war.problems.Count == 0)
                passed++;
            else
                failed++;
        }
    }

    static void note(ConcurrentDictionary<string, bool> known, IEnumerable<string> all, HashSet<string> used)
    {
        foreach (string name in all)
            known.TryAdd(name, false);
        foreach (string name in used)
            known[name] = true;
    }

    static void tellUse(string what, ConcurrentDictionary<string, bool> known)
    {
        string[] unused = [.. known.Where(entry => !entry.Value).Select(entry => entry.Key).Order()];
        Console.WriteLine(
            $"{known.Count - unused.Length} of {known.Count} {what}{(unused.Length == 0 ? "" : $"; never: {string.Join(", ", unused)}")}"
        );
    }

    static double median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return sorted.Length == 0 ? 0 : sorted[sorted.Length / 2];
    }
}
