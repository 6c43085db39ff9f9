using System.Globalization;

namespace Orvane.Rules;

public sealed partial class StatisticManager
{
    /// <summary>Writes the statistics into a file. False when there is no path or when writing failed. If nothing has been recorded, no
    /// file is written, and the result is true.</summary>
    public bool saveToFile(string? pathToFile) =>
        !string.IsNullOrEmpty(pathToFile) && (toDictionary() is not { } file || ParserUtil.save(file, pathToFile, force: true));

    public Dictionary<string, object?>? toDictionary()
    {
        if (turns.Count == 0)
            return null;

        Dictionary<string, object?> byTurn = [];
        foreach (var (turn, record) in turns)
            if (record.toDictionary() is { } written)
                byTurn[turn.ToString(CultureInfo.InvariantCulture)] = written;
        return new() { ["gameStats"] = byTurn };
    }

    /// <summary>Replaces the records by those in the file. Without a file of statistics they stay as
    /// they are, and the result is false.</summary>
    public bool loadFromFile(string pathToFile)
    {
        if (ParserUtil.load(pathToFile) is not { } file || !file.TryGetValue("gameStats", out var value))
            return false;

        reset();
        if (value is not Dictionary<string, object?> byTurn)
            return false;
        foreach (var (key, entry) in byTurn)
        {
            if (!int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out int turn))
                continue;
            var record = new StatisticTurn();
            if (record.fromDictionary(entry as Dictionary<string, object?>))
                turns.TryAdd(turn, record);
        }
        return true;
    }

    public void updateIdModels(ScenarioController sc)
    {
        foreach (var record in turns.Values)
            record.updateIdModels(sc);
    }
}
