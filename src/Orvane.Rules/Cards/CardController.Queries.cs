namespace Orvane.Rules;

public sealed partial class CardController
{
    // An index of all effects, because battles often look up whether a modifier comes from a card.
    Dictionary<Guid, (QV_Card card, CardEffect effect)>? effectsById;

    /// <summary>Returns the card that has the effect with this id. A modifier names the effect as its origin.</summary>
    public QV_Card? cardWithEffectId(Guid id) => withEffectId(id).card;

    public CardEffect? cardEffectWithId(Guid id) => withEffectId(id).effect;

    (QV_Card? card, CardEffect? effect) withEffectId(Guid id)
    {
        if (id == Guid.Empty)
            return default;
        if (effectsById == null)
        {
            Dictionary<Guid, (QV_Card, CardEffect)> index = [];
            foreach (var card in this)
            foreach (var effect in card.getEffects<CardEffect>(false))
                index.TryAdd(effect.id, (card, effect));
            effectsById = index;
        }
        return effectsById.GetValueOrDefault(id);
    }

    /// <summary>The cards in play, in the order in which they were played.</summary>
    public QV_CardDeck activeCards => new(this.Where(card => card.isActive).OrderBy(card => card.lastPlayOrder));

    public QV_CardDeck cardsFor(QV_NationSide? side) => new(this.Where(card => side != null && side.Equals(card.side)));

    /// <summary>Whether the side has played all its cards this number of times. Once is enough for cards that cannot be drawn
    /// again.</summary>
    public bool allCardsPlayedForSide(QV_NationSide? side, int numberOfTimes) =>
        cardsFor(side) is { count: > 0 } own
        && own.All(card =>
            card.playCounter >= (card.discardMode == CardDiscardMode.DiscOneShot || card.forceDrawOnTurn ? 1 : numberOfTimes)
        );

    public QV_CardDeck? cardsPlayed(QV_NationSide? side, int turn, GamePhaseType phaseType, bool active, bool justPlayed) =>
        side == null
            ? null
            : new(
                cardsFor(side)
                    .Where(card =>
                        card.lastPlayTurn == turn
                        && card.phaseLastPlayed == phaseType
                        && card.isActive == active
                        && (!justPlayed || card is { isActive: true, justPlayed: true })
                    )
            );

    public QV_CardDeck? cardsPlayed(int turn, QV_Player? currentPlayer) =>
        currentPlayer == null ? null : new(this.Where(card => card.wasPlayed(turn, currentPlayer)));

    public QV_CardDeck initialCardsFor(QV_NationSide? side) =>
        new(
            cardsFor(side)
                .Where(card => card is { inHand: true, isRemovedFromGame: false, isActive: false })
                .OrderBy(card => card.initialHandPosition)
        );

    /// <summary>Builds the deck at the start of a game. Cards whose position the scenario defines are placed there, all other cards at
    /// random.</summary>
    public QV_CardDeck initialDeckFor(QV_NationSide? side)
    {
        List<QV_Card> cards = [.. cardsFor(side).Where(card => card.inDeck)],
            rest = [];
        var slots = new QV_Card?[cards.Count];
        foreach (var card in cards)
        {
            int slot = slots.Length - card.initialDeckPosition;
            if (card.initialDeckPosition >= 1 && slot >= 0 && slots[slot] == null)
                slots[slot] = card;
            else
                rest.Add(card);
        }
        for (int slot = 0; slot < slots.Length; slot++)
        {
            if (slots[slot] != null)
                continue;
            int index = SystemUtil.randomRange(0, rest.Count - 1);
            slots[slot] = rest[index];
            rest.RemoveAt(index);
        }
        return new(slots.OfType<QV_Card>());
    }
}
