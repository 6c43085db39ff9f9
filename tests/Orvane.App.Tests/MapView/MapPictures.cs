using Orvane.Rules;

namespace Orvane.App.Tests;

public class MapPictures
{
    [Fact, Trait("Category", "Pictures")]
    public void map() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
    {
        var war = new OpenWar(hand);
        war.playUntil(GamePhaseType.LandMovement);
        hand.run(1);
        Studio.save("map");
    });
}
