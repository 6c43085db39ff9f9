using System.Collections.Concurrent;

namespace Orvane.App;

/// <summary>The shape of a counter, which shows where its stack moves: square corners on land, pointed at the bottom like a ship at sea,
/// round at the top in the air.</summary>
enum PlateShape
{
    Land,
    Sea,
    Air,
}

enum MovesLeft
{
    Hidden,
    All,
    Some,
    None,
}

/// <summary>A small icon on a coloured background. It is shown at the upper edge of a counter.</summary>
sealed record CounterTag(string icon, Color fill);

/// <summary>The counter of a stack, on the map and in lists.</summary>
class CounterFace : Node
{
    const float wide = 48,
        high = 46,
        pileStep = 3.2f,
        hoistWide = 10;

    static readonly ConcurrentDictionary<(SideLook, PlateShape, int, bool), Sketch> plates = [];
    static readonly Sketch badge = new(pen =>
    {
        pen.roundFill(new(0, 0, 18, 18), 3.5f, Palette.paper);
        pen.roundFill(new(1.1f, 1.1f, 15.8f, 15.8f), 2.5f, Palette.ink);
    });
    static readonly Vector2 badgePlace = new(wide - 14.5f, high - 13.5f);
    static readonly Font figures = new(15, FontWeight.Bold, FontWidth.Condensed);

    Sketch? plate;

    public CounterFace()
    {
        width = wide;
        height = high;
    }

    public required SideLook side
    {
        get;
        set
        {
            field = value;
            plate = null;
        }
    }
    public PlateShape shape
    {
        get;
        set
        {
            field = value;
            plate = null;
        }
    }

    /// <summary>The picture on the counter, for example a soldier or a ship. It is drawn in a single colour, which depends on the
    /// side.</summary>
    public Picture? figure { get; set; }
    public string strength { get; set; } = "";

