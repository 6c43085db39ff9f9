namespace Orvane.App;

/// <summary>Covers the screen while a war is being loaded and its map is being built. It shows the picture of the war and the sides in
/// it.</summary>
sealed class GameSceneLoadingScreen : Screen
{
    const float fadeTime = .1f;

    // Only the first sides are named, because more names would not fit between the title and the progress bar.
    const int mostNames = 3;

    readonly Image picture = new() { stretch = Stretch.Both, fit = Fit.Cover };
    readonly Label title =
            new()
            {
                font = Cuts.title.sized(40),
                maxWidth = 370,
                overflow = Overflow.Shrink,
            },
        text = new() { font = Cuts.caption };
    readonly Row sides = new()
    {
        gap = 24,
        stretch = Stretch.Width,
        clip = true,
    };
    readonly ProgressBar bar = new();

    public GameSceneLoadingScreen()
    {
        surface = new Flat(Palette.well);
        alpha = 0;
        setProgress(0);
        children.Add([
            picture,
            // The row with the sides is no higher than the ground in the picture, so that the soldiers who stand on that ground stay
            // visible.
            new Row
            {
                anchor = Anchor.bottom,
                stretch = Stretch.Width,
                height = 104,
                padding = (60, 0),
                gap = 44,
                surface = new Drawn(GameTheme.paintFoot),
                children =
                {
                    title,
                    sides,
                    new Column
                    {
                        width = 360,
                        gap = 8,
                        children = { text, bar },
                    },
                },
            },
        ]);
    }

    public override bool isModal => true;

    /// <summary>Ends when the loading screen is completely visible. Slow work must not begin earlier, because the fading would otherwise
    /// not be smooth.</summary>
    public Task appearing { get; private set; } = Task.CompletedTask;

    protected override void loaded()
    {
        pointerShape = InputManager.shapeOf(CursorType.Loading, stage!);
        if (alpha == 0)
            appearing = wait(fadeTo(1, fadeTime));
    }

    static async Task wait(Tween fade) => await fade;

    /// <summary>Shows the picture, name and sides of the war, once it has been read.</summary>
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
                            new Label(L.str(player.name)) { font = Cuts.row, visible = scenario.sideOrder.Count <= mostNames },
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
        text.text = $"{L.str("LoadingScreen_Label")} ({Sums.share(part)})";
    }

    public void hide() => fadeTo(0, fadeTime).then(close);
}
