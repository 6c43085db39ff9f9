namespace Orvane.App;

/// <summary>Shows what the results of a die mean: the ten faces in a row, and below them the names of the outcomes.</summary>
sealed class DieOdds : Node
{
    const float cellHeight = 42,
        foot = 32;
    static readonly Font figures = new(20, FontWeight.Bold, FontWidth.Condensed),
        names = new(17, FontWeight.Bold, FontWidth.Condensed);

    /// <summary>An outcome of the die, for example a hit. `last` is the highest face that has this outcome.</summary>
    public readonly record struct Outcome(string name, int last, Color color)
    {
        public static Color good => Palette.paper;
        public static Color bad => Palette.hex(0x3F5F57);
    }

    IReadOnlyList<Outcome> outcomes = [];

    public DieOdds(float width = 268) => size = new(width, cellHeight + foot);

    /// <summary>Sets the possible outcomes, in the order of their faces. An outcome to which no face belongs is not shown.</summary>
    public void show(params IReadOnlyList<Outcome> outcomes) => this.outcomes = outcomes;

    /// <summary>The face that was rolled. It is highlighted. Null before the roll.</summary>
    public int? rolled { get; set; }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        float wide = size.X / 10;
        int first = 0;
        Span<float> centers = stackalloc float[outcomes.Count];
        for (int i = 0; i < outcomes.Count; i++)
        {
            int last = Math.Clamp(outcomes[i].last, -1, 9);
            centers[i] = last < first ? float.NaN : (first + last + 1) * wide / 2;
            if (last < first)
                continue;
            for (int face = first; face <= last; face++)
            {
                var color = face == rolled ? Palette.signal : outcomes[i].color;
                painter.fill(new(face * wide + .75f, 0, wide - 1.5f, cellHeight), color);
                write(painter, digits[face], figures, (face + .5f) * wide, 28, isDark(color) ? Palette.secondary : Palette.ink);
            }
            painter.fill(new(first * wide + 1, cellHeight + 5, (last - first + 1) * wide - 2, 1.5f), nameColor(outcomes[i].color));
            first = last + 1;
        }
        writeNames(painter, centers);
    }

    /// <summary>Writes the name of each outcome below its faces, and in their colour. If there is no room for all names side by side, every
    /// second one is in a row of its own.</summary>
    void writeNames(IPainter painter, Span<float> centers)
    {
        const float apart = 6,
            row = 19;
        float taken = -apart;
        bool isTight = false;
        for (int i = 0; i < centers.Length; i++)
            if (!float.IsNaN(centers[i]))
            {
                float half = stage!.fonts.width(outcomes[i].name, names) / 2;
                centers[i] = Math.Clamp(centers[i], half, size.X - half);
                isTight |= centers[i] - half < taken + apart;
                taken = centers[i] + half;
            }
        bool isBelow = false;
        for (int i = 0; i < centers.Length; i++)
            if (!float.IsNaN(centers[i]))
            {
                float baseline = cellHeight + 28 + (isTight && isBelow ? row : 0);
                write(painter, outcomes[i].name, names, centers[i], baseline, nameColor(outcomes[i].color));
                isBelow = !isBelow;
            }
    }

    void write(IPainter painter, string text, Font font, float center, float baseline, Color color) =>
        painter.text(text, font, new(center - stage!.fonts.width(text, font) / 2, baseline), color);

    static Color nameColor(Color ofFaces) => isDark(ofFaces) ? Palette.secondary : ofFaces;

    static bool isDark(Color color) => color.R + color.G + color.B < 380;

    static readonly string[] digits = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];
}
