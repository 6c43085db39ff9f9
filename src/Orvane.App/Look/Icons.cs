namespace Orvane.App;

/// Single-colour masks, drawn in white; they take the colour of the texts around them.
static class Icons
{
    static readonly string folder = Path.Combine("Data", "Images", "Icons");

    public static string path(string name) => Path.Combine(folder, name + ".png");

    public static Image image(string name, float size, Color? color = null) =>
        new(path(name)) { isIcon = true, width = size, height = size, color = color };
}
