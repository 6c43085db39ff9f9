using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>One kind of war in the test of the balance. Between `least` and `most` percent of its wars should be won: by each side if equal
/// computer players play, otherwise by the stronger one or by the human player. A human player takes part only if `plan` names a plan for
/// his moves (see `PlainPerson`). From war to war he plays the sides in `seats` in turn.</summary>
sealed record Trial(string name, DifficultyLevelType level, int games, int least, int most, string plan = "", params int[] seats)
{
    public const string scenario = "MarrowLine";
    const int untilPointsCount = 9999;

    /// <summary>Whether an Expert competes with a Novice. Every pair of sides does so in turn, and the third
    /// side plays at a level in between.</summary>
    public bool isContest => name == contest;

    const string contest = "Expert beats Novice";

    public static readonly string[] sides = ["Velmar", "Sorrin", "Dask"];

    /// <summary>Returns the trials whose results are listed in docs/computer-player.md.</summary>
    public static IEnumerable<Trial> all()
    {
        const DifficultyLevelType expert = DifficultyLevelType.Expert;
        foreach (var level in new[] { DifficultyLevelType.Basic, DifficultyLevelType.Voluntary, expert })
            yield return new($"even, {level}", level, 200, 28, 42);
        yield return new(contest, expert, 300, 80, 100);
        for (int side = 0; side < 3; side++)
        {
            foreach (string plan in new[] { "rush", "land", "towns", "forts" })
                yield return new($"{plan} as {sides[side]}", expert, 60, 0, 33, plan, side);
            yield return new($"idle as {sides[side]}", expert, 60, 0, 5, "idle", side);
        }
        foreach (
            var (level, share) in new[]
            {
                (DifficultyLevelType.Novice, 60),
                (DifficultyLevelType.Basic, 40),
                (DifficultyLevelType.Voluntary, 30),
                (expert, 20),
            }
        )
            yield return new($"modest, {level}", level, 260, share - 3, share + 3, "modest", 0, 1, 2);
    }

    /// <summary>Plays one war of this kind. No goal ends it early, so that it can be judged under any goal afterwards. If a check finds a
    /// fault, the war ends at once: reports the fault and returns null.</summary>
    public async Task<WarLedger?> play(int seed, int index)
    {
        WarLedger? ledger = null;
        int turn = 0,
            seat = plan == "" ? WarLedger.nobody : seats[index % seats.Length];
        Dictionary<QV_NationSide, int> goals = [];
        var war = new War(scenario, seed, (sc, player) =>
            new WithGoals(player.isHuman ? new PlainPerson(sc, player, plan) : new ComputerCommander(sc, player), goals)
        )
        {
            level = level,
            prepare = sc =>
            {
                if (plan != "")
                    sc.players[seat]!.playerType = PlayerType.Human;
                var (hero, rival) = isContest ? setLevels(sc, index) : (seat, WarLedger.nobody);
                var players = sc.players.Select(player => player.nationSide!).ToList();
                goals = players.ToDictionary(one => one, one => one.winningScore);
                ledger = new(this, [.. players.Select(one => one.victoryPoints)], [.. goals.Values], hero, rival);
                foreach (var one in players)
                    one.winningScore = untilPointsCount;
            },
            watch = (sc, happened) =>
            {
                if (happened is not PhaseBegan { phase: ZUN_PhaseBeginTurn } || sc.currentTurn == turn)
                    return;
                turn = sc.currentTurn;
                ledger!.beginTurn(sc);
            },
        };
        await war.play();
        if (war.problems.Count > 0)
        {
            Console.WriteLine($"{name}, seed {seed}: {war.problems[0]}");
            return null;
        }
        ledger!.end(war.game);
        return ledger;
    }

    static (int hero, int rival) setLevels(ScenarioController sc, int index)
    {
        var (hero, rival) = Contest.pair(index, sc.players.count);
        sc.levelOf = player =>
            player == sc.players[hero] ? DifficultyLevelType.Expert
            : player == sc.players[rival] ? DifficultyLevelType.Novice
            : DifficultyLevelType.Voluntary;
        return (hero, rival);
    }

    /// <summary>Sets the real goals while a player acts. Players need to know them, because they take more risks when only a few points are
    /// missing for a victory.</summary>
    sealed class WithGoals(ICommander commander, Dictionary<QV_NationSide, int> goals) : ICommander
    {
        public async Task play(QV_Phase phase)
        {
            foreach (var (side, goal) in goals)
                side.winningScore = goal;
            await commander.play(phase);
            foreach (var side in goals.Keys)
                side.winningScore = untilPointsCount;
        }

        public Task answer(Question question) => commander.answer(question);
    }
}
