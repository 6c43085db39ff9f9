namespace Orvane.App;

/// <summary>The files of the documents that ship with the game and with scenarios, in the player's language or else in English. Null when
/// there is no such document.</summary>
static class GameDocuments
{
    public static string? rules => inLanguage(PathGameData.fullNameToRuleFile);

    public static string? emailManual => inLanguage(PathGameData.fullNameToPBEMManualFile);

    public static string? descriptionOf(string scenario) =>
        inLanguage(language => PathGameData.fullNameToScenarioDescFile(scenario, language));

    static string? inLanguage(Func<string, string> file) =>
        new[] { L.currentLocale.ToString(), nameof(SystemLanguage.English) }.Select(file).FirstOrDefault(File.Exists);
}
