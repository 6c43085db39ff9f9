namespace Orvane.App;

/// <summary>A saved game as lists show it. Only what they need is read.</summary>
sealed class SavedGame
{
    SavedGame(string folder, QV_ScenarioModel scenario)
    {
        this.folder = folder;
        this.scenario = scenario;
    }

    public string folder { get; }

    /// <summary>Of its folder. What players read may be a translation of it.</summary>
    public string name => Path.GetFileName(folder);
    public string title => PathGameData.isAutosave(name) ? L.str(name) : name;

    public QV_ScenarioModel scenario { get; }

    /// <summary>Whose turn it is, and who plays him.</summary>
    public Guid side { get; private init; }
    public string matchIdentifier { get; private init; } = "";
    public GamePhaseType phase { get; private init; }

    /// <summary>The addresses of all people who play a match by e-mail.</summary>
    public IReadOnlyList<string> people { get; private init; } = [];

    /// <summary>Where each side plays that took part in the last round, by the address of its person.</summary>
    public IReadOnlyDictionary<Guid, string> devices { get; private init; } = new Dictionary<Guid, string>();

    /// <summary>A side has lost the war at the end of the round before this turn.</summary>
    public bool followsDefeat { get; private init; }

    /// <summary>For another player. The archives of such turns stay beside them.</summary>
    public bool wasPackedHere => TurnOutbox.holds(folder);

    public bool isByEmail => scenario.match.type == Rules.MatchType.Email;

    /// <summary>Those of them whose sides are all out of the war.</summary>
    public IReadOnlyList<string> outOfWar { get; private init; } = [];

    /// <summary>Those who have lost it with the turn that was sent: nobody else tells them.</summary>
    public IReadOnlyList<string> justLost { get; private init; } = [];

    public bool isPlayedBy(string address) => people.Contains(address);

    /// <summary>A match by e-mail ends with its war: it cannot be played on. Until its last turn is sent the others do not know.</summary>
    public bool isDecided =>
        scenario is { match.type: Rules.MatchType.Email, outcomeType: not GameOutcomeType.None } && phase != GamePhaseType.EndTurn;

    /// <summary>Its end has come, and nobody has played on since.</summary>
    public bool isOver { get; private init; }

    /// <summary>Null, and named in the log, when anything that the list needs is missing or damaged.</summary>
    public static SavedGame? read(string folder)
    {
        try
        {
            return readWhole(folder);
        }
        // It may have come from anywhere.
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
