namespace Orvane.App;

/// <summary>Writes numbers and names in the same way on all screens.</summary>
static class Sums
{
    /// <summary>A change: +3, 0, −2.</summary>
    public static string change(int value) => value.ToString("+0;−0;0");

    /// <summary>An amount that is added to something else, with a sign even for 0: +3, +0, −2.</summary>
    public static string added(int value) => value.ToString("+0;−0;+0");

    /// <summary>A number with a proper minus sign: 3, 0, −2.</summary>
    public static string plain(int value) => value.ToString("0;−0");

    /// <summary>A change in whole percent, or a dash if there was nothing before to compare with.</summary>
    public static string percent(float part) => float.IsFinite(part) ? change((int)MathF.Round(part * 100)) + sign : "–";

    /// <summary>A share in whole percent: 31%, or 31 % in French.</summary>
    public static string share(float part) => MathF.Round(part * 100).ToString("0;−0") + sign;

    static string sign => L.currentLocale == SystemLanguage.French ? "\u00A0%" : "%";

    /// <summary>A name and its value with a colon, which languages set differently.</summary>
    public static string pair(string name, object value) => L.str("General_Pair", name, value);

    /// <summary>A name within a sentence, which begins with a small letter. Abbreviations like "T.S.F." keep their capitals.</summary>
    public static string inText(string name) => name == "" || name[1..].StartsWith('.') ? name : char.ToLower(name[0]) + name[1..];

    /// <summary>A name at the beginning of a text, with a capital letter.</summary>
    public static string begun(string name) => name == "" ? "" : char.ToUpper(name[0]) + name[1..];
}
