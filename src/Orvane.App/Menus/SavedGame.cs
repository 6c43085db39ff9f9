namespace Orvane.App;

/// <summary>What lists show about a saved game. Reading this is quicker than loading the whole war.</summary>
sealed class SavedGame
{
    SavedGame(string folder, QV_ScenarioModel scenario)
    {
        this.folder = folder;
        this.scenario = scenario;
    }

    public string folder { get; }

    /// <summary>The name of the folder of the save. Players see `title`, which translates the names of automatic saves.</summary>
    public string name => Path.GetFileName(folder);
    public string title => PathGameData.isAutosave(name) ? L.str(name) : name;

    public QV_ScenarioModel scenario { get; }

    /// <summary>The side whose turn it is. `matchIdentifier` is the e-mail address of the person who plays this side.</summary>
    public Guid side { get; private init; }
    public string matchIdentifier { get; private init; } = "";
    public GamePhaseType phase { get; private init; }

    /// <summary>The e-mail addresses of all people who take part in the match.</summary>
    public IReadOnlyList<string> people { get; private init; } = [];

    /// <summary>The e-mail address of the person at whose device each side was played in the last round. The keys are the ids of the
    /// sides.</summary>
    public IReadOnlyDictionary<Guid, string> devices { get; private init; } = new Dictionary<Guid, string>();

    /// <summary>Whether a side was defeated at the end of the previous round, just before this turn.</summary>
    public bool followsDefeat { get; private init; }

    /// <summary>Whether this is a turn of a match by e-mail that was packed at this device for another player. The packed file is then next
    /// to the folder of the save.</summary>
    public bool wasPackedHere => TurnOutbox.holds(folder);

    public bool isByEmail => scenario.match.type == Rules.MatchType.Email;

    /// <summary>The e-mail addresses of people who no longer play in the match, because all their sides have been defeated.</summary>
    public IReadOnlyList<string> outOfWar { get; private init; } = [];

    /// <summary>The e-mail addresses of people who were defeated in the turn that was packed. They must receive the file too, because they
    /// would otherwise not learn of their defeat.</summary>
    public IReadOnlyList<string> justLost { get; private init; } = [];

    public bool isPlayedBy(string address) => people.Contains(address);

    /// <summary>Whether this is a match by e-mail that is over for everybody. It is still false in the turn that has decided the war, until
    /// this turn is sent to the other players.</summary>
    public bool isDecided =>
        scenario is { match.type: Rules.MatchType.Email, outcomeType: not GameOutcomeType.None } && phase != GamePhaseType.EndTurn;

    /// <summary>Whether the war has been decided, and the player has not continued it after that.</summary>
    public bool isOver { get; private init; }

    /// <summary>Reads what lists show about a saved game. Returns null and writes a warning to the log when a part of that is missing or
    /// damaged.</summary>
    public static SavedGame? read(string folder)
    {
        try
        {
            return readWhole(folder);
        }
        // Any exception is possible here, because a save may come from another computer and contain anything.
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            Debugger.LogWarning($"{folder} holds no saved game that can be read: {problem.Message}");
            return null;
        }
    }

    static SavedGame? readWhole(string folder)
    {
        QV_ScenarioModel? scenario = null;
        if (!ScenarioController.loadScenarioFile(Path.Combine(folder, PathGameData.scenarioDataFileName), ref scenario))
        {
            Debugger.LogWarning($"{folder} holds no saved game that can be read.");
            return null;
        }
        return SystemUtil.outsideTheWar(() =>
        {
            var players = new PlayerController();
            var phases = new PhaseController();
            return
                DatabaseManager.load(Path.Combine(folder, PathGameData.playersDataFileName), players)
                && DatabaseManager.load(Path.Combine(folder, PathGameData.phasesDataFileName), phases)
                && players.current is { } current
                ? new SavedGame(folder, scenario!)
                {
                    side = current.nationSide?.id ?? Guid.Empty,
                    matchIdentifier = current.matchIdentifier,
                    phase = phases.currentPhaseType,
                    isOver = phases.current is ZUN_PhaseEndTurn { endsWar: true },
                    people = [.. players.Where(player => player.isHuman).Select(player => player.matchIdentifier).Distinct()],
                    devices = players
                        .Where(player => player.nationSide != null && (!player.eliminated || player.hasJustLost))
                        .ToDictionary(player => player.nationSide!.id, player => player.matchIdentifier),
                    followsDefeat = players.Any(player => player.hasJustLost),
                    outOfWar = outs(players, _ => true),
                    justLost = outs(players, player => player.hasJustLost),
                }
                : null;
        });
    }

    static List<string> outs(PlayerController players, Predicate<QV_Player> isMeant) =>
        [
            .. players
                .Where(player => player.isHuman)
                .GroupBy(player => player.matchIdentifier)
                .Where(own => own.All(player => player.eliminated) && own.Any(player => isMeant(player)))
                .Select(own => own.Key),
        ];
}
