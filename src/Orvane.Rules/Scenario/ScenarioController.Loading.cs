namespace Orvane.Rules;

// The folder of a scenario defines everything. A save contains only what has changed. So the scenario is read first, and the save over it.
public partial class ScenarioController
{
    /// <summary>Reads the file of a scenario into `s`, or into a new record when `s` is null. False when something is wrong with the file.
    /// The reason is only logged, so that the other scenarios can still be listed.</summary>
    public static bool loadScenarioFile(string pathToScenarioFile, ref QV_ScenarioModel? s)
    {
        try
        {
            if (scenarioRecord(ParserUtil.load(pathToScenarioFile)) is not { } record)
                return false;
            var known = s;
            s = SystemUtil.outsideTheWar(() =>
            {
                var scenario = known ?? new QV_ScenarioModel(ParserUtil.getStringFromDict(record, "name", ""));
                scenario.baseDirPath = Path.GetDirectoryName(pathToScenarioFile);
                scenario.fromDictionary(record);
                return scenario;
            });
            return true;
        }
        catch (Exception e)
        {
            Debugger.LogWarning($"Can't load Scenario file : {pathToScenarioFile}\n{e.Message}");
            return false;
        }
    }

    /// <summary>Returns the record of the scenario in the file: the entry "scenario", or the whole file. Null when the record has no
    /// name.</summary>
    static Dictionary<string, object?>? scenarioRecord(Dictionary<string, object?>? file)
    {
        if (file == null)
            return null;
        var record = ParserUtil.find(file, "scenario", out var inner) ? inner as Dictionary<string, object?> : file;
        return ParserUtil.getStringFromDict(record, "name", "") == "" ? null : record;
    }

    public bool loadNewScenario(string pathToDir)
    {
        QV_ScenarioModel? scenario = null;
        if (!loadScenarioFile(Path.Combine(pathToDir, PathGameData.scenarioDataFileName), ref scenario))
            return false;
        scenario!.baseDirPath = scenario.scenarioDirPath = pathToDir;
        current = scenario;
        return true;
    }

    public void updateLocalization()
    {
        if (scenarioBaseDirPath != "")
            LocalizeManager.Instance.loadLocalLocalizedStrings(Path.Combine(scenarioBaseDirPath, PathGameData.localizationDataFilename));
    }

    /// <summary>Reads sides and players. False when the sides could not be read.</summary>
    /// <param name="createPlayer">Whether every side that is not neutral gets a player when there is no file of players.</param>
    public bool loadNewPlayersSides(bool createPlayer)
    {
        nationSides = new();
        players = new();
        bool hasSides = read(PathGameData.nationsDataFileName, isRequired: true, nationSides);
        bool hasPlayers = read(PathGameData.playersDataFileName, isRequired: false, players) && players.count > 0;
        if (!hasPlayers && createPlayer)
        {
            players = new();
            // The player gets the id of the side, so that the same war always has the same players.
            foreach (var side in nationSides.Where(side => !side.neutral))
                players.addPlayer(new QV_Player(side.id) { nationSide = side });
        }
        players.updateIdModels(this);
        return hasSides;
    }

    /// <summary>Explains to the author of the scenario why its files do not fit together. Empty when they fit together.</summary>
    public string contradiction { get; private set; } = "";

    /// <summary>Reads the rest of the scenario. False when the war could not be played, because a necessary file is missing, a file cannot
    /// be read, or the files do not fit together.</summary>
    /// <param name="saveFollows">Whether a save will be read over the scenario.</param>
    public bool loadNewGame(bool saveFollows = false)
    {
        if (scenarioBaseDirPath == "")
            return false;
        forgetGame();

        bool isWhole = read(PathGameData.unitsDataFileName, isRequired: true, units);
        isWhole &= read(PathGameData.regionsDataFilename, isRequired: true, regions, regionsConnections);
        isWhole &= read(PathGameData.structuresDataFilename, isRequired: false, structures);
        isWhole &= read(PathGameData.theatersDataFileName, isRequired: false, theaters);
        isWhole &= read(PathGameData.cardsDataFileName, isRequired: false, cards);
        isWhole &= read(PathGameData.terrainsDataFileName, isRequired: true, terrains);
        isWhole &= read(PathGameData.phasesDataFileName, isRequired: true, phases);

        return isWhole && resolve(withDefaults: !saveFollows);
    }

    bool resolve(bool withDefaults)
    {
        try
        {
            updateControllers(withDefaults);
            removeMasterless();
            applyDifficulty();
            return true;
        }
        catch (Exception e)
        {
            // An installed scenario may contain mistakes of its author. The program must not crash because of them.
            contradiction = e.Message;
            Debugger.LogError($"The files of {scenarioBaseDirPath} do not fit together: {e.Message}");
            return false;
        }
    }

    bool read(string file, bool isRequired, params CoreController[] registries)
    {
        string path = Path.Combine(scenarioBaseDirPath, file);
        if (DatabaseManager.load(path, registries) || !isRequired && !File.Exists(path))
            return true;
        Debugger.LogWarning($"{path} was not read");
        return false;
    }

