namespace Orvane.Rules;

// A scenario's folder defines everything. A saved game holds what changed: its scenario is read first, the save is laid over it.
public partial class ScenarioController
{
    /// <summary>Reads a scenario file into the record, or into a new one when there is none. Whatever is wrong with the file
    /// makes it unreadable and is logged, so that one bad folder never hides the others.</summary>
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

    /// <summary>The record stands under "scenario" or is the file itself. One without a name is none.</summary>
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

    /// <summary>True when the nations were read.</summary>
    /// <param name="createPlayer">Without a players file, every side that is not neutral gets a player.</param>
    public bool loadNewPlayersSides(bool createPlayer)
    {
        nationSides = new();
        players = new();
        bool hasSides = read(PathGameData.nationsDataFileName, isRequired: true, nationSides);
        bool hasPlayers = read(PathGameData.playersDataFileName, isRequired: false, players) && players.count > 0;
        if (!hasPlayers && createPlayer)
        {
            players = new();
            // The side's own id: the same war has the same players.
            foreach (var side in nationSides.Where(side => !side.neutral))
                players.addPlayer(new QV_Player(side.id) { nationSide = side });
        }
        players.updateIdModels(this);
        return hasSides;
    }

    /// <summary>Why the scenario contradicts itself, for whoever has made it; empty when it does not.</summary>
    public string contradiction { get; private set; } = "";

    /// <summary>Reads the rest of the scenario. False when the war could not be played: something needed is missing, or a
    /// file is there but cannot be read.</summary>
    /// <param name="saveFollows">The scenario is only the ground on which a save will be laid.</param>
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
            // Installed scenarios come from anywhere. One that contradicts itself is no reason to fall over.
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

    /// <summary>A save is being laid over its scenario: what it says of the
    /// units holds, whatever the rules would make of them now.</summary>
    public bool isResuming { get; private set; }

    /// <summary>Lays a save over its scenario. A damaged one is refused: UnreadableSaveException names the file.</summary>
    public bool loadSavedGame(string savePath)
    {
        GameFolder.finishSwap(savePath);
        var record = savedRecord(savePath);
        var files = GameFolder.filesOfEverySave.ToDictionary(name => name, name => parsed(savePath, name));

        current ??= new QV_ScenarioModel(ParserUtil.getStringFromDict(record, "name", ""));
        layOver(PathGameData.scenarioDataFileName, () => current.fromDictionary(record));
        current.applySettings(settings);
        current.baseDirPath = savePath;

        // Units that the scenario has got since the war was saved are no part of it. The save puts all others back.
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
        // Without a side nobody could act for that player, and his turn would never end.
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
            // The war can be played without its past.
            Debugger.LogWarning($"{path}: {e.Message}");
            statistics = new();
            return false;
        }
    }

    /// <summary>Every file is read: placeholders give way to the objects themselves. Sides and players come first, since the
    /// others look for them.</summary>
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
