using System.Globalization;

namespace Orvane.Rules;

/// <summary>The texts that players see, by their keys.</summary>
public static class L
{
    static readonly NumberFormatInfo french = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "\u00A0" };

    /// <summary>The format for large whole numbers: 15,000, or 15 000 in French.</summary>
    public const string whole = "#,0";

    public static string str(string? key) => LocalizeManager.str(key);

    /// <summary>Returns the text with this key, or an empty one if there is no key. Use this for texts that a scenario may leave
    /// out.</summary>
    public static string told(string? key) => string.IsNullOrEmpty(key) ? "" : str(key);

    /// <summary>The name that players see. Empty when `thing` is null.</summary>
    public static string nameOf(QV_CoreModel? thing) => thing == null ? "" : str(thing.name);

    /// <summary>The name of a side within a sentence, for example "the Union".</summary>
    public static string phraseOf(QV_NationSide? side) => side is { nounPhrase: { Length: > 0 } phrase } ? str(phrase) : nameOf(side);

    /// <summary>The text with the values in place of {0}, {1} and so on. If these places are wrong, the text is returned as it is, because
    /// a translator's mistake must not stop a war.</summary>
    public static string str(string? key, params ReadOnlySpan<object?> values)
    {
        string text = LocalizeManager.str(key);
        try
        {
            return string.Format(text, values);
        }
        catch (FormatException)
        {
            return text;
        }
    }

    /// <summary>The number with the separators of the player's language.</summary>
    public static string number(double value, string format = "0.##") =>
        value.ToString(format, currentLocale == SystemLanguage.French ? french : NumberFormatInfo.InvariantInfo);

    /// <summary>Whether a noun after this number is in the singular. In French this is also the case after 0.</summary>
    public static bool isOne(int number) => number is 1 or -1 || number == 0 && currentLocale == SystemLanguage.French;

    public static SystemLanguage currentLocale => LocalizeManager.Instance.currentLocale;
}
