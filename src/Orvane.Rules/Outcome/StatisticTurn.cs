namespace Orvane.Rules;

/// <summary>The statistics of one turn of the war: a record for each player who has played in it.</summary>
public sealed class StatisticTurn
{
    readonly Dictionary<Guid, StatisticPlayerTurn> players = [];

    public StatisticPlayerTurn? of(QV_Player? player) => player == null ? null : players.GetValueOrDefault(player.id);

    public StatisticPlayerTurn recordFor(QV_Player player)
    {
        if (!players.TryGetValue(player.id, out var record))
            players[player.id] = record = new();
        return record;
    }

    public Dictionary<string, object?>? toDictionary() =>
        players.Count == 0 ? null : players.ToDictionary(entry => entry.Key.ToString(), entry => (object?)entry.Value.toDictionary());

    /// <summary>Reads the records of all players. A player whose entry cannot be read is left out.</summary>
    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary is not { Count: > 0 })
            return false;
        foreach (var (key, value) in dictionary)
        {
            if (!Guid.TryParse(key, out var id))
                continue;
            try
            {
                var record = new StatisticPlayerTurn();
                if (record.fromDictionary(value as Dictionary<string, object?>))
                    players.TryAdd(id, record);
            }
            catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
            {
                Debugger.LogWarning($"Statistics of player {id} left out: {e.Message}");
            }
        }
        return true;
    }

    public void updateIdModels(ScenarioController sc)
    {
        foreach (var record in players.Values)
            record.updateIdModels(sc);
    }
}
