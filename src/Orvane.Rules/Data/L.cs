namespace Orvane.Rules;

/// <summary>Texts that players see, by their key.</summary>
public static class L
{
    public static string str(string? key) => LocalizeManager.str(key);
    public static SystemLanguage currentLocale => LocalizeManager.Instance.currentLocale;
}
