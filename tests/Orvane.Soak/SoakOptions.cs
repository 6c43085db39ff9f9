using System.Globalization;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Which wars to play, and how.</summary>
sealed record SoakOptions
{
    const string help =
        "For example: --games 100 --seed 1 --threads 3 --scenario MarrowLine --random --odd --saves --pauses --levels --level Expert "
        + "--human rush --as Sorrin --tell FOLDER";

    public int games { get; private set; } = 100;
    public int seed { get; private set; } = 1;
    public int threads { get; private set; } = Environment.ProcessorCount;
    public IReadOnlyList<string> scenarios { get; private set; } = SharedData.defaultScenarios;

    /// <summary>Whether every side moves and buys at random.</summary>
    public bool random { get; private set; }

    /// <summary>Whether human players take part who make legal moves that computer players never make: on all sides, or
    /// on one against computer players.</summary>
    public bool odd { get; private set; }

    /// <summary>Whether each phase begins with a save, from which the war then continues.</summary>
    public bool saves { get; private set; }

    /// <summary>Whether each side's turn begins with a save, from which the war then continues. It must
    /// end as if it had never been saved.</summary>
    public bool pauses { get; private set; }

    /// <summary>Whether strong computer players compete with weak ones, and both with random ones.</summary>
    public bool levels { get; private set; }

    /// <summary>The level of the computer players. If none is given, it is that of a player's first war,
    /// and the lowest in the tutorial.</summary>
    public DifficultyLevelType levelIn(string scenario) =>
        level ?? (scenario == "Tutorial" ? DifficultyLevelType.Novice : DifficultyLevelType.Basic);

    DifficultyLevelType? level;

    /// <summary>The plan of the human player, who plays one of the sides. Empty for none.</summary>
    public string human { get; private set; } = "";

    /// <summary>The side of the human player.</summary>
    public string humanSide { get; private set; } = "Sorrin";

    /// <summary>The folder for a description of each war in words, or null.</summary>
    public string? chronicles { get; private set; }

    public static SoakOptions from(string[] args)
    {
        var options = new SoakOptions();
        var words = new Queue<string>(args);
        while (words.TryDequeue(out string? word))
            switch (word)
            {
                case "--games":
                    options.games = number();
                    break;
                case "--seed":
                    options.seed = number();
                    break;
                case "--threads":
                    options.threads = Math.Max(1, number());
                    break;
                case "--scenario":
                    options.scenarios = [words.Dequeue()];
                    break;
                case "--random":
                    options.random = true;
                    break;
                case "--odd":
                    options.odd = true;
                    break;
                case "--saves":
                    options.saves = true;
                    break;
                case "--pauses":
                    options.saves = options.pauses = true;
                    break;
                case "--levels":
                    options.levels = true;
                    break;
                case "--level":
                    options.level = Enum.Parse<DifficultyLevelType>(words.Dequeue());
                    break;
                case "--human":
                    options.human = words.Dequeue();
                    if (!PlainPerson.plans.Contains(options.human))
                        throw new ArgumentException($"Plans: {string.Join(", ", PlainPerson.plans)}");
                    break;
                case "--as":
                    options.humanSide = words.Dequeue();
                    break;
                case "--tell":
                    options.chronicles = words.Dequeue();
                    break;
                default:
                    throw new ArgumentException($"{word} is no option. {help}");
            }
        // In the tutorial computer players do not plan their moves, so these options leave it out.
        if ((options.levels || options.odd || options.human != "") && options.scenarios.Count > 1)
            options.scenarios = ["MarrowLine"];
        return options;

        int number() => int.Parse(words.Dequeue(), CultureInfo.InvariantCulture);
    }
}
