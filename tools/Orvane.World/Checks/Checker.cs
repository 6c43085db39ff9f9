using Orvane.Rules.Checks;

namespace Orvane.World.Checks;

/// <summary>A check of a scenario that only this tool makes, not the game: of its texts, pictures and other files.</summary>
abstract class ShippedQuestion
{
    public abstract IEnumerable<Complaint> ask(ScenarioFiles war, GameFiles game);
}

/// <summary>A check of the files that all scenarios share.</summary>
abstract class GameQuestion
{
    public abstract IEnumerable<Complaint> ask(GameFiles game);
}

/// <param name="scenario">The folder of the only scenario to check, wherever it is. Null for all scenarios in the assets.</param>
sealed class GameFiles(string assets, string? scenario = null)
{
    public string folder { get; } = assets;
    public Texts texts { get; } = new(Path.Combine(assets, "Data", "Config", "localization.csv"));
    public List<ScenarioFiles> scenarios { get; } =
    [
        .. (scenario != null ? [scenario] : Directory.GetDirectories(Path.Combine(assets, "Scenarios")).Order().ToArray()).Select(
            folder => new ScenarioFiles(folder)
        ),
    ];
}

/// <summary>Runs all checks, so that one run shows everything that is wrong.</summary>
static class Checker
{
    /// <param name="folder">The folder of a scenario, or that of all assets.</param>
    public static int run(string folder)
    {
        if (!Directory.Exists(folder))
            throw new FileNotFoundException($"There is no folder {folder}");
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        int passed = 0,
            failed = 0;
        foreach (
            var (place, complaints) in answers(
                Directory.Exists(Path.Combine(folder, "Scenarios")) ? new(folder) : new(Commands.assets, folder)
            )
        )
        {
            if (complaints.Count == 0)
                passed++;
            else
                failed++;
            foreach (Complaint complaint in complaints)
                Console.WriteLine($"{place}{complaint.file}: {complaint.name}: {complaint.fault}");
        }
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;
    }

    public static IEnumerable<(string place, List<Complaint> complaints)> answers(GameFiles game)
    {
        foreach (GameQuestion question in all<GameQuestion>())
            yield return ("", [.. question.ask(game)]);
        foreach (ScenarioFiles war in game.scenarios)
        {
            string place = war.name + "/";
            foreach (var complaints in ScenarioCheck.answers(war, game.folder))
                yield return (place, complaints);
            if (war.unreadable.Count == 0)
                foreach (ShippedQuestion question in all<ShippedQuestion>())
                    yield return (place, ScenarioCheck.heard(() => question.ask(war, game), question.GetType().Name));
        }
    }

    static IEnumerable<T> all<T>() =>
        typeof(T)
            .Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(T)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (T)Activator.CreateInstance(type)!);
}
