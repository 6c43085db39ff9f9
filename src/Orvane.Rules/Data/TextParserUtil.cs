namespace Orvane.Rules;

/// <summary>Replaces markup in texts: tokens such as {b}, {red} and {n} become the tags that are understood when a text is drawn.</summary>
public static class TextParserUtil
{
    public enum TextColorType
    {
        black,
        blue,
        brown,
        cyan,
        darkblue,
        green,
        grey,
        lightblue,
        lime,
        magenta,
        maroon,
        navy,
        olive,
        orange,
        purple,
        red,
        silver,
        teal,
        white,
        yellow,
    }

    static readonly string[] colours = Enum.GetNames<TextColorType>();

    static readonly KeyValuePair<string, string>[] markup =
    [
        new("§", "\n"),
        new("{n}", "\n"),
        new("{b}", "<b>"),
        new("{i}", "<i>"),
        new("{/b}", "</b>"),
        new("{/i}", "</i>"),
        .. colours.Select(colour => new KeyValuePair<string, string>($"{{{colour}}}", $"<color={colour}>")),
        .. colours.Select(colour => new KeyValuePair<string, string>($"{{/{colour}}}", "</color>")),
    ];

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static string? parse(string? text)
    {
        if (text == null || text.IndexOfAny(['{', '§']) < 0)
            return text;
        foreach (var (token, replacement) in markup)
            text = text.Replace(token, replacement, StringComparison.Ordinal);
        return text;
    }

    public static string toColor(string text, TextColorType color) => $"<color={color}>{text}</color>";
}
