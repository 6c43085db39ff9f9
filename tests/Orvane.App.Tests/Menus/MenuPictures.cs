using Orvane.Rules;

namespace Orvane.App.Tests;

/// Draws every page of the menus in both languages.
[Collection("program")]
public class MenuPictures
{
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void pages(SystemLanguage language) => Studio.play(new(new PictureStore(PathGameData.assetsRoot), GameTheme.theme), hand =>
        {
            LocalizeManager.seat(new(language));
            try
            {
                using var play = new PlayedProgram(hand);
                new MenuWalk(play).walk((name, _) => Studio.save($"menu-{name}-{language}"));
            }
            finally
            {
                LocalizeManager.seat(null);
            }
        });
}
