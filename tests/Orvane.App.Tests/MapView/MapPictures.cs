using Orvane.Rules;

namespace Orvane.App.Tests;

[Collection("program")]
public class MapPictures
{
    /// <summary>Land movement with a battle, fog, and a path that is being drawn. The README shows this picture.</summary>
    [Fact, Trait("Category", "Pictures")]
    public void Map() =>
        PlayedProgram.draw(play =>
        {
            var hand = play.hand;
            play.start("new");
            play.playUntil(GamePhaseType.LandMovement);
            var war = new OpenWar(hand, play.scene);
            hand.play(() => war.map.moveTo(war.region("Sallowfield").position, 165, 0));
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

    /// <summary>All names, ships and towns of a scenario, from farthest away, where they need the most room, and from nearer.</summary>
    [Theory, Trait("Category", "Pictures")]
    [InlineData("MarrowLine", SystemLanguage.English), InlineData("MarrowLine", SystemLanguage.French)]
    [InlineData("Tutorial", SystemLanguage.English), InlineData("Tutorial", SystemLanguage.French)]
    public void Chart(string war, SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                play.start("new", war);
                play.playUntil(GamePhaseType.LandMovement);
                play.scene.hud.visible = false;
                foreach (float zoom in (float[])[1, .6f])
                {
                    play.hand.play(() => play.scene.map.moveTo(play.scene.map.chart.center, SharedData.zoomMapMax * zoom, 0));
                    play.hand.run(1);
                    Studio.save($"chart-{war}-{language}{(zoom < 1 ? "-nearer" : "")}");
                }
            },
            language
        );
}
