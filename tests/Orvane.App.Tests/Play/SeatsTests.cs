using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class SeatsTests
{
    readonly StageHand hand = OpenWar.withoutWindow();

    /// In no frame may somebody see what the fog hides from him: not while the war opens, and not when the seat has just changed hands.
    [Fact]
    public void Where_friends_share_the_screen_nobody_sees_the_others_map()
    {
        using var play = new PlayedProgram(hand);
        var seats = new ScenarioController { userProfile = play.program.userProfile };
        new NewWar("MarrowLine").prepare(seats);
        foreach (var player in seats.players)
            player.playerType = PlayerType.Human;
        hand.play(() => play.program.launchNewGame(new NewWar("MarrowLine") { players = seats.players.players }));
        hand.runUntil(() => hand.stage.screens.top is GUISeatChange);
        // Whoever has pressed once too often to end his turn has not lifted the next one's flag.
        hand.tap(Keys.Enter);
        Assert.IsType<GUISeatChange>(hand.stage.screens.top);
        HashSet<string> looked = [];
        hand.runUntil(
            () =>
            {
                if (!hand.stage.screens.all.Any(screen => screen is GUISeatChange or GameSceneLoadingScreen { alpha: 1 }))
                {
                    var eyes = play.scene.seats.seated!.nationSide!;
                    looked.Add(eyes.name);
                    var seen = FogOfWar.getVisibleRegions(play.sc.regions, eyes)!;
                    Assert.DoesNotContain(play.scene.map.views.SelectMany(view => view.unitViews), counter =>
                        counter.isSeen && counter.owner != eyes && !seen.contains(counter.regionView.region)
                    );
                }
                play.passScreens();
                if (play.scene.hud.isAwaitingPlayer)
                    hand.click(play.scene.hud.nextPhaseButton);
                return play.sc.currentTurn == 2;
            },
            3000,
            "all three have had a turn"
        );
        Assert.Equal(3, looked.Count);
    }
}
