using Orvane.Rules;
using Color = Microsoft.Xna.Framework.Color;

namespace Orvane.App.Tests;

public class PartsSheetTests
{
    [Fact]
    public void All_controls_work_without_a_window()
    {
        var hand = new StageHand(new StageRoot(new NoPictures(), GameTheme.theme));
        Assert.Equal(PartsPlay.expected, PartsPlay.play(hand));
    }

    [Fact, Trait("Category", "Window")]
    public void All_controls_work_the_same_in_a_window() =>
        Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
            Assert.Equal(PartsPlay.expected, PartsPlay.play(hand))
        );

    [Fact]
    public void Every_text_colour_has_enough_contrast()
    {
        Assert.All(GameTheme.theme.colors, named => Assert.True(contrast(named.Value, Palette.panel) >= 4.5, named.Key));
        Assert.All(GameTheme.theme.colorsOnLight, named => Assert.True(contrast(named.Value, Palette.paper) >= 4.5, named.Key));

        static double contrast(Color one, Color other) =>
            (Math.Max(light(one), light(other)) + .05) / (Math.Min(light(one), light(other)) + .05);
        static double light(Color color) => .2126 * part(color.R) + .7152 * part(color.G) + .0722 * part(color.B);
        static double part(byte value) =>
            value / 255.0 is var share && share <= .04 ? share / 12.92 : Math.Pow((share + .055) / 1.055, 2.4);
    }

    [Fact, Trait("Category", "Pictures")]
    public void Parts() => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            hand.stage.screens.push(new PartsSheet());
            hand.run();
            Studio.save("parts");
        });
}
