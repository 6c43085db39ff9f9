namespace Orvane.App;

/// <summary>The screen at the end of the war. It shows who has won, how clearly, and the victory points of every side. The player can then
/// return to the main menu or to the map.</summary>
sealed class GUIEndGame : GUIScene
{
    const float foot = 152,
        raised = 50;

    readonly List<SideBanner> banners = [];

    public GUIEndGame(GameScene game)
        : base(game)
    {
        var scenario = sc.current!;
        var picture = new Image
        {
            stretch = Stretch.Both,
            fit = Fit.Cover,
            // The picture is moved up, so that the bar at the lower edge of the screen covers only the ground in it and not the people.
            margin = new(0, -raised, 0, raised),
        };
        picture.show(AM.pictureFile(scenario.pathToScenarioGraphx(scenario.loadingScreen)));
        surface = new Flat(Color.Black);
        children.Add([
            picture,
            new Node { stretch = Stretch.Both, surface = new Flat(Palette.ink.faded(.34f)) },
            hangBanners(),
            result(scenario),
        ]);
    }

    protected override bool hasDarkFilter => false;
    protected override bool stopsPointer => true;

    Row hangBanners()
    {
        var (winners, losers) = (sc.players.winners, sc.players.loosers);
        var row = new Row { anchor = Anchor.top, gap = 80 };
        // The banners of the winners are in the middle, and those of the losers to the left and right of them.
        int left = (losers.Length + 1) / 2;
        foreach (var player in (QV_Player[])[.. losers.Take(left), .. winners, .. losers.Skip(left)])
        {
            var banner = new SideBanner(player, player.hasWon) { anchor = Anchor.top };
            banners.Add(banner);
            row.add(banner);
        }
        return row;
    }

    Row result(QV_ScenarioModel scenario)
    {
        var (title, color) = scenario.outcomeType switch
        {
            GameOutcomeType.AllPlayersLost => ("EndGamePanel_AllPlayersLost", Palette.alarm),
            GameOutcomeType.Draw => ("EndGamePanel_Draw", Palette.paper),
            _ when isLostHere => ("EndGamePanel_Defeat", Palette.alarm),
            _ => ("EndGamePanel_Victory", Palette.signal),
        };
        return new()
        {
            anchor = Anchor.bottom,
            stretch = Stretch.Width,
            height = foot,
            padding = (64, 0),
            gap = 14,
            surface = new Drawn(GameTheme.paintFoot),
            children =
            {
                new Label(L.str(title))
                {
                    font = Cuts.title.sized(80),
                    color = color,
                    margin = new(0, 0, 20, 0),
                },
                level(),
                new Button(L.str("EndGamePanel_BackToGame"), backToMap)
                {
                    shortcut = Keys.Escape,
                    minWidth = 240,
                    minHeight = 60,
                },
                new Button(L.str("EndGamePanel_MainMenu"), () => leave().unawaited())
                {
                    isMain = true,
                    shortcut = Keys.Enter,
                    minWidth = 316,
                    minHeight = 60,
                    look = GameTheme.nextButton,
                },
            },
        };
    }

    /// <summary>Whether people at this device have taken part in the war and all of them have lost.</summary>
    bool isLostHere => sc.players.Any(sc.isLocalHuman) && !sc.players.winners.Any(sc.isLocalHuman);

    Column level()
    {
        var (text, lead) = sc.players.winners is [var winner] ? VictoryLevel.of(winner, sc) : new("");
        if (text != "" && isLostHere)
            text = Sums.pair(L.str(sc.players.winners[0].name), text);
        return new()
        {
            stretch = Stretch.Width,
            children =
            {
                new Label(text) { font = Cuts.heading.sized(26), overflow = Overflow.Shrink },
                new Label(lead)
                {
                    font = Cuts.caption.sized(17),
                    color = Palette.secondary,
                    overflow = Overflow.Shrink,
                },
            },
        };
    }

    /// <summary>Makes the banners of the sides drop in from above. The winner's banner comes last.</summary>
    protected override void loaded()
    {
        base.loaded();
        game.hud.show(false);
        foreach (var banner in banners)
        {
            bool isLast = banner.size.X > 300;
            banner.position = new(0, -banner.size.Y - 30);
            stage!.clock.after(isLast ? .7f : .2f, () => banner.moveTo(Vector2.Zero, .5f), this);
        }
    }

    protected override void closed()
    {
        game.hud.show(true);
        base.closed();
    }

    async Task leave()
    {
        if (await game.alerts.alertConfirmReturnToMainMenu())
            await game.backToMainMenu();
    }

    void backToMap()
    {
        close();
        // If the war continues, the next phase updates the bar above the map. After the last turn there is no next phase, so the bar is
        // updated here.
        if (!war.goOn())
            game.hud.updateHUDInfos();
    }
}