    void applyDifficulty()
    {
        if (players.nbComputerPlayers == 0)
            return;
        int bonus = SharedData.aiPVBonus(userProfile.aiLevel);
        foreach (var player in players)
            if (player.isComputer)
                player.addVictoryPoints(SharedData.aiPVBonus(aiLevel(player)));
            else if (player.isHuman)
                player.removeVictoryPoints(bonus);
    }

    /// <summary>Whether a save is being read over its scenario. Stacks then stay as they were saved, even if the rules
    /// would now form them differently.</summary>
    public bool isResuming { get; private set; }

    /// <summary>Reads a save over its scenario. Throws an UnreadableSaveException with the name of the file when the save is damaged.
    /// False when it has no statistics.</summary>
    public bool loadSavedGame(string savePath)
    {
        GameFolder.finishSwap(savePath);
        var record = savedRecord(savePath);
        var files = GameFolder.filesOfEverySave.ToDictionary(name => name, name => parsed(savePath, name));

        current ??= new QV_ScenarioModel(ParserUtil.getStringFromDict(record, "name", ""));
        layOver(PathGameData.scenarioDataFileName, () => current.fromDictionary(record));
        current.applySettings(settings);
        current.baseDirPath = savePath;

        // Units that the scenario did not have when the war was saved do not take part. So all units leave the map before the save is read,
        // and the save puts its own units back.
        placeInPool(units.withStatus(UnitStatusType.On_Map));
        lay(units, PathGameData.unitsDataFileName);
        lay(regions, PathGameData.regionsDataFilename);
        lay(regionsConnections, PathGameData.regionsDataFilename);
        lay(structures, PathGameData.structuresDataFilename);
        lay(cards, PathGameData.cardsDataFileName);
        lay(terrains, PathGameData.terrainsDataFileName);
        lay(phases, PathGameData.phasesDataFileName);
        lay(players, PathGameData.playersDataFileName);
        lay(nationSides, PathGameData.nationsDataFileName);

        bool hasStatistics = loadStatistics(savePath);
        layOver("", () =>
        {
            isResuming = true;
            try
            {
                updateControllers();
                removeMasterless();
                placeHomelessInPool(hasLostRegions());
                callGarrisonsIn();
            }
            finally
            {
                isResuming = false;
            }
            statistics.updateIdModels(this);
            endEffectsOfLostCards(files[PathGameData.cardsDataFileName]);
            return true;
        });
        // Nobody could act for a player without a side, so the turn of that player would never end.
        layOver(PathGameData.playersDataFileName, () => players.All(player => player.nationSide != null));
        return hasStatistics;

        bool hasLostRegions() =>
            ParserUtil
                .getFromDict<List<object?>>(files[PathGameData.regionsDataFilename], "regions")
                ?.Any(entry => regions[QV_CoreModel.idFromDictionary(entry as Dictionary<string, object?>)] == null) == true;

        void lay(CoreController registry, string file) => layOver(file, () => registry.fromDictionary(files[file]));

        void layOver(string file, Func<bool> read)
        {
            try
            {
                if (!read())
                    throw unreadable(savePath, file, "what it should hold is missing");
            }
            catch (Exception e) when (e is not UnreadableSaveException)
            {
                throw unreadable(savePath, file, e.Message, e);
            }
        }
    }

    static Dictionary<string, object?> savedRecord(string savePath) =>
        scenarioRecord(parsed(savePath, PathGameData.scenarioDataFileName))
        ?? throw unreadable(savePath, PathGameData.scenarioDataFileName, "it names no scenario");

    static UnreadableSaveException unreadable(string folder, string file, string reason, Exception? inner = null) =>
        new(Path.Combine(folder, file), reason, inner);

    static Dictionary<string, object?> parsed(string folder, string file)
    {
        string path = Path.Combine(folder, file);
        if (!File.Exists(path))
            throw unreadable(folder, file, "the file is missing");
        try
        {
            return ParserUtil.load(path) ?? throw unreadable(folder, file, "the file is damaged");
        }
        catch (Exception e) when (e is not UnreadableSaveException)
        {
            throw unreadable(folder, file, e.Message, e);
        }
    }

    bool loadStatistics(string savePath)
    {
        string path = Path.Combine(savePath, PathGameData.statisticsDataFileName);
        try
        {
            return statistics.loadFromFile(path);
        }
        catch (Exception e)
        {
            // The war can be played without its statistics.
            Debugger.LogWarning($"{path}: {e.Message}");
            statistics = new();
            return false;
        }
    }

    /// <summary>Replaces placeholders by the registered objects, when every file has been read. Sides and players come first, because the
    /// other objects refer to them.</summary>
    public void updateControllers(bool withDefaults = true)
    {
        updateController(nationSides);
        updateController(players);
        updateController(units);
        updateController(structures);
        updateController(regions);
        updateController(theaters);
        updateController(regionsConnections);
        updateController(terrains);
        updateController(phases);
        updateController(cards);
        current?.updateIdModels(this, withDefaults);
    }

    public void updateController(CoreController? controller) => controller?.updateIdModels(this);
}
