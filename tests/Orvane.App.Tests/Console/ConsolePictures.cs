using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class ConsolePictures
{
    [Fact, Trait("Category", "Pictures")]
    public void French_console() =>
        PlayedProgram.draw(
            play =>
            {
                var hand = play.hand;
                play.start("new");
                play.playUntil(GamePhaseType.LandMovement);
                play.open();
                play.say("listRegionsUnits");
                play.hand.tap(Keys.F5);
                play.hand.run(.4f);
                Studio.save("console-French");
                Assert.DoesNotContain(hand.all<Label>(label => label is { isCut: true, isSeen: true }), label =>
                    label.screen is ConsoleWindow or GUIAIConfigPath
                );
            },
            SystemLanguage.French
        );

    [Fact, Trait("Category", "Pictures")]
    public void Console() =>
        PlayedProgram.draw(play =>
        {
            play.start("new");
            play.playUntil(GamePhaseType.LandMovement);
            play.open();
            play.say("");
            play.hand.type("list");
            play.hand.tap(Keys.Tab);
            play.hand.tap(Keys.Tab);
            play.hand.run(.3f);
            Studio.save("console");
            play.say("connectedRegions Iskerry");
            play.hand.type("regionVP Iskerry 3");
            play.hand.run(.3f);
            Studio.save("console-region");
            play.say($"infosUnit {play.someUnit().id}");
            play.hand.type($"unitHit 1 {play.someUnit().id}");
            play.hand.run(.3f);
            Studio.save("console-unit");
            play.say("");
            play.hand.tap(Keys.F5);
            play.hand.run(.4f);
            Studio.save("console-paths");
            play.hand.tap(Keys.Enter);
            play.hand.run(.4f);
            Studio.save("console-costs");
        });
}
