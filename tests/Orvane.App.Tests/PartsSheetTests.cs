using Orvane.Rules;
using Orvane.Stage;

namespace Orvane.App.Tests;

public class PartsSheetTests
{
    [Fact, Trait("Category", "Pictures")]
    public void The_parts_are_drawn() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
    {
        hand.stage.screens.push(new PartsSheet());
        hand.run();
        Studio.save("parts");
    });
}
