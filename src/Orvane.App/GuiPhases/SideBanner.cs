namespace Orvane.App;

/// <summary>The banner of a side with its victory points, shown at the end of a war. The banner of a winner is larger.</summary>
sealed class SideBanner : Node
{
    readonly SideLook look;
    readonly Sketch cloth;
    readonly float hoist,
        emblem;

    public SideBanner(QV_Player player, bool isWinner)
    {
        look = SideLooks.of(player.nationSide);
        size = isWinner ? new(420, 704) : new(216, 402);
        hoist = isWinner ? 66 : 35;
        emblem = isWinner ? 205 : 86;
        cloth = new(draw);
        float top = isWinner ? 332 : 190;
        children.Add(
            new Column
            {
                stretch = Stretch.Width,
                margin = new(24, top, 24, 0),
                color = look.figures,
                gap = isWinner ? -14 : -8,
                children =
                {
                    line(L.str(player.name), Cuts.title.sized(isWinner ? 50 : 29)),
                    line($"{player.victoryPoints}", Cuts.title.sized(isWinner ? 112 : 56)),
                    line(L.str(L.isOne(player.victoryPoints) ? "EndGame_Point" : "EndGame_Points"), Cuts.caption.sized(isWinner ? 19 : 16)),
                },
            }
        );
    }

    static Label line(string text, Font font) =>
        new(text)
        {
            font = font,
            anchor = Anchor.top,
            overflow = Overflow.Shrink,
        };

    protected override float bleed => 20;
    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter) => cloth.paint(painter);

    void draw(Sketch pen)
    {
        float notch = size.X * .3f;
        Vector2[] shape = [new(0, 0), new(size.X, 0), size, new(size.X / 2, size.Y - notch), new(0, size.Y)];
        pen.place = System.Numerics.Matrix3x2.CreateTranslation(10, 14);
        pen.polygon([shape[0], shape[1], shape[2], shape[3]], Palette.ink.faded(.55f));
        pen.polygon([shape[0], shape[3], shape[4]], Palette.ink.faded(.55f));
        pen.place = System.Numerics.Matrix3x2.Identity;
        pen.polygon([shape[0], new(size.X / 2, 0), shape[3], shape[4]], look.color);
        pen.polygon([new(size.X / 2, 0), shape[1], shape[2], shape[3]], Color.Lerp(look.color, look.dark, .3f));
        float inset = size.X * .055f;
        foreach (float x in (ReadOnlySpan<float>)[inset, size.X - inset])
            pen.fill(new(x, hoist + 12, 1.5f, size.Y - hoist - 24 - notch * .1f), look.figures.faded(.7f));
        look.paintHoist(pen, new(0, 0, size.X, hoist), hoist / 4);
        pen.fill(new(0, hoist, size.X, 3), Palette.ink);
        look.paintEmblem(pen, new(size.X / 2, hoist + emblem / 2 + (hoist > 50 ? 35 : 50)), emblem);
    }
}
