using Orvane.Rules;

namespace Orvane.App.Tests;

public class MapSheetTests
{
    [Fact, Trait("Category", "Pictures")]
    public void demoMap() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
    {
        var sheet = hand.stage.screens.push(new MapSheet());
        hand.run(.2f);
        Studio.save("demo-map");
        sheet.canvas.camera.show(new(-60, -70, 280, 158));
        hand.run(.2f);
        Studio.save("demo-map-near");
    });
}
