namespace Orvane.App;

/// <summary>Reads texts in several languages from downloaded lists.</summary>
static class LanguageTexts
{
    // The longest text that is kept, in characters. Longer ones are cut, because a list shows each text in one of its rows.
    const int longest = 10_000;

    /// <summary>Reads the texts that are stored under `key`. Returns null if there are none. Languages that the game does not know are
    /// ignored.</summary>
    public static Dictionary<SystemLanguage, string>? read(Dictionary<string, object?> record, string key)
    {
        Dictionary<SystemLanguage, string>? texts = null;
        foreach (var (name, text) in record.GetValueOrDefault(key) as Dictionary<string, object?> ?? [])
            if (Enum.TryParse(name, ignoreCase: false, out SystemLanguage language) && Enum.IsDefined(language))
                (texts ??= []).TryAdd(language, start(text as string ?? ""));
        return texts;
    }

    static string start(string text) => text[..Math.Min(text.Length, longest)];

    /// <summary>Returns the text in the player's language, otherwise in English, otherwise null.</summary>
    public static string? inLanguage(this Dictionary<SystemLanguage, string> texts) =>
        texts.TryGetValue(L.currentLocale, out string? text) || texts.TryGetValue(SystemLanguage.English, out text) ? text : null;
}
