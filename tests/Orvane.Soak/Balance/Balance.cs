using System.Collections.Concurrent;
using System.Globalization;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Looks for victory points with which The Marrow Line is fair to every side and at every level. First it plays wars of several
/// kinds, called trials (see `Trial`). Then it judges the recorded wars again under other points at the start, other goals and other values
/// of land, until the results fit. A goal is the number of points that wins the war.</summary>
static class Balance
{
    const int steps = 3000,
        largestWorth = 5,
        seeds = 100_000;

    /// <summary>The percentages are accurate to two or three percent, so a result is safe if it is this many percent inside the limits of
    /// its trial.</summary>
    const double safety = 1.5;

    /// <summary>A war has at most 24 turns, and should last at least this many on average. Shorter averages make a plan worse, by
    /// `priceOfATurn` times the square of the missing turns.</summary>
    const double fewestTurns = 19,
        priceOfATurn = 10;

    /// <summary>Wars should not end before this turn, so that nobody loses his first war before he knows his army.</summary>
    const int soonest = 9;

    const double mostTooSoon = 2,
        priceOfHaste = 1;

    /// <summary>By how many points a goal may rise at most. Saves do not contain the goals, so wars that players have already begun get the
    /// new goals too.</summary>
    const int largestRise = 12;

    /// <param name="args">The number of wars in percent of the usual 2,800, and the first seed.</param>
    public static async Task<int> run(string[] args)
    {
        int[] given = [.. args.Select(word => int.Parse(word, CultureInfo.InvariantCulture))];
        int percent = given.Length > 0 ? given[0] : 100,
            seed = given.Length > 1 ? given[1] : seeds;
        PathGameData.dataRoot = Path.Combine(Path.GetTempPath(), $"orvane-balance-{Environment.ProcessId}");
        ConcurrentBag<WarLedger> played = [];
        var wars = Trial
            .all()
            .SelectMany(trial => Enumerable.Range(0, trial.games * percent / 100).Select(index => (trial, index)))
            .ToList();
        await Parallel.ForEachAsync(wars.Select((war, number) => (war.trial, war.index, seed: seed + number)), async (war, _) =>
        {
            if (await war.trial.play(war.seed, war.index) is { } ledger)
                played.Add(ledger);
        });
        SystemUtil.deleteDir(PathGameData.dataRoot, recursive: true);

        List<WarLedger> ledgers = [.. played.OrderBy(war => war.trial.name, StringComparer.Ordinal)];
        var today = ledgers[0].played;
        foreach (var (name, worth) in ledgers[0].land.names.Zip(ledgers[0].land.worth))
            Console.WriteLine($"{worth}: {name}");
        tell(ledgers, today);
        tell(ledgers, better(ledgers, today));
        return ledgers.Count == wars.Count ? 0 : 1;
    }

    static void tell(List<WarLedger> wars, PointsPlan plan)
    {
        Console.WriteLine($"\n{plan}");
        var all = shares(wars, plan, out double turns, out double hasty);
        foreach (var (trial, share) in all)
            Console.WriteLine(
                $"{(share < trial.least || share > trial.most ? "!" : " ")} {trial.name}, {share:0}% of {trial.least} to {trial.most}"
            );
        Console.WriteLine($"  {turns:0.0} turns an even war, {hasty:0}% end before turn {soonest}");
    }

    /// <summary>Returns the percentage of wars won under this plan: for each side in trials between equal players, and otherwise one figure
    /// for the whole trial. Also returns the average length in turns, and the percentage of wars that ended before turn
    /// `soonest`.</summary>
    static List<(Trial trial, double share)> shares(List<WarLedger> wars, PointsPlan plan, out double turns, out double hasty)
    {
        List<(Trial, double)> all = [];
        List<int> lengths = [];
        foreach (var kind in wars.GroupBy(war => war.trial))
        {
            var (trial, ends) = (kind.Key, kind.Select(war => war.judge(plan)).ToList());
            if (trial.isContest || trial.plan != "")
                all.Add((trial, percentOf(end => end.heroIsAhead)));
            else
            {
                lengths.AddRange(ends.Select(end => end.turns));
                for (int side = 0; side < plan.starts.Length; side++)
                    all.Add((trial with { name = $"{trial.name}, {Trial.sides[side]}" }, percentOf(end => end.winner == side)));
            }

            double percentOf(Func<(int winner, bool heroIsAhead, int turns), bool> isSo) => 100.0 * ends.Count(isSo) / ends.Count;
        }
        turns = lengths.DefaultIfEmpty().Average();
        hasty = 100.0 * lengths.Count(length => length < soonest) / Math.Max(1, lengths.Count);
        return all;
    }

    /// <summary>Returns how far the results under this plan are from the limits of the trials. 0 is the best. Plans that end wars early get
    /// a higher number too.</summary>
    static double fault(List<WarLedger> wars, PointsPlan plan)
    {
        var all = shares(wars, plan, out double turns, out double hasty);
        double sum =
            Math.Pow(Math.Max(0, fewestTurns - turns), 2) * priceOfATurn + Math.Pow(Math.Max(0, hasty - mostTooSoon), 2) * priceOfHaste;
        foreach (var (trial, share) in all)
        {
            double least = trial.least == 0 ? 0 : trial.least + safety,
                most = trial.most == 100 ? 100 : trial.most - safety;
            sum += Math.Pow(share - Math.Clamp(share, least, most), 2);
        }
        return sum;
    }

    /// <summary>Searches for better points several times from the same start. Each search first accepts some changes for the
    /// worse, and later only better points.</summary>
    static PointsPlan better(List<WarLedger> wars, PointsPlan plan) =>
        Enumerable
            .Range(1, Environment.ProcessorCount)
            .AsParallel()
            .Select(seed => walk(wars, plan, new Random(seed)))
            .MinBy(end => end.fault)
            .plan;

    static (PointsPlan plan, double fault) walk(List<WarLedger> wars, PointsPlan plan, Random chance)
    {
        var (here, best) = ((plan, fault: fault(wars, plan)), (plan, fault: double.PositiveInfinity));
        double heat = here.fault / 20;
        for (int step = 0; step < steps; step++, heat *= 1 - 5.0 / steps)
        {
            var next = near(here.plan, plan, chance);
            double found = fault(wars, next);
            if (found < here.fault || Math.Exp((here.fault - found) / heat) > chance.NextDouble())
                here = (next, found);
            if (here.fault < best.fault)
                best = here;
        }
        return best;
    }

    /// <summary>Changes the points a little at random. Goals only rise: they are not saved, and a lower one would end a war that somebody
    /// has begun. Start and goal can also change together, which affects only who is ahead after the last turn.</summary>
    static PointsPlan near(PointsPlan plan, PointsPlan today, Random chance)
    {
        var (starts, goals, worth) = ((int[])plan.starts.Clone(), (int[])plan.goals.Clone(), (int[])plan.worth.Clone());
        int sides = starts.Length,
            at = chance.Next(sides * 3 + worth.Length),
            change = chance.Next(2) * 2 - 1,
            leap = change * chance.Next(1, 4);
        var (what, side) = (at / sides, at % sides);
        if (what is 0 or 2)
            starts[side] = Math.Max(0, starts[side] + leap);
        if (what is 1 or 2)
            goals[side] = Math.Clamp(goals[side] + leap, today.goals[side], today.goals[side] + largestRise);
        if (what > 2)
            worth[at - sides * 3] = Math.Clamp(worth[at - sides * 3] + change, 1, largestWorth);
        return new(starts, goals, worth, plan.firstTurn);
    }
}
