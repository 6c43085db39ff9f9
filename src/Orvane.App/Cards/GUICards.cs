namespace Orvane.App;

/// <summary>The card table over the map: the card that is being played, the cards that still have an effect, the draw pile, and the hand of
/// the player who may play now. It opens with the first card and closes when the war continues.</summary>
sealed class GUICards : GUIScene
{
    /// <summary>The width of the panels at the left edge, in which the cards are shown.</summary>
    public const float side = 311;

    /// <summary>How high the cards of the open hand reach, in stage units.</summary>
    public const float handHeight = 250;

    readonly CardWindow cards = new(L.str("CardsGUI_DropHere"), "card");
    readonly Label title = new() { font = Cuts.heading, overflow = Overflow.Shrink };
    readonly Node lying = new() { size = new(CardFace.wide * 1.19f, CardFace.high * 1.19f) };
    readonly Row rolled = new() { gap = 14, visible = false };
    readonly Label rolledText = new()
    {
        font = Cuts.caption,
        wrap = true,
        maxWidth = 215,
    };
    readonly DieFace rolledDie = new() { size = new(36, 41) };
    readonly NextPhaseButton goOn;
    readonly BattlePace pace;
    readonly ActiveCards atWork;
    readonly Column beside;
    readonly DrawPile pile = new()
    {
        anchor = Anchor.bottomRight,
        margin = new(0, 0, 16, 16),
        visible = false,
    };

    public GUICards(GameScene game)
        : base(game)
    {
        atWork = new(sc);
        pace = new(this);
        cards.sound = game.signal;
        cards.place.size = lying.size;
        cards.done.stretch = Stretch.Width;
        cards.changed = () => game.hud.setCardPlay(cards.isOpen);
        rolled.children.Add([rolledDie, rolledText]);
        goOn = new(L.str("CardsGUI_ContinueDiscard"))
        {
            activateOnReturnKey = true,
            visible = false,
            stretch = Stretch.Width,
        };
        children.Add([
            beside = new Column
            {
                position = new(16, 76),
                gap = 16,
                children =
                {
                    new Column
                    {
                        width = side,
                        padding = new(22, 16, 22, 20),
                        gap = 10,
                        surface = GameTheme.panel,
                        children = { title, lying, rolled, goOn },
                    },
                    new Column
                    {
                        width = side,
                        padding = new(20, 14, 20, 18),
                        gap = 10,
                        surface = GameTheme.panel,
                        children = { atWork, cards.done },
                    },
                },
            },
            pile,
            cards.hand,
            new LastEnter(),
        ]);
        // The screen of a fight lists the cards itself, and its panels on both sides must stay visible.
        if (sc.phases.isInFight)
        {
            (beside.anchor, beside.position) = (Anchor.center, Vector2.Zero);
            atWork.visible = false;
        }
        layOut(null);
    }

    protected override bool hasDarkFilter => false;
    protected override bool locksMap => false;

    /// <summary>The hand is between the card that is being played and the draw pile.</summary>
    protected override void arrangeContent(Rect room)
    {
        cards.hand.room = room.width - 2 * (side + 40);
        base.arrangeContent(room);
    }

    /// <summary>The card whose effects are being shown.</summary>
    public QV_Card? inPlay { get; private set; }

    /// <summary>Lets the player play a card, or none.</summary>
    public async Task play(CardToPlay question)
    {
        pile.show(question.player, sc);
        var answer = cards.ask(question);
        layOut(null);
        await answer;
        pile.visible = false;
    }

    /// <summary>Shows the card as the one being played. Null: shows the empty place for the next one.</summary>
    public void layOut(QV_Card? card)
    {
        inPlay = card;
        atWork.update();
        beside.visible = card != null || cards.isOpen;
        atWork.parent!.visible = atWork.visible || cards.isOpen;
        rolled.visible = false;
        title.text = L.str("CardsGUI_InPlay");
        lying.children.clear();
        if (card == null)
            lying.add(cards.place);
        else
            lying.add(new CardFace(card) { scale = new(1.19f), pivot = Anchor.topLeft });
    }

    /// <summary>Makes room for a message, by hiding the card that is being played. If the player can
    /// still play one, nothing is hidden.</summary>
    public void makeRoom() => beside.visible = cards.isOpen;

    /// <summary>Shows a panel beside the card that is being played, until the player has answered it.</summary>
    public async Task add<T>(T panel, Func<T, Task> answer)
        where T : Node
    {
        children.Insert(children.Count - 1, panel);
        takenAtRight = panelWide;
        await answer(panel);
        panel.remove();
        takenAtRight = 0;
    }

    const float panelWide = 346 + 12;

    /// <summary>The width that the panel takes at the right edge. The info window opens beside it,
    /// because the player may need both.</summary>
    public float takenAtRight { get; private set; }

    /// <summary>Lets the player choose the targets of the card.</summary>
    public Task choose(UserSelectionRequest request) =>
        add(new TargetChoice(game, request) { anchor = Anchor.topRight, margin = new(0, 76, 16, 0) }, panel => panel.answer);

    /// <summary>Shows an opponent's card for some seconds, or until the player presses the button.</summary>
    public async Task showOpponents(string what, QV_Card card, float seconds)
    {
        layOut(card);
        title.text = what;
        goOn.clicked = lying.clicked = pace.hurry;
        goOn.visible = true;
        await pace.pause(seconds);
        goOn.visible = false;
        lying.clicked = null;
    }

    /// <summary>Shows for a moment the cards that an effect has cancelled or removed.</summary>
    public async Task takeOff(IReadOnlyList<QV_Card> gone)
    {
        var row = new Row { anchor = Anchor.center, gap = 12 };
        foreach (var card in gone)
            row.add(new Node { size = new(CardFace.wide, CardFace.high), children = { new CardFace(card) { isGrey = true } } });
        children.Insert(children.Count - 1, row);
        atWork.update();
        await stage!.clock.wait(1.2f, row);
        _ = row.scaleTo(.1f, .4f);
        await row.fadeTo(0, .4f);
        row.remove();
    }

    /// <summary>Shows beside the card the die that decided whether its effect works.</summary>
    public void showDie(EffectDieRolled die)
    {
        rolled.visible = true;
        rolledDie.value = die.die;
        rolledText.text = L.str("CardsGUI_Rolled", die.effect.minDice, die.effect.maxDice, die.die);
        rolledText.color = die.success ? Palette.signal : Palette.alarm;
    }

    public void shake(IReadOnlyList<QV_Card> cards)
    {
        atWork.update();
        atWork.shake(cards);
    }

    protected override void closed()
    {
        cards.close();
        game.hud.setCardPlay(false);
        base.closed();
    }
}

/// <summary>Takes a press of Return that no other button here wants. While those are disabled, it would otherwise
/// end the phase behind the table.</summary>
sealed class LastEnter : Control
{
    public LastEnter()
    {
        shortcut = Keys.Enter;
        look = new() { height = 0, padding = 0 };
        size = Vector2.Zero;
    }

    public override bool canFocus => false;
}
