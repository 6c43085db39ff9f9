namespace Orvane.App;

/// <summary>The flag of a side: patterned strip, colour and emblem, or the picture that the scenario has for it.</summary>
sealed class FlagFace : Node
{
    readonly SideLook side;
    Sketch? sketch;

    public FlagFace(SideLook side)
    {
        this.side = side;
        if (side.flag is not { } picture)
            return;
        surface = new Flat(Palette.edge);
        children.Add(
            new Image(picture)
            {
                stretch = Stretch.Both,
                fit = Fit.Cover,
                margin = .75f,
            }
        );
    }

    protected override Vector2 measureContent(Vector2 room) => new(64, 38);

    protected override void arrangeContent(Rect room)
    {
        base.arrangeContent(room);
        if (side.flag != null)
            return;
        sketch = new(pen =>
        {
            float hoist = size.X * .24f;
            pen.fill(area, Palette.edge);
            side.paintHoist(pen, new(.75f, .75f, hoist - .75f, size.Y - 1.5f), hoist / 4);
            pen.fill(new(hoist + 1, .75f, size.X - hoist - 1.75f, size.Y - 1.5f), side.color);
            side.paintEmblem(pen, new(hoist + (size.X - hoist) / 2, size.Y / 2), size.Y * .56f);
        });
    }

    protected override void paint(IPainter painter) => sketch?.paint(painter);
}
