using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PlayPictures
{
    // Draws the frames between the saved pictures too, so that moving things are drawn. For all other pictures that would take minutes.
    static void draw(Action<PlayedProgram> script) => PlayedProgram.draw(script, drawsAll: true);

    [Fact, Trait("Category", "Pictures")]
    public void War() =>
        draw(play =>
        {
            play.start("new");
            play.playCardsUntil(() => play.hand.stage.screens.top is PhaseScreenTitle);
            play.hand.run(1.2f);
            Studio.save("phase-title");

            play.playUntil(GamePhaseType.LandMovement);
            play.hand.run(1);
            Studio.save("hud");
            play.hand.click(play.hand.find<GameLogStrip>().children[1]);
            play.hand.run(.3f);
            Studio.save("hud-log");
            play.hand.click(play.hand.find<GameLogStrip>().children[1]);
            play.hand.tap(Keys.Enter);
            play.hand.run(.3f);
            Studio.save("alert");
            play.hand.tap(Keys.Escape);
            play.hand.tap(Keys.Escape);
            play.hand.run(.3f);
            Studio.save("in-game-menu");
            play.hand.play(() => play.program.backToMainMenu());
            play.hand.run(.3f);
            Studio.save("main-menu");
        });

    [Fact, Trait("Category", "Pictures")]
    public void Lesson() =>
        draw(play =>
        {
            play.hand.stage.screens.loaded += screen =>
            {
                // By now the war is loaded, and the map is behind the loading screen.
                if (screen is not GameSceneLoadingScreen { alpha: 1 })
                    return;
                play.hand.stage.layout();
                Studio.save("loading");
            };
            play.start("new", "Tutorial");
            play.playCardsUntil(() => play.hand.stage.screens.top is InGameStaticMessageCanvas);
            play.hand.run(1);
            Studio.save("message");
        });
}
