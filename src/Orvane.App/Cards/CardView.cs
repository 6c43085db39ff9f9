namespace Orvane.App;

/// A card as one holds it: it can be pointed at, chosen by a click or Enter, and dragged onto the table.
sealed class CardView : Control
{
    const float pulse = 1.6f;
    static readonly ISurface rim = new Drawn(paintRim, 6);

    readonly CardFace face;

    public CardView(QV_Card card)
    {
        this.card = card;
        face = new(card);
        name = card.name;
        size = new(CardFace.wide, CardFace.high);
        look = new()
        {
            height = 0,
            padding = 0,
            pressShift = default,
            focus = rim,
        };
        children.Add(face);
    }

    public QV_Card card { get; }

    /// Why it can't be played or chosen now. Null: it can.
    public string? obstacle
    {
        get;
        set
        {
            field = value;
            face.isGrey = value != null;
        }
    }

    /// It has to be played before all others.
    public bool mustComeFirst { get; set; }

    /// Under the pointer, under the keys, or chosen.
    public bool isForward { get; set; }

    /// A copy that follows the pointer.
    public CardFace ghost() => new(card) { scale = scale };

    // The rim around the card in front tells it.
    protected override float bleed => 7;

    protected override void paintOver(IPainter painter)
    {
        base.paintOver(painter);
        if (isForward && obstacle == null)
            rim.paint(painter, area);
        else if (mustComeFirst)
        {
            float before = painter.alpha;
            painter.alpha = before * (.5f - .5f * MathF.Cos((float)stage!.seconds * MathF.Tau / pulse));
            rim.paint(painter, area);
            painter.alpha = before;
        }
    }

    static void paintRim(IPainter painter, Rect area)
    {
        painter.roundOutline(area.grow(5.5f), 11, 1.5f, Palette.edge);
        painter.roundOutline(area.grow(4), 10, 4, Palette.signal);
    }
}
