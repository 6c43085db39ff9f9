using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PaceTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// <summary>A player who does nothing himself has the most to watch. A click on the button
    /// hurries the rest of the others' turns. The button must not appear where the player may just click a tool of the map.</summary>
    [Fact]
    public void The_opponents_turns_take_twelve_seconds_at_most_and_can_be_hurried()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        var tool = hand.find<Button>(button => button.tip == L.str("HUD_SideColors"));
        HashSet<Vector2> places = [];
        List<double> watched = [0];
        double last = 0;
        hand.runUntil(
            () =>
            {
                // Only time on the open map counts, not the player's own battles or the cards that he is shown.
                if (hand.all<HurryButton>().Any() || play.sc.phases.currentPhaseType == GamePhaseType.EndTurn)
                    places.Add(tool.windowCenter);
                if (play.sc.players.current!.isComputer)
                    watched[^1] += play.scene.isTop ? hand.stage.seconds - last : 0;
                else if (watched[^1] > 0)
                    watched.Add(0);
                last = hand.stage.seconds;
                play.passScreens();
                if (watched.Count == 4 && hand.all<HurryButton>().Any())
                    hand.click(hand.find<HurryButton>());
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return watched.Count == 5;
            },
            600,
            "four turns of the others are over"
        );
        // What is left after twelve seconds is hurried, which takes a moment too.
        Assert.All(watched[..3], seconds => Assert.InRange(seconds, 4, 13));
        Assert.InRange(watched[3], 1, 5);
        Assert.Single(places);
        hand.run();
        Assert.Equal(1, hand.stage.clock.haste);
    }

    [Fact]
    public void News_of_a_fallen_capital_does_not_stop_a_war_of_computers()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(2);
        foreach (var player in play.sc.players)
            player.playerType = PlayerType.Computer;
        var (map, capital) = (play.scene.map, play.region("Velm"));
        var before = (map.camera.center, map.zoom);
        var taken = new StructureTaken(capital.structure!, null, play.sc.players.with("Sorrin")!.nationSide!, []);
        Task news;
        using (hand.stage.loop.hold())
            news = new CapitalNews(play.scene).show([taken]);
        hand.run(1);
        Assert.IsType<InGameStaticMessageCanvas>(hand.stage.screens.top);
        Assert.NotEqual(before, (map.camera.center, map.zoom));
        hand.runUntil(() => news.IsCompleted, play.sc.userProfile.aiAutoPassDelay + 3, "the message has passed");
        Assert.Equal(before, (map.camera.center, map.zoom));
    }

    [Theory, InlineData("Cape Ide", "Ide, which fights for Sorrin"), InlineData("Ansgate", "Sorrin"), InlineData("Saint Orlen", "Orlen")]
    public void News_of_a_fallen_capital_names_the_side_that_has_lost_it(string capital, string loser)
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var by = play.sc.players.with("Velmar")!.nationSide!;
        using (hand.stage.loop.hold())
            _ = new CapitalNews(play.scene).show([new StructureTaken(play.region(capital).structure!, null, by, [])]);
        hand.run(2);
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("Report_CapitalTaken", "Velmar", loser));
    }

    /// <summary>In a match by e-mail, a computer player may have its turn at this device before the player.</summary>
    [Fact]
    public void News_of_a_capital_that_fell_elsewhere_comes_before_a_computer_plays()
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        var sc = play.sc;
        var (velmar, sorrin, dask) = (sc.players.with("Velmar")!, sc.players.with("Sorrin")!, sc.players.with("Dask")!);
        using (hand.stage.loop.hold())
        {
            sc.current!.match = new QV_Match { type = Rules.MatchType.Email };
            (velmar.playerType, sorrin.playerType, dask.playerType) = (PlayerType.Computer, PlayerType.Human, PlayerType.Human);
            dask.matchIdentifier = "dask@example.org";
            sc.players.current = sorrin;
            sc.statistics.addStatisticsEndTurn(sc, sc.currentTurn);
            var capital = play.region("Ansgate").structure!;
            capital.changeNationality(sc, dask.nationSide!.mainNation, sorrin.nationSide!, dask.nationSide, killUnits: true);
            sc.players.current = velmar;
            sc.nextTurn();
            sc.phases.setPhase(GamePhaseType.BeginTurn);
            _ = new CapitalNews(play.scene).show([new PhaseBegan(sc.phases.current, velmar)]);
        }
        hand.run(2);
        Assert.Contains(hand.all<Label>(), label => label.text == L.str("Report_CapitalTaken", "Dask", "Sorrin"));
    }
}
