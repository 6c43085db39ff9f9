namespace Orvane.App;

/// <summary>Shows everything that happens with cards: the hand of a player who may play, cards of opponents, drawn and discarded cards, the
/// dice, and the effects of each card.</summary>
sealed class CardTable(GameScene game) : IWarListener
{
    const float timeToRead = 3,
        timeToSee = 2.5f;

    readonly CardFeedback feedback = new(game);
    GUICards? table;
    bool mayBeRead;

    /// <summary>The player's hand at the lower edge of the map, only for reading. It is visible in the player's own phases. If people share
    /// the screen, it is hidden when somebody else may have come to the screen.</summary>
    public CardsHand hand { get; } =
        new()
        {
            foldsItself = true,
            isForReading = true,
            visible = false,
        };

    public CardsAtWork atWork { get; } = new(game);

    ScenarioController sc => game.sc;

    /// <summary>Opens the window and returns the player's answer. Returns the default value if the player is leaving the war.</summary>
    Task<T?> ask<T>(Dialog<T> dialog)
    {
        dialog.escaped = game.openOptions;
        return game.stage?.screens.push(dialog).answer ?? Task.FromResult<T?>(default);
    }

    /// <param name="card">The card whose effects will be shown. If the card table already shows another card, that card stays
    /// there.</param>
    GUICards open(QV_Card? card = null)
    {
        mayBeRead = false;
        update();
        if (table is not { isOpen: true })
        {
            game.hud.stack.close();
            table = game.open(new GUICards(game));
        }
        // During a battle or siege the cards are shown on the screen of the fight, not on the card table.
        if (card != null && table.inPlay == null && !sc.phases.isInFight)
            table.layOut(card);
        return table;
    }

    void close()
    {
        table?.close();
        table = null;
    }

    public bool isOpen => table is { isOpen: true };

    /// <summary>Closes the panel that shows what a card has done.</summary>
    public void closeNews() => table?.closeNews();

    public void makeRoomForMessage() => table?.makeRoom();

    public Task? ask(Question question) =>
        question switch
        {
            CardToPlay one => play(one),
            CardsToDiscard one => choose(CardOffer.of(one), one.choose),
            CardsToDraw one => choose(CardOffer.of(one), one.choose),
            OpponentsCardsToDiscard one => choose(CardOffer.of(one), one.choose),
            CardsToOrder one => choose(CardOffer.of(one), one.choose),
            UserSelectionRequest { numSelectable: > 0 } one => point(one),
            _ => null,
        };

    void showHand(QV_Player player)
    {
        mayBeRead =
            sc.phases.current is not ZUN_PhaseBeginTurn
            // During a battle or siege the hand is shown on the screen of the fight, not on the map.
            && !sc.phases.isInFight
            && sc.isLocalHuman(player)
            // If people share the screen, a player's hand may be shown only while that player sits at it.
            && game.seats.isAt(player)
            && player.cardsInHand.count > 0;
        if (mayBeRead)
            hand.show(player.cardsInHand, card => CardWords.when(card, sc));
    }

    /// <summary>Removes all cards from the screen, because another player may be coming to it.</summary>
    public void putAway()
    {
        close();
        mayBeRead = false;
        update();
    }

    /// <summary>Shows or hides the hand and the list of active cards. Both are hidden while something else needs the lower edge of the
    /// screen: the panel of the selected stack, the purchase, or the choice of reinforcements.</summary>
    public void update()
    {
        bool isTaken = game.phaseScreen is GUIPhasePurchase { isOpen: true } or GUIPhaseReinforcements { isOpen: true, isChoosing: true },
            isEdgeFree = !game.hud.stack.visible && !isTaken;
        hand.visible = mayBeRead && isEdgeFree;
        atWork.update(hand, isEdgeFree && !isOpen && !sc.phases.isInFight);
        // The hand is in the middle of the lower edge. It leaves 460 units free on each side, where the log is.
        hand.room = MathF.Min(800, game.size.X - 920);
        game.hud.logAside =
            isOpen && !sc.phases.isInFight ? GUICards.side + 32
            : isTaken || game.hud.stack is { visible: true, isAbove: false } ? (game.messages.isOpen ? InGameStaticMessageCanvas.end : 16)
            : null;
    }

    async Task play(CardToPlay question)
    {
        await open().play(question);
        if (question.card == null)
            close();
    }

    /// <summary>Lets the player choose units, stacks, regions or towns on the map or in a list, for example as targets of a card.</summary>
    async Task point(UserSelectionRequest request)
    {
        bool wasOpen = isOpen;
        await open().choose(request);
        if (!wasOpen)
            leave();
    }

    /// <summary>Closes the card table after it was opened for a single event, and shows the player's hand on the map again.</summary>
    void leave()
    {
        close();
        showHand(sc.players.current!);
    }

