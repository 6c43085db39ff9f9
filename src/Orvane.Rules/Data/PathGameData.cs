using System.Text.RegularExpressions;

namespace Orvane.Rules;

// Whole paths. An empty one means that there is no such place; nothing exists there.
public static partial class PathGameData
{
    static readonly AsyncLocal<string?> dataRootOfFlow = new();
    static readonly AsyncLocal<string?> assetsRootOfFlow = new();
    static string? dataRootOfProgram;
    static readonly string shippedAssets = findAssets();

    /// <summary>Everything that the program writes lies below this folder. The program's --data or ORVANE_DATA moves it.</summary>
    public static string dataRoot
    {
        get => dataRootOfFlow.Value ?? (dataRootOfProgram ??= usualFolder());
        set => dataRootOfProgram = Path.GetFullPath(value);
    }

    public static string assetsRoot => assetsRootOfFlow.Value ?? shippedAssets;

    /// <summary>Other folders for the calling flow alone: tests and tools work side by side.</summary>
    public static void useFolders(string? data, string? assets = null) => (dataRootOfFlow.Value, assetsRootOfFlow.Value) = (data, assets);

    static string usualFolder()
    {
        if (Environment.GetEnvironmentVariable("ORVANE_DATA") is { Length: > 0 } named)
            return Path.GetFullPath(named);
        const Environment.SpecialFolder data = Environment.SpecialFolder.LocalApplicationData;
        string home = Environment.GetFolderPath(data, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(home == "" ? AppContext.BaseDirectory : home, "BannersOfOrvane");
    }

    // Beside the program when it was installed, at the top of the checkout when it was built there.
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

    // Names out of scenario files and received archives: what leads out of the folder counts as missing.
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

    /// <summary>An empty name gives the folder of the installed scenarios.</summary>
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

    // Before the first download there is no such folder: nothing to warn of.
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

    /// <summary>Turns of an e-mail match lie in the folder that the players share, each match in its own.</summary>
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

    /// <summary>None when the match has no name, or one that would lead out of the folder.</summary>
    public static string? getPBEMMatchDirName(QV_Match? match) =>
        SystemUtil.singleName(match?.name) is { } name ? $"{name}_{match!.id.ToString()[..8]}" : null;

    /// <summary>The folder of a turn that was sent, and with an ending the archive in which it travels.</summary>
    public static string? getPBEMTurnDirName(QV_ScenarioModel game, QV_Player? player) =>
        player == null || player.name == ""
            ? null
            : SystemUtil.singleName($"{game.name}_{game.match.name}_{player.name}_Turn{game.currentTurn}_Start");

    /// <summary>Only the game gives such names: one stands for one turn of one match.</summary>
    public static bool isPBEMTurnDirName(string folder) => Regex.IsMatch(Path.GetFileName(folder), @"_Turn\d+_Start$");

    public static string pathToPBEMZipBackupDir => join(pbemSavesDir, pbemZipBackupDir);

    public static string pathToGameLogDir => join(dataRoot, gameLogsDir);
    public static string pathToTutoVideosList => join(dataRoot, tutoVideoListFilename);
    public static string pathToStoreData => join(dataRoot, "StoreData");
    public static string pathToStoreThumbnails => join(pathToStoreData, s3ServerThumbnailsFolder);

    public static string pathToStoreThumbnail(string? fileName) =>
        string.IsNullOrEmpty(fileName) ? "" : inside(pathToStoreThumbnails, fileName);

    /// <summary>What the archive of a scenario is called on the shelf. The prefix of the digest is a setting of the store.</summary>
    public static string storeArchive(string product, string digestPrefix) =>
        $"{product}-{SystemUtil.hash(digestPrefix + product)?.ToLowerInvariant()}{SharedData.zipFileExtension}";

    public static string pathToStoreProductList => join(pathToStoreData, storeProductListFilename);
    public static string pathToTempDownloadDir => join(dataRoot, "temp");

    /// <summary>Turns are packed there before they are sent.</summary>
    public static string pathToTempTurnDir => join(pathToTempDownloadDir, "turns");

    /// <summary>The game fills these folders and clears some of them: nobody's own files are safe there.</summary>
    public static bool isFilledByGame(string folder) =>
        Path.GetFullPath(folder) == Path.GetFullPath(dataRoot)
        || new[] { pathToGameUserDir, pathToDownloadedScenarios, pathToStoreData, pathToTempDownloadDir, pathToGameLogDir, assetsRoot }.Any(
            own => SystemUtil.isSameOrInside(folder, own)
        );

    public static string pathToGameDir => SystemUtil.currentDirPath();
    public static string pathToDefaultFileBrowserDir => Environment.GetFolderPath(Environment.SpecialFolder.MyDocuments);

    /// <summary>Scenarios are written on every system: their paths take the separator of this one.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(path))]
    public static string? convertPath(string? path) =>
        Path.DirectorySeparatorChar == '/' ? path?.Replace('\\', '/') : path?.Replace('/', Path.DirectorySeparatorChar);

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(path))]
    public static string? convertToResourcesPath(string? path) => path?.Replace('\\', '/');

    /// <summary>The scenario's own sound, else the built-in one of that name. Both without extension.</summary>
    public static string fullnameToSound(string scenarioDirName, string soundName)
    {
        if (SystemUtil.pathInside(assetsRoot, soundName) == null)
            return "";
        string own = inside(pathToScenarioSoundData(scenarioDirName), soundName);
        return File.Exists(own + defaultSoundFileExtension) ? own : "Sounds/Default/" + convertToResourcesPath(soundName);
    }

    /// <summary>Whatever music ships, in the order of its names.</summary>
    public static List<string> engineMusicPlaylist =>
        Directory.Exists(Path.Combine(assetsRoot, gameMusicDir))
            ? Directory
                .GetFiles(Path.Combine(assetsRoot, gameMusicDir), "*" + defaultMusicFileExtension)
                .Order(StringComparer.Ordinal)
                .Select(file => $"{gameMusicDir}/{Path.GetFileNameWithoutExtension(file)}")
                .ToList()
            : [];
}
