using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class WholeWarTests
{
    /// <summary>Plays all turns of the Marrow Line on the screen, with some marches of the human player.</summary>
    [Fact, Trait("Category", "Slow")]
    public void The_Marrow_Line_is_played_to_its_end()
    {
        var hand = OpenWar.withoutWindow();
        using var play = new PlayedProgram(hand);
        List<string> errors = [];
        Debugger.divert(
            (type, text) =>
            {
                if (type is LogType.Error or LogType.Exception)
                    errors.Add(text);
            }
        );
        play.start("new");
        play.program.userProfile.enableAIAnimations = false;
        int mostScreens = 0;
        hand.runUntil(
            () =>
            {
                if (hand.stage.screens.top is GUIEndGame or MainMenu)
                    return true;
                play.passScreens();
                if (!play.scene.hud.isAwaitingPlayer || play.scene.map.isMoving)
                    return false;
                mostScreens = Math.Max(mostScreens, hand.stage.screens.all.Count);
                if (!march(play))
                    hand.click(play.scene.hud.nextPhaseButton);
                return false;
            },
            20000,
            "the war is decided"
        );
        Assert.Empty(errors);
        Assert.InRange(mostScreens, 1, 2); // the map, and perhaps a message
        Assert.NotEqual(GameOutcomeType.None, play.sc.current!.outcomeType);
        Assert.Empty(play.sc.checkPlaces());
    }

    /// <summary>Neither the window nor the player's settings may affect what computer players do.</summary>
    [Fact, Trait("Category", "Slow")]
    public void The_same_war_is_fought_with_and_without_a_window()
    {
        const string seed = "1";
        var unseen = unwatched(seed, withFog: true);
        Assert.Equal(unseen, unwatched(seed, withFog: false));
        Assert.Equal(unseen, onTheScreen(seed));
    }

    /// <summary>Records the state of the war after each player's turn.</summary>
    sealed class Chronicle(Func<ScenarioController> sc) : IWarListener, IAudience
    {
        public List<string> lines { get; } = [];

        public Task show(IReadOnlyList<GameEvent> happened)
        {
            foreach (var ended in happened.OfType<PhaseEnded>().Where(one => one.phase is ZUN_PhaseEndTurn))
                lines.Add($"{sc().currentTurn} {ended.player.name} {sc().fingerprint()}");
            return Task.CompletedTask;
        }
    }

    static List<string> onTheScreen(string seed)
    {
        var hand = OpenWar.withoutWindow();
        hand.frame = 1;
        using var play = new PlayedProgram(hand);
        SharedData.debugRandomSeedString = seed;
        (play.program.userProfile.enableAIAnimations, play.program.userProfile.aiLevel) = (false, DifficultyLevelType.Expert);
        var seats = new ScenarioController { userProfile = play.program.userProfile };
        new NewWar("MarrowLine").prepare(seats);
        foreach (var player in seats.players)
            player.playerType = PlayerType.Computer;
        hand.play(() => play.program.launchNewGame(new NewWar("MarrowLine") { players = seats.players.players }));
        var chronicle = new Chronicle(() => play.sc);
        play.scene.listeners.Add(chronicle);
        hand.runUntil(
            () =>
            {
                play.passScreens();
                return hand.stage.screens.top is GUIEndGame;
            },
            100000,
            "the war is decided"
        );
        return chronicle.lines;
    }

    static List<string> unwatched(string seed, bool withFog)
    {
        ScenarioController sc = null!;
        var chronicle = new Chronicle(() => sc);
        Dictionary<QV_Player, ICommander> commanders = [];
        sc = new(
            new Table(chronicle, player =>
                commanders.TryGetValue(player, out var known) ? known : commanders[player] = new ComputerCommander(sc, player)
            )
        )
        {
            userProfile = new() { enableFogOfWar = withFog, aiLevel = DifficultyLevelType.Expert },
        };
        GM.seatForProgram(sc);
        try
        {
            SharedData.debugRandomSeedString = seed;
            new NewWar("MarrowLine").prepare(sc);
            foreach (var player in sc.players)
                player.playerType = PlayerType.Computer;
            Assert.True(sc.launchNewGame());
            sc.gameStartedEvent();
            new TurnLoop(sc).run().GetAwaiter().GetResult();
            return chronicle.lines;
        }
        finally
        {
            GM.seatForProgram(null);
        }
    }

    /// <summary>Moves any stack to any neighbouring region that it can enter. False when this fails, or
    /// when half of the stacks have moved.</summary>
    static bool march(PlayedProgram play)
    {
        var (sc, random) = (play.sc, new Random(play.sc.currentTurn));
        if (
            sc.phases.current is not ZUN_MovementPhase { notMovedUnits: { isEmpty: false } units } phase
            || units.count < phase.initialNotMovedUnitsCount / 2
        )
            return false;
        var counter = play.scene.map.anchorUnitView(units[random.Next(units.count)]);
        if (counter == null)
            return false;
        foreach (var region in counter.regionView.region.neighbours.OrderBy(_ => random.Next()))
        {
            var plan = phase.planMove(counter.units, sc);
            if (!plan.isBuildingMove || StateIcons.isRefusal(plan.add(region)))
                continue;
            int before = units.count;
            play.scene.map.takeOrder!(async () =>
            {
                await plan.carryOut(region);
            });
            play.hand.run(.1f);
            play.hand.runUntil(() => play.program.war!.mayBeSaved || play.hand.stage.screens.top!.isModal);
            return phase.notMovedUnits?.count < before;
        }
        return false;
    }
}
