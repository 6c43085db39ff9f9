namespace Orvane.Stage;

public static class ColorNames
{
    /// <summary>The usual colours that texts can use by name. A theme can replace them if they are hard to read on its
    /// backgrounds.</summary>
    public static Dictionary<string, Color> usual() =>
        new(StringComparer.OrdinalIgnoreCase)
        {
            ["black"] = Color.Black,
            ["blue"] = Color.Blue,
            ["brown"] = Color.Brown,
            ["cyan"] = Color.Cyan,
            ["darkblue"] = Color.DarkBlue,
            ["green"] = Color.Green,
            ["grey"] = Color.Gray,
            ["lightblue"] = Color.LightBlue,
            ["lime"] = Color.Lime,
            ["magenta"] = Color.Magenta,
            ["maroon"] = Color.Maroon,
            ["navy"] = Color.Navy,
            ["olive"] = Color.Olive,
            ["orange"] = Color.Orange,
            ["purple"] = Color.Purple,
            ["red"] = Color.Red,
            ["silver"] = Color.Silver,
            ["teal"] = Color.Teal,
            ["white"] = Color.White,
            ["yellow"] = Color.Yellow,
        };
}
