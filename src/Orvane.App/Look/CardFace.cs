using System.Collections.Concurrent;

namespace Orvane.App;

/// <summary>Draws the front of a card: its title, picture, condition and effect, and the phases in which it can be played. A patterned
/// strip at the edge shows whose card it is.</summary>
sealed class CardFace : Node
{
    public const float wide = 220,
        high = 320;
    const float hoist = 16;
    static readonly ConcurrentDictionary<SideLook, Sketch> papers = [];
    static readonly Font effects = new(15.2f, FontWeight.SemiBold, FontWidth.SemiCondensed);
    static readonly Font footnotes = new(14, FontWeight.SemiBold, FontWidth.SemiCondensed);
    static readonly Font conditions = new(15, FontWeight.Regular, FontWidth.SemiCondensed, italic: true);

    const float titleHigh = 31;

    /// <summary>The width of the title in stage units, on a card that is not partly covered by another one.</summary>
    public const float titleWide = wide - hoist - 20;

    static readonly Sketch grey = new(pen => pen.roundFill(new(0, 0, wide, high), 7, Palette.ink.faded(.2f))),
        darkPicture = new(pen => pen.fill(new(hoist + 10, 41, 184, 113), Palette.ink.faded(.4f)));

    readonly SideLook side;
    readonly Label title;
    readonly Node frame;

    public CardFace(QV_Card card)
        : this(
            SideLooks.of(card.side),
            L.str(card.name),
            AM.pictureFile(GM.sc.current?.pathToCardsGraphx(card.stamp)) is { } picture
                ? new Image(picture) { fit = Fit.Cover }
                : SideLooks.of(card.side).panel(),
            conditionOf(card),
            L.told(card.description),
            CardSigns.of(card),
            card.redTitle,
            card is { redTitle: true, discardMode: CardDiscardMode.DiscOneShot } ? L.str("CardsGUI_RemoveAfterPlay") : ""
        )
    {
        this.card = card;
        if (CardSigns.mainUse(card) is { } use)
            frame.children.Add(use.with(anchor: Anchor.topRight, position: new(-2.5f, 3.5f)));
    }

    /// <summary>Creates the front of a card from its parts. `picture` fills the frame of 184
    /// x 113. `signs` show in which phases the card can be played.</summary>
    public CardFace(
        SideLook side,
        string title,
        Node picture,
        string condition,
        string effect,
        IEnumerable<Node> signs,
        bool onceOnly = false,
        string footnote = ""
    )
    {
        this.side = side;
        this.title = new(title)
        {
            font = HandTitles.large,
            overflow = Overflow.Shrink,
            minHeight = titleHigh,
            color = onceOnly ? Palette.onceOnly : null,
        };
        size = new(wide, high);
        color = Palette.ink;
        padding = new(hoist + 10, 10, 9, 10);
        picture.stretch = Stretch.Both;
        frame = new()
        {
            size = new(184, 113),
            surface = new Flat(Palette.ink),
            padding = 1.5f,
            children =
            {
                new Node
                {
                    stretch = Stretch.Both,
                    clip = true,
                    children = { picture },
                },
            },
        };
        children.Add(
            new Column
            {
                stretch = Stretch.Both,
                children =
                {
                    this.title,
                    frame,
                    new Space(8),
                    new Label(condition)
                    {
                        font = conditions,
                        wrap = true,
                        color = Palette.onPaper,
                        visible = condition != "",
                    },
                    new Node
                    {
                        stretch = Stretch.Both,
                        clip = true,
                        children =
                        {
                            new Label(effect)
                            {
                                font = effects,
                                wrap = true,
                                lineHeight = 1.2f,
                                margin = (0, 4),
                            },
                        },
                    },
                    new Row
                    {
                        gap = 4,
                        stretch = Stretch.Width,
                        children =
                        {
                            signs,
                            new Space(),
                            new Label(footnote) { font = footnotes, color = Palette.onceOnly },
                        },
                    },
                },
            }
        );
    }

    /// <summary>The card that is shown. Null if the picture was built from single texts and not for a real card.</summary>
    public QV_Card? card { get; }

    /// <summary>Whether the card is grey, because it cannot be played now.</summary>
    public bool isGrey { get; set; }

    /// <summary>The font and the number of lines for the title, when the card is in a hand with others. Null for a single card: then the
    /// title is large and on one line.</summary>
    public HandTitles? titles
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            bool isWrapped = value is { lines: > 1 };
            title.font = value?.font ?? HandTitles.large;
            title.maxWidth = value?.room ?? float.PositiveInfinity;
            title.minHeight = isWrapped ? value!.lines * value.font.size + 5 : titleHigh;
            (title.wrap, title.lineHeight) = (isWrapped, isWrapped ? 1 : 0);
        }
    }

    static string conditionOf(QV_Card card) =>
        card.conditionDescription is { Length: > 0 } key && L.str(key) is var text && text != key ? text : "";

    protected override bool isSingleShape => false;

    protected override void paintOver(IPainter painter)
    {
        if (!isGrey)
            return;
        // A grey card also has a shade over its picture. The picture is farther down if the title has several lines, so the shade is moved
        // too.
        var before = painter.place;
        painter.place = Matrix3x2.CreateTranslation(0, title.size.Y - titleHigh) * before;
        darkPicture.paint(painter);
        painter.place = before;
        grey.paint(painter);
    }

    protected override void paint(IPainter painter)
    {
        if (!papers.TryGetValue(side, out var paper))
            papers[side] = paper = new(pen =>
            {
                pen.roundFill(area, 7, Palette.edge);
                pen.roundFill(area.grow(-.75f), 6.5f, Palette.paper);
                Vector2[] left =
                [
                    new(7, .75f),
                    new(hoist, .75f),
                    new(hoist, high - .75f),
                    new(7, high - .75f),
                    new(2.5f, high - 3),
                    new(.75f, high - 7),
                    new(.75f, 7),
                    new(2.5f, 3),
                ];
                pen.beginClip(left);
                side.paintHoist(pen, new(0, 0, hoist, high), 3.7f);
                pen.endClip();
                pen.fill(new(hoist, .75f, 1.5f, high - 1.5f), Palette.ink);
            });
        paper.paint(painter);
    }
}

sealed class CardBack(SideLook side) : Node
{
    Sketch? sketch;

    protected override Vector2 measureContent(Vector2 room) => new(142, 207);

    protected override void arrangeContent(Rect room) =>
        sketch = new(pen =>
        {
            pen.roundFill(area, 4, Palette.edge);
            pen.roundFill(area.grow(-.75f), 3.5f, side.color);
            side.paintHoist(pen, area.grow(-6), 2.3f);
            pen.fill(area.grow(-15), Palette.ink);
            pen.fill(area.grow(-16.5f), side.color);
            pen.outline(area.grow(-18.5f), 1, Palette.paper);
            pen.disc(area.center, 33, Palette.paper);
            pen.disc(area.center, 31.5f, side.dark);
            side.paintEmblem(pen, area.center, 36);
        });

    protected override void paint(IPainter painter) => sketch?.paint(painter);
}
