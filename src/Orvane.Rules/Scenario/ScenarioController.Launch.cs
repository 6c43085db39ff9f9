using System.Globalization;

namespace Orvane.Rules;

// How a war begins, or goes on. Same scenario, same seed, same answers: same war.
public partial class ScenarioController
{
    // The computers' minds draw while they wake. After that the dice stand where the war left them.
    Action? restoreChance;

    /// <summary>Begins the current scenario, whose sides and players are set up. False when its files cannot be read.</summary>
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
        // A save holds these marks; asking again would use up a card's allowance to join a battle.
        regions.prepareForPlay(this);
        return true;
    }

    /// <summary>Goes on with a saved war. A damaged save raises UnreadableSaveException and leaves no game here,
    /// so that nothing can be saved over it.</summary>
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
        // Who is supplied is not saved, and regions start as if they were.
        phases.the<ZUN_PhaseSupply>().updateRegions(this);
    }

    /// <summary>Goes on with the first copy of a war that is as it was written and has every unit in its
    /// place. Where each has a fault, or the others are of another war, the first that can be read goes
    /// on all the same: a slip of the rules must not cost the war. Null when none can be read.</summary>
    /// <param name="problem">What was wrong with the first copy, for the player.</param>
    /// <param name="match">Of the war that is wanted, when that is known: a copy that was changed may name another.</param>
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
                // One that was changed since it was written may also name another war.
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

    /// <summary>What is wrong with the copy that was just read.</summary>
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
