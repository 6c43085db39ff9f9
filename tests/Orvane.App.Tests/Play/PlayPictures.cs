using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class PlayPictures
{
    [Fact, Trait("Category", "Pictures")]
    public void war() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
    {
        using var play = new PlayedProgram(hand);
        play.start("new");
        play.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        Studio.save("hud");
    });
}
