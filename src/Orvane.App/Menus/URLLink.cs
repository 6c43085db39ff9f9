namespace Orvane.App;

/// A film on the web, with its name and description in several languages.
sealed class URLLink
{
    Dictionary<SystemLanguage, string>? localizedNames,
        localizedDescriptions;

    public string url { get; private set; } = "";

    public string localizedName => localizedNames == null ? "" : inLanguage(localizedNames) ?? "";

    public string localizedDescription =>
        localizedDescriptions == null ? "" : inLanguage(localizedDescriptions) ?? "No Description Available";

    public bool fromDictionary(Dictionary<string, object?>? record)
    {
        if (record is not { Count: > 0 })
            return false;
        if (record.TryGetValue("url", out var address))
            url = Convert.ToString(address, System.Globalization.CultureInfo.InvariantCulture) ?? "";
        localizedNames = texts(record, "locaNames");
        localizedDescriptions = texts(record, "locaDescriptions");
        return true;
    }

    static string? inLanguage(Dictionary<SystemLanguage, string> texts) =>
        texts.TryGetValue(L.currentLocale, out string? text) || texts.TryGetValue(SystemLanguage.English, out text) ? text : null;

    static Dictionary<SystemLanguage, string>? texts(Dictionary<string, object?> record, string key)
    {
        Dictionary<SystemLanguage, string>? texts = null;
        foreach (var (name, text) in record.GetValueOrDefault(key) as Dictionary<string, object?> ?? [])
            if (Enum.TryParse(name, ignoreCase: false, out SystemLanguage language) && Enum.IsDefined(language))
                (texts ??= []).TryAdd(language, text as string ?? "");
        return texts;
    }
}
