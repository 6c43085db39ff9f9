namespace Orvane.App;

/// <summary>A saved game as lists show it. Reads only what they need.</summary>
sealed class SavedGame
{
    SavedGame(string folder, QV_ScenarioModel scenario)
    {
        this.folder = folder;
        this.scenario = scenario;
    }

    public string folder { get; }

    /// <summary>The name of the folder. Players may read a translation instead, which is `title`.</summary>
    public string name => Path.GetFileName(folder);
    public string title => PathGameData.isAutosave(name) ? L.str(name) : name;

    public QV_ScenarioModel scenario { get; }

    /// <summary>The side whose turn it is. `matchIdentifier` is the address of its player.</summary>
    public Guid side { get; private init; }
    public string matchIdentifier { get; private init; } = "";
    public GamePhaseType phase { get; private init; }

    /// <summary>The addresses of all people who play a match by e-mail.</summary>
    public IReadOnlyList<string> people { get; private init; } = [];

    /// <summary>For each side that took part in the last round, the address of the player at whose device it was played.</summary>
    public IReadOnlyDictionary<Guid, string> devices { get; private init; } = new Dictionary<Guid, string>();

    /// <summary>Whether a side lost the war at the end of the round before this turn.</summary>
    public bool followsDefeat { get; private init; }

    /// <summary>Whether the turn was packed here for another player. The archives of such turns stay next to them.</summary>
    public bool wasPackedHere => TurnOutbox.holds(folder);

    public bool isByEmail => scenario.match.type == Rules.MatchType.Email;

    /// <summary>The addresses of the people whose sides are all out of the war.</summary>
    public IReadOnlyList<string> outOfWar { get; private init; } = [];

    /// <summary>The addresses of the people who lost the war with the turn that was sent. They need the file too,
    /// because nothing else tells them.</summary>
    public IReadOnlyList<string> justLost { get; private init; } = [];

    public bool isPlayedBy(string address) => people.Contains(address);

    /// <summary>Whether the match by e-mail has ended with its war, so that it cannot be continued. Until the last turn is sent this is
    /// false, because the others do not know yet.</summary>
    public bool isDecided =>
        scenario is { match.type: Rules.MatchType.Email, outcomeType: not GameOutcomeType.None } && phase != GamePhaseType.EndTurn;

    /// <summary>Whether the war has ended and nobody has continued it since.</summary>
    public bool isOver { get; private init; }

    /// <summary>Returns null and writes a warning to the log when anything that lists need is missing or damaged.</summary>
    public static SavedGame? read(string folder)
    {
        try
        {
            return readWhole(folder);
        }
        // A save may come from anywhere and contain anything.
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
