namespace Orvane.Rules;

public partial class QV_Player
{
    public QV_CardDeck cardsInHand { get; set; } = new();

    /// <summary>The cards that the player can draw. The last card is on top.</summary>
    public QV_CardDeck deck { get; set; } = new();

    public int cardsInHandMaxCount => nationSide?.maxCardsInHand ?? SharedData.maxCardsInHandDefault;
    public int cardsInHandCount => cardsInHand.count;
    public int totalCardsInDeckCount => deck.count;
    public bool hasPlayableCards => cardsInHand.hasPlayableCards;

    public void addCardInHand(QV_Card? card) => cardsInHand.addCard(card, -1);

    public void addCardsInHand(QV_CardDeck? cards) => cardsInHand.addCards(cards);

    public void addCardsInDeck(QV_CardDeck? cards) => deck.addCards(cards);

    public void removeCardInHand(QV_Card card) => cardsInHand.removeCard(card);

    public void playCard(QV_Card card) => cardsInHand.removeCard(card);

    /// <summary>Updates for every card of the deck whether it can be drawn now.</summary>
    public void updateDeck(QV_ScenarioModel? s)
    {
        if (s == null)
            return;
        for (int i = 0; i < deck.count; i++)
            if (deck[i] is { } card)
                card.canBeDrawn = canBeDrawnNow(card, s);
    }

    static bool canBeDrawnNow(QV_Card card, QV_ScenarioModel s)
    {
        if (card.isRemovedFromGame || card.hasNoEffect || card.forceDrawOnTurn && s.currentTurn != card.forcedDrawTurn)
            return false;
        if (card.drawIfOtherCards && !neededCardsWerePlayed(card))
            return false;
        if (card.inDeckDuringTurnRange && s.currentTurn < card.firstTurn)
            return false;
        if (card.inDeckDuringTurnRange && card.lastTurn != 0 && s.currentTurn > card.lastTurn)
            return false;
        return !card.inDeckIfTIInRange || s.tensionIndex >= card.minTI && s.tensionIndex <= card.maxTI;
    }

    static bool neededCardsWerePlayed(QV_Card card)
    {
        if (card.neededCards is not { } needed)
            return true;
        int played = needed.Count(other => other.lastPlayTurn >= 0);
        return new OptionsCount(card.neededCardsOp, card.minCardsNeeded, card.maxCardsNeeded).accepts(played, needed.Count);
    }

    /// <summary>Draws a card that must be drawn in this turn, even if it cannot be bought. If there is none, draws
    /// the topmost card that is allowed.</summary>
    public QV_Card? drawCard(bool isPurchase)
    {
        var forced = deck.forcedDrawCards;
        if (forced.count > 0)
            return draw(forced[SystemUtil.randomRange(0, forced.count - 1)]);

        for (int i = deck.count - 1; i >= 0; i--)
            if (deck[i] is { canBeDrawn: true } card && !(isPurchase && card.cannotBeBought))
                return draw(card);
        return null;
    }

    public void drawCard(QV_Card c)
    {
        if (deck.contains(c) && c.canBeDrawn)
            draw(c);
    }

    QV_Card? draw(QV_Card? card)
    {
        if (card == null)
            return null;
        cardsInHand.addCard(card, -1);
        deck.removeCard(card);
        card.inHand = true;
        return card;
    }

    /// <summary>How many cards the player must discard. Negative when there is still room in the hand.</summary>
    public int numCardsToDiscard(bool allowExtraCardsAfterPurchase, GamePhaseType currentPhase) =>
        allowExtraCardsAfterPurchase && currentPhase != GamePhaseType.DrawCard
            ? 0
            : cardsInHand.withoutTutorial().count - cardsInHandMaxCount;

    /// <summary>Ends the effects of an active card of the player's side. Then puts the card under the deck, or removes it from the
    /// game.</summary>
    public void deactivateCard(QV_Card? card, bool removeFromGame, ScenarioController sc)
    {
        if (card is not { isActive: true } || card.side != nationSide)
            return;
        card.deactivate(sc);
        if (removeFromGame)
            card.isRemovedFromGame = true;
        else
            deck.addCard(card, 0);
    }
}
