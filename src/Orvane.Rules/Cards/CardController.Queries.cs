namespace Orvane.Rules;

public sealed partial class CardController
{
    public QV_Card? cardWithEffect(CardEffect? effect) => cards.FirstOrDefault(card => effect is not null && card.holds(effect));

    /// <summary>Leads from the origin of a modifier to its card.</summary>
    public QV_Card? cardWithEffectId(Guid id) => cards.FirstOrDefault(card => card.getEffect(id) is not null);
    public CardEffect? cardEffectWithId(Guid id) => cardWithEffectId(id)?.getEffect(id);

    /// <summary>The cards in play, the one played first coming first.</summary>
    public QV_CardDeck activeCards => new(cards.Where(card => card.isActive).OrderBy(card => card.lastPlayOrder));
    public QV_CardDeck cardsFor(QV_NationSide? side) => cards.withSide(side);

    public bool allCardsPlayedForSide(QV_NationSide? side, int numberOfTimes) =>
        cardsFor(side) is { count: > 0 } own && own.All(card => card.playCounter >= numberOfTimes);

    public QV_CardDeck? cardsPlayed(QV_NationSide? side, int turn, GamePhaseType phaseType, bool active, bool justPlayed) =>
        side is null ? null : new(cardsFor(side).Where(card =>
            card.lastPlayTurn == turn && card.phaseLastPlayed == phaseType && card.isActive == active
            && (!justPlayed || (card.isActive && card.justPlayed))));

    public QV_CardDeck? cardsPlayed(int turn, QV_Player? currentPlayer) =>
        currentPlayer is null ? null : new(cards.Where(card => card.wasPlayed(turn, currentPlayer)));

    public QV_CardDeck initialCardsFor(QV_NationSide? side) =>
        new(cardsFor(side).Where(card => card is { inHand: true, isRemovedFromGame: false, isActive: false }));

    public QV_CardDeck initialDeckFor(QV_NationSide? side) => throw new NotImplementedException();

    public bool hasForcedPlayCards(ScenarioController? sc) => throw new NotImplementedException();
}
