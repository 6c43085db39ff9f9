namespace Orvane.App;

/// Where the program stands between two wars.
sealed class MainMenu : Screen
{
    public MainMenu(GlobalManager program)
    {
        surface = new Flat(Palette.well);
        var choices = new Column { gap = 10, width = 420 };
        if (Directory.Exists(PathGameData.pathToSaveDir(PathGameData.gameAutoSaveDirName, null)))
            choices.add(entry("next-phase", L.str("MainMenu_Continue"), () => _ = program.continueWar()));
        program.scenarioCtrl.updateAvailableScenarios();
        foreach (var scenario in program.scenarioCtrl.availableScenarios)
            choices.add(entry("battle", L.str(scenario.longName ?? scenario.name), () => _ = program.launchNewGame(scenario.name)));
        choices.add(entry("close", L.str("MainMenu_Leave"), () => _ = program.quit()));
        children.Add(new Column
        {
            anchor = Anchor.left, margin = new(64, 0, 0, 0), gap = -8,
            children =
            {
                new Row
                {
                    gap = 18, margin = new(0, 0, 0, 36),
                    children = { new FlagFace(SideLook.red) { size = new(120, 72) }, new FlagFace(SideLook.blue) { size = new(120, 72) }, new FlagFace(SideLook.ochre) { size = new(120, 72) } }
                },
                new Label("Banners of") { font = Cuts.title, color = Palette.secondary },
                new Label("Orvane") { font = Cuts.title.sized(104) },
                new Space(36), choices
            }
        });
    }

    static Button entry(string icon, string text, Action clicked) => new(Icons.path(icon), text, clicked)
    {
        stretch = Stretch.Width, look = GameTheme.button with { pack = 0, font = Cuts.row.sized(19), height = 48 }
    };
}
