namespace Orvane.App;

/// <summary>A flag that announces a phase or a step of a battle. It has the colours, the patterned strip and the emblem of a
/// side.</summary>
sealed class PhaseBanner : Node
{
    readonly SideLook side;
    Sketch? sketch;

    public PhaseBanner(SideLook side, string title, string note)
    {
        this.side = side;
        (minWidth, height) = (432, 86);
        color = side.figures;
        padding = new(48, 0, 110, 0);
        children.Add(
            new Column
            {
                anchor = Anchor.left,
                gap = -5,
                position = new(0, -2),
                children =
                {
                    new Label(title)
                    {
                        font = new(36, FontWeight.ExtraBold, FontWidth.Condensed),
                        color = side.figures == Palette.ink ? null : Color.White,
                    },
                    new Label(note) { font = new(15, FontWeight.SemiBold, FontWidth.SemiCondensed) },
                },
            }
        );
    }

    protected override float bleed => 8;

    protected override void arrangeContent(Rect room)
    {
        base.arrangeContent(room);
        sketch = new(pen =>
        {
            float wide = size.X,
                high = size.Y,
                notch = 27,
                hoist = 26;
            pen.place = Matrix3x2.CreateTranslation(2, 6);
            tail(pen, 0, wide, high, notch, Palette.edge);
            pen.place = Matrix3x2.Identity;
            tail(pen, 0, wide, high, notch, side.color);
            side.paintHoist(pen, new(0, 0, hoist, high), 5);
            pen.fill(new(hoist, 0, 2, high), Palette.ink);
            pen.fill(new(39, 7, wide - 64, 1.8f), side.figures.faded(.5f));
            pen.fill(new(39, high - 9, wide - 64, 1.8f), side.figures.faded(.5f));
            side.paintEmblem(pen, new(wide - 68, high / 2), 36);
        });
    }

    protected override void paint(IPainter painter) => sketch?.paint(painter);

    static void tail(Sketch pen, float left, float wide, float high, float notch, Color color)
    {
        pen.polygon([new(left, 0), new(wide, 0), new(wide - notch, high / 2), new(left, high / 2)], color);
        pen.polygon([new(left, high / 2), new(wide - notch, high / 2), new(wide, high), new(left, high)], color);
    }
}