    async Task choose(CardOffer offer, Func<IEnumerable<QV_Card>, bool> answer)
    {
        if (await ask(new GUICardChoice(offer)) is { } chosen)
            answer(chosen);
    }

    public async Task show(IReadOnlyList<GameEvent> happened)
    {
        foreach (var one in happened)
        {
            // The player may have left the war while the last event was shown.
            if (game.stage == null)
                return;
            await show(one);
        }
        if (sc.phases.isInFight)
            close();
    }

    async Task show(GameEvent happened)
    {
        switch (happened)
        {
            // When a phase begins or ends, the player has seen all cards that were shown before, so they are removed.
            case PhaseBegan or PhaseEnded:
                putAway();
                break;
            case PhaseReady ready:
                close();
                showHand(ready.player);
                break;
            case CardPlayed played:
                await show(played);
                break;
            case EffectDieRolled rolled when isHere(rolled.effect.card?.side):
                await ask(new GUICardDiceWindow(CardDie.of(rolled), isThrownByHand: true));
                table?.showDie(rolled);
                break;
            // A die that decides how long an effect lasts is shown to everybody, because the effect concerns every player.
            case DurationDieRolled rolled when isWatched && sc.players.Any(player => sc.isLocalHuman(player) && !player.eliminated):
                await ask(new GUICardDiceWindow(CardDie.of(rolled), isHere(sc.players.current?.nationSide)));
                break;
            // A card whose effect is a message closes the card table, because the message needs its room.
            case EffectShown { feedback.effect: DisplayMessageEffect }:
                close();
                break;
            case EffectShown shown:
                bool wasOpen = isOpen;
                await feedback.show(shown, open);
                if (!wasOpen && isOpen)
                    leave();
                break;
            case CardsDrawn { wereChosen: false } drawn when sc.isLocalHuman(drawn.player):
                await showAlone(drawn.player, CardOffer.drawn(drawn.cards));
                break;
            case CardsDrawn drawn when isWatched && !sc.isLocalHuman(drawn.player) && drawn.cards.Any(card => card.revealedDrawRule):
                await showRevealed(drawn);
                break;
            case CardsDiscarded lost when sc.isLocalHuman(lost.owner) && !sc.isLocalHuman(lost.chooser):
                await showAlone(lost.owner, CardOffer.lost(lost));
                break;
            // The message that no card can be drawn is left out in the tutorial. Its pile contains only lessons, and is empty in most turns
            // if these are switched off.
            case NoCardToDraw none when sc.isLocalHuman(none.player) && sc.current is not { tutorial: true }:
                await game.alerts.alertCannotDrawCard();
                break;
            case DeckExamined examined when sc.isLocalHuman(examined.player):
                await showAlone(examined.player, CardOffer.topOfDeck(examined.cards));
                break;
            case CardsShaken shaken when isOpen:
                table!.shake(shaken.cards);
                break;
            case CardsShaken shaken when !sc.phases.isInFight && isHere(sc.players.current?.nationSide):
                atWork.shake(shaken.cards);
                break;
            case CardsLeftPlay:
                table?.shake([]);
                break;
            case ChoiceMade made when isWatched:
                await feedback.show(made);
                break;
        }
    }

    async Task showAlone(QV_Player player, CardOffer offer)
    {
        await game.seats.give(player);
        await ask(new GUICardChoice(offer));
        await game.seats.giveBack();
    }

    async Task show(CardPlayed played)
    {
        if (sc.isLocalHuman(played.player))
        {
            table?.layOut(played.card);
            return;
        }
        if (!isWatched)
            return;
        float seconds = sc.userProfile.aiAutoPass ? sc.userProfile.aiAutoPassDelay : timeToRead;
        await open().showOpponents(L.str("CardsGUI_OtherPlays", L.str(played.player.name)), played.card, seconds);
    }

    /// <summary>Shows the cards that an opponent has drawn and that everybody may see. Other drawn cards stay secret.</summary>
    async Task showRevealed(CardsDrawn drawn)
    {
        var inPlay = table?.inPlay;
        foreach (var card in drawn.cards.Where(card => card.revealedDrawRule))
            await open().showOpponents(L.str("CardsGUI_OtherDraws", L.str(drawn.player.name)), card, timeToSee);
        if (inPlay == null)
            close();
        else
            table?.layOut(inPlay);
    }

    /// <summary>Whether the cards that are played now are shown at this device. False during a fight in which no person at this device
    /// takes part.</summary>
    public bool isWatched => !sc.phases.isInFight || game.phaseScreen != null;

    bool isHere(QV_NationSide? side) => sc.isLocalHuman(sc.players.with(side));
}
