namespace Orvane.Rules.Tests;

public class ComputerCommanderTests
{
    static ScenarioController begin(int seed, IAudience? audience = null)
    {
        ScenarioController? sc = null;
        sc = Some.newGame(seed, new Table(audience ?? new EmptyHall(), player => new ComputerCommander(sc!, player)), "MarrowLine");
        sc.gameStartedEvent();
        return sc;
    }

    [Fact]
    public async Task The_same_seed_leads_to_the_same_plans()
    {
        string[] prints = ["", ""];
        for (int i = 0; i < 2; i++)
        {
            var seen = new Chronicle();
            var sc = begin(3, seen);
            var loop = new TurnLoop(sc);
            seen.whenShown = told => loop.stopBeforeNext |= told is PhaseEnded { phase: ZUN_PhaseEndTurn };
            await loop.run();
            Assert.Contains(seen.events, told => told is MoveOrdered);
            prints[i] = sc.fingerprint();
        }
        Assert.Equal(prints[0], prints[1]);
    }

    [Fact]
    public async Task A_loaded_war_has_the_same_plans()
    {
        using var folder = Some.folder(shippedAssets: true);
        var seen = new Chronicle();
        var sc = begin(3, seen);
        await playTo(3);
        sc.scenarioBaseDirPath = folder.file("Saves/War");
        sc.save(force: true);
        await playTo(5);
        string goneOn = sc.fingerprint();

        sc = Some.savedGame(folder.file("Saves/War"), new Table(seen, player => new ComputerCommander(sc, player)));
        sc.gameStartedEvent();
        await playTo(5);

        Assert.Equal(goneOn, sc.fingerprint());

        async Task playTo(int turn)
        {
            var loop = new TurnLoop(sc);
            seen.whenShown = told => loop.stopBeforeNext |= told is PhaseEnded { phase: ZUN_PhaseEndTurn } && sc.currentTurn == turn;
            await loop.run();
        }
    }

    [Fact]
    public async Task A_planner_that_fails_does_not_stop_the_turn()
    {
        var seen = new Chronicle();
        var sc = begin(3, seen);
        List<string> errors = [];
        Debugger.divert(
            (type, text) =>
            {
                if (type == LogType.Error)
                    errors.Add(text);
            }
        );
        foreach (var player in sc.players)
            player.aiMind = null;
        var loop = new TurnLoop(sc);
        seen.whenShown = told => loop.stopBeforeNext |= told is PhaseEnded { phase: ZUN_PhaseEndTurn };
        await loop.run();
        Assert.Equal(GamePhaseType.BeginTurn, sc.phases.currentPhaseType);
        Assert.NotEmpty(errors);
    }

    [Theory]
    [InlineData(GamePhaseType.AerialMovement, DomainType.Air)]
    [InlineData(GamePhaseType.LandMovement, DomainType.Land)]
    public async Task A_computer_still_moves_if_its_turn_is_loaded_in_the_middle(GamePhaseType reached, DomainType moves)
    {
        using var folder = Some.folder(shippedAssets: true);
        var seen = new Chronicle();
        var sc = begin(3, seen);
        var loop = new TurnLoop(sc);
        seen.whenShown = told => loop.stopBeforeNext |= told is PhaseEnded && sc.phases.currentPhaseType == reached;
        await loop.run();
        sc.scenarioBaseDirPath = folder.file("save");
        sc.save(force: true);

        var seenAgain = new Chronicle();
        ScenarioController? again = null;
        again = Some.savedGame(folder.file("save"), new Table(seenAgain, player => new ComputerCommander(again!, player)));
        again.gameStartedEvent();
        loop = new TurnLoop(again);
        seenAgain.whenShown = told => loop.stopBeforeNext |= told is PhaseEnded;
        await loop.run();
        Assert.Contains(seenAgain.events, told => told is StackMoved moved && moved.domain == moves);
    }
}
