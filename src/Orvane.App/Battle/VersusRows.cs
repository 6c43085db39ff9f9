namespace Orvane.App;

/// <summary>Rows that compare two numbers: the attacker's on the left, the defender's on the right,
/// and between them what they mean.</summary>
static class VersusRows
{
    static readonly Font figures = new(18.5f, FontWeight.Bold, FontWidth.Condensed),
        large = new(25, FontWeight.ExtraBold, FontWidth.Condensed);

    public static Node counts(string icon, string text, int attacker, int defender) =>
        row(icon, text, $"{attacker}", $"{defender}", figures, null, null);

    /// <summary>Returns a row that compares what both sides have gained or lost. Each number has a plus or minus sign.</summary>
    public static Node changes(string icon, string text, int attacker, int defender, bool isMain = false) =>
        row(
            icon,
            text,
            Sums.added(attacker),
            Sums.added(defender),
            isMain ? large : figures,
            isMain ? Palette.variationColor(attacker) : null,
            isMain ? Palette.variationColor(defender) : null
        );

    static Node row(string icon, string text, string attacker, string defender, Font font, Color? first, Color? second) =>
        new Node
        {
            stretch = Stretch.Width,
            height = font == large ? 36 : 31,
            children =
            {
                new Label(attacker)
                {
                    font = font,
                    color = first,
                    anchor = Anchor.left,
                },
                new Row
                {
                    anchor = Anchor.center,
                    gap = 9,
                    color = Palette.secondary,
                    children =
                    {
                        icon == "" ? [] : [Icons.image(icon, 17)],
                        new Label(text) { font = Cuts.caption.sized(15.5f) },
                    },
                },
                new Label(defender)
                {
                    font = font,
                    color = second,
                    anchor = Anchor.right,
                },
            },
        };
}
