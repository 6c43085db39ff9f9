namespace Orvane.App.Tests;

public class PartsSheetTests
{
    [Fact]
    public void theSheetOfAllControlsCanBePlayedWithoutAWindow()
    {
        var hand = new StageHand(new StageRoot(new NoPictures(), GameTheme.theme));
        Assert.Equal(PartsPlay.expected, PartsPlay.play(hand));
    }
}

sealed class NoPictures : IPictures
{
    public Picture? get(string path) => null;
}
