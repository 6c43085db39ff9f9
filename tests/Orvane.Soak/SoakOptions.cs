using System.Globalization;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>What to play.</summary>
sealed record SoakOptions
{
    const string help =
        "For example: --games 100 --seed 1 --threads 3 --scenario MarrowLine --random --odd --saves --pauses --levels --level Expert "
        + "--human rush --as Sorrin --tell FOLDER";

    public int games { get; private set; } = 100;
    public int seed { get; private set; } = 1;
    public int threads { get; private set; } = Environment.ProcessorCount;
    public IReadOnlyList<string> scenarios { get; private set; } = SharedData.defaultScenarios;

    /// <summary>Every side moves and buys at random.</summary>
    public bool random { get; private set; }

    /// <summary>People play as no computer does, but by the rules: among themselves, and one against computers.</summary>
    public bool odd { get; private set; }

    /// <summary>Every phase begins with a save, and the war goes on from it.</summary>
    public bool saves { get; private set; }

    /// <summary>Every side's turn begins with a save, and the war goes on as if it had never been saved.</summary>
    public bool pauses { get; private set; }

    /// <summary>Strong sides play against weak ones and against random ones.</summary>
    public bool levels { get; private set; }

    /// <summary>How well the computers play. Without it a war is as hard as somebody's first one, and a lesson as easy as can be.</summary>
    public DifficultyLevelType levelIn(string scenario) =>
        level ?? (scenario == "Tutorial" ? DifficultyLevelType.Novice : DifficultyLevelType.Basic);

    DifficultyLevelType? level;

    /// <summary>A person with that plan plays one of the sides; nobody for "".</summary>
    public string human { get; private set; } = "";

    /// <summary>His side.</summary>
    public string humanSide { get; private set; } = "Sorrin";

    /// <summary>The folder into which each war is written in words.</summary>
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
        // In a lesson the computer does not plan its moves.
        if ((options.levels || options.odd || options.human != "") && options.scenarios.Count > 1)
            options.scenarios = ["MarrowLine"];
        return options;

        int number() => int.Parse(words.Dequeue(), CultureInfo.InvariantCulture);
    }
}
