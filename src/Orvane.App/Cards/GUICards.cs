namespace Orvane.App;

/// <summary>The card table over the map: the card that is being played, the cards that still have an effect, the draw pile, and the hand of
/// the player who may play now. It closes when all cards have been played.</summary>
sealed class GUICards : GUIScene
{
    /// <summary>The width of the panel at the left edge of the screen, in which the card that is being played is shown. In stage
    /// units.</summary>
    public const float side = 311;

    /// <summary>The height of the player's open hand above the lower edge of the screen, in stage units.</summary>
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
                        children = { cards.done, atWork },
                    },
                },
            },
            pile,
            cards.hand,
            new LastEnter(),
        ]);
        cards.place.widenTo(lying.parent!);
        // During a battle or siege, the screen of the fight lists the active cards. The card that is being played is shown in its middle,
        // so that the panels at both edges stay visible.
        if (sc.phases.isInFight)
        {
            (beside.anchor, beside.position) = (Anchor.center, Vector2.Zero);
            atWork.visible = false;
        }
        layOut(null);
    }

    protected override bool hasDarkFilter => false;
    protected override bool locksMap => false;

    /// <summary>Gives the hand of cards all the room between the panels at the left and right edge.</summary>
    protected override void arrangeContent(Rect room)
    {
        cards.hand.room = room.width - 2 * (side + 40);
        base.arrangeContent(room);
    }

    /// <summary>The card that is being played, whose effects are shown now.</summary>
    public QV_Card? inPlay { get; private set; }

    /// <summary>Lets the player choose a card to play, or none. Ends when that has been decided.</summary>
    public async Task play(CardToPlay question)
    {
        pile.show(question.player, sc);
        var answer = cards.ask(question);
        layOut(null);
        await answer;
        pile.visible = false;
    }

    /// <summary>Shows this card as the one that is being played. With null, shows the empty place where the player can drop the next
    /// card.</summary>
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

    /// <summary>Hides the card that is being played, because a message needs its room. Does nothing while the player may still play a
    /// card.</summary>
    public void makeRoom() => beside.visible = cards.isOpen;

    Node? atRight;

    public void closeNews() => atRight?.remove();

    /// <summary>Adds a panel at the right edge, with a question about the card that is being played. Removes it when the player has
    /// answered.</summary>
    public async Task add<T>(T panel, Func<T, Task> answer)
        where T : Node
    {
        children.Insert(children.Count - 1, atRight = panel);
        takenAtRight = panelWide;
        await answer(panel);
        panel.remove();
        takenAtRight = 0;
    }

    const float panelWide = 346 + 12;

    /// <summary>The width that a question about a card takes at the right edge, in stage units. The info window opens to the left of it,
    /// because the player may need both.</summary>
    public float takenAtRight { get; private set; }

    /// <summary>Lets the player choose the targets of the card that is being played.</summary>
    public Task choose(UserSelectionRequest request) =>
        add(new TargetChoice(game, request) { anchor = Anchor.topRight, margin = new(0, 76, 16, 0) }, panel => panel.answer);

    public override bool stepBack() =>
        children.OfType<TargetChoice>().Any(choice => choice.stepBack()) || cards.putBack() || base.stepBack();

    /// <summary>Shows a card of an opponent for some seconds. The player can end this earlier with the button.</summary>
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

    /// <summary>Shows for a moment the cards that were cancelled or removed by the effect of another card.</summary>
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

    /// <summary>Shows the result of the die that decided whether the effect of the card works.</summary>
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

/// <summary>Does nothing when Return is pressed. It takes the key while all buttons of the card table are disabled, because Return would
/// otherwise end the phase.</summary>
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
