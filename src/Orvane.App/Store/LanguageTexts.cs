namespace Orvane.App;

/// <summary>A text in several languages, as downloaded lists bring it.</summary>
static class LanguageTexts
{
    // Every row of a list shows one.
    const int longest = 10_000;

    /// <summary>Null when the record has none. What names no language is passed over.</summary>
    public static Dictionary<SystemLanguage, string>? read(Dictionary<string, object?> record, string key)
    {
        Dictionary<SystemLanguage, string>? texts = null;
        foreach (var (name, text) in record.GetValueOrDefault(key) as Dictionary<string, object?> ?? [])
            if (Enum.TryParse(name, ignoreCase: false, out SystemLanguage language) && Enum.IsDefined(language))
                (texts ??= []).TryAdd(language, start(text as string ?? ""));
        return texts;
    }

    static string start(string text) => text[..Math.Min(text.Length, longest)];

    /// <summary>In the player's language, else in English, else null.</summary>
    public static string? inLanguage(this Dictionary<SystemLanguage, string> texts) =>
        texts.TryGetValue(L.currentLocale, out string? text) || texts.TryGetValue(SystemLanguage.English, out text) ? text : null;
}
