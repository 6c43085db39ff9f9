namespace Orvane.App;

/// <summary>A ten-sided die seen from above, with a number from 0 to 9. The 6 and the 9 are underlined, so that they cannot be
/// confused.</summary>
sealed class DieFace : Node
{
    static readonly Vector2[] rim = [new(0, -17), new(14.8f, -8.6f), new(14.8f, 6.4f), new(0, 17), new(-14.8f, 6.4f), new(-14.8f, -8.6f)];
    static readonly Vector2[] face = [new(0, -16.5f), new(12.4f, 5), new(0, 10.6f), new(-12.4f, 5)];
    static readonly Color side = Palette.hex(0xDCD2B4),
        below = Palette.hex(0xB9AD8A);

    static readonly Sketch body = new(pen =>
    {
        pen.polygon(rim, side);
        pen.polygon([new(14.8f, 6.4f), new(0, 17), new(0, 10.6f), new(12.4f, 5)], below);
        pen.polygon([new(-14.8f, 6.4f), new(0, 17), new(0, 10.6f), new(-12.4f, 5)], below);
        pen.polygon(face, Palette.hex(0xFDF8EA));
        pen.stroke(rim, 1.4f, Palette.ink, closed: true);
        pen.stroke(face, 1.7f, Palette.ink, closed: true);
        pen.line(new(12.4f, 5), new(14.8f, 6.4f), 1.6f, Palette.ink);
        pen.line(new(-12.4f, 5), new(-14.8f, 6.4f), 1.6f, Palette.ink);
        pen.line(new(0, 10.6f), new(0, 17), 1.6f, Palette.ink);
    });

    static readonly Sketch veil = new(pen => pen.polygon(rim, Palette.panel.faded(.4f)));

    static readonly Font figures = new(14, FontWeight.ExtraBold, FontWidth.Condensed);

    public DieFace(int? value = 0)
    {
        this.value = value;
        width = 30;
        height = 34;
    }

    /// <summary>The number on the die. Null if it has not been rolled yet.</summary>
    public int? value { get; set; }

    /// <summary>Whether a die without a number is drawn darker, because it cannot be rolled yet.</summary>
    public bool isAsleep { get; set; }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        float scale = size.X / 30;
        var before = painter.place;
        painter.place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(size / 2) * before;
        body.paint(painter);
        if (this.value is not { } value)
        {
            if (isAsleep)
                veil.paint(painter);
            painter.place = before;
            return;
        }
        // The number can be larger than 9, because dice for money show the whole sum.
        string text = value is >= 0 and <= 9 ? digits[value] : value.ToString();
        float wide = stage!.fonts.width(text, figures);
        painter.text(text, figures, new(-wide / 2, 4), Palette.ink);
        if (value is 6 or 9)
            painter.fill(new(-wide / 2, 5.2f, wide, 1.1f), Palette.ink);
        painter.place = before;
    }

    static readonly string[] digits = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];
}
