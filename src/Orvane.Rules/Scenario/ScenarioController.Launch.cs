using System.Globalization;

namespace Orvane.Rules;

// Starts new wars and continues saved ones. The same scenario with the same seed and the same decisions always gives the same war.
public partial class ScenarioController
{
    // Computer players use random numbers while they are prepared. Afterwards, this sets the generator back to the state of the war.
    Action? restoreChance;

    /// <summary>Starts the current scenario. Its sides and players must be set up already. False when its files cannot be read.</summary>
    public bool launchNewGame(int? seed = null)
    {
        if (current == null)
            return false;
        int chosen = seed
            ?? (
                SharedData.debugRandomSeedString != ""
                    ? int.Parse(SharedData.debugRandomSeedString, CultureInfo.InvariantCulture)
                    : SystemUtil.randomRange(int.MinValue, int.MaxValue - 1)
            );
        chance.seedIds(chosen);
        if (!loadNewGame())
            return false;

        current.initialRandomSeed = current.currentRandomSeed = chosen;
        onScenarioDataLoaded();
        // Marks battles and sieges on the map. This is only done for a new war: a save contains these marks, and setting them again would
        // use up a card that lets another army join a battle.
        regions.prepareForPlay(this);
        return true;
    }

    /// <summary>Continues a saved war. Throws an UnreadableSaveException when the save is damaged. No war is loaded then, so
    /// that nothing can be saved over it.</summary>
    public void launchSavedGame(string savePath)
    {
        try
        {
            GameFolder.finishSwap(savePath);
            string name = ParserUtil.getStringFromDict(savedRecord(savePath), "name", "");
            string scenario = PathGameData.pathToScenario(name);
            if (scenario == "" || !loadNewScenario(scenario))
                throw new UnreadableSaveException(savePath, $"its scenario \"{name}\" is not installed or cannot be read");
            updateLocalization();
            bool isWhole = loadNewPlayersSides(createPlayer: false);
            isWhole &= loadNewGame(saveFollows: true);
            if (!isWhole)
                throw new UnreadableSaveException(savePath, $"files of its scenario \"{name}\" are missing or damaged");
            loadSavedGame(savePath);
        }
        catch (Exception problem) when (SystemUtil.isSystemError(problem))
        {
            forgetGame();
            current = null;
            throw;
        }
        onScenarioDataLoaded();
        // Supply is not saved, and all regions start as supplied.
        phases.the<ZUN_PhaseSupply>().updateRegions(this);
    }

    /// <summary>Continues a war from the first of several saves that is unchanged and has every unit in its place. If there is none, the
    /// first save that can be read is used anyway, because a mistake in the rules must not cost the player the war. Saves of another war
    /// are skipped. Returns the save that was used, or null when none can be read.</summary>
    /// <param name="problem">The first problem that was found, as a text for the player.</param>
    /// <param name="match">The id of the match, if it is known. A save that was changed may contain the id of another match.</param>
    public string? launchSavedGame(IReadOnlyList<string> copies, out string problem, Guid match = default)
    {
        problem = "";
        string? faulty = null;
        var war = Guid.Empty;
        foreach (string copy in copies)
        {
            if (!isLaunched(copy, ref problem))
                continue;
            if (faulty != null && war != Guid.Empty && current!.match.id != war)
                continue;
            if (match != Guid.Empty && current!.match.id != match && !GameFolder.isAsWritten(copy))
            {
                if (problem == "")
                    problem = L.str("Alert_SaveChanged_Msg");
                continue;
            }
            if (faultOf(copy) is not { } fault)
                return copy;
            if (problem == "")
                problem = L.str(fault);
            if (faulty == null)
                // If the save was changed after it was written, the id of its match may be wrong, too.
                (faulty, war) = (copy, GameFolder.isAsWritten(copy) ? current!.match.id : Guid.Empty);
        }
        if (faulty == null)
        {
            forgetGame();
            current = null;
        }
        else if (faulty != current?.baseDirPath)
            launchSavedGame(faulty);
        return faulty;
    }

    /// <summary>The key of a text that says what is wrong with the save that was just read. Null when nothing is wrong.</summary>
    string? faultOf(string copy)
    {
        if (!GameFolder.isAsWritten(copy))
        {
            Debugger.LogError($"{copy} is not as it was written");
            return "Alert_SaveChanged_Msg";
        }
        if (checkPlaces() is not { Count: > 0 } faults)
            return null;
        Debugger.LogError($"{copy}: {string.Join("; ", faults.Take(5))}");
        return "Alert_UnitsOutOfPlace_Msg";
    }

    bool isLaunched(string copy, ref string problem)
    {
        try
        {
            launchSavedGame(copy);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Debugger.LogError($"{copy} was not loaded: {e.Message}");
            if (problem == "")
                problem = e.Message;
            return false;
        }
    }

    void onScenarioDataLoaded()
    {
        var scenario = current!;
        logSeed("Initial random seed = ", scenario.initialRandomSeed);
        chance.seedRules(scenario.initialRandomSeed);
        players.initAI();
        initCards();

        logSeed("Random seed set to ", scenario.currentRandomSeed);
        restoreChance = () =>
        {
            chance.seedRules(scenario.currentRandomSeed, scenario.randomDraws);
            if (scenario.idDraws > 0)
                chance.seedIds(scenario.idSeed, scenario.idDraws);
        };
        restoreChance();
    }

    static void logSeed(string text, int seed) => SharedData.randomLog?.write(text + seed.ToString(CultureInfo.InvariantCulture), true);
}
