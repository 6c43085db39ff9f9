using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class MapPictures
{
    /// Land movement as a player sees it: a battle, fog, and a march that is being drawn.
    [Fact, Trait("Category", "Pictures")]
    public void map() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            using var play = new PlayedProgram(hand);
            play.start("new");
            play.playUntil(GamePhaseType.LandMovement);
            var war = new OpenWar(hand, play.scene);
            hand.play(() => war.map.moveTo(new(20, -5), 215, 0));
            hand.run(8);

            war.march(war.region("Brask").unitViews[0], "Marrowford");
            hand.run(2);
            war.draw(war.region("Osterlee").unitViews[0], "Sallowfield", "Iskerry");
            hand.run(.2f);
            Studio.save("map");
            hand.stage.pointer.cancel();

            hand.click(war.region("Sallowfield").unitViews[0]);
            hand.stage.pointer.moveTo(new(-5));
            hand.play(() => war.map.moveTo(war.region("Sallowfield").position, 95, 0));
            hand.run(.5f);
            Studio.save("map-near");
        });
}
