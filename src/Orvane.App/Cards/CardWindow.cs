namespace Orvane.App;

/// <summary>A time in which one player may play cards: his hand, the place where a card is
/// dropped, and the button that ends it. A screen adds the three where it likes, the hand last,
/// and hands the question over: `question is CardToPlay card ? cards.ask(card) : null`.</summary>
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

    /// <summary>Ends the window; with a card chosen it plays that card.</summary>
    public Button done { get; } =
        new("")
        {
            isMain = true,
            shortcut = Keys.Enter,
            visible = false,
        };

    /// <summary>A player is choosing.</summary>
    public bool isOpen => question != null;

    /// <summary>Plays what is heard when a card is lifted out of the hand or put back.</summary>
    public Action<string>? sound { get; set; }

    /// <summary>When the window opens, closes, or a card is chosen or put back.</summary>
    public Action? changed { get; set; }

    /// <summary>Open until a card is played or the player wants none.</summary>
    public Task ask(CardToPlay question)
    {
        this.question = question;
        answering = new(TaskCreationOptions.RunContinuationsAsynchronously);
        hand.visible = done.visible = place.isOpen = hand.mayDrag = true;
        // One that has to come first stands where it is seen best.
        var first = question.mustPlay ? question.playableCards[0] : null;
        hand.show(question.player.cardsInHand.OrderBy(card => card == first), card => CardWords.whyNot(card, question), first);
        update();
        // Nothing else can be done now.
        if (first != null)
            hand.stage?.keyboard.focusOn(hand.all.First(view => view.card == first), true);
        return answering.Task;
    }

    /// <summary>Whose window is over sees his hand no longer.</summary>
    public void close()
    {
        question = null;
        hand.selected = null;
        hand.visible = done.visible = place.isOpen = hand.mayDrag = false;
        update();
        answering?.TrySetResult();
    }

    bool mayPlay(QV_Card card) => question?.playableCards.contains(card) == true;

    /// <summary>Without a card: no more of them.</summary>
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
        // Whoever plays by keys finds the next one on the button.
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
