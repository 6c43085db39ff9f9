namespace Orvane.App;

/// <summary>A link to a video on the web. Its name and description are available in several languages.</summary>
sealed class URLLink
{
    Dictionary<SystemLanguage, string>? localizedNames,
        localizedDescriptions;

    public string url { get; private set; } = "";

    public string localizedName => localizedNames == null ? "" : localizedNames.inLanguage() ?? "";

    public string localizedDescription =>
        localizedDescriptions == null ? "" : localizedDescriptions.inLanguage() ?? "No Description Available";

    public bool fromDictionary(Dictionary<string, object?>? record)
    {
        if (record is not { Count: > 0 })
            return false;
        if (record.TryGetValue("url", out var address))
            url = Convert.ToString(address, System.Globalization.CultureInfo.InvariantCulture) ?? "";
        localizedNames = LanguageTexts.read(record, "locaNames");
        localizedDescriptions = LanguageTexts.read(record, "locaDescriptions");
        return true;
    }
}
