using System.Collections.Concurrent;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Plays many wars side by side, and reports on them.</summary>
sealed class Campaigns(SoakOptions options)
{
    const double seldom = 0.02;

    readonly ConcurrentBag<double> medians = [];
    readonly ConcurrentDictionary<string, bool> bought = [],
        played = [];
    readonly ConcurrentDictionary<string, int> victories = [];
    readonly ConcurrentBag<War> fought = [];
    readonly Contest[] contests = Contest.all;
    double worst;
    int passed,
        failed;

    public async Task<int> run()
    {
        PathGameData.dataRoot = Path.Combine(Path.GetTempPath(), $"orvane-soak-{Environment.ProcessId}");
        // The wars are reported as they end, not in the order of their seeds.
        var parallel = new ParallelOptions { MaxDegreeOfParallelism = options.threads };
        await Parallel.ForEachAsync(Enumerable.Range(0, options.games), parallel, async (index, _) => await play(index));
        SystemUtil.deleteDir(PathGameData.dataRoot, recursive: true);

        if (options.levels)
            foreach (var contest in contests)
                Console.WriteLine(contest);
        else
        {
            foreach (var (side, wins) in victories.OrderByDescending(entry => entry.Value))
                Console.WriteLine($"{side} won {wins}");
            tellShares();
        }
        Console.WriteLine($"a side's turn: median {median(medians):0.0} ms, worst {worst:0.0} ms");
        tellFigures();
        tellUse("kinds of units bought", bought);
        tellUse("cards played", played);
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    async Task play(int index)
    {
        string scenario = options.scenarios[index % options.scenarios.Count];
        int seed = options.seed + index;
        var war = begin(scenario, seed, index, options.saves);
        await (options.chronicles is { } folder ? playAndTell(war, Path.Combine(folder, $"{scenario}-{seed}.txt")) : war.play());
        if (options.pauses || options.saves && options.random)
        {
            var neverSaved = begin(scenario, seed, index, saves: false);
            await neverSaved.play();
            war.compareWith(neverSaved);
        }
        fought.Add(war);
        report(scenario, seed, war);
    }

    static async Task playAndTell(War war, string file)
    {
        var chronicle = new Chronicle();
        war.watch += chronicle.hear;
        await war.play();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        await File.WriteAllTextAsync(file, chronicle.ended(war.game, outcomeOf(war.game)));
    }

    static string outcomeOf(ScenarioController sc) =>
        sc.players.winners is [var only]
            ? $"{only.name} by {sc.current?.winningConditions?.FirstOrDefault()?.type.ToString() ?? "survival"}"
            : "nobody";

    War begin(string scenario, int seed, int index, bool saves) =>
        options.odd ? new OddWar(scenario, seed).war
        : options.levels ? contests[index % contests.Length].war(scenario, seed, index / contests.Length)
        : options.random
            ? new War(scenario, seed, (sc, _) => new RandomCommander(sc))
            {
                saves = saves,
                betweenTurns = options.pauses,
                prepare = sc => sc.players.setPlayersHuman(),
            }
        : new War(scenario, seed, (sc, player) =>
            player.isHuman ? new PlainPerson(sc, player, options.human) : new ComputerCommander(sc, player)
        )
        {
            saves = saves,
            betweenTurns = options.pauses,
            level = options.levelIn(scenario),
            prepare = sc =>
            {
                if (options.human != "")
                    sc.players.with(options.humanSide)!.playerType = PlayerType.Human;
            },
        };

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
            string winner = outcomeOf(sc);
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

    void tellShares()
    {
        foreach (var wins in fought.GroupBy(winnerOf).OrderBy(wins => wins.Key))
            Console.WriteLine($"{wins.Key} won {100.0 * wins.Count() / fought.Count:0}% of {fought.Count} wars");
    }

    string winnerOf(War war) =>
        war.game.players.winners is not [var winner] ? "nobody"
        : winner.isHuman && options.human != "" ? $"the person who plays {winner.name}"
        : winner.name;

    void tellFigures()
    {
        List<WarFigures> figures = [.. fought.Select(war => war.figures)];
        Console.WriteLine(
            $"a war: {median(figures.Select(war => (double)war.leadChanges))} changes of the lead (median), "
                + $"{figures.Average(war => war.attacks):0.0} battles, {figures.Average(war => war.starved):0.0} units starved, "
                + $"{figures.Average(war => war.ordersLost):0.0} orders that moved nobody, {figures.Average(war => war.stayedCutOff):0.00} armies that stayed cut off"
        );
        Console.WriteLine(
            $"on land {figures.Average(war => war.attacksLost):0.00} attacks lost a war; "
                + $"{figures.Average(war => war.uphill):0.00} on a stronger enemy, {figures.Average(war => war.uphillLost):0.00} of them lost"
        );
        List<FightsTold> fights = [.. fought.Select(war => war.fights)];
        Console.WriteLine(
            $"told as they were: {fights.Sum(war => war.battles)} battles with {fights.Sum(war => war.shots)} shots, "
                + $"{fights.Sum(war => war.sieges)} sieges, {fights.Sum(war => war.raids)} raids and fights in the air"
        );
        foreach (
            var defeat in fought
                .SelectMany(war => war.game.current?.loosingConditions ?? [])
                .GroupBy(met => $"{met.side?.name} by {met.type}")
        )
            Console.WriteLine($"{defeat.Key} lost {100.0 * defeat.Count() / figures.Count:0.0}% of the wars");
        foreach (var capital in figures.SelectMany(war => war.capitals).GroupBy(entry => entry.Key))
            Console.WriteLine(
                $"the capital of {capital.Key} was in other hands at {100.0 * capital.Sum(one => one.Value.lost) / capital.Sum(one => one.Value.ends):0}% of its turn ends"
            );
        var rare =
            from card in figures.SelectMany(war => war.drawn).GroupBy(name => name)
            let times = figures.Count(war => war.drawn.Contains(card.Key) && war.played.Contains(card.Key))
            where times < seldom * card.Count()
            select $"{card.Key} ({times} of {card.Count()})";
        Console.WriteLine($"cards played in under {seldom:0%} of the wars in which they were drawn: {string.Join(", ", rare)}");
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
