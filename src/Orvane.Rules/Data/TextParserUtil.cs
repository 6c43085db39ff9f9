using System.Text;

namespace Orvane.Rules;

/// <summary>Markup of texts: tokens such as {b}, {red} and {n} become the tags that the text painter knows.</summary>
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

    public static string toColor(string text, Colour color) => $"<color=#{ConvertUtil.ColorToHex(color)}>{text}</color>";

    public static string intToDeltaString(int i, bool zeroIsPlus = false) => i > 0 || i == 0 && zeroIsPlus ? $"+{i}" : $"{i}";

    // Signs that an address cannot hold, with their codes in the western code page.
    const string escaped = "\u017D\u017E\u0178¡¢£¤¥¦§¨©ªÀÁÂÃÄÅÆÇÈÉÊËÌÍÎÏÐÑÒÓÔÕÖÙÚÛÜÝÞßàáâãäåæçèéêëìíîïðñòóôõöùúûüýþÿ#<>{}|^~[]`;?@=&$";

    public static string escapeFilePath(string path)
    {
        var result = new StringBuilder(path.Length);
        foreach (char c in path.Replace('\\', '/'))
            if (escaped.Contains(c))
                result.Append('%').Append(westernCode(c).ToString("X2"));
            else
                result.Append(c);
        return Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(result.ToString()));
    }

    static int westernCode(char c) =>
        c switch
        {
            '\u017D' => 0x8E,
            '\u017E' => 0x9E,
            '\u0178' => 0x9F,
            _ => c,
        };
}
