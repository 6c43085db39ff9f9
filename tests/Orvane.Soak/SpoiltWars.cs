using System.Text.RegularExpressions;
using Orvane.Rules;
using Orvane.Rules.Checks;

namespace Orvane.Soak;

/// <summary>Copies of the shipped scenarios, each with one mistake in it: a wrong id, word or key. If one is installed all the same,
/// computer players must be able to play it to its end.</summary>
static partial class SpoiltWars
{
    [GeneratedRegex("""(?<key>"\w+")(?=\s*:)|"(?<id>[0-9a-f]{8}-[-0-9a-f]{27})"|(?<=[\[:,]\s*)"(?<word>[A-Za-z_]\w+)"(?!\s*:)""")]
    private static partial Regex spot { get; }

    public static async Task<int> run(int games, int firstSeed)
    {
        string root = PathGameData.dataRoot = Path.Combine(Path.GetTempPath(), $"orvane-spoilt-{Environment.ProcessId}");
        int installed = 0,
            failed = 0;
        await Parallel.ForEachAsync(
            Enumerable.Range(firstSeed, games),
            new ParallelOptions { MaxDegreeOfParallelism = 3 },
            async (seed, _) =>
            {
                string data = Path.Combine(root, $"{seed}");
                var (folder, slip) = spoil(SharedData.defaultScenarios[seed % SharedData.defaultScenarios.Count], data, new Random(seed));
                if (ScenarioCheck.whatBreaks(folder, data) is null)
                {
                    Interlocked.Increment(ref installed);
                    var war = new War(folder, seed, (sc, player) => new ComputerCommander(sc, player));
                    await war.play();
                    if (war.problems.Count > 0)
                    {
                        Interlocked.Increment(ref failed);
                        Console.WriteLine($"{seed}: {slip}\n  {string.Join("\n  ", war.problems)}");
                    }
                }
                SystemUtil.deleteDir(data, recursive: true);
            }
        );
        SystemUtil.deleteDir(root, recursive: true);
        Console.WriteLine($"{games - installed} of {games} were refused");
        Console.WriteLine($"{installed - failed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    static (string folder, string slip) spoil(string scenario, string data, Random chance)
    {
        string folder = Path.Combine(data, "Scenarios", scenario);
        Directory.CreateDirectory(folder);
        foreach (string file in Directory.GetFiles(Path.Combine(PathGameData.pathToDefaultScenarios, scenario)))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));

        string[] files = [.. Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal)];
        string chosen = files[chance.Next(files.Length)],
            text = File.ReadAllText(chosen);
        // Makes each kind of mistake equally often, though there are more keys than ids.
        string kind = new[] { "key", "id", "word" }[chance.Next(3)];
        var spots = spot.Matches(text).Where(match => match.Groups[kind].Success).ToList();
        if (spots.Count == 0)
            return (folder, "nothing");
        var place = spots[chance.Next(spots.Count)];
        string spoilt =
            kind == "id"
                ? chance.Next(2) == 0
                    ? $"\"{new Guid(chance.Next(), 1, 2, new byte[8])}\""
                    : spots[chance.Next(spots.Count)].Value
                : place.Value.Remove(chance.Next(1, place.Length - 1), 1);
        File.WriteAllText(chosen, text[..place.Index] + spoilt + text[(place.Index + place.Length)..]);
        int line = text.AsSpan(0, place.Index).Count('\n') + 1;
        return (folder, $"{scenario}/{Path.GetFileName(chosen)}, line {line}: {place.Value} became {spoilt}");
    }
}
