namespace Orvane.App;

static class Colors
{
    /// <summary>Of a value that rose, fell or stayed.</summary>
    public static Color variationColor(int delta) =>
        delta > 0 ? Palette.signal
        : delta < 0 ? Palette.alarm
        : Color.White;
}
