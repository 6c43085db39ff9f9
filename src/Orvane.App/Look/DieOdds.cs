namespace Orvane.App;

/// What each face of the die would do: the ten faces in a row, and under them what they mean.
sealed class DieOdds : Node
{
    const float cellHeight = 42,
        foot = 64;
    static readonly Font figures = new(20, FontWeight.Bold, FontWidth.Condensed),
        names = new(17, FontWeight.Bold, FontWidth.Condensed);

    /// `last` is the highest face that still does it.
    public readonly record struct Outcome(string name, int last, Color color)
    {
        public static Color good => Palette.paper;
        public static Color bad => Palette.hex(0x3F5F57);
    }

    IReadOnlyList<Outcome> outcomes = [];

    public DieOdds(float width = 268) => size = new(width, cellHeight + foot - 32);

    /// In the order of the faces. Outcomes that no face brings are left out.
    public void show(params IReadOnlyList<Outcome> outcomes) => this.outcomes = outcomes;

    /// Lights up.
    public int? rolled { get; set; }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        float wide = size.X / 10,
            written = 0;
        int first = 0;
        foreach (var outcome in outcomes)
        {
            int last = Math.Clamp(outcome.last, -1, 9);
            if (last < first)
                continue;
            for (int face = first; face <= last; face++)
            {
                var color = face == rolled ? Palette.signal : outcome.color;
                painter.fill(new(face * wide + .75f, 0, wide - 1.5f, cellHeight), color);
                write(painter, digits[face], figures, (face + .5f) * wide, 28, isDark(color) ? Palette.secondary : Palette.ink);
            }
            painter.fill(new(first * wide + 1, cellHeight + 5, (last - first + 1) * wide - 2, 1.5f), Palette.paper);
            // A single face is narrower than its name.
            float half = stage!.fonts.width(outcome.name, names) / 2,
                center = MathF.Max(MathF.Min((first + last + 1) * wide / 2, size.X - half), written + half);
            write(painter, outcome.name, names, center, cellHeight + 28, Palette.paper);
            written = center + half + 9;
            first = last + 1;
        }
    }

    void write(IPainter painter, string text, Font font, float center, float baseline, Color color) =>
        painter.text(text, font, new(center - stage!.fonts.width(text, font) / 2, baseline), color);

    static bool isDark(Color color) => color.R + color.G + color.B < 380;

    static readonly string[] digits = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];
}
