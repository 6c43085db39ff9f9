namespace Orvane.Rules;

/// <summary>What the other players did since a player's last turn: the turn summary is made of it.</summary>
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

    /// <summary>A unit that only gave its place to another is no loss.</summary>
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

    /// <summary>Walks the players' turns from the one after (turn, player) up to the current player's, which is left out.</summary>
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

    /// <summary>The players' turns in the order of time, neither the first nor the last one included.</summary>
    public IEnumerable<(int turn, QV_Player player)> turnsSince(
        ScenarioController sc,
        int turn,
        QV_Player player,
        int currentTurn,
        QV_Player currentPlayer
    )
    {
        // Also of the eliminated: what they did before they fell still counts, and a round does not begin elsewhere without them.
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
