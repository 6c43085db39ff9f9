namespace Orvane.App;

/// <summary>The sign for a battle on the map: crossed swords on a light background.</summary>
sealed class BattleMark : Node
{
    static readonly Sketch burst = new(pen =>
    {
        const int points = 12;
        Span<Vector2> star = stackalloc Vector2[3];
        foreach (var (grow, color) in (ReadOnlySpan<(float, Color)>)[(1.9f, Palette.ink), (0, Palette.paper)])
        {
            for (int i = 0; i < points; i++)
            {
                star[0] = at(i, 21 + grow);
                star[1] = at(i + .62f, 14.5f + grow);
                star[2] = at(i - .62f, 14.5f + grow);
                pen.polygon(star, color);
            }
            pen.disc(new(21), 15.5f + grow, color);
        }
        static Vector2 at(float point, float radius) =>
            new Vector2(21) + radius * new Vector2(MathF.Cos(point * MathF.Tau / points), MathF.Sin(point * MathF.Tau / points));
    });

    public BattleMark() => size = new(42);

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        burst.paint(painter);
        if (stage!.pictures.get(Icons.path("battle")) is { } swords)
            painter.picture(swords, area.grow(-9), Palette.ink);
    }
}

/// <summary>A round icon with a number beside it, for a mark on the map.</summary>
class CountedDisc : Node
{
    public CountedDisc(string icon, int count)
    {
        size = new(26);
        children.Add([
            new IconDisc(icon, Palette.alarm),
            new Node
            {
                size = new(15),
                surface = new Framed(Palette.paper, Palette.ink, 1.1f, 7.5f),
                anchor = Anchor.topRight,
                position = new(6, -5),
                children =
                {
                    new Label(count.ToString())
                    {
                        font = new(12, FontWeight.Bold, FontWidth.Condensed),
                        color = Palette.ink,
                        anchor = Anchor.center,
                    },
                },
            },
        ]);
    }
}

/// <summary>The mark on a region in which units are being built outside a town. The number says how many.</summary>
sealed class ProductionMark : CountedDisc
{
    public ProductionMark(QV_UnitStack units)
        : base("production", units.count)
    {
        this.units = units;
        solid = true;
        tip = L.str("Town_InProduction", units.count);
    }

    public QV_UnitStack units { get; }
}
