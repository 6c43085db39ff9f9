namespace Orvane.App;

/// Where the program stands between two wars.
sealed class MainMenu : Screen
{
    public MainMenu(GlobalManager program)
    {
        surface = new Flat(Palette.well);
        var choices = new Column { gap = 10, width = 420 };
        if (GlobalManager.canContinue)
            choices.add(entry("next-phase", L.str("MainMenu_Continue"), () => _ = program.continueWar()));
        program.scenarioCtrl.updateAvailableScenarios();
        foreach (var scenario in program.scenarioCtrl.availableScenarios)
            choices.add(entry("battle", L.str(scenario.longName ?? scenario.name), () => _ = program.launchNewGame(scenario.name)));
        choices.add(entry("close", L.str("MainMenu_Leave"), () => _ = program.quit()));
        children.Add([
            new Image(PathGameData.menuBackground + ".png") { stretch = Stretch.Both, fit = Fit.Cover },
            new Image(PathGameData.menuBanners + ".png")
            {
                anchor = Anchor.topLeft,
                margin = new(56, 0, 0, 0),
                size = new(424, 392),
            },
            new Column
            {
                anchor = Anchor.topLeft,
                margin = new(64, 404, 0, 0),
                gap = -8,
                children =
                {
                    new Label("Banners of") { font = Cuts.title, color = Palette.secondary },
                    new Label("Orvane") { font = Cuts.title.sized(104) },
                    new Space(30),
                    choices,
                },
            },
        ]);
    }

    static Button entry(string icon, string text, Action clicked) =>
        new(Icons.path(icon), text, clicked)
        {
            stretch = Stretch.Width,
            look = GameTheme.button with { pack = 0, font = Cuts.row.sized(19), height = 48 },
        };
}
