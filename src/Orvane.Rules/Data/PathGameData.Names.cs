namespace Orvane.Rules;

/// <summary>Names all folders and files of the game. Players have saves with these names, so they must not change.</summary>
public static partial class PathGameData
{
    public const string gameDataDir = "Data";
    public const string gameConfigDir = "Config";
    public const string gameRulesDir = "Rules";
    public const string gameAIDir = "AI";
    public const string gameImagesDir = "Images";
    public const string gameCursorDir = "Cursors";
    public const string gameSoundsDir = "Sounds";
    public const string gameMusicDir = "Music";
    public const string gameLevelsDir = "Scenarios";
    public const string gameLevelsImagesDir = "Images";
    public const string gameUserDir = "ZUNData";
    public const string gameSavesDir = "Saves";
    public const string gameLogsDir = "Logs";
    public const string gameAutoSaveDirName = "Autosave";
    public const string gameAutoSavePreviousPhaseDirName = "AutosavePrevPhase";
    public const string gameAutoSavePreviousPlayerDirName = "AutosavePrevPlayerTurn";
    public const string gameAutoSaveTurnStartDirName = "AutosaveTurnStart";

    /// <summary>The automatic saves, newest first.</summary>
    public static readonly IReadOnlyList<string> gameAutoSaves =
    [
        gameAutoSaveDirName,
        gameAutoSavePreviousPhaseDirName,
        gameAutoSaveTurnStartDirName,
        gameAutoSavePreviousPlayerDirName,
    ];

    /// <summary>Whether the name is that of an automatic save. These are overwritten again and again, so no
    /// other save may have such a name.</summary>
    public static bool isAutosave(string save) => gameAutoSaves.Contains(save, StringComparer.OrdinalIgnoreCase);

    public const string pbemZipBackupDir = "PBEM_Zip_Backup";
    public const string scenarioUnitsResourcesDir = "Units";
    public const string scenarioCardsResourcesDir = "Cards";
    public const string scenarioTutorialResourcesDir = "Tutorial";
    public const string scenarioCustomResourcesDir = "Scenario";
    public const string scenarioNationsResourcesDir = "Nations";
    public const string scenarioRegionsResourcesDir = "Regions";
    public const string scenarioStructuresResourcesDir = "Structures";
    public const string scenarioTerrainTypesResourcesDir = "TerrainTypes";
    public const string s3ServerScenariosFolder = "Scenarios";
    public const string s3ServerThumbnailsFolder = "Thumbnails";

    public const string dataFileExt = ".json";
    public const string scenarioDataFileName = "scenario" + dataFileExt;
    public const string regionsDataFilename = "regions" + dataFileExt;
    public const string structuresDataFilename = "structures" + dataFileExt;
    public const string nationsDataFileName = "nations" + dataFileExt;
    public const string unitsDataFileName = "units" + dataFileExt;
    public const string cardsDataFileName = "cards" + dataFileExt;
    public const string terrainsDataFileName = "terrainTypes" + dataFileExt;
    public const string theatersDataFileName = "theatres" + dataFileExt;
    public const string phasesDataFileName = "phases" + dataFileExt;
    public const string playersDataFileName = "players" + dataFileExt;
    public const string statisticsDataFileName = "stats" + dataFileExt;
    public const string scenarioAIFilename = "scenarioAI" + dataFileExt;
    public const string configDataFileName = "cfg" + dataFileExt;
    public const string addressesFileName = "addresses" + dataFileExt;
    public const string debugParamsFileName = "debugParams" + dataFileExt;
    public const string debugCmdFilename = "debugCmd" + dataFileExt;
    public const string storeProductListFilename = "scenarios" + dataFileExt;
    public const string storeProductListTestingFilename = "scenariosTesting" + dataFileExt;
    public const string tutoVideoListFilename = "tutoVideos" + dataFileExt;

    public const string achievementFilename = ".achievements";
    public const string localizationDataFilename = "localization.csv";
    public const string aiRoleDataFilename = "AIRoles.csv";
    public const string aiProfilFileExt = ".json";
    public const string scenarioDescFilename = "{0}_Desc_{1}";
    public const string rulesFilename = "Rules_{0}";
    public const string pbemManualFilename = "PBEM_Manual_{0}";
    public const string scenarioDescFileExt = ".pdf";
    public const string rulesFileExt = ".pdf";
    public const string pbemManualFileExt = ".pdf";
    public const string defaultSoundFileExtension = ".mp3";
    public const string defaultMusicFileExtension = ".mp3";
    public const string optionsResourcesLanguagesFlagPath = "Graphics/GUI/Options/Languages/";
    public const string menuBackground = "Graphics/GUI/Menu/Background";
    public const string menuBanners = "Graphics/GUI/Menu/Banners";
    public const string menuPoster = "Graphics/GUI/Menu/Poster";
    public const string sealDividers = "Graphics/GUI/Menu/Seal_dividers";
    public const string sealPress = "Graphics/GUI/Menu/Seal_press";
}
