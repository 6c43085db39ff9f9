using Orvane.Rules;

namespace Orvane.App.Tests;

/// <summary>Draws every page of the menus in both languages.</summary>
[Collection("program")]
public class MenuPictures
{
    [Theory, Trait("Category", "Pictures")]
    [InlineData(SystemLanguage.English)]
    [InlineData(SystemLanguage.French)]
    public void pages(SystemLanguage language) =>
        PlayedProgram.draw(
            play =>
            {
                var hand = play.hand;
                List<string> cut = [];
                new MenuWalk(play).walk(
                    (name, screen) =>
                    {
                        Studio.save($"menu-{name}-{language}");
                        // What players have typed may be as long as they like.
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