    /// <summary>How many further counters are drawn behind this one, from 0 to 3. They show that the stack has several units.</summary>
    public int pile
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 3);
            plate = null;
        }
    }
    public MovesLeft moves { get; set; }

    /// <summary>The small icons at the top of the counter, from right to left. There are three in a row, and further rows are above the
    /// first.</summary>
    public IReadOnlyList<CounterTag> tags { get; set; } = [];
    public CounterTag? marker
    {
        set => tags = value == null ? [] : [value];
    }
    public int trench { get; set; }

    /// <summary>An icon of the scenario for a trench. If there is none, zigzag lines show how deep the stack has dug in.</summary>
    public string? trenchIcon { get; set; }
    public bool chosen
    {
        get;
        set
        {
            field = value;
            plate = null;
        }
    }

    protected override float bleed => 24;
    protected override bool isSingleShape => false;

    /// <summary>Whether the point is on the counter, on those behind it or on its strength, which extend beyond its own area.</summary>
    public override bool covers(Vector2 point) =>
        pileArea(pile).contains(point) || strength != "" && new Rect(badgePlace, new(18)).contains(point);

    static Rect pileArea(int pile) => new(0, -pileStep * pile, wide + pileStep * pile, high + pileStep * pile);

    protected override void paint(IPainter painter)
    {
        (plate ??= plateOf(side, shape, pile, chosen)).paint(painter);
        if (figure != null)
            painter.picture(figure, new(hoistWide + 3.5f, 4.5f, 31, 31), side.figures);
        if (strength != "")
            paintStrength(painter);
        if (moves != MovesLeft.Hidden)
            paintMoves(painter, new(3.5f, high - 3.8f));
        for (int i = 0; i < tags.Count; i++)
            paintTag(painter, tags[i], new(wide - 4 - 16 * (i % 3), 3 - 15 * (i / 3)));
        for (int level = 0; level < trench; level++)
            paintTrench(painter, new(8, high - 1 + 3.6f * level));
    }

    void paintStrength(IPainter painter)
    {
        var before = painter.place;
        float text = stage!.fonts.width(strength, figures),
            more = MathF.Max(0, text - 13);
        painter.place = Matrix3x2.CreateTranslation(badgePlace - new Vector2(more, 0)) * before;
        if (more > 0)
            painter.roundFill(new(0, 0, 18 + more, 18), 3.5f, Palette.paper);
        if (more > 0)
            painter.roundFill(new(1.1f, 1.1f, 15.8f + more, 15.8f), 2.5f, Palette.ink);
        else
            badge.paint(painter);
        painter.text(strength, figures, new((18 + more - text) / 2, 14.4f), Color.White);
        painter.place = before;
    }

    void paintMoves(IPainter painter, Vector2 at)
    {
        painter.disc(at, 5.4f, Palette.ink);
        if (moves == MovesLeft.None)
        {
            painter.disc(at, 4, Palette.secondary);
            painter.disc(at, 2.8f, Palette.ink);
            return;
        }
        painter.disc(at, 4, Palette.signal);
        if (moves == MovesLeft.Some)
            painter.polygon(
                [
                    at + new Vector2(0, -2.8f),
                    at + new Vector2(2, -2),
                    at + new Vector2(2.8f, 0),
                    at + new Vector2(2, 2),
                    at + new Vector2(0, 2.8f),
                ],
                Palette.ink
            );
    }

    void paintTag(IPainter painter, CounterTag tag, Vector2 at)
    {
        painter.disc(at, 8.2f, Palette.ink);
        painter.disc(at, 7, tag.fill);
        if (stage!.pictures.get(tag.icon) is { } icon)
            painter.picture(icon, new Rect(at, default).grow(5), Palette.ink);
    }

    void paintTrench(IPainter painter, Vector2 at)
    {
        if (trenchIcon != null && stage!.pictures.get(trenchIcon) is { } icon)
        {
            painter.picture(icon, new(at.X, at.Y - 4, 16, 8), Palette.ink);
            return;
        }
        Span<Vector2> line = stackalloc Vector2[7];
        for (int i = 0; i < line.Length; i++)
            line[i] = at + new Vector2(3.2f * i, i % 2 == 0 ? 3.4f : 0);
        painter.stroke(line, 3.4f, Palette.plain);
        painter.stroke(line, 1.7f, Palette.ink);
    }

    static Sketch plateOf(SideLook side, PlateShape shape, int pile, bool chosen)
    {
        if (plates.TryGetValue((side, shape, pile, chosen), out var known))
            return known;
        return plates[(side, shape, pile, chosen)] = new(pen =>
        {
            if (chosen)
            {
                var around = pileArea(pile);
                pen.roundFill(around.grow(5.4f), 8, Palette.ink);
                pen.roundFill(around.grow(4.2f), 7, Palette.signal);
            }
            for (int level = pile; level > 0; level--)
            {
                pen.place = Matrix3x2.CreateTranslation(pileStep * level, -pileStep * level);
                pen.polygon(outline(shape, 0), Palette.ink);
                pen.polygon(outline(shape, 1.6f), side.dark);
            }
            pen.place = Matrix3x2.Identity;
            pen.polygon(outline(shape, 0), Palette.ink);
            var face = outline(shape, 1.6f);
            pen.polygon(face, side.color);
            pen.beginClip(face);
            side.paintHoist(pen, new(0, 1.6f, hoistWide, high - 3.2f), 4);
            pen.fill(new(hoistWide, 0, 1.3f, high), Palette.ink);
            pen.endClip();
        });
    }

    /// <summary>Returns the corners of a counter, clockwise from the top left. `inwards` is how far they are moved inside from the
    /// edge.</summary>
    static Vector2[] outline(PlateShape shape, float inwards)
    {
        float left = inwards,
            top = inwards,
            right = wide - inwards,
            bottom = high - inwards;
        float cut = inwards * .45f;
        return shape switch
        {
            PlateShape.Sea =>
            [
                new(left, top),
                new(right, top),
                new(right, 30 - cut),
                new(right - 11 + cut, bottom),
                new(left + 11 - cut, bottom),
                new(left, 30 - cut),
            ],
            PlateShape.Air => [.. arc(new(wide / 2, 24), wide / 2 - inwards, 24 - inwards, 12), new(right, bottom), new(left, bottom)],
            _ =>
            [
                .. quarter(new(left + 4 - cut, top + 4 - cut), 4 - cut, 2),
                .. quarter(new(right - 4 + cut, top + 4 - cut), 4 - cut, 3),
                .. quarter(new(right - 4 + cut, bottom - 4 + cut), 4 - cut, 0),
                .. quarter(new(left + 4 - cut, bottom - 4 + cut), 4 - cut, 1),
            ],
        };
    }

    static IEnumerable<Vector2> arc(Vector2 center, float across, float up, int steps) =>
        Enumerable
            .Range(0, steps + 1)
            .Select(i => MathF.PI * (1 + (float)i / steps))
            .Select(angle => center + new Vector2(across * MathF.Cos(angle), up * MathF.Sin(angle)));

    static IEnumerable<Vector2> quarter(Vector2 center, float radius, int turns) =>
        Enumerable
            .Range(0, 4)
            .Select(i => MathF.PI / 2 * (turns + i / 3f))
            .Select(angle => center + radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle)));
}
