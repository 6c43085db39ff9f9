namespace Orvane.Rules;

/// <summary>Collects what the other players did since a player's last turn, for the summary of the turn.</summary>
public sealed partial class StatisticManager
{
    public List<StatisticBattle>? statisticBattleSince(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer
    ) =>
        since(sc, turn, player, currentTurn, currentPlayer, (time, other) =>
            of(time, other)?.statisticBattle(DomainType.All, currentPlayer)
        );

    public List<StatisticSiege>? statisticSiegeSince(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer
    ) => since(sc, turn, player, currentTurn, currentPlayer, (time, other) => of(time, other)?.statisticSiege(currentPlayer));

    public List<PointChange>? pointChangesSince(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer
    ) => since(sc, turn, player, currentTurn, currentPlayer, (time, other) => of(time, other)?.pointChanges);

    public List<UnitDamageInfo>? getUnitHitsSince(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer
    ) => since(sc, turn, player, currentTurn, currentPlayer, (time, other) => of(time, other)?.unitHits);

    /// <summary>Returns the units that have died since the given turn. Units that were only exchanged for another unit are left
    /// out.</summary>
    public List<UnitDeathInfo>? getUnitDeathsSince(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer
    ) =>
        since(sc, turn, player, currentTurn, currentPlayer, (time, other) =>
            of(time, other)?.unitDeaths.FindAll(death => death.cause != UnitDamageCause.ReplacedByOther)
        );

    public List<QV_Card>? getCardsPlayedSince(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer
    ) => since(sc, turn, player, currentTurn, currentPlayer, (time, other) => sc!.cards.cardsPlayed(time, other));

    /// <summary>Calls `contribution` for each player's turn after the one that `player` had in `turn` and before the current one, and
    /// returns all results in one list. Null when nothing was recorded in `turn`.</summary>
    List<T>? since<T>(
        ScenarioController? sc,
        int turn,
        QV_Player? player,
        int currentTurn,
        QV_Player? currentPlayer,
        Func<int, QV_Player, IEnumerable<T>?> contribution
    )
    {
        if (sc == null || player == null || currentPlayer == null || currentTurn < turn || !turns.ContainsKey(turn))
            return null;
        List<T> all = [];
        foreach (var (time, other) in turnsSince(sc, turn, player, currentTurn, currentPlayer))
            all.AddRange(contribution(time, other) ?? []);
        return all;
    }

    /// <summary>The players' turns between the two given ones, in order of time. The two themselves are left out.</summary>
    public IEnumerable<(int turn, QV_Player player)> turnsSince(
        ScenarioController sc,
        int turn,
        QV_Player player,
        int currentTurn,
        QV_Player currentPlayer
    )
    {
        // Eliminated players are included: what they did before still counts, and every round must begin with the same player.
        List<QV_Player> order = [.. sc.playersInOrder];
        if (order.Count == 0)
            yield break;
        int next = (order.IndexOf(player) + 1) % order.Count;
        for (int time = next == 0 ? turn + 1 : turn; time <= currentTurn; time++, next = 0)
        {
            if (!turns.ContainsKey(time))
                continue;
            for (; next < order.Count; next++)
            {
                if (time == currentTurn && ReferenceEquals(order[next], currentPlayer))
                    yield break;
                yield return (time, order[next]);
            }
        }
    }
}
