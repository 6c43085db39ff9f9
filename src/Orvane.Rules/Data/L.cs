using System.Globalization;

namespace Orvane.Rules;

/// <summary>Texts that players see, by their key.</summary>
public static class L
{
    static readonly NumberFormatInfo withComma = new() { NumberDecimalSeparator = "," };

    public static string str(string? key) => LocalizeManager.str(key);

    /// <summary>What players call it; nothing where there is nothing.</summary>
    public static string nameOf(QV_CoreModel? thing) => thing == null ? "" : str(thing.name);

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

    /// <summary>With the decimal sign of the player's language.</summary>
    public static string number(double value, string format = "0.##") =>
        value.ToString(format, currentLocale == SystemLanguage.French ? withComma : NumberFormatInfo.InvariantInfo);

    public static SystemLanguage currentLocale => LocalizeManager.Instance.currentLocale;
}
