using System.Diagnostics;
using System.Globalization;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Tests that a crash never loses what was saved. It starts the program many times, kills it at a random moment, even while it
/// saves or sends, and checks that the next start continues from the last saved moment or a later one. A "moment" says how far a war has
/// been played: its turn, side and phase. Half of the starts play a local war, the others a match by e-mail: --killed 200 --seed 1. Between
/// two starts, the clock and the dates of all files change at random, and the folder for matches gets archives that are made to stop the
/// game.</summary>
sealed class KilledPrograms(int times, int seed)
{
    readonly Lock telling = new();
    readonly List<string> faults = [];
    readonly Dictionary<(bool isByEmail, bool isInDanger), List<int>> starts = [];
    int kills;

    public static int run(string[] words)
    {
        if (words is ["--alone", var data, var days, var seed, .. var more])
            return new KilledProgram(data, number(days), number(seed), isByEmail: more.Contains("--email")).run();
        return new KilledPrograms(number(words[0]), words is [_, "--seed", var first] ? number(first) : 1).run();

        static int number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
    }

    int run()
    {
        Parallel.Invoke(() => killAll(isByEmail: false), () => killAll(isByEmail: true));
        foreach (var ((isByEmail, isInDanger), all) in starts.OrderBy(one => one.Key))
            Console.WriteLine(
                $"{(isByEmail ? "match" : "war")}, {(isInDanger ? "hostile" : "empty")} mail: goes on after {all.Order().ElementAt(all.Count / 2)} ms, {all.Max()} at most, {all.Count} times"
            );
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{kills} kills, {faults.Count} faults");
        return faults.Count == 0 ? 0 : 1;
    }

    void killAll(bool isByEmail)
    {
        string data = Directory.CreateTempSubdirectory("orvane").FullName,
            mail = Directory.CreateDirectory(Path.Combine(data, "Mail")).FullName;
        Random chance = new(seed + (isByEmail ? 1000 : 0));
        Moment last = default;
        using HostileMail hostile = new(chance);
        for (int kill = 0; kill < times / 2; kill++)
        {
            bool isInDanger = kill >= times / 8;
            if (isInDanger && kill % 2 == 0)
                hostile.send(mail);
            string place = $"{(isByEmail ? "match" : "war")} of seed {seed}, kill {kill}";
            try
            {
                last = killOne(data, isByEmail, isInDanger, chance, last, place);
            }
            catch (Exception problem)
            {
                tell($"{place}: {problem.Message}");
                break;
            }
            shake(data, chance);
        }
        Directory.Delete(data, recursive: true);
    }

    /// <summary>Starts the program and kills it. `last` is the last moment that earlier runs have certainly saved. Returns the last moment
    /// that is certainly saved now.</summary>
    Moment killOne(string data, bool isByEmail, bool isInDanger, Random chance, Moment last, string place)
    {
        ProcessStartInfo start = new(Environment.ProcessPath!)
        {
            RedirectStandardOutput = true,
            ArgumentList = { "--killed", "--alone", data, $"{chance.Next(-400, 400)}", $"{chance.Next()}" },
            // A killed process cannot delete the files that it has opened for a debugger, so it must not open any.
            Environment = { ["DOTNET_EnableDiagnostics"] = "0" },
        };
        if (isByEmail)
            start.ArgumentList.Add("--email");
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
            start.ArgumentList.Insert(0, typeof(KilledPrograms).Assembly.Location);
        using var program = Process.Start(start)!;
        // Sometimes the program is killed when it has hardly begun.
        int patience = chance.Next(5) == 0 ? chance.Next(3000) : int.MaxValue;
        using Timer early = new(_ => program.Kill(), null, patience == int.MaxValue ? Timeout.Infinite : patience, Timeout.Infinite);
        Timer? late = null;
        while (program.StandardOutput.ReadLine() is { } line)
            switch (line.Split(' '))
            {
                case ["AT", var moment, var took]:
                    Moment now = Moment.Parse(moment);
                    if (now.CompareTo(last) < 0)
                        tell($"{place}: {last} was played, and it goes on at {now}");
                    lock (telling)
                        starts.TryAdd((isByEmail, isInDanger), []);
                    lock (telling)
                        starts[(isByEmail, isInDanger)].Add(int.Parse(took, CultureInfo.InvariantCulture));
                    late ??= new(_ => program.Kill(), null, chance.Next(4000), Timeout.Infinite);
                    break;
                case ["KEPT", var moment]:
                    last = Moment.Parse(moment);
                    break;
                case ["OVER"]:
                    last = default;
                    program.Kill();
                    break;
                default:
                    tell($"{place}: {line}");
                    program.Kill();
                    break;
            }
        program.WaitForExit();
        late?.Dispose();
        Interlocked.Increment(ref kills);
        return last;
    }

    void tell(string fault)
    {
        lock (telling)
            faults.Add(fault);
        Console.WriteLine(fault);
    }

    /// <summary>Changes the dates of files at random, because copied, unpacked or restored files can have any date.</summary>
    static void shake(string data, Random chance)
    {
        foreach (string path in Directory.EnumerateFileSystemEntries(data, "*", SearchOption.AllDirectories).ToList())
            if (chance.Next(3) == 0)
                Directory.SetLastWriteTimeUtc(path, Rules.Clock.now.AddHours(chance.Next(-9000, 9000)));
    }
}

/// <summary>A moment of a war: how far it has been played. Later moments are greater.</summary>
readonly record struct Moment(int turn, int side, int phase) : IComparable<Moment>
{
    public int CompareTo(Moment other) => (turn, side, phase).CompareTo((other.turn, other.side, other.phase));

    public static Moment Parse(string text) =>
        text.Split('.').Select(part => int.Parse(part, CultureInfo.InvariantCulture)).ToList() is [var turn, var side, var phase]
            ? new(turn, side, phase)
            : throw new FormatException(text);

    public override string ToString() => $"{turn}.{side}.{phase}";

    public static Moment of(ScenarioController sc) =>
        new(
            sc.currentTurn,
            sc.playersInOrder.ToList().IndexOf(sc.players.current!),
            Math.Max(0, sc.phases.orderIndexOf(sc.phases.currentPhaseType))
        );
}
