using System.Threading.Channels;
using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>A shipped scenario with its map on the stage. The named sides are human players, who act
/// through this class. All others pass.</summary>
sealed class OpenWar : ICommander
{
    readonly StageHand hand;
    readonly PassingCommander others = new();
    Channel<Func<Task>>? orders;

    public OpenWar(StageHand hand, params string[] persons)
        : this("MarrowLine", hand, persons) { }

    public OpenWar(string scenario, StageHand hand, params string[] persons)
    {
        this.hand = hand;
        Map? map = null;
        sc = new(new Table(new Watching(() => map), player => player.isHuman ? this : others));
        GM.seat(sc);
        Assert.True(sc.loadNewScenario(Path.Combine(PathGameData.pathToDefaultScenarios, scenario)));
        Assert.True(sc.loadNewPlayersSides(createPlayer: true));
        foreach (var player in sc.players)
            player.playerType = persons.Contains(player.name) ? PlayerType.Human : PlayerType.Computer;
        sc.initCurrentPlayer();
        Assert.True(sc.launchNewGame(11));

        this.map = map = new(sc) { takeOrder = order => orders?.Writer.TryWrite(order) ?? false };
        hand.stage.screens.push(new Screen { children = { map } });
        hand.play(() => map.construct());
        hand.run();
    }

    /// <summary>Uses the war that the whole program shows.</summary>
    public OpenWar(StageHand hand, GameScene scene) => (this.hand, sc, map) = (hand, scene.sc, scene.map);

    public ScenarioController sc { get; }
    public Map map { get; }

    /// <summary>The movement phase in which a human player can act now, or null.</summary>
    public QV_Phase? phase { get; private set; }

    sealed class Watching(Func<Map?> map) : IAudience
    {
        public Task show(IReadOnlyList<GameEvent> happened) => map()?.audience.show(happened) ?? Task.CompletedTask;
    }

    public async Task play(QV_Phase phase)
    {
        if (phase is not ZUN_MovementPhase)
            return;
        this.phase = phase;
        var given = orders = Channel.CreateUnbounded<Func<Task>>();
        while (await given.Reader.WaitToReadAsync(sc.table.leaving))
        while (given.Reader.TryRead(out var order))
            await order();
        this.phase = null;
    }

    public Task answer(Question question) => others.answer(question);

    Task? war;

    /// <summary>Passes phases until the given side can act in a movement phase of this type.</summary>
    public void playUntil(GamePhaseType type, string side = "Velmar")
    {
        using (hand.stage.loop.hold())
            war ??= new TurnLoop(sc).run();
        hand.runUntil(
            () =>
            {
                if (war.IsFaulted)
                    war.GetAwaiter().GetResult();
                bool reached = phase?.type == type && sc.players.current!.name == side;
                if (!reached)
                    orders?.Writer.TryComplete();
                return reached;
            },
            600,
            $"the phase {type} comes"
        );
    }

    public void pass()
    {
        using (hand.stage.loop.hold())
            orders!.Writer.TryComplete();
        hand.run(.5f);
    }

    /// <summary>A stage without a window, on which everything works except drawing.</summary>
    public static StageHand withoutWindow() => new(new StageRoot(new NoPictures(), GameTheme.theme));

    /// <summary>Presses a counter and drags it over the given regions, without releasing it.</summary>
    public void draw(RegionAnchorUnitView counter, params string[] way)
    {
        hand.point(counter);
        hand.stage.pointer.press();
        foreach (string name in way)
            pull(map.windowPlace(region(name).position + new Vector2(4, 8)));
    }

    /// <summary>Moves the pointer in several steps, as a hand does.</summary>
    public void pull(Vector2 to)
    {
        var from = hand.stage.pointer.at;
        for (int step = 1; step <= 4; step++)
        {
            hand.stage.pointer.moveTo(Vector2.Lerp(from, to, step / 4f));
            hand.run();
        }
    }

    /// <summary>Drags a counter over the given regions, releases it, and waits until it has arrived.</summary>
    public void march(RegionAnchorUnitView counter, params string[] way)
    {
        draw(counter, way);
        hand.stage.pointer.release();
        hand.run();
        hand.runUntil(() => !map.isMoving, what: "the stack has arrived");
    }

    /// <summary>Clicks a place in the region that no counter or town covers. Returns the place on the map's canvas.</summary>
    public Vector2 clickFields(string name)
    {
        var goal = region(name);
        foreach (var step in new Vector2[] { new(0, 0), new(12, 0), new(-12, 0), new(0, 12), new(0, -12), new(20, 20), new(-20, -20) })
        {
            hand.stage.pointer.moveTo(map.windowPlace(goal.position + step));
            hand.run();
            if (map.regionUnderMouse != goal || map.under<RegionAnchorUnitView>() != null || map.under<RegionAnchorStructureView>() != null)
                continue;
            hand.stage.pointer.press();
            hand.run();
            hand.stage.pointer.release();
            return goal.position + step;
        }
        throw new InvalidOperationException($"{name} has no free place");
    }

    public RegionView region(string name) => map.regionViewFor(sc.regions.regionWithName(name))!;
}
