namespace Orvane.App;

/// <summary>A screen with the title of the game, its version and links. It opens over a menu.</summary>
sealed class GameCredits : ReadingScreen
{
    public GameCredits(GlobalManager program)
    {
        name = ScreenNames.sceneNameCreditsScene;
        surface = new Flat(Palette.well);
        Button button(string icon, string text, Action clicked, bool isMain = false) =>
            new(Icons.path(icon), L.str(text), clicked)
            {
                width = 206,
                isMain = isMain,
                look = (isMain ? GameTheme.mainButton : GameTheme.button) with { height = 58 },
            };
        var write = button("mail", "OptionsMenu_Write", () => program.addresses.open(program.addresses.support));
        write.enabled = program.addresses.support != "";
        children.Add([
            new MenuGround(),
            new TitleBanners(),
            new Column
            {
                anchor = Anchor.top,
                margin = new(0, 712, 0, 0),
                gap = 42,
                children =
                {
                    new Label($"{L.str("Credits_Version")} {BuildInfo.dateVers}")
                    {
                        font = Cuts.row.sized(20),
                        color = Palette.secondary,
                        anchor = Anchor.top,
                    },
                    new Row { gap = 18, children = { write, button("hidden", "OptionsMenu_Privacy", () =>
                            {
                                close();
                                program.stage.screens.push(new GUIPrivacyPolicy(program));
                            }), button("left", "Menu_Back", close, isMain: true) } },
                },
            },
        ]);
    }
}
