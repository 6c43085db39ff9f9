using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

// The player's own configuration, the one that ships, and the developers' switches.
public partial class QV_UserProfile
{
    public Dictionary<string, object?> toDictionary() =>
        new()
        {
            ["userProfile"] = new Dictionary<string, object?>
            {
                ["userName"] = userName,
                ["userEmail"] = userEmail,
                ["soundVolume"] = soundVolume,
                ["musicVolume"] = musicVolume,
                ["ambientSndVolume"] = ambientSndVolume,
                ["language"] = language,
                ["screen"] = screen,
                ["tutorial"] = showTutorialsOnTop,
                ["tutorialCards"] = showTutorialCards,
                ["cardMessages"] = showCardMessages,
                ["fow"] = enableFogOfWar,
                ["localSummaries"] = alwaysDisplaySummary,
                ["allowAIAutoPass"] = aiAutoPass,
                ["aiAutoPassDelay"] = aiAutoPassDelay,
                ["showMoveWithoutArmyAlertHints"] = showMoveWithoutArmyAlertHints,
                ["autoSave"] = autoSave,
                ["lastScenario"] = lastScenario,
                ["lastMatchType"] = lastMatchType,
                ["lastMatchName"] = lastMatchName,
                ["lastMatchId"] = lastMatchId,
                ["lastSave"] = lastSave,
                ["lastWiningScore"] = lastWinningScore,
                ["multiplayerPlayingTurnDuration"] = multiplayerPlayingTurnDuration,
                ["difficultyLevel"] = EnumTypes.enumType2Int(aiLevel),
                ["animations"] = enableAnimations,
                ["aiAnimations"] = enableAIAnimations,
                ["pbemSavesPath"] = pathToPBEMSavesDir,
                ["pbemOpponents"] = pbemOpponents,
                ["deletePBEMZipSaves"] = deletePBEMZipSavesAfterImport,
                ["sendPBEMSavesWithUserClient"] = sendPBEMSavesWithUserClient,
                ["showDLDLAlert"] = showDLDontLeaveAppAlert,
                ["storeSortType"] = storeSortType,
                ["newGameLaunchedCount"] = newGameLaunchedCount,
                ["newMultiplayerGameLaunchedCount"] = newMultiplayerGameLaunchedCount,
                ["completedScenarios"] = completedScenariosCurrentVersion,
                ["reviewRequested"] = reviewRequestedForCurrentVersion,
                ["lastVersion"] = lastGameVersionRun,
                ["osConsentAsked"] = notificationConsentAsked,
            },
        };

    public bool save(bool force) => ParserUtil.save(toDictionary(), PathGameData.gameUserConfigFile, force);

    /// False when neither configuration can be read; the profile then keeps what it was made with.
    public bool load()
    {
        loadDebugParams();
        return loadUserData() || loadDefaultData();
    }

    public bool loadUserData()
    {
        string path = PathGameData.gameUserConfigFile;
        // Whoever starts the game for the first time has none yet.
        if (!File.Exists(path))
            return false;
        if (read(path) is not { } file)
            return warned("User preferences file cannot be read : ", path);
        if (getFromDict<Dictionary<string, object?>>(file, "userProfile") is not { } record)
            return warned("User preferences file does not have a valid format : ", path);

        language = record.ContainsKey("language") ? getEnumFromDict(record, "language", SystemLanguage.English) : L.currentLocale;
        readOptions(record);

        lastWinningScore = getInt32FromDict(record, "lastWiningScore", lastWinningScore);
        multiplayerPlayingTurnDuration = getInt32FromDict(record, "multiplayerPlayingTurnDuration", multiplayerPlayingTurnDuration);
        lastScenario = getStringFromDict(record, "lastScenario", lastScenario);
        lastSave = getStringFromDict(record, "lastSave", "");
        lastMatchType = getEnumFromDict(record, "lastMatchType", lastMatchType);
        lastMatchName = getStringFromDict(record, "lastMatchName", lastMatchName);
        lastMatchId = getGuidFromDict(record, "lastMatchId", lastMatchId);
        pathToPBEMSavesDir = getFromDict(record, "pbemSavesPath", pathToPBEMSavesDir);
        deletePBEMZipSavesAfterImport = getBooleanFromDict(record, "deletePBEMZipSaves", deletePBEMZipSavesAfterImport);
        sendPBEMSavesWithUserClient = getBooleanFromDict(record, "sendPBEMSavesWithUserClient", sendPBEMSavesWithUserClient);
        if (getFromDict<Dictionary<string, object?>>(record, "pbemOpponents") is { } opponents)
            pbemOpponents = opponents.ToDictionary(pair => pair.Key, pair => pair.Value as string ?? "");
        return true;
    }

