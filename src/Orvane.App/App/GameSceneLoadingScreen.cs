namespace Orvane.App;

/// <summary>Covers the screen while a war is read and its map is built. It names the sides that will meet.</summary>
sealed class GameSceneLoadingScreen : Screen
{
    const float fadeTime = .1f;

    readonly Image picture = new() { stretch = Stretch.Both, fit = Fit.Cover };
    readonly Label title = new() { font = Cuts.title.sized(40) },
        text = new() { font = Cuts.caption };
    readonly Row sides = new() { gap = 20 };
    readonly ProgressBar bar = new();

    public GameSceneLoadingScreen()
    {
        surface = new Flat(Palette.well);
        alpha = 0;
        setProgress(0);
        children.Add([
            picture,
            new Column
            {
                anchor = Anchor.bottomLeft,
                width = 620,
                margin = 60,
                padding = 28,
                gap = 14,
                surface = GameTheme.panel,
                children = { title, sides, new Space(4), text, bar },
            },
        ]);
    }

    public override bool isModal => true;

    /// <summary>It stands: now a long reading may begin.</summary>
    public Task appearing { get; private set; } = Task.CompletedTask;

    protected override void loaded()
    {
        pointerShape = InputManager.shapeOf(CursorType.Loading, stage!);
        if (alpha == 0)
            appearing = wait(fadeTo(1, fadeTime));
    }

    static async Task wait(Tween fade) => await fade;

    /// <summary>The war is read: its picture, its name and its sides are known.</summary>
    public void show(ScenarioController sc)
    {
        if (sc.current is not { } scenario)
            return;
        title.text = L.str(scenario.name);
        picture.show(AM.pictureFile(PathGameData.fullnameToScenarioGraphics(scenario.name, scenario.loadingScreen)));
        sides.children.clear();
        foreach (var side in scenario.sideOrder.Select(id => sc.nationSides[id]))
            if (sc.players.with(side) is { } player)
                sides.add(
                    new Row
                    {
                        gap = 10,
                        children =
                        {
                            new FlagFace(SideLooks.of(side)) { size = new(52, 34) },
                            new Label(L.str(player.name)) { font = Cuts.row },
                            Icons.image(
                                sc.isEmailHuman(player) ? "mail"
                                    : player.isHuman ? "person"
                                    : "computer",
                                18,
                                Palette.secondary
                            ),
                        },
                    }
                );
    }

    public void setProgress(float part)
    {
        bar.part = part;
        text.text = $"{L.str("LoadingScreen_Label")} ({(int)(part * 100)}%)";
    }

    public void hide() => fadeTo(0, fadeTime).then(close);
}
