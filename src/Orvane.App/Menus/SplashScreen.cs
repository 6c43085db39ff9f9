namespace Orvane.App;

/// <summary>The screen at the start of the program. It shows the makers and the title of the game, and then opens the main menu.</summary>
sealed class SplashScreen : Screen
{
    const float fadeOutDuration = .4f,
        scaleDuration = 1.4f,
        scaleMin = 2 / 3f;

    readonly GlobalManager program;
    readonly Node teamTitle = card(PathGameData.sealDividers, "Splash_DrawnAt", "Velm"),
        editorTitle = card(PathGameData.sealPress, "Splash_PrintedAt", "Ansgate");
    readonly TitleBanners gameTitle = new() { alpha = 0, scale = new(scaleMin) };

    public SplashScreen(GlobalManager program)
    {
        this.program = program;
        surface = new Flat(Palette.well);
        children.Add([new MenuGround(), teamTitle, editorTitle, gameTitle]);
    }

    static Node card(string seal, string text, string place) =>
        new Column
        {
            anchor = Anchor.top,
            margin = new(0, 238, 0, 0),
            alpha = 0,
            children =
            {
                new Image(seal + ".png") { anchor = Anchor.top, size = new(316, 316) },
                new Label(L.str(text))
                {
                    anchor = Anchor.top,
                    margin = new(0, 36, 0, 0),
                    font = Cuts.caption.sized(24),
                    color = Palette.secondary,
                },
                new Label(place) { anchor = Anchor.top, font = Cuts.title.sized(50) },
            },
        };

    protected override void loaded() => show().unawaited();

    async Task show()
    {
        foreach (var title in (Node[])[teamTitle, editorTitle])
        {
            await title.fadeTo(1, fadeOutDuration);
            await title.fadeTo(0, fadeOutDuration);
        }
        _ = gameTitle.fadeTo(1, fadeOutDuration);
        await gameTitle.scaleTo(1, scaleDuration);
        if (isOpen)
            program.showMainMenu();
    }
}
