using System.Text;

namespace Orvane.Rules;

/// <summary>The texts in the current language: a table of the program, and one of the scenario that is being played.</summary>
public sealed class LocalizeManager
{
    static readonly AsyncLocal<LocalizeManager?> ofFlow = new();
    static readonly Lazy<LocalizeManager> ofProgram = new(() => new LocalizeManager(SystemUtil.systemLanguage));

    public static LocalizeManager Instance => ofFlow.Value ?? ofProgram.Value;

    /// <summary>Sets other texts or another language, only for the calling code and its tasks.</summary>
    public static void seat(LocalizeManager? texts) => ofFlow.Value = texts;

    readonly GameTexts withoutGame = new();
    string localizedGlobalPath;
    Dictionary<string, string>? pLocalizedGlobalStrings;

    public SystemLanguage currentLocale { get; private set; }

    /// <summary>The languages of the first table that was read. Null until then.</summary>
    public List<SystemLanguage>? availableLanguages { get; private set; }

    GameTexts scenario => GM.isSeated ? GM.scenarioController.texts : withoutGame;

    public LocalizeManager(SystemLanguage language, string? globalPath = null)
    {
        currentLocale = language;
        localizedGlobalPath = globalPath ?? Path.Combine(PathGameData.pathToGameDefaultConfigDir, PathGameData.localizationDataFilename);
        loadGlobalLocalizedStrings(localizedGlobalPath);
    }

    public static string str(string? key) => string.IsNullOrEmpty(key) ? "#MissingKey# ()" : Instance.strFor(key);

    public string strFor(string key) => pLocalizedGlobalStrings?.GetValueOrDefault(key) ?? scenario.table?.GetValueOrDefault(key) ?? key;

    public void setLocale(SystemLanguage language)
    {
        currentLocale = language;
        loadGlobalLocalizedStrings(localizedGlobalPath);
        loadLocalLocalizedStrings(scenario.path);
    }

    public void shiftCurrentLocale(bool reverse)
    {
        if (availableLanguages is not { Count: > 1 } languages || languages.IndexOf(currentLocale) is var i && i < 0)
            return;
        setLocale(languages[(i + (reverse ? languages.Count - 1 : 1)) % languages.Count]);
    }

    public bool loadGlobalLocalizedStrings(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return false;
        localizedGlobalPath = path;
        if (readExpanded(path) is not { } table)
            return false;
        pLocalizedGlobalStrings = table;
        return true;
    }

    /// <summary>Reads the texts of a scenario. Also removes the texts of the previous scenario, even if the new one has none.</summary>
    public bool loadLocalLocalizedStrings(string? path)
    {
        var texts = scenario;
        if (texts.path != (path ?? ""))
            texts.table = null;
        texts.path = path ?? "";
        if (string.IsNullOrEmpty(path) || readExpanded(path) is not { } table)
            return false;
        texts.table = table;
        return true;
    }

    Dictionary<string, string>? readExpanded(string path) =>
        localizedCSV2Dictionary(path)?.ToDictionary(pair => pair.Key, pair => TextParserUtil.parse(pair.Value));

    public Dictionary<string, string>? localizedCSV2Dictionary(string path)
    {
        if (!File.Exists(path) || textOf(path) is not { } text)
            return null;
        var records = TextTable.read(text);
        if (records.FirstOrDefault() is not { Count: >= 2 } header || header.Count > 2 && header[0] != "KEY")
            return null;

        int column = header.IndexOf(currentLocale.ToString());
        if (column < 0)
            column = header.IndexOf(languageNamed(header[1]).ToString());
        if (column < 0)
        {
            Debugger.LogWarning("LocalizeManager CSV Error : no language found in " + path);
            return null;
        }
        availableLanguages ??= header.Skip(1).Select(languageNamed).Distinct().ToList();

        var table = new Dictionary<string, string>();
        foreach (var record in records.Skip(1))
            if (record.Count > column && record[0] != "" && record[column] != "" && !record[0].Contains("//"))
                table[record[0]] = record[column];
        return table;
    }

    // A spreadsheet program locks a table while somebody edits it. The game then shows keys instead of texts, but it runs.
    static string? textOf(string path)
    {
        try
        {
            return File.ReadAllText(path, Encoding.UTF8);
        }
        catch (Exception e) when (SystemUtil.isSystemError(e))
        {
            Debugger.LogWarning($"{path} was not read: {e.Message}");
            return null;
        }
    }

    static SystemLanguage languageNamed(string name) => EnumTypes.str2EnumType(name, SystemLanguage.English);
}
