namespace Orvane.App;

/// <summary>Figures as the screens write them.</summary>
static class Sums
{
    /// <summary>+3, 0, −2.</summary>
    public static string change(int value) => value.ToString("+0;−0;0");

    /// <summary>What is added to something else, if only nothing: +3, +0, −2.</summary>
    public static string added(int value) => value.ToString("+0;−0;+0");

    /// <summary>3, 0, −2.</summary>
    public static string plain(int value) => value.ToString("0;−0");

    /// <summary>By how much something changed, in whole percent; a dash where there is nothing to compare with.</summary>
    public static string percent(float part) => float.IsFinite(part) ? change((int)MathF.Round(part * 100)) + sign : "–";

    /// <summary>31%, or 31 % where the language wants it.</summary>
    public static string share(float part) => MathF.Round(part * 100).ToString("0;−0") + sign;

    static string sign => L.currentLocale == SystemLanguage.French ? "\u00A0%" : "%";

    /// <summary>A name and what belongs to it: languages set the colon differently.</summary>
    public static string pair(string name, object value) => L.str("General_Pair", name, value);

    /// <summary>In the middle of a sentence. What is short for something, like "T.S.F.", keeps its capitals.</summary>
    public static string inText(string name) => name == "" || name[1..].StartsWith('.') ? name : char.ToLower(name[0]) + name[1..];

    /// <summary>Where it stands alone.</summary>
    public static string begun(string name) => name == "" ? "" : char.ToUpper(name[0]) + name[1..];
}
