namespace Orvane.App;

/// <summary>The list of the cards that still have an effect. It can be opened on the map at any time: it opens with the hand, or with a
/// button that replaces the hand when that is hidden. Everybody may see this list, but not the hand.</summary>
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

    /// <summary>The panel with the cards, shown above the log.</summary>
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

    /// <param name="hand">While the hand is visible, no button is needed: pointing at the hand opens the list.</param>
    /// <param name="isFree">Whether nothing else needs the lower edge of the screen.</param>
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

    /// <summary>Opens the list for a while and shakes the cards that have just had an effect.</summary>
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
