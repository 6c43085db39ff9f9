using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Draws every page of the menus in both languages.</summary>
[Collection("program")]
public class MenuPictures
{
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void Pages(SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                var hand = play.hand;
                List<string> cut = [];
                new MenuWalk(play).walk(
                    (name, screen) =>
                    {
                        Studio.save($"menu-{name}-{language}");
                        // No text of the game may be cut off. Texts typed by players can be of any length, and have no tags.
                        cut.AddRange(
                            hand.all<Label>(label => label is { isCut: true, hasTags: true } && label.screen == screen)
                                .Select(label => $"{name}: {label.text}")
                        );
                    }
                );
                Assert.Empty(cut);
            },
            language
        );
}
