using System.Diagnostics;
using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Plays one whole war, and checks it after every phase.</summary>
sealed class War(string scenario, int seed, Func<ScenarioController, QV_Player, ICommander> seats) : IAudience
{
    const int phasesPerTurn = 2000;

    readonly Stopwatch clock = new();
    readonly Dictionary<QV_Player, ICommander> commanders = [];
    readonly List<string> faults = [];
    readonly string folder = Path.Combine(PathGameData.dataRoot, $"{scenario}-{seed}");
    ScenarioController sc = null!;
    TurnLoop loop = null!;
    RulesOfWar rules = null!;
    Foretold foretold = null!;
    Counted counted = null!;
    int phasesOfTurn,
        turn;

    /// <summary>Whether each phase begins with a save, from which the war then continues.</summary>
    public bool saves { get; init; }

    /// <summary>Limits `saves` to the start of each side's turn, because in the middle of it a computer
    /// player would have to plan again.</summary>
    public bool betweenTurns { get; init; }

    /// <summary>The level of all computer players.</summary>
    public DifficultyLevelType level { get; init; }

    /// <summary>Called when the sides are known, to choose their players.</summary>
    public Action<ScenarioController>? prepare { get; init; }

    /// <summary>A save to continue from. Null for a new war.</summary>
    public string? savedGame { get; init; }

    /// <summary>Called when the war has begun or been loaded.</summary>
    public Action<ScenarioController>? loaded { get; init; }

    /// <summary>Whether to end the war before it is decided.</summary>
    public Predicate<ScenarioController>? isEnough { get; init; }

    /// <summary>Whether human players make moves that computer players never make. The war is then checked more closely.</summary>
    public bool isOdd { get; init; }
    public OddWatch? closeWatch { get; private set; }

    /// <summary>Called for every event.</summary>
    public Action<ScenarioController, GameEvent>? watch { get; set; }

    /// <summary>Called when the war has ended without a fault.</summary>
    public Action? finished { get; init; }

    /// <summary>How long each turn of a side took, in ms.</summary>
    public List<double> turnTimes { get; } = [];

    string named(QV_Card card) => $"{scenario} {card.name}";

    static string kindOf(QV_Unit unit) => unit.description;

    public IEnumerable<string> buyable => sc.units.Where(unit => unit is { canBeBought: true, isLeader: false }).Select(kindOf);
    public IEnumerable<string> playable => sc.cards.Select(named);
    public HashSet<string> bought { get; } = [];
    public HashSet<string> played { get; } = [];
    public WarFigures figures { get; } = new();
    public FightsTold fights { get; } = new();
    public IReadOnlyList<string> problems => faults;
    public ScenarioController game => sc;
    public string fingerprint { get; private set; } = "";

    public async Task play()
    {
        Clock.now = new DateTime(2000, 1, 1); // saves contain the date
        try
        {
            if (savedGame == null)
                begin();
            else
                load(savedGame);
            loaded?.Invoke(sc);
            do
            {
                clock.Start();
                await loop.run();
                clock.Stop();
                if (saves && sc.current!.outcomeType == GameOutcomeType.None && faults.Count == 0)
                    reload();
            } while (sc.current!.outcomeType == GameOutcomeType.None && faults.Count == 0 && isEnough?.Invoke(sc) != true);
            fingerprint = sc.fingerprint();
            if (faults.Count == 0)
                finished?.Invoke();
        }
        catch (Exception e)
        {
            faults.Add($"{place()}: {e}");
        }
        finally
        {
            SystemUtil.deleteDir(folder, recursive: true);
        }
    }

    /// <summary>The war must end in the same way whether it was saved or not.</summary>
    public void compareWith(War neverSaved)
    {
        if (faults.Count == 0 && fingerprint != neverSaved.fingerprint)
            faults.Add($"the same war, never saved, ended otherwise: {neverSaved.place()}, {neverSaved.fingerprint}");
    }

    string place() => $"turn {sc?.currentTurn}, {sc?.players.current?.name}, {sc?.phases.currentPhaseType}";

    ScenarioController seat()
    {
        sc = new ScenarioController(new Table(this, player => commanderOf(player)));
        GM.seat(sc);
        sc.userProfile.aiLevel = level;
        commanders.Clear();
        rules = new RulesOfWar(sc);
        foretold = new Foretold(sc);
        counted = new Counted(sc);
        closeWatch = isOdd ? new OddWatch(sc) : null;
        return sc;
    }

    ICommander commanderOf(QV_Player player) =>
        commanders.TryGetValue(player, out var known) ? known : commanders[player] = seats(sc, player);

