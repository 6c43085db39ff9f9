using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Tests wars with odd moves: moves that are allowed, but that computer players never make. Simulated human players make them, on
/// all sides or against computer players. Once in each war, in the middle of a phase or while a question is open, the war is saved. A
/// second war, the "twin", continues from that save. Everything that a player could notice must stay the same in both wars.</summary>
sealed class OddWar
{
    const int shortWar = 8,
        phasesCompared = 24,
        mostPatience = 250;

    readonly string scenario;
    readonly int seed;
    readonly bool isTwin;

    /// <summary>How many orders and questions human players get before the war is saved.</summary>
    int patience;

    /// <summary>Only set in the twin: the phase in the middle of which the first war was saved. The twin's players give no more orders in
    /// this phase.</summary>
    GamePhaseType phaseLeft;

    /// <summary>The state of the twin after each of its phases, as text. The first war must reach the same states.</summary>
    Queue<string> course = [];

    /// <summary>What a player could notice in this war right after it was loaded.</summary>
    Dictionary<string, string> found = [];

    public War war { get; }

    public OddWar(string scenario, int seed)
        : this(scenario, seed, null) { }

    OddWar(string scenario, int seed, string? save)
    {
        (this.scenario, this.seed, isTwin, patience) = (scenario, seed, save != null, seed * 31 % mostPatience);
        war = new(scenario, seed, (sc, player) =>
            player.isComputer ? new ComputerCommander(sc, player) : new OddPerson(sc, war!.closeWatch!, this)
        )
        {
            isOdd = true,
            savedGame = save,
            level = DifficultyLevelType.Expert,
            prepare = seatPeople,
            loaded = sc => found = Snapshot.of(sc),
            // One war in twenty is played to its end.
            isEnough = sc => isTwin ? course.Count > phasesCompared : seed % 20 != 0 && sc.currentTurn > shortWar,
            watch = (sc, happened) =>
            {
                if (happened is PhaseEnded && (isTwin || course.Count > 0))
                    follow($"{sc.phases.currentPhaseType} {sc.fingerprint()}");
            },
        };
    }

    void seatPeople(ScenarioController sc)
    {
        sc.players.setPlayersHuman();
        if (seed % 2 == 0)
            foreach (var player in sc.players)
                player.playerType = player == sc.players[seed / 2 % sc.players.count] ? PlayerType.Human : PlayerType.Computer;
    }

    void follow(string state)
    {
        if (isTwin)
            course.Enqueue(state);
        else if (course.Dequeue() is var expected && expected != state)
        {
            war.closeWatch!.blame([$"the war that was left went another way: {expected} instead of {state}"]);
            course.Clear();
        }
    }

    /// <summary>Whether this war was loaded in the middle of the phase. True only once.</summary>
    public bool wasLeftIn(QV_Phase phase)
    {
        bool isHere = phaseLeft == phase.type;
        phaseLeft = GamePhaseType.None;
        return isHere;
    }

    /// <summary>Saves the war here if it is time for that, and plays its twin. True when the war
    /// was saved. The player's phase then ends, as it does in the twin.</summary>
    public Task<bool> leavesIn(QV_Phase phase) => leaves($"in the middle of {phase.type}", phase.type);

    public Task<bool> leavesAt(Question question) => leaves($"when asked for {question.GetType().Name}", GamePhaseType.None);

    async Task<bool> leaves(string moment, GamePhaseType phase)
    {
        var sc = war.game;
        bool isWhole = sc.cards.cardPlayLock == 0 && !sc.phases.isInFight && sc.phases.current is not ZUN_PhaseBeginTurn;
        if (isTwin || patience-- > 0 || !isWhole)
            return false;
        patience = int.MaxValue;
        string folder = Path.Combine(PathGameData.dataRoot, $"{scenario}-{seed}-left");
        sc.prepareSave(folder)();
        var twin = new OddWar(scenario, seed, folder) { phaseLeft = phase };
        var left = Snapshot.of(sc);
        await twin.war.play();
        GM.seat(sc);
        SystemUtil.deleteDir(folder, recursive: true);
        var faults = twin.war.problems.Concat(Snapshot.differences(left, twin.found).Take(3));
        war.closeWatch!.blame(faults.Select(fault => $"left {moment} and taken up again: {fault}"));
        course = twin.course;
        return true;
    }
}
