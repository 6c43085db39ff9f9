namespace Orvane.Rules.Checks;

/// <summary>Starts a war with the files, as a player would, lets computer players play its first turn, and
/// collects the complaints of the game.</summary>
static class Rehearsal
{
    /// <param name="data">The program's data folder during the test. The pictures and texts of the scenario are looked up there.</param>
    /// <param name="onlyFailures">Whether to leave out warnings, and complaints about entries that the game ignores.</param>
    public static List<Complaint> ask(ScenarioFiles war, string data, string assets, bool onlyFailures = false)
    {
        List<Complaint> complaints = [];
        apart(() =>
        {
            PathGameData.useFolders(data, assets);
            Debugger.divert(
                (type, text) =>
                {
                    if (type != LogType.Log && !(onlyFailures && type == LogType.Warning))
                        complaints.Add(new("the game", "its readers", text));
                }
            );
            try
            {
                complaints.AddRange(play(war, onlyFailures));
            }
            catch (Exception failure) when (failure is not OutOfMemoryException)
            {
                complaints.Add(new("the game", war.name, $"fails in its first turn: {failure.Message}"));
            }
        });
        return complaints;
    }

    /// <summary>Reads the files as the game does, but without writing to the log.</summary>
    /// <returns>The keys that the game has looked for in the files, with the values that it did not understand, and the problem that
    /// stopped the reading, if any.</returns>
    public static (ReadingNotes notes, Complaint? problem) read(ScenarioFiles war)
    {
        ReadingNotes notes = new();
        Complaint? problem = null;
        apart(() =>
        {
            ReadingNotes.current = notes;
            Debugger.divert((_, _) => { });
            ScenarioController sc = new();
            GM.seat(sc);
            try
            {
                if (!sc.loadNewScenario(war.folder) || !sc.loadNewPlayersSides(createPlayer: true) || !sc.loadNewGame())
                    problem = sc.contradiction != "" ? new("the files", war.name, $"cannot be read: {sc.contradiction}") : stop(notes);
                AI_Behaviour.readWhole(sc);
            }
            catch (Exception failure) when (failure is not OutOfMemoryException)
            {
                problem = new("the files", war.name, $"cannot be read: {failure.Message}");
            }
        });
        return (notes, problem);
    }

    static Complaint stop(ReadingNotes notes)
    {
        string words = ParserUtil.encode(notes.last.record);
        return new(
            Path.GetFileName(notes.files[^1].path),
            notes.last.record.text("name") ?? "the file",
            $"cannot be read: something is wrong in {(words.Length > 100 ? words[..100] + "..." : words)}"
        );
    }

    /// <summary>Runs the action with its own war, folders and log. The war, folders and log of the caller stay unchanged.</summary>
    static void apart(Action action) => ExecutionContext.Run(ExecutionContext.Capture()!, _ => action(), null);

    static IEnumerable<Complaint> play(ScenarioFiles war, bool onlyFailures)
    {
        FirstTurn audience = new();
        ScenarioController sc = null!;
        sc = new(new Table(audience, player => new ComputerCommander(sc, player)));
        GM.seat(sc);
        if (!sc.loadNewScenario(war.folder) || !sc.loadNewPlayersSides(createPlayer: true))
            return [new("scenario.json", war.name, "cannot be chosen")];
        sc.initCurrentPlayer();
        if (!sc.launchNewGame(1))
            return [new("scenario.json", war.name, "cannot be begun")];
        List<Complaint> complaints =
        [
            .. count("units.json", "unit", sc.units.Count()),
            .. count("regions.json", "region", sc.regions.Count()),
            .. count("structures.json", "structure", sc.structures.Count()),
            .. count("cards.json", "card", sc.cards.Count()),
            .. count("cards.json", "effect", sc.cards.Sum(card => (card.mainEffects?.Count ?? 0) + (card.altEffects?.Count ?? 0))),
        ];
        // Entries that the game ignores matter to the author of a scenario, not to its players.
        if (complaints.Count > 0 && !onlyFailures)
            return complaints;
        foreach (var player in sc.players)
            player.playerType = PlayerType.Computer;
        sc.gameStartedEvent();
        audience.play(sc);
        return sc.checkPlaces().Select(fault => new Complaint("the game", war.name, $"after the first turn {fault}"));

        IEnumerable<Complaint> count(string file, string kind, int read)
        {
            int written = war.all(kind).Count();
            if (read != written)
                yield return new(file, war.name, $"{written} of kind {kind} are written, but the game finds {read}");
        }
    }

    sealed class FirstTurn : IAudience
    {
        const int mostPhases = 2000;

        TurnLoop loop = null!;
        ScenarioController sc = null!;
        int turn,
            phases;

        public void play(ScenarioController game)
        {
            (sc, loop, turn) = (game, new(game), game.currentTurn);
            // Only computers play here and nothing is shown, so the turn is over when `run` returns.
            loop.run().GetAwaiter().GetResult();
        }

        public Task show(IReadOnlyList<GameEvent> happened)
        {
            phases += happened.Count(one => one is PhaseEnded);
            if (phases > mostPhases)
                throw new InvalidOperationException("the turn does not end");
            loop.stopBeforeNext = sc.currentTurn != turn;
            return Task.CompletedTask;
        }
    }
}
