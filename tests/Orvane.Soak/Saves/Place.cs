using System.Globalization;
using System.Text.RegularExpressions;
using Orvane.App;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>A state: one moment of a war. Two states are the same for the test if they have the same war, turn, side, phase and last
/// order.</summary>
/// <param name="order">The number of the last order that the player gave.</param>
readonly partial record struct Place(Guid war, int turn, Guid side, GamePhaseType phase, int order)
{
    /// <summary>Order number n sets the money of the side to n times this amount, so that a save shows which order was the last. No turn
    /// brings so much money.</summary>
    public const int ofOneOrder = 1000;

    // The states that have been read from saves, so that no save is read twice. The key contains the scenario file, which has a checksum of
    // all files. So copies of a save have the same key.
    static readonly Dictionary<string, Place?> known = [];

    /// <summary>Reads the state from a save. Null when the save is incomplete or damaged.</summary>
    public static Place? of(string folder)
    {
        FileInfo[] files = [.. GameFolder.allFiles.Select(name => new FileInfo(Path.Combine(folder, name))).Where(file => file.Exists)];
        string record = Path.Combine(folder, PathGameData.scenarioDataFileName);
        if (!File.Exists(record))
            return null;
        string key = string.Join(' ', files.Select(file => $"{file.Name} {file.Length}")) + File.ReadAllText(record);
        return known.TryGetValue(key, out var place) ? place : known[key] = read(folder);
    }

    static Place? read(string folder) =>
        GameFolder.isSound(folder) && SavedGame.read(folder) is { scenario: var scenario } save
            ? new(
                scenario.match.id,
                scenario.currentTurn,
                save.side,
                save.phase,
                orderIn(File.ReadAllText(Path.Combine(folder, PathGameData.nationsDataFileName)))
            )
            : null;

    public static Place of(ScenarioController sc) =>
        new(
            sc.current!.match.id,
            sc.currentTurn,
            sc.players.current!.nationSide!.id,
            sc.phases.currentPhaseType,
            orderIn(ParserUtil.encode(sc.nationSides.toDictionary()))
        );

    static int orderIn(string sides) =>
        treasury.Matches(sides).Max(match => int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture)) / ofOneOrder;

    [GeneratedRegex("\"treasury\":(-?[0-9]+)")]
    private static partial Regex treasury { get; }

    /// <summary>Whether this is the same war in the same state or a later one.</summary>
    public bool isFrom(Place other) => war == other.war && turn >= other.turn && order >= other.order;

    public override string ToString() => $"{war.ToString()[..3]} turn {turn} {side.ToString()[..2]} {phase} order {order}";
}
