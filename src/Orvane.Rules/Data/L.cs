namespace Orvane.Rules;

/// Texts that players see, by their key.
public static class L
{
    public static string str(string? key) => LocalizeManager.str(key);

    public static SystemLanguage currentLocale => LocalizeManager.Instance.currentLocale;
}
