using System.Text.RegularExpressions;

namespace Orvane.Rules;

// Full paths. An empty path means that there is no such folder or file.
public static partial class PathGameData
{
    static readonly AsyncLocal<string?> dataRootOfFlow = new();
    static readonly AsyncLocal<string?> assetsRootOfFlow = new();
    static string? dataRootOfProgram;
    static readonly string shippedAssets = findAssets();

    /// <summary>Everything that the program writes is below this folder. The option --data or the
    /// variable ORVANE_DATA changes it.</summary>
    public static string dataRoot
    {
        get => dataRootOfFlow.Value ?? (dataRootOfProgram ??= usualFolder());
        set => dataRootOfProgram = Path.GetFullPath(value);
    }

    public static string assetsRoot => assetsRootOfFlow.Value ?? shippedAssets;

    /// <summary>Sets other folders, only for the calling code and its tasks, so that tests and tools can run side by side.</summary>
    public static void useFolders(string? data, string? assets = null) => (dataRootOfFlow.Value, assetsRootOfFlow.Value) = (data, assets);

    static string usualFolder()
    {
        if (Environment.GetEnvironmentVariable("ORVANE_DATA") is { Length: > 0 } named)
            return Path.GetFullPath(named);
        const Environment.SpecialFolder data = Environment.SpecialFolder.LocalApplicationData;
        string home = Environment.GetFolderPath(data, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(home == "" ? AppContext.BaseDirectory : home, "BannersOfOrvane");
    }

    // The assets are next to an installed program. For a program built in a checkout, they are at the top of the checkout.
    static string findAssets()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, "assets");
        if (Directory.Exists(beside))
            return beside;
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Orvane.slnx")))
                return Path.Combine(folder.FullName, "assets");
        return beside;
    }

    static string join(string? p1, string? p2, string? p3 = null) => SystemUtil.combinePath(p1, p2, p3);

    // The path of a file whose name comes from a scenario or a received archive. Empty if the name leads out of the folder.
    static string inside(string folder, string? name) => string.IsNullOrEmpty(name) ? folder : SystemUtil.pathInside(folder, name) ?? "";

    public static string pathToGameDataDir => join(assetsRoot, gameDataDir);
    public static string pathToGameDefaultConfigDir => join(pathToGameDataDir, gameConfigDir);
    public static string gameDefaultConfigFile => join(pathToGameDefaultConfigDir, configDataFileName);
    public static string gameAddressesFile => join(pathToGameDefaultConfigDir, addressesFileName);
    public static string gameDefaultAchievementFile => join(pathToGameDefaultConfigDir, "achievements" + dataFileExt);
    public static string pathToGameAIDir => join(pathToGameDefaultConfigDir, gameAIDir);

    public static string fullNameToRuleFile(string language) => join(pathToGameDefaultConfigDir, gameRulesDir, rulesFile(language));

    public static string fullNameToPBEMManualFile(string language) =>
        join(pathToGameDefaultConfigDir, gameRulesDir, pbemManualFile(language));

    public static string pathToGraphics() => join(pathToGameDataDir, gameImagesDir);

    public static string fullnameToGraphics(string name) => inside(pathToGraphics(), name);

    public static string pathToCursors() => join(pathToGraphics(), gameCursorDir);

    public static string fullnameToCursors(string name) => inside(pathToCursors(), name);

    public static string pathToGameSoundDir => join(pathToGameDataDir, gameSoundsDir);
    public static string pathToDefaultScenarios => join(assetsRoot, gameLevelsDir);

    /// <summary>The folder of a scenario. Without a name, the folder that contains the downloaded scenarios.</summary>
    public static string pathToScenario(string? scenarioDirName)
    {
        bool ships = scenarioDirName != null && SharedData.defaultScenarios.Contains(scenarioDirName);
        return inside(ships ? pathToDefaultScenarios : pathToDownloadedScenarios, scenarioDirName);
    }

    public static string pathToDownloadedScenarios => join(dataRoot, gameLevelsDir);

    public static string pathToDownloadedScenario(string? name) => inside(pathToDownloadedScenarios, name);

    public static List<DirectoryInfo>? scenarioDirs()
    {
        List<DirectoryInfo> all = [.. foldersIn(pathToDownloadedScenarios), .. foldersIn(pathToDefaultScenarios)];
        return all.Count > 0 ? all : null;
    }

    // Before the first download the folder does not exist, which is no reason for a warning.
    static List<DirectoryInfo> foldersIn(string path) => Directory.Exists(path) ? SystemUtil.getAllDirNameFromPath(path) ?? [] : [];

    public static string pathToGraphics(string scenarioDirName) => join(pathToScenario(scenarioDirName), gameLevelsImagesDir);

    static string picture(string scenarioDirName, string kind, string? name) =>
        join(pathToGraphics(scenarioDirName), kind) is { Length: > 0 } folder ? inside(folder, name) : "";

    public static string fullnameToNationsGraphics(string scenario, string? name) => picture(scenario, scenarioNationsResourcesDir, name);

    public static string fullnameToScenarioGraphics(string scenario, string? name) => picture(scenario, scenarioCustomResourcesDir, name);

    public static string fullnameToStructuresGraphics(string scenario, string? name) =>
        picture(scenario, scenarioStructuresResourcesDir, name);

    public static string fullnameToUnitsGraphics(string scenario, string? name) => picture(scenario, scenarioUnitsResourcesDir, name);

    public static string fullnameToCardsGraphics(string scenario, string? name) => picture(scenario, scenarioCardsResourcesDir, name);

    public static string fullnameToTutorialGraphics(string scenario, string? name) => picture(scenario, scenarioTutorialResourcesDir, name);

    public static string fullnameToRegionsGraphics(string scenario, string? name) => picture(scenario, scenarioRegionsResourcesDir, name);

    public static string fullnameToTerrainGraphics(string scenario, string? name) =>
        picture(scenario, scenarioTerrainTypesResourcesDir, name);

    public static string pathToScenarioSoundData(string? name) =>
        string.IsNullOrEmpty(name) ? "" : join(pathToScenario(name), gameSoundsDir);

    public static string pathToScenarioMusicData(string? name) =>
        string.IsNullOrEmpty(name) ? "" : join(pathToScenario(name), gameMusicDir);

    public static string pathToScenarioAIDir(string name) => join(pathToScenario(name), gameAIDir);

    public static string scenarioDescriptionFile(string scenarioName, string language) =>
        string.Format(scenarioDescFilename, scenarioName, language) + scenarioDescFileExt;

    public static string fullNameToScenarioDescFile(string scenarioName, string language) =>
        join(pathToScenario(scenarioName), scenarioDescriptionFile(scenarioName, language));

    public static string rulesFile(string language) => string.Format(rulesFilename, language) + rulesFileExt;

    public static string pbemManualFile(string language) => string.Format(pbemManualFilename, language) + pbemManualFileExt;

    public static string pathToGameUserDir => join(dataRoot, gameUserDir);
    public static string pathToGameUserConfigDir => pathToGameUserDir;
    public static string gameUserConfigFile => join(pathToGameUserDir, configDataFileName);
    public static string gameDebugParamsFile => join(pathToGameUserDir, debugParamsFileName);
    public static string gameAchievementFile => join(pathToGameUserDir, achievementFilename);
    public static string pathToSavesDir => join(pathToGameUserDir, gameSavesDir);
    public static string pathToGameUserLogDir => join(pathToGameUserDir, gameLogsDir);
    public static string pathToGameUserSoundData => join(pathToGameUserDir, gameSoundsDir);

    /// <summary>The folder of a save. Saves of an e-mail match are in the folder that the player has chosen for matches, where each has its
    /// own subfolder. Empty when there is no such folder.</summary>
    public static string pathToSaveDir(string? saveName, QV_Match? match) =>
        match?.type switch
        {
            null or MatchType.Local => saveIn(pathToSavesDir, saveName),
            MatchType.Email when pbemSavesDir is { Length: > 0 } shared && getPBEMMatchDirName(match) is { } folder => saveIn(
                Path.Combine(shared, folder),
                saveName
            ),
            _ => "",
        };

    static string saveIn(string folder, string? saveName) => SystemUtil.singleName(saveName) is { } name ? Path.Combine(folder, name) : "";

    static string? pbemSavesDir => GM.isSeated ? GM.userProfile.pathToPBEMSavesDir : null;

    /// <summary>The name of the folder for a match by e-mail. Null when the match has no name, or one that would lead out of the
    /// folder.</summary>
    public static string? getPBEMMatchDirName(QV_Match? match) =>
        SystemUtil.singleName(match?.name) is { } name ? $"{name}_{match!.id.ToString()[..8]}" : null;

    /// <summary>The folder name of a turn that was sent. The archive of the turn has the same name with an extension. Null when the player
    /// has no name.</summary>
    public static string? getPBEMTurnDirName(QV_ScenarioModel game, QV_Player? player) =>
        player == null || player.name == ""
            ? null
            : SystemUtil.safeFileName($"{game.name}_{game.match.name}_{player.name}_Turn{game.currentTurn}_Start");

    /// <summary>Whether this is a folder name that the game gives to a turn of an e-mail match.</summary>
    public static bool isPBEMTurnDirName(string folder) => Regex.IsMatch(Path.GetFileName(folder), @"_Turn\d+_Start$");

    public static string pathToPBEMZipBackupDir => join(pbemSavesDir, pbemZipBackupDir);

    public static string pathToGameLogDir => join(dataRoot, gameLogsDir);
    public static string pathToTutoVideosList => join(dataRoot, tutoVideoListFilename);
    public static string pathToStoreData => join(dataRoot, "StoreData");
    public static string pathToStoreThumbnails => join(pathToStoreData, s3ServerThumbnailsFolder);

    public static string pathToStoreThumbnail(string? fileName) =>
        string.IsNullOrEmpty(fileName) ? "" : inside(pathToStoreThumbnails, fileName);

    /// <summary>The name of a scenario's archive in the store. `digestPrefix` is a setting of the store.</summary>
    public static string storeArchive(string product, string digestPrefix) =>
        $"{product}-{SystemUtil.hash(digestPrefix + product)?.ToLowerInvariant()}{SharedData.zipFileExtension}";

    public static string pathToStoreProductList => join(pathToStoreData, storeProductListFilename);
    public static string pathToTempDownloadDir => join(dataRoot, "temp");

    /// <summary>The folder in which turns are packed before they are sent.</summary>
    public static string pathToTempTurnDir => join(pathToTempDownloadDir, "turns");

    /// <summary>Whether the game writes into this folder. It deletes the contents of some of these folders, so players must
    /// not keep their own files there.</summary>
    public static bool isFilledByGame(string folder) =>
        Path.GetFullPath(folder) == Path.GetFullPath(dataRoot)
        || new[] { pathToGameUserDir, pathToDownloadedScenarios, pathToStoreData, pathToTempDownloadDir, pathToGameLogDir, assetsRoot }.Any(
            own => SystemUtil.isSameOrInside(folder, own)
        );

    public static string pathToGameDir => SystemUtil.currentDirPath();
    public static string pathToDefaultFileBrowserDir => Environment.GetFolderPath(Environment.SpecialFolder.MyDocuments);

    /// <summary>Replaces the separators by those of this system, because scenarios are written on different systems.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(path))]
    public static string? convertPath(string? path) =>
        Path.DirectorySeparatorChar == '/' ? path?.Replace('\\', '/') : path?.Replace('/', Path.DirectorySeparatorChar);

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(path))]
    public static string? convertToResourcesPath(string? path) => path?.Replace('\\', '/');

    /// <summary>The scenario's own sound or, if it has none, the one of that name that ships with
    /// the game. Both without extension.</summary>
    public static string fullnameToSound(string scenarioDirName, string soundName)
    {
        if (SystemUtil.pathInside(assetsRoot, soundName) == null)
            return "";
        string own = inside(pathToScenarioSoundData(scenarioDirName), soundName);
        return File.Exists(own + defaultSoundFileExtension) ? own : "Sounds/Default/" + convertToResourcesPath(soundName);
    }

    /// <summary>All music that ships with the game, in the order of the file names.</summary>
    public static List<string> engineMusicPlaylist =>
        Directory.Exists(Path.Combine(assetsRoot, gameMusicDir))
            ? Directory
                .GetFiles(Path.Combine(assetsRoot, gameMusicDir), "*" + defaultMusicFileExtension)
                .Order(StringComparer.Ordinal)
                .Select(file => $"{gameMusicDir}/{Path.GetFileNameWithoutExtension(file)}")
                .ToList()
            : [];
}