    /// The configuration that ships has options, but no history.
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
        readOptions(record);
        return true;
    }

    void readOptions(Dictionary<string, object?> record)
    {
        soundVolume = getFloatFromDict(record, "soundVolume", soundVolume);
        ambientSndVolume = getFloatFromDict(record, "ambientSndVolume", ambientSndVolume);
        musicVolume = getFloatFromDict(record, "musicVolume", musicVolume);
        userName = getStringFromDict(record, "userName", userName);
        userEmail = getStringFromDict(record, "userEmail", userEmail);
        screen = getStringFromDict(record, "screen", screen);
        showTutorialsOnTop = getBooleanFromDict(record, "tutorial", showTutorialsOnTop);
        showTutorialCards = getBooleanFromDict(record, "tutorialCards", showTutorialCards);
        aiAutoPass = getBooleanFromDict(record, "allowAIAutoPass", aiAutoPass);
        aiAutoPassDelay = getUInt32FromDict(record, "aiAutoPassDelay", aiAutoPassDelay);
        aiLevel = EnumTypes.int2EnumType<DifficultyLevelType>(getInt32FromDict(record, "difficultyLevel", (int)SharedData.defaultAILevel));
        showCardMessages = getBooleanFromDict(record, "cardMessages", showCardMessages);
        enableFogOfWar = getBooleanFromDict(record, "fow", enableFogOfWar);
        alwaysDisplaySummary = getBooleanFromDict(record, "localSummaries", alwaysDisplaySummary);
        autoSave = getBooleanFromDict(record, "autoSave", autoSave);
        showMoveWithoutArmyAlertHints = getBooleanFromDict(record, "showMoveWithoutArmyAlertHints", showMoveWithoutArmyAlertHints);
        enableAnimations = getBooleanFromDict(record, "animations", enableAnimations);
        enableAIAnimations = getBooleanFromDict(record, "aiAnimations", enableAIAnimations);
        showDLDontLeaveAppAlert = getBooleanFromDict(record, "showDLDLAlert", showDLDontLeaveAppAlert);
        newGameLaunchedCount = getUInt32FromDict(record, "newGameLaunchedCount", newGameLaunchedCount);
        newMultiplayerGameLaunchedCount = getUInt32FromDict(record, "newMultiplayerGameLaunchedCount", newMultiplayerGameLaunchedCount);
        completedScenariosCurrentVersion = getInt32FromDict(record, "completedScenarios", completedScenariosCurrentVersion);
        lastGameVersionRun = getStringFromDict(record, "lastVersion", lastGameVersionRun);
        reviewRequestedForCurrentVersion = getBooleanFromDict(record, "reviewRequested", reviewRequestedForCurrentVersion);
        storeSortType = getEnumFromDict(record, "storeSortType", storeSortType);
        notificationConsentAsked = getBooleanFromDict(record, "osConsentAsked", notificationConsentAsked);
    }

    /// A file for developers. Its keys may also stand at the top.
    public bool loadDebugParams()
    {
        if (read(PathGameData.gameDebugParamsFile) is not { } file)
            return false;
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
