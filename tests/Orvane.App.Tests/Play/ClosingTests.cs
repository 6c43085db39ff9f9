using System.Diagnostics;
using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class ClosingTests
{
    readonly Random random = new(7);

    /// <summary>The window is closed at random moments: during a title, a march, a battle, the computer's
    /// planning, a menu or a question.</summary>
    [Theory, Trait("Category", "Slow")]
    [InlineData("Tutorial", 25)]
    [InlineData("MarrowLine", 10)]
    public void Closing_the_window_at_any_moment_loses_no_finished_move(string scenario, int times)
    {
        string folder = Directory.CreateTempSubdirectory("orvane").FullName;
        (string? place, Dictionary<string, string> stacks)? left = null;
        for (int visit = 0; visit < times; visit++)
        {
            var hand = OpenWar.withoutWindow();
            hand.frame = .05f;
            bool threaded = visit % 3 == 0;
            if (threaded)
                hand.afterFrame = () => Thread.Sleep(1); // other threads need real time
            using var play = new PlayedProgram(hand, folder: folder, threaded: threaded);
            hand.play(() => left == null ? play.program.launchNewGame(scenario) : play.program.continueWar());
            Assert.NotNull(play.program.war);
            if (left is { } before)
            {
                var now = state(play.sc);
                Assert.Equal(before.place ?? now.place, now.place);
                Assert.DoesNotContain(before.stacks, unit => now.stacks.TryGetValue(unit.Key, out string? place) && place != unit.Value);
            }

            playOn(play, 2 + random.NextSingle() * 6);
            var sc = play.sc;
            bool isOver = sc.current!.outcomeType != GameOutcomeType.None;
            using (hand.stage.loop.hold())
                Assert.False(play.program.mayClose());
            hand.runUntil(() => play.hasEnded, 20, $"the program has ended, visit {visit}");
            Assert.True(play.program.mayClose());
            left = isOver ? null : state(sc);
            if (isOver)
                Directory.Delete(play.saves, recursive: true); // otherwise the program asks whether to keep the old war
            // A turn that has just begun may not have been saved yet. Then the war continues in the computer's turn before it.
            if (left is { } last && sc.phases.current is ZUN_PhaseBeginTurn)
                left = (null, last.stacks);
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The system sends this signal when the player logs out. Without an answer to it, the program would end at once, and all orders
    /// of the running phase would be lost. More signals can follow at once, for example from the shell. They must not interrupt the
    /// save.</summary>
    [Fact, Trait("Category", "Window")]
    public void The_war_is_saved_when_signals_end_the_program()
    {
        if (OperatingSystem.IsWindows())
            return;
        string folder = Directory.CreateTempSubdirectory("orvane").FullName;
        string game = Path.Combine(AppContext.BaseDirectory, "BannersOfOrvane.dll");
        using var program = Process.Start("dotnet", [game, "--data", folder, "new", "Tutorial"]);
        try
        {
            string save = Path.Combine(folder, "ZUNData", "Saves", PathGameData.gameAutoSaveDirName);
            Assert.True(SpinWait.SpinUntil(() => Directory.Exists(save) || program.HasExited, TimeSpan.FromMinutes(2)));
            var signalled = DateTime.UtcNow;
            Process.Start("sh", ["-c", $"for i in 1 2 3 4; do kill -TERM {program.Id}; sleep .003; done"]).WaitForExit();
            Assert.True(program.WaitForExit(TimeSpan.FromMinutes(2)));
            Assert.True(Directory.GetLastWriteTimeUtc(save) > signalled);
        }
        finally
        {
            program.Kill();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Returns whose turn it is, and where the human player's units are. Aircraft are left out because they fly home by
    /// themselves. All units are left out during a computer's turn or a battle, because the program plays these again after it was
    /// closed.</summary>
    static (string? place, Dictionary<string, string> stacks) state(ScenarioController sc)
    {
        var own = sc.players.First(player => player.isHuman);
        var stacks =
            sc.players.current != own || sc.phases.isInFight
                ? []
                : sc
                    .units.withSide(own.nationSide)!
                    .Where(unit => !unit.hasSingleMoveDomain(DomainType.Air))
                    .Select(unit => (unit, region: sc.regions.regionWith(unit, true, true)))
                    .Where(one => one.region != null)
                    .ToDictionary(
                        one => $"{one.unit.name} {one.unit.id}",
                        one => $"{one.region!.name} {one.unit.stepsCurrent} {one.unit.hasMoved}"
                    );
        return ($"turn {sc.currentTurn} of {sc.players.current!.name}", stacks);
    }

    void playOn(PlayedProgram play, float seconds)
    {
        for (; seconds > 0; seconds -= play.hand.frame)
        {
            play.hand.run();
            if (random.Next(6) == 0)
                play.passScreens();
            if (!play.scene.hud.isAwaitingPlayer)
                continue;
            switch (random.Next(20))
            {
                case 0:
                    play.hand.tap(Keys.Escape);
                    break;
                case 1:
                    play.hand.tap(Keys.Enter);
                    break;
                case < 6:
                    march(play);
                    break;
            }
        }
    }

    void march(PlayedProgram play)
    {
        if (play.sc.phases.current is not ZUN_MovementPhase { notMovedUnits: { isEmpty: false } units } phase)
            return;
        var unit = units[random.Next(units.count)]!;
        if (play.sc.regions.regionWith(unit, true, true) is not { } from)
            return;
        foreach (var region in from.neighbours.OrderBy(_ => random.Next()))
        {
            var plan = phase.planMove(new(unit), play.sc);
            if (!plan.isBuildingMove || StateIcons.isRefusal(plan.add(region)))
                continue;
            play.scene.map.takeOrder!(() => plan.carryOut(region));
            return;
        }
    }
}
