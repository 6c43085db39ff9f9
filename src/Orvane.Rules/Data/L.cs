using System.Globalization;

namespace Orvane.Rules;

/// <summary>Texts that players see, by their key.</summary>
public static class L
{
    static readonly NumberFormatInfo french = new() { NumberDecimalSeparator = ",", NumberGroupSeparator = "\u00A0" };

    /// <summary>Of a large number: 15,000, or 15 000 in French.</summary>
    public const string whole = "#,0";

    public static string str(string? key) => LocalizeManager.str(key);

    /// <summary>A text that a scenario may leave out.</summary>
    public static string told(string? key) => string.IsNullOrEmpty(key) ? "" : str(key);

    /// <summary>What players call it; nothing where there is nothing.</summary>
    public static string nameOf(QV_CoreModel? thing) => thing == null ? "" : str(thing.name);

    /// <summary>What a side is called within a sentence: "the Union".</summary>
    public static string phraseOf(QV_NationSide? side) => side is { nounPhrase: { Length: > 0 } phrase } ? str(phrase) : nameOf(side);

    /// <summary>With values in its places {0}, {1} ... A text whose places are
    /// wrong shows as it stands: no translator's slip may stop a war.</summary>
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

    /// <summary>With the signs of the player's language.</summary>
    public static string number(double value, string format = "0.##") =>
        value.ToString(format, currentLocale == SystemLanguage.French ? french : NumberFormatInfo.InvariantInfo);

    /// <summary>What is counted stands in the singular. In French it does so after 0, too.</summary>
    public static bool isOne(int number) => number is 1 or -1 || number == 0 && currentLocale == SystemLanguage.French;

    public static SystemLanguage currentLocale => LocalizeManager.Instance.currentLocale;
}
