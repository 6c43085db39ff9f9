namespace Orvane.App;

/// <summary>Conducts the cards at this device: it opens the table when somebody here may play or an
/// opponent does, lays out draws and discards, throws the dice, and shows what each card did.</summary>
sealed class CardTable(GameScene game) : IWarListener
{
    const float timeToRead = 3,
        timeToSee = 2.5f;

    readonly CardFeedback feedback = new(game);
    GUICards? table;
    bool mayBeRead;

    /// <summary>At the lower edge of the map, in its owner's own phases. Where
    /// several share the screen it stays closed: others may look on.</summary>
    public CardsHand hand { get; } =
        new()
        {
            foldsItself = true,
            isForReading = true,
            visible = false,
        };

    /// <summary>What of the cards can be looked up beside the hand.</summary>
    public CardsAtWork atWork { get; } = new(game);

    ScenarioController sc => game.sc;

    Task<T?> ask<T>(Dialog<T> dialog)
    {
        dialog.escaped = game.openOptions;
        return game.stage!.screens.push(dialog).answer;
    }

    /// <param name="card">Whose doing is shown, when none lies there yet.</param>
    GUICards open(QV_Card? card = null)
    {
        mayBeRead = false;
        update();
        if (table is not { isOpen: true })
        {
            game.hud.stack.close();
            table = game.open(new GUICards(game));
        }
        // A fight has a place of its own for its cards.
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
            // A fight lays out the cards of its own.
            && !sc.phases.isInFight
            && sc.isLocalHuman(player)
            // Where friends share the screen only whoever sits there.
            && game.seats.isAt(player)
            && player.cardsInHand.count > 0;
        if (mayBeRead)
            hand.show(player.cardsInHand, card => CardWords.when(card, sc));
    }

    /// <summary>Nothing of anybody's cards stays on the screen.</summary>
    public void putAway()
    {
        close();
        mayBeRead = false;
        update();
    }

    /// <summary>The chosen stack, what is for sale and who arrives need the lower edge for themselves.</summary>
    public void update()
    {
        bool isTaken = game.phaseScreen is GUIPhasePurchase { isOpen: true } or GUIPhaseReinforcements { isOpen: true, isChoosing: true },
            isEdgeFree = !game.hud.stack.visible && !isTaken;
        hand.visible = mayBeRead && isEdgeFree;
        atWork.update(hand, isEdgeFree && !isOpen && !sc.phases.isInFight);
        // Between the log and its mirror image.
        hand.room = MathF.Min(800, game.size.X - 920);
        game.hud.logAside =
            isOpen && !sc.phases.isInFight ? GUICards.side + 32
            : !isEdgeFree ? (game.messages.isOpen ? InGameStaticMessageCanvas.end : 16)
            : null;
    }

    async Task play(CardToPlay question)
    {
        game.signal(PathGameData.soundCardPlayable);
        await open().play(question);
        if (question.card == null)
            close();
    }

    /// <summary>Units, stacks, regions and towns are pointed at on the map
    /// or in its list; also when no card asks, but an arrival.</summary>
    async Task point(UserSelectionRequest request)
    {
        bool wasOpen = isOpen;
        await open().choose(request);
        if (!wasOpen)
            leave();
    }

    /// <summary>It was opened for one thing only, maybe in the middle of a phase.</summary>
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
            await show(one);
        if (sc.phases.isInFight)
            close();
    }

    async Task show(GameEvent happened)
    {
        switch (happened)
        {
            // The war goes on: whatever lay here has been seen.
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
            // It concerns everybody, whose card and whose turn it may be.
            case DurationDieRolled rolled when isWatched && sc.players.Any(player => sc.isLocalHuman(player) && !player.eliminated):
                await ask(new GUICardDiceWindow(CardDie.of(rolled), isHere(sc.players.current?.nationSide)));
                break;
            // The message takes the place of the card that brought it.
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
            // Without its orders First Smoke deals nothing in most turns.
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

    /// <summary>Some cards lie open for all when they are drawn, whoever draws them.</summary>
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

    /// <summary>Of fights that nobody here takes part in nothing is seen, their cards neither.</summary>
    public bool isWatched => !sc.phases.isInFight || game.phaseScreen != null;

    bool isHere(QV_NationSide? side) => sc.isLocalHuman(sc.players.with(side));
}
