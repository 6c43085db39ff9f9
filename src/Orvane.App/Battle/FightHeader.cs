namespace Orvane.App;

/// <summary>The bar at the top of a battle or siege, with both sides and the place.</summary>
sealed class FightHeader : Node
{
    public const float high = 93;
    static readonly Font names = new(32, FontWeight.Bold, FontWidth.Condensed);

    readonly Label title = new()
    {
        font = Cuts.title.sized(34),
        overflow = Overflow.Shrink,
        anchor = Anchor.top,
    };
    readonly Label note = new() { font = Cuts.caption, color = Palette.secondary };
    readonly Image sign = new()
    {
        isIcon = true,
        size = new(18),
        color = Palette.secondary,
    };
    readonly Label afterSign = new() { font = Cuts.caption, color = Palette.secondary };

    public FightHeader(string title, QV_NationSide? attacker, string attackerNote, QV_NationSide? defender, string defenderNote)
    {
        this.title.text = title;
        stretch = Stretch.Width;
        height = high;
        surface = new Drawn(paintBar);
        children.Add([
            side(attacker, attackerNote, isOnTheRight: false),
            side(defender, defenderNote, isOnTheRight: true),
            new Column
            {
                anchor = Anchor.top,
                margin = new(0, 6, 0, 0),
                maxWidth = 760,
                gap = -2,
                children =
                {
                    this.title,
                    new Row
                    {
                        anchor = Anchor.top,
                        gap = 8,
                        children = { note, sign, afterSign },
                    },
                },
            },
        ]);
    }

    /// <summary>Sets the line below the title: first the `note`, then an icon and a text about what the attackers had to cross, for example
    /// a river.</summary>
    public void tell(string note, string? icon = null, string afterSign = "")
    {
        this.note.text = note;
        sign.visible = icon != null;
        if (icon != null)
            sign.show(Icons.path(icon));
        this.afterSign.text = afterSign;
    }

    static Row side(QV_NationSide? side, string note, bool isOnTheRight)
    {
        var edge = isOnTheRight ? Anchor.topRight : Anchor.topLeft;
        Node flag = new FlagFace(SideLooks.of(side)) { size = new(83, 55) };
        Node words = new Column
        {
            gap = -4,
            children =
            {
                new Label(Sums.begun(L.phraseOf(side))) { font = names, anchor = edge },
                new Label(note)
                {
                    font = Cuts.caption,
                    color = Palette.secondary,
                    anchor = edge,
                },
            },
        };
        return new()
        {
            anchor = edge,
            margin = (16, 14),
            gap = 16,
            children = { isOnTheRight ? [words, flag] : new[] { flag, words } },
        };
    }

    static void paintBar(IPainter painter, Rect area)
    {
        painter.fill(area, Palette.panel);
        painter.fill(area with { y = area.bottom - 4, height = 1 }, Palette.keyline);
        painter.fill(area with { y = area.bottom - 2, height = 2 }, Palette.edge);
    }
}
