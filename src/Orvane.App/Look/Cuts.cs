namespace Orvane.App;

/// <summary>The fonts of the game, named by their purpose. All belong to the same family. Use no size below 13. Below size 20 use no extra
/// bold font, because the dots of i and j would touch the letters.</summary>
static class Cuts
{
    public static readonly Font title = new(32, FontWeight.ExtraBold, FontWidth.Condensed);
    public static readonly Font heading = new(22, FontWeight.ExtraBold, FontWidth.Condensed);
    public static readonly Font row = new(17.5f, FontWeight.Bold, FontWidth.Condensed);
    public static readonly Font button = new(16, FontWeight.Bold, FontWidth.SemiCondensed);
    public static readonly Font mark = button.sized(14.5f);
    public static readonly Font body = new(16);
    public static readonly Font caption = new(14.5f, FontWeight.SemiBold, FontWidth.SemiCondensed);
    public static readonly Font note = new(14.5f, FontWeight.Regular, FontWidth.SemiCondensed);
    public static readonly Font regionName = new(14, FontWeight.Bold, FontWidth.Condensed, spacing: 1);
    public static readonly Font seaName = new(15, FontWeight.SemiBold, FontWidth.SemiCondensed, italic: true, spacing: 2);
}
