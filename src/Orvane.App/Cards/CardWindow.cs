namespace Orvane.App;

/// <summary>The parts with which a player plays a card: the hand, the place where a card can be dropped, and the button to finish. A screen
/// adds these parts where it has room, and passes on the question: `question is CardToPlay card ? cards.ask(card) : null`.</summary>
sealed class CardWindow
{
    TaskCompletionSource? answering;
    CardToPlay? question;

    // The time of the clock when the cards appeared.
    double askedAt;

    public CardWindow(string dropText, string? icon = null)
    {
        place = new(dropText, icon)
        {
            accepts = drag => drag.load is QV_Card card && mayPlay(card),
            dropped = drag => play((QV_Card)drag.load!),
            clicked = () =>
            {
                // Without a chosen card, `play` would end the playing of cards.
                if (hand.selected != null)
                    play(hand.selected);
            },
        };
        hand.chosen = select;
        done.clicked = () =>
        {
            // A player who ends the pauses of a fight with Return may press it just when the cards appear. This must not end the playing of
            // cards.
            if (done.stage is not { keyboard.wasLast: true } stage || stage.clock.now - askedAt > .4f)
                play(hand.selected);
        };
        // The text of the button contains the name of the chosen card, which may be too long for the usual font.
        done.label!.overflow = Overflow.Shrink;
    }

    public CardsHand hand { get; } = new() { visible = false };
    public DropPlace place { get; }

    /// <summary>The button that plays the chosen card. If no card is chosen, it ends the playing of cards.</summary>
    public Button done { get; } =
        new("")
        {
            isMain = true,
            shortcut = Keys.Enter,
            visible = false,
        };

    /// <summary>Whether the button that plays the chosen card is too narrow for the name of the card.</summary>
    public bool isNarrow
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            nameButton();
        }
    }

    /// <summary>Whether a player is choosing a card.</summary>
    public bool isOpen => question != null;

    /// <summary>Receives the name of the sound to play when cards can be played, and when the player lifts a card out of the hand or puts it
    /// back.</summary>
    public Action<string>? sound { get; set; }

    /// <summary>Called when the playing of cards begins or ends, and when a card is chosen or put back.</summary>
    public Action? changed { get; set; }

    /// <summary>Lets the player play a card. Ends when the player has played one or has decided to play none.</summary>
    public Task ask(CardToPlay question)
    {
        this.question = question;
        answering = new(TaskCreationOptions.RunContinuationsAsynchronously);
        // The sound is played only before the first card. In a siege the player is asked even if no card can be played.
        if (question is { opensWindow: true, playableCards.count: > 0 })
            sound?.Invoke(PathGameData.soundCardPlayable);
        hand.visible = done.visible = place.isOpen = hand.mayDrag = true;
        // A card that must be played before all others is the last one in the hand, where no other card covers it.
        var first = question.mustPlay ? question.playableCards[0] : null;
        hand.show(question.player.cardsInHand.OrderBy(card => card == first ? 1 : 0), card => CardWords.whyNot(card, question), first);
        update();
        askedAt = done.stage?.clock.now ?? 0;
        // If a card must be played before all others, it gets the focus, because the player can do nothing else.
        if (first != null)
            hand.stage?.keyboard.focusOn(hand.all.First(view => view.card == first), true);
        return answering.Task;
    }

    /// <summary>Ends the playing of cards and hides the hand.</summary>
    public void close()
    {
        question = null;
        hand.selected = null;
        hand.visible = done.visible = place.isOpen = hand.mayDrag = false;
        update();
        answering?.TrySetResult();
    }

    bool mayPlay(QV_Card card) => question?.playableCards.contains(card) == true;

    /// <summary>Plays the card, or ends the playing of cards if the card is null. Returns false when the card cannot be played
    /// now.</summary>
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
        // If the player uses the keyboard, the focus moves on to the button that plays the chosen card.
        if (hand.selected != null)
            done.stage?.keyboard.leadTo(done);
    }

    /// <summary>Puts the chosen card back into the hand. False when no card is chosen.</summary>
    public bool putBack()
    {
        if (hand.selected == null)
            return false;
        hand.selected = null;
        sound?.Invoke(PathGameData.soundCardLowered);
        update();
        return true;
    }

    void nameButton() =>
        done.text = hand.selected is { } card
            ? isNarrow
                ? L.str("CardsGUI_PlayChosen")
                : L.str("CardsGUI_Play", L.str(card.name))
            : L.str(
                question switch
                {
                    { numToDiscard: > 0 } => "CardsGUI_ContinueDiscard",
                    { opensWindow: true } => "CardsGUI_PlayNoCard",
                    _ => "CardsGUI_CardsPlayed",
                }
            );

    void update()
    {
        nameButton();
        done.enabled = hand.selected != null || question is { mustPlay: false };
        done.tip = done.enabled || question == null ? null : L.str("CardsGUI_MustPlay");
        changed?.Invoke();
    }
}
