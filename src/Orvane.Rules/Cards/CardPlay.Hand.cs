namespace Orvane.Rules;

/// <summary>Lets players draw, discard and examine cards.</summary>
public sealed partial class CardPlay
{
    /// <summary>Draws the cards of a phase. The player may then play cards, and discards down to the hand limit.</summary>
    public async Task drawCards(QV_Player player, int numToDraw, bool isPurchase)
    {
        if (numToDraw < 1)
            return;
        sc.phases.hasNewCards = await draw(player, numToDraw, isPurchase);
        await playNewCards(player);
    }

    /// <summary>Lets the player play cards after a draw, and then discard. Also called after a war has been loaded, if it was saved before
    /// the player had finished playing and discarding.</summary>
    public async Task playNewCards(QV_Player player)
    {
        if (sc.phases is { hasNewCards: true, hasPlayedNewCards: false })
            await playWindow(player, null, null, afterDraw: true);
        sc.phases.hasPlayedNewCards = true;
        await discardCards(player);
        sc.phases.hasNewCards = sc.phases.hasPlayedNewCards = false; // must be last: until then, a player who returns still has to discard
    }

    async Task<bool> draw(QV_Player player, int numToDraw, bool isPurchase)
    {
        updateDecks();
        List<QV_Card> drawn = [];
        while (drawn.Count < numToDraw && player.drawCard(isPurchase) is { } card)
            drawn.Add(card);
        await table.show(drawn.Count > 0 ? new CardsDrawn(player, drawn) : new NoCardToDraw(player));
        return drawn.Count > 0;
    }

    async Task drawChosenCards(QV_Player player, int numToDraw, bool reshuffle)
    {
        updateDecks();
        var drawable = player.deck.drawable();
        int number = Math.Min(numToDraw, drawable.count);
        if (number < 1)
            return;

        var question = new CardsToDraw(player, drawable, number);
        await table.answer(question, player);
        foreach (var card in question.selection)
            player.drawCard(card);
        // Only human players have seen the deck, so only their deck is shuffled.
        if (reshuffle && !isComputerPlayed(player))
            player.deck.shuffle();
        await table.show(new CardsDrawn(player, question.selection, wereChosen: true));
    }

    int numToDiscard(QV_Player player) =>
        Math.Max(0, player.numCardsToDiscard(sc.current?.allowExtraCardsAfterPurchase ?? false, sc.phases.currentPhaseType));

    /// <summary>Makes the player discard down to the hand limit. Tutorial cards do not count towards it,
    /// so they are not offered either.</summary>
    public async Task discardCards(QV_Player player)
    {
        int number = numToDiscard(player);
        if (number < 1)
            return;

        // The war can still be saved and left while the player is choosing. Saving is forbidden only once the player has chosen.
        var question = new CardsToDiscard(player, player.cardsInHand.withoutTutorial(), number);
        await table.answer(question, player);
        using var _ = sc.cards.lockCardPlay();
        await discard(question.selection, player, DiscardReason.HandLimit);
    }

    async Task discardOpponentCards(QV_Player player, IEnumerable<QV_NationSide> sides, int numToDiscard, bool backFace)
    {
        List<QV_Player> opponents = [.. sides.Select(sc.players.with).OfType<QV_Player>().Where(one => !one.Equals(player)).Distinct()];
        QV_CardDeck cards = new(opponents.SelectMany(one => one.cardsInHand));
        if (cards.count == 0 || numToDiscard < 1)
            return;

        var question = new OpponentsCardsToDiscard(player, opponents, cards, numToDiscard, backFace && !isComputerPlayed(player));
        await table.answer(question, player);
        await discard(question.selection, player, DiscardReason.CardEffect);
    }

    async Task discard(List<QV_Card> cards, QV_Player chooser, DiscardReason reason)
    {
        foreach (var card in cards)
        {
            var owner = sc.players.with(card.side);
            owner?.cardsInHand.removeCard(card);
            owner?.deck.addCard(card, 0);
            card.inHand = card.isActive = card.justPlayed = false;
        }
        foreach (var card in cards)
            if (sc.players.with(card.side) != chooser)
                sc.statistics.addTakenCard(sc.currentTurn, sc.players.current, card);
        foreach (var own in cards.GroupBy(card => sc.players.with(card.side)))
            if (own.Key != null)
                table.tell(new CardsDiscarded(own.Key, own.ToList(), chooser, reason));
        await table.show();
    }

    async Task examineDeck(QV_Player player, int numToExamine, bool shuffleAfter, bool reorder)
    {
        int number = Math.Min(numToExamine, player.deck.count);
        if (number < 1)
            return;

        QV_CardDeck top = new(player.deck.TakeLast(number));
        if (isComputerPlayed(player))
        {
            // A computer player does not look at the cards. Where a human player would choose their order, they are shuffled instead.
            if (shuffleAfter || reorder)
                player.deck.shuffleEnd(number);
        }
        else if (reorder)
        {
            var question = new CardsToOrder(top);
            await table.answer(question, player);
            player.deck.reorderEnd([.. top.Select(card => question.order!.IndexOf(card))]);
        }
        else
        {
            if (shuffleAfter)
                player.deck.shuffleEnd(number);
            await table.show(new DeckExamined(player, top.ToList()));
        }
    }
}
