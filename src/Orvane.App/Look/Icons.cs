namespace Orvane.App;

/// Single-colour masks, drawn in white; they take the colour of the texts around them.
static class Icons
{
    public static readonly string folder = Path.Combine("Data", "Images");

    public static string path(string name) => Path.Combine(folder, "Icons", name + ".png");

    /// Soldiers, ships and aircraft, as they stand on counters.
    public static string figure(string name) => Path.Combine(folder, "Figures", name + ".png");

    /// The typeface has no stars.
    public static string withStars(string text) => text.Replace("★", $"<icon={path("victory-points")}>");

    public static Image image(string name, float size, Color? color = null) =>
        new(path(name))
        {
            isIcon = true,
            width = size,
            height = size,
            color = color,
        };
}
