namespace Orvane.Rules;

// The order of play, and which players are at this device. Sides take their turns in the scenario's order, and after the last side the
// first one plays again.
public partial class ScenarioController
{
    /// <summary>The player whose turn comes after that of the given player. Null when there is no other player.</summary>
    public QV_Player? nextPlayer(QV_Player? player, bool alive) => neighbour(player, alive, 1);

    public QV_Player? nextPlayer(bool alive) => nextPlayer(players.current, alive);

    public QV_Player? previousPlayer(QV_Player? player, bool alive) => neighbour(player, alive, -1);

    public QV_Player? previousPlayer(bool alive) => previousPlayer(players.current, alive);

    // Ids without a side, and sides without a player, are skipped, so that one mistake in a file does not stop the turns.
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

    /// <summary>The players in the order of their turns, including eliminated ones.</summary>
    public IEnumerable<QV_Player> playersInOrder =>
        current?.sideOrder.Select(id => players.with(nationSides[id])).OfType<QV_Player>().Distinct() ?? [];

    /// <summary>The player who takes the first turn of the war.</summary>
    public QV_Player? openingPlayer => playersInOrder.FirstOrDefault();

    /// <summary>The first player in the order of turns whose side people may play. In a new war this is a human player, unless somebody
    /// chooses otherwise. Null if only the computer may play.</summary>
    public QV_Player? firstForPeople => playersInOrder.FirstOrDefault(player => player.nationSide is { isForPeople: true });

    public void initCurrentPlayer() => players.current = openingPlayer ?? players.current;

    /// <summary>Whether this player begins each round: the first in the order who is not eliminated.</summary>
    public bool isBeginPlayer(QV_Player? player) =>
        player?.nationSide != null && playersInOrder.FirstOrDefault(one => !one.eliminated) is { } first && first.Equals(player);

    /// <summary>Whether a new round begins after this player's turn. Also true when no other player is left.</summary>
    public bool isLastPlayer(QV_Player? player) =>
        player != null && current != null && (nextPlayer(player, true) is not { } next || isBeginPlayer(next));

    public bool currentPlayerIsLast() => isLastPlayer(players.current);

    public bool isLocalPlayer(QV_Player? player) =>
        player != null
        && current != null
        && (current.match.type == MatchType.Local || player.matchIdentifier == "" || player.matchIdentifier == userProfile.userEmail);

    /// <summary>Whether the side is played at another device, in a match by e-mail.</summary>
    public bool isEmailPlayer(QV_Player? player) =>
        player != null
        && current?.match.type == MatchType.Email
        && player.matchIdentifier != ""
        && player.matchIdentifier != userProfile.userEmail;

    public bool isLocalHuman(QV_Player? player) => player is { isHuman: true } && isLocalPlayer(player);

    public bool isEmailHuman(QV_Player? player) => player is { isHuman: true } && isEmailPlayer(player);

    /// <summary>Whether, in a match by e-mail, this human player was not at the device where `whoseTurn` played. The computer then decides
    /// for the absent player.</summary>
    public bool wasAway(QV_Player? player, QV_Player? whoseTurn) =>
        current?.match.type == MatchType.Email && player is { isHuman: true } && player.matchIdentifier != whoseTurn?.matchIdentifier;

    /// <summary>The player whose view this device shows: the current player if it is a human player at this device, otherwise the next such
    /// player. Null when there is none.</summary>
    public QV_Player? currentGameWatcher(bool alive)
    {
        HashSet<QV_Player> seen = [];
        for (var player = players.current; player != null && seen.Add(player); player = nextPlayer(player, alive))
            if (isLocalHuman(player))
                return player;
        return null;
    }

    /// <summary>The human player at this device. One who is out of the war is returned only if no other human player at this device still
    /// plays.</summary>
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

    /// <summary>Applies the active cards that change the behaviour of computer players. This is done after loading, because the save does
    /// not contain these changes.</summary>
    public void reapplyActiveCardsAIEffects()
    {
        foreach (var card in cards.activeCards)
        foreach (var effect in card.getEffects<ChangeAIEffect>(onlyToApply: true))
            if (effect.applied) // others take effect later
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
