namespace Orvane.Rules;

// Who plays after whom, and who sits at this device. Sides take their turns in the scenario's order, which is a ring.
public partial class ScenarioController
{
    /// <summary>None when the search comes back to the player's own side.</summary>
    public QV_Player? nextPlayer(QV_Player? player, bool alive) => neighbour(player, alive, 1);

    public QV_Player? nextPlayer(bool alive) => nextPlayer(players.current, alive);

    public QV_Player? previousPlayer(QV_Player? player, bool alive) => neighbour(player, alive, -1);

    public QV_Player? previousPlayer(bool alive) => previousPlayer(players.current, alive);

    // Entries that name no side, and sides without a player, are passed over: one slip in a file must not stop the turn.
    QV_Player? neighbour(QV_Player? player, bool alive, int step)
    {
        if (current?.sideOrder is not { } order || current.playOrder(player?.nationSide) is not (>= 0 and var place))
            return null;
        for (int i = 1; i < order.Count; i++)
        {
            var side = nationSides[order[(place + step * i + order.Count * i) % order.Count]];
            if (players.with(side) is { } next && next != player && !(alive && next.eliminated))
                return next;
        }
        return null;
    }

    public void shiftCurrentPlayer()
    {
        if (nextPlayer(true) is { } next)
            players.current = next;
    }

    /// <summary>In the order of their turns, the eliminated among them.</summary>
    public IEnumerable<QV_Player> playersInOrder =>
        current?.sideOrder.Select(id => players.with(nationSides[id])).OfType<QV_Player>().Distinct() ?? [];

    /// <summary>Takes the first turn of the war.</summary>
    public QV_Player? openingPlayer => playersInOrder.FirstOrDefault();

    public void initCurrentPlayer() => players.current = openingPlayer ?? players.current;

    /// <summary>The first in the order who is still in the game begins each round.</summary>
    public bool isBeginPlayer(QV_Player? player) =>
        player?.nationSide != null && playersInOrder.FirstOrDefault(one => !one.eliminated) is { } first && first.Equals(player);

    /// <summary>After this player a new round begins, or nobody else is left.</summary>
    public bool isLastPlayer(QV_Player? player) =>
        player != null && current != null && (nextPlayer(player, true) is not { } next || isBeginPlayer(next));

    public bool currentPlayerIsLast() => isLastPlayer(players.current);

    public bool isLocalPlayer(QV_Player? player) =>
        player != null
        && current != null
        && (current.match.type == MatchType.Local || player.matchIdentifier == "" || player.matchIdentifier == userProfile.userEmail);

    /// <summary>An opponent who plays at another device.</summary>
    public bool isEmailPlayer(QV_Player? player) =>
        player != null
        && current?.match.type == MatchType.Email
        && player.matchIdentifier != ""
        && player.matchIdentifier != userProfile.userEmail;

    public bool isLocalHuman(QV_Player? player) => player is { isHuman: true } && isLocalPlayer(player);

    public bool isEmailHuman(QV_Player? player) => player is { isHuman: true } && isEmailPlayer(player);

    /// <summary>In a match by e-mail the computer decides for everybody whose device the turn does not lie on.</summary>
    public bool wasAway(QV_Player? player, QV_Player? whoseTurn) =>
        current?.match.type == MatchType.Email && player is { isHuman: true } && player.matchIdentifier != deviceOf(whoseTurn);

    /// <summary>A computer's turn is played where the person before it plays.</summary>
    string? deviceOf(QV_Player? player)
    {
        List<QV_Player> order = [.. playersInOrder];
        int next = player == null ? 0 : order.IndexOf(player) + 1;
        return order.Take(next).Reverse().Concat(order.Skip(next).Reverse()).FirstOrDefault(one => one.isHuman)?.matchIdentifier;
    }

    /// <summary>Whose view this device shows: the current player when a person here plays it, else the next such player.</summary>
    public QV_Player? currentGameWatcher(bool alive)
    {
        HashSet<QV_Player> seen = [];
        for (var player = players.current; player != null && seen.Add(player); player = nextPlayer(player, alive))
            if (isLocalHuman(player))
                return player;
        return null;
    }

    /// <summary>Who sits at this device. Somebody who is out of the war watches it only when nobody here plays any more.</summary>
    public QV_Player? personHere => currentGameWatcher(true) ?? currentGameWatcher(false);

    public void gameStartedEvent()
    {
        if (current == null)
            return;
        current.beginPlayTime = Clock.now;
        players.current ??= players.firstPlayerWithTypeDifferentOf(PlayerType.Disabled) ?? players.first;
        players.gameStartedEvent();
        reapplyActiveCardsAIEffects();
        restoreChance?.Invoke();
        restoreChance = null;
    }

    /// <summary>The computers' minds are new after a load; cards still in force change them again.</summary>
    public void reapplyActiveCardsAIEffects()
    {
        foreach (var card in cards.activeCards)
        foreach (var effect in card.getEffects<ChangeAIEffect>(onlyToApply: true))
            if (effect.applied) // its time may still come
                effect.changeMinds(this);
    }

    public void initCards()
    {
        foreach (var player in players)
        {
            player.addCardsInHand(cards.initialCardsFor(player.nationSide));
            player.addCardsInDeck(cards.initialDeckFor(player.nationSide));
            player.updateDeck(current);
        }
    }
}
