namespace Orvane.App;

/// Figures as the screens write them.
static class Sums
{
    /// +3, 0, −2.
    public static string change(int value) => value.ToString("+0;−0;0");

    /// What is added to something else, if only nothing: +3, +0, −2.
    public static string added(int value) => value.ToString("+0;−0;+0");

    /// 3, 0, −2.
    public static string plain(int value) => value.ToString("0;−0");

    /// By how much something changed, in whole percent; a dash where there is nothing to compare with.
    public static string percent(float part) => float.IsFinite(part) ? change((int)MathF.Round(part * 100)) + sign : "–";

    /// 31%, or 31 % where the language wants it.
    public static string share(float part) => MathF.Round(part * 100).ToString("0;−0") + sign;

    static string sign => L.currentLocale == SystemLanguage.French ? "\u00A0%" : "%";

    /// A name and what belongs to it: languages set the colon differently.
    public static string pair(string name, object value) => L.str("General_Pair", name, value);

    /// In the middle of a sentence. What is short for something, like "T.S.F.", keeps its capitals.
    public static string inText(string name) => name == "" || name[1..].StartsWith('.') ? name : char.ToLower(name[0]) + name[1..];
}
