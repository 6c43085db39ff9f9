namespace Orvane.App;

/// <summary>The list of all cards that still have an effect, which every player may see. It opens on the map when the player points at the
/// hand. While the hand is hidden, there is a button for it.</summary>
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

    /// <summary>The panel with the cards that still have an effect. It is above the log.</summary>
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

    /// <param name="hand">The player's hand. While it is visible, the list opens when the player points at it, so no button is
    /// needed.</param>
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

    /// <summary>Opens the list for some seconds, and shakes the cards in it that have just had an effect.</summary>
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
