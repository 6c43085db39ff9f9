using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

// Reads and writes the player's own settings. Also reads the default settings that ship with the
// game, and the debug parameters of developers.
public partial class QV_UserProfile
{
    public Dictionary<string, object?> toDictionary()
    {
        var record = Setting.all.ToDictionary(setting => setting.key, setting => setting.of(this));
        record["difficultyLevel"] = EnumTypes.enumType2Int(aiLevel);
        return new() { ["userProfile"] = record };
    }

    /// <summary>Returns a copy of the profile in which changes can be tried. `takeChanges` can then copy them into this profile.</summary>
    public QV_UserProfile copy() => (QV_UserProfile)MemberwiseClone();

    /// <summary>Copies only the settings that differ between `before` and `after`, because other settings of this profile may have changed
    /// in the meantime.</summary>
    public void takeChanges(QV_UserProfile before, QV_UserProfile after)
    {
        foreach (var setting in Setting.all)
            if (!Equals(setting.of(before), setting.of(after)))
                setting.give(this, setting.of(after));
    }

    readonly KeptFile kept = new();

    public bool save(bool force) =>
        force ? prepareSave()() : ParserUtil.save(toDictionary(), PathGameData.gameUserConfigFile, force: false);

    /// <summary>Prepares to save the current settings. The returned function writes them, on any thread. It
    /// returns false when that failed.</summary>
    public Func<bool> prepareSave() => kept.prepare(PathGameData.gameUserConfigFile, copy().toDictionary);

    /// <summary>Reads the player's settings or, if that is not possible, the default ones. False when neither can be read.
    /// The profile then keeps its values.</summary>
    public bool load()
    {
        loadDebugParams();
        pbemMode = SharedData.pbemMode;
        bool isRead = loadUserData() || loadDefaultData();
        SharedData.pbemMode = pbemMode;
        return isRead;
    }

    public bool loadUserData()
    {
        string path = PathGameData.gameUserConfigFile;
        // Before the program is started for the first time, the player has no file of settings yet.
        if (!File.Exists(path))
            return false;
        if (read(path) is not { } file)
            return warned("User preferences file cannot be read : ", path);
        if (getFromDict<Dictionary<string, object?>>(file, "userProfile") is not { } record)
            return warned("User preferences file does not have a valid format : ", path);

        language = record.ContainsKey("language") ? getEnumFromDict(record, "language", SystemLanguage.English) : L.currentLocale;
        readSettings(record, withHistory: true);
        lastSave = getStringFromDict(record, "lastSave", "");
        if (getFromDict<Dictionary<string, object?>>(record, "pbemOpponents") is { } opponents)
            pbemOpponents = opponents.ToDictionary(pair => pair.Key, pair => pair.Value as string ?? "");
        return true;
    }

    /// <summary>Reads the configuration that ships with the game. It contains settings, but no history.</summary>
    public bool loadDefaultData()
    {
        string path = PathGameData.gameDefaultConfigFile;
        if (read(path) is not { } file)
            return warned("Default preferences file not found : ", path);
        if (!file.ContainsKey("defaultProfile"))
            return warned("Default preferences file does not have a valid format : ", path);
        var record = getFromDict<Dictionary<string, object?>>(file, "defaultProfile", []);

        var texts = LocalizeManager.Instance;
        language =
            texts.availableLanguages?.Contains(texts.currentLocale) == true
                ? texts.currentLocale
                : getEnumFromDict(record, "language", SystemLanguage.English);
        readSettings(record, withHistory: false);
        return true;
    }

    void readSettings(Dictionary<string, object?> record, bool withHistory)
    {
        foreach (var setting in Setting.all)
            if ((withHistory || !setting.isHistory) && setting.key is not ("language" or "pbemOpponents"))
                setting.read(this, record);
        aiLevel = EnumTypes.int2EnumType<DifficultyLevelType>(getInt32FromDict(record, "difficultyLevel", (int)SharedData.defaultAILevel));
    }

    /// <summary>The first faulty line in the file of debug parameters, which is then not used. Null when there is none.</summary>
    public long? faultyDebugLine { get; private set; }

    /// <summary>Reads the debug parameters for developers. The keys may be under "debugParams" or at the top level of the file.</summary>
    public bool loadDebugParams()
    {
        if (read(PathGameData.gameDebugParamsFile) is not { } file)
        {
            SystemUtil.tried(() => faultyDebugLine = ParserUtil.faultyLine(PathGameData.gameDebugParamsFile));
            return false;
        }
        var record = file.ContainsKey("debugParams") ? getFromDict<Dictionary<string, object?>>(file, "debugParams") : file;

        SharedData.debugMode = getBooleanFromDict(record, "zunDebugMode", false);
        SharedData.battleSpeedLand = getFloatFromDict(record, "combatSpeedLand", SharedData.battleSpeedLand);
        SharedData.battleSpeedSea = getFloatFromDict(record, "combatSpeedSea", SharedData.battleSpeedSea);
        SharedData.battleSpeedAir = getFloatFromDict(record, "combatSpeedAir", SharedData.battleSpeedAir);
        SharedData.debugModeNoAirBattle = getBooleanFromDict(record, "noAirBattle", SharedData.debugModeNoAirBattle);
        SharedData.mainTimeScale = getFloatFromDict(record, "mainTimeScale", SharedData.mainTimeScale);
        SharedData.pbemMode = getBooleanFromDict(record, "pbemMode", SharedData.pbemMode);

        foreach (var phase in EnumTypes.enum2ValuesArray<GamePhaseType>())
            if (phase != GamePhaseType.None)
                setEnabled(phase, getBooleanFromDict(record, phase.ToString(), true));
        return true;
    }

    static Dictionary<string, object?>? read(string path)
    {
        try
        {
            return ParserUtil.load(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogException(e);
            return null;
        }
    }

    static bool warned(string message, string path)
    {
        Debugger.LogWarning($"[UserProfile] {message}{path}");
        return false;
    }
}
