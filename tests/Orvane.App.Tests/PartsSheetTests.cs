using Orvane.Rules;

namespace Orvane.App.Tests;

public class PartsSheetTests
{
    [Fact]
    public void theSheetOfAllControlsCanBePlayedWithoutAWindow()
    {
        var hand = new StageHand(new StageRoot(new NoPictures(), GameTheme.theme));
        Assert.Equal(PartsPlay.expected, PartsPlay.play(hand));
    }

    [Fact]
    public void inAWindowItPlaysTheSame() =>
        Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand => Assert.Equal(PartsPlay.expected, PartsPlay.play(hand)));

    [Fact, Trait("Category", "Pictures")]
    public void parts() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
    {
        hand.stage.screens.push(new PartsSheet());
        hand.run();
        Studio.save("parts");
    });
}

sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
