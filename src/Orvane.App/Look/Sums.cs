namespace Orvane.App;

/// <summary>Writes numbers and names so that they look the same on all screens.</summary>
static class Sums
{
    /// <summary>Writes a change with its sign: +3, 0, −2.</summary>
    public static string change(int value) => value.ToString("+0;−0;0");

    /// <summary>Writes a number that is added to a sum. Even 0 has a sign: +3, +0, −2.</summary>
    public static string added(int value) => value.ToString("+0;−0;+0");

    /// <summary>Writes a number with the typographic minus sign, which is longer than a hyphen: 3, 0, −2.</summary>
    public static string plain(int value) => value.ToString("0;−0");

    /// <summary>Writes a change as a whole percentage, or a dash if it cannot be calculated because the old value was 0.</summary>
    public static string percent(float part) => float.IsFinite(part) ? change((int)MathF.Round(part * 100)) + sign : "–";

    /// <summary>Writes a share as a whole percentage: 31%, or 31 % in French.</summary>
    public static string share(float part) => MathF.Round(part * 100).ToString("0;−0") + sign;

    static string sign => L.currentLocale == SystemLanguage.French ? "\u00A0%" : "%";

    /// <summary>Writes a name and its value with a colon between them. In French there is a space before the colon.</summary>
    public static string pair(string name, object value) => L.str("General_Pair", name, value);

    /// <summary>Returns the name for use within a sentence, beginning with a small letter. Abbreviations like "T.S.F." keep their
    /// capitals.</summary>
    public static string inText(string name) => name == "" || name[1..].StartsWith('.') ? name : char.ToLower(name[0]) + name[1..];

    /// <summary>Returns the name for use at the beginning of a text, with a capital letter.</summary>
    public static string begun(string name) => name == "" ? "" : char.ToUpper(name[0]) + name[1..];
}
