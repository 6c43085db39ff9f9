namespace Orvane.App;

/// <summary>A card in a hand or in a choice. The player can point at it, choose it by a click or
/// Enter, and drag it onto the table.</summary>
sealed class CardView : Control
{
    const float markRadius = 17;
    static readonly ISurface rim = new Drawn(paintRim, 6);

    static readonly Font numbers = new(20, FontWeight.ExtraBold, FontWidth.Condensed);

    readonly CardFace? face;

    public CardView(QV_Card card, bool isFaceDown = false)
    {
        this.card = card;
        if (!isFaceDown)
            face = new(card);
        name = card.name;
        undoesItself = true;
        size = new(CardFace.wide, CardFace.high);
        look = new()
        {
            height = 0,
            padding = 0,
            pressShift = default,
            focus = rim,
        };
        children.Add(face ?? (Node)new CardBack(SideLooks.of(card.side)) { size = new(CardFace.wide, CardFace.high) });
    }

    public QV_Card card { get; }

    /// <summary>The reason why the card cannot be played or chosen now, as text for the player. Null if it can.</summary>
    public string? obstacle
    {
        get;
        set
        {
            field = value;
            face?.isGrey = value != null;
        }
    }

    /// <summary>The text that is shown above the card while the card is in front of the others.</summary>
    public string? remark { get; set; }

    /// <summary>Whether the player must play this card before all others.</summary>
    public bool mustComeFirst { get; set; }

    /// <summary>Whether the card is shown in front of its neighbours: under the pointer, focused by key, or chosen.</summary>
    public bool isForward { get; set; }

    public HandTitles? titles
    {
        set => face?.titles = value;
    }

    /// <summary>The number of the card if the player is choosing the order of several cards. Otherwise null.</summary>
    public int? number { get; set; }

    /// <summary>Returns a copy of the card that follows the pointer while the player drags the card.</summary>
    public CardFace ghost() => new(card) { scale = scale };

    // The card also paints outside its own area, because it has a bright rim while it is in front.
    protected override float bleed => 16;

    /// <summary>Whether the point is on the card or on the mark at its corner.</summary>
    public override bool covers(Vector2 point) =>
        base.covers(point) || isMarked && Vector2.Distance(point, new(area.width, 0)) < markRadius;

    bool isMarked => number != null || chosen;

    protected override void paintOver(IPainter painter)
    {
        base.paintOver(painter);
        if (isForward && obstacle == null || chosen)
            rim.paint(painter, area);
        else if (mustComeFirst)
            Pulse.paint(this, painter, rim);
        if (!isMarked)
            return;
        // The mark is drawn at the upper right corner, where it covers only the end of a long title.
        var middle = new Vector2(area.width, 0);
        painter.disc(middle, markRadius, Palette.ink);
        painter.disc(middle, 15, Palette.signal);
        if (number is { } place)
        {
            string text = place.ToString();
            painter.text(text, numbers, middle + new Vector2(-stage!.fonts.width(text, numbers) / 2, 7), Palette.ink);
        }
        else if (stage!.pictures.get(Icons.path("confirm")) is { } icon)
            painter.picture(icon, new Rect(middle.X - 11, middle.Y - 11, 22, 22), Palette.ink);
    }

    static void paintRim(IPainter painter, Rect area)
    {
        painter.roundOutline(area.grow(5.5f), 11, 1.5f, Palette.edge);
        painter.roundOutline(area.grow(4), 10, 4, Palette.signal);
    }
}
