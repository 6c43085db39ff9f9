namespace Orvane.App;

/// <summary>Lets one player play a card. Has three parts: the hand, the place where a card is dropped, and the button to finish. A screen
/// adds them where it likes, the hand last, and passes on the question: `question is CardToPlay card ? cards.ask(card) : null`.</summary>
sealed class CardWindow
{
    TaskCompletionSource? answering;
    CardToPlay? question;

    public CardWindow(string dropText, string? icon = null)
    {
        place = new(dropText, icon)
        {
            accepts = drag => drag.load is QV_Card card && mayPlay(card),
            dropped = drag => play((QV_Card)drag.load!),
            clicked = () => play(hand.selected),
        };
        hand.chosen = select;
        done.clicked = () => play(hand.selected);
        // The name of a card may be long.
        done.label!.overflow = Overflow.Shrink;
        done.keyPressed = hand.keyPressed = press => press is { key: Keys.Escape, isPlain: true } && putBack();
    }

    public CardsHand hand { get; } = new() { visible = false };
    public DropPlace place { get; }

    /// <summary>Plays the chosen card. If none is chosen, the player plays no card.</summary>
    public Button done { get; } =
        new("")
        {
            isMain = true,
            shortcut = Keys.Enter,
            visible = false,
        };

    /// <summary>Whether a player is choosing a card.</summary>
    public bool isOpen => question != null;

    /// <summary>Plays a sound when a card is lifted out of the hand or put back.</summary>
    public Action<string>? sound { get; set; }

    /// <summary>Called when the window opens or closes, and when a card is chosen or put back.</summary>
    public Action? changed { get; set; }

    /// <summary>Opens the window. Ends when the player has played a card or wants to play none.</summary>
    public Task ask(CardToPlay question)
    {
        this.question = question;
        answering = new(TaskCreationOptions.RunContinuationsAsynchronously);
        hand.visible = done.visible = place.isOpen = hand.mayDrag = true;
        // A card that must be played first is last in the hand, where no other card covers it.
        var first = question.mustPlay ? question.playableCards[0] : null;
        hand.show(question.player.cardsInHand.OrderBy(card => card == first), card => CardWords.whyNot(card, question), first);
        update();
        // The player can do nothing else now, so the focus is on this card.
        if (first != null)
            hand.stage?.keyboard.focusOn(hand.all.First(view => view.card == first), true);
        return answering.Task;
    }

    /// <summary>Closes the window and hides the hand.</summary>
    public void close()
    {
        question = null;
        hand.selected = null;
        hand.visible = done.visible = place.isOpen = hand.mayDrag = false;
        update();
        answering?.TrySetResult();
    }

    bool mayPlay(QV_Card card) => question?.playableCards.contains(card) == true;

    /// <summary>Plays the card. Null when the player wants to play no more cards. Returns false when the card cannot be played.</summary>
    bool play(QV_Card? card)
    {
        if (question?.choose(card) != true)
            return false;
        close();
        return true;
    }

    void select(QV_Card card)
    {
        if (!mayPlay(card))
            return;
        hand.selected = hand.selected == card ? null : card;
        sound?.Invoke(hand.selected == null ? PathGameData.soundCardLowered : PathGameData.soundCardLifted);
        update();
        // If the player uses the keyboard, the focus moves on to the button.
        if (hand.selected != null)
            done.stage?.keyboard.leadTo(done);
    }

    bool putBack()
    {
        if (hand.selected == null)
            return false;
        hand.selected = null;
        sound?.Invoke(PathGameData.soundCardLowered);
        update();
        return true;
    }

    void update()
    {
        done.text = hand.selected is { } card
            ? L.str("CardsGUI_Play", L.str(card.name))
            : L.str(
                question switch
                {
                    { numToDiscard: > 0 } => "CardsGUI_ContinueDiscard",
                    { opensWindow: true } => "CardsGUI_PlayNoCard",
                    _ => "CardsGUI_CardsPlayed",
                }
            );
        done.enabled = hand.selected != null || question is { mustPlay: false };
        done.tip = done.enabled || question == null ? null : L.str("CardsGUI_MustPlay");
        changed?.Invoke();
    }
}
