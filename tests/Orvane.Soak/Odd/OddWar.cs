using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>A war of people who play oddly: all of them, or one against computers. In the middle of a phase, or with a question open, it is left
/// once and saved. A twin goes on from there: it has to be the same war in all that a player could notice, and to stay it.</summary>
sealed class OddWar
{
    const int shortWar = 8,
        phasesCompared = 24,
        mostPatience = 250;

    readonly string scenario;
    readonly int seed;
    readonly bool isTwin;

    /// <summary>How many orders and questions people live through before they leave.</summary>
    int patience;

    /// <summary>Who was left between two orders gives no more in that phase.</summary>
    GamePhaseType phaseLeft;

    /// <summary>The twin's, after each of its phases.</summary>
    Queue<string> course = [];

    /// <summary>How the twin found the war.</summary>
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
            // One in twenty goes on to its end.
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

    /// <summary>Taken up again in the middle of the phase.</summary>
    public bool wasLeftIn(QV_Phase phase)
    {
        bool isHere = phaseLeft == phase.type;
        phaseLeft = GamePhaseType.None;
        return isHere;
    }

    /// <summary>True when the player has left here, and with it the phase.</summary>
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