    void begin()
    {
        seat();
        if (!sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, scenario)) || !sc.loadNewPlayersSides(createPlayer: true))
            throw new InvalidOperationException($"{scenario} cannot be read");
        sc.updateLocalization(); // some names are saved as texts
        sc.initCurrentPlayer();
        prepare?.Invoke(sc);
        if (!sc.launchNewGame(seed))
            throw new InvalidOperationException($"{scenario} cannot be played");
        sc.gameStartedEvent();
        loop = new TurnLoop(sc);
    }

    void reload()
    {
        // A save that is made during a battle, siege or report continues from the list before it. If the war were loaded there every time,
        // no turn would end.
        if (sc.phases[sc.phases.pCurrentOrderIndex] != sc.phases.current)
            return;
        string before = sc.fingerprint(),
            where = place();
        save(folder);
        load(folder);
        if (sc.fingerprint() == before)
            return;

        save(folder + "-again");
        faults.Add($"{where}: the loaded game is not the saved one: {firstDifference(folder, folder + "-again")}");
        SystemUtil.deleteDir(folder + "-again", recursive: true);
    }

    void load(string path)
    {
        seat();
        sc.launchSavedGame(path);
        sc.gameStartedEvent();
        loop = new TurnLoop(sc);
    }

    void save(string path)
    {
        sc.scenarioBaseDirPath = path;
        sc.save(force: true);
    }

    static string firstDifference(string one, string other)
    {
        const int shown = 200;
        foreach (string file in Directory.GetFiles(one).Order())
        {
            string a = File.ReadAllText(file),
                b = File.ReadAllText(Path.Combine(other, Path.GetFileName(file)));
            (a, b) = (plain(a), plain(b));
            int at = a.Zip(b).TakeWhile(pair => pair.First == pair.Second).Count();
            if (at < Math.Max(a.Length, b.Length))
                return $"{Path.GetFileName(file)}\n    {excerpt(a, at)}\n    {excerpt(b, at)}";
        }
        return "but their saves are alike";

        static string plain(string text) => text.Replace("],[", ",").Replace("\"canBeDrawn\":false", "\"canBeDrawn\":true");
        static string excerpt(string text, int at) =>
            text[Math.Max(0, at - shown)..Math.Min(text.Length, at + shown)].ReplaceLineEndings(" ");
    }

    public Task show(IReadOnlyList<GameEvent> happened)
    {
        clock.Stop();
        rules.see(happened);
        foretold.see(happened);
        counted.see(happened);
        fights.see(sc, happened);
        closeWatch?.see(happened);
        foreach (var one in happened)
        {
            look(one);
            watch?.Invoke(sc, one);
        }
        figures.look(sc, happened);
        clock.Start();
        return Task.CompletedTask;
    }

    void look(GameEvent happened)
    {
        switch (happened)
        {
            case PhaseBegan { phase: ZUN_PhaseBeginTurn }:
                clock.Reset();
                break;
            case PhaseEnded ended:
                lookAt(ended);
                break;
            case CardPlayed card:
                played.Add(named(card.card));
                break;
            case ReinforcementArrived { card: null, result.acceptedUnits: { } units } when sc.phases.current is ZUN_PhaseUnitDelivery:
                foreach (var unit in units)
                    bought.Add(kindOf(unit));
                break;
        }
    }

    void lookAt(PhaseEnded ended)
    {
        if (ended.phase is ZUN_PhaseEndTurn)
            turnTimes.Add(clock.Elapsed.TotalMilliseconds);
        faults.AddRange(
            sc.checkPlaces()
                .Concat(rules.broken(ended))
                .Concat(fights.untrue())
                .Concat(foretold.broken())
                .Concat(counted.wrong())
                .Concat(checkMoney())
                .Concat(checkTime())
                .Concat(closeWatch?.broken(ended) ?? [])
                .Take(5)
                .Select(fault => $"turn {sc.currentTurn}, after {ended.phase.type} of {ended.player.name}: {fault}")
        );
        loop.stopBeforeNext =
            saves && (!betweenTurns || sc.phases.current is ZUN_PhaseBeginTurn) || faults.Count > 0 || isEnough?.Invoke(sc) == true;
    }

    IEnumerable<string> checkMoney() =>
        from player in sc.players
        where player.treasury < 0
        select $"{player.name} owes {-player.treasury} gold";

    IEnumerable<string> checkTime()
    {
        if (turn != sc.currentTurn)
            (turn, phasesOfTurn) = (sc.currentTurn, 0);
        if (++phasesOfTurn > phasesPerTurn)
            yield return "the turn does not end";
        if (turn > sc.current!.lastTurn + 1)
            yield return "the war does not end";
    }
}
