namespace Orvane.App;

/// <summary>The cards that still have an effect, to be looked up from the map at any time: the list opens
/// with the hand, or with the mark that lies in its place. The list is public, the hand is not.</summary>
sealed class CardsAtWork
{
    const float untilFolded = 1,
        timeToSee = 3;

    readonly GameScene game;
    readonly ActiveCards cards;
    double openUntil;

    public CardsAtWork(GameScene game)
    {
        this.game = game;
        cards = new(game.sc);
        list = new()
        {
            stretch = Stretch.Width,
            padding = new(20, 14, 20, 14),
            surface = GameTheme.panel,
            visible = false,
            children = { cards },
        };
        mark.children.Insert(0, Icons.image("card", 20));
        mark.clicked = () => openFor(timeToSee);
    }

    /// <summary>Lies above the log.</summary>
    public Node list { get; }

    public Button mark { get; } =
        new("")
        {
            name = "cards at work",
            anchor = Anchor.bottom,
            visible = false,
            look = GameTheme.button with { height = 40, font = Cuts.caption },
        };

    bool mayRead => !game.sc.table.isThinking;

    /// <param name="hand">Where it lies it is enough to point at it.</param>
    /// <param name="isFree">Nothing else needs the lower edge.</param>
    public void update(CardsHand hand, bool isFree)
    {
        int count = mayRead ? game.sc.cards.Count(card => card.isActive) : 0;
        if (mayRead)
            mark.visible = isFree && !hand.visible && count > 0;
        if (mark.visible && count > 0)
            mark.text = L.str("CardsGUI_AtWork", count);
        bool isWanted =
            hand is { visible: true, isFolded: false } || mark.visible && (mark.isUnderPointer || mark.showsFocus) || list.isUnderPointer;
        if (isWanted && isFree)
            openFor(untilFolded);
        bool isOpen = isFree && game.stage!.clock.now < openUntil;
        if (isOpen && !list.visible && mayRead)
            cards.update();
        list.visible = isOpen;
    }

    void openFor(float seconds) => openUntil = Math.Max(openUntil, game.stage!.clock.now + seconds);

    /// <summary>Those that have just acted show themselves, then the list folds away.</summary>
    public void shake(IReadOnlyList<QV_Card> acting)
    {
        if (!acting.Any(card => card.isActive))
            return;
        openFor(timeToSee);
        cards.update();
        list.visible = true;
        cards.shake(acting);
    }
}
