namespace Orvane.App;

/// <summary>Shows everything that the player may know about a unit, a region or a town, at the right edge of the current screen.</summary>
sealed class InfoWindow : Node
{
    const float wide = 347;

    readonly GameScene game;
    readonly Label title = new() { wrap = true, stretch = Stretch.Width },
        place =
            new()
            {
                font = Cuts.caption,
                color = Palette.secondary,
                wrap = true,
                stretch = Stretch.Width,
            };
    readonly Node flag = new() { size = new(26, 16) };
    readonly Row marks = new() { gap = 6 };
    readonly Node picture = new() { size = new(wide - 40, 153) };
    readonly Column rows = new() { stretch = Stretch.Width };
    readonly Node worth = new() { stretch = Stretch.Width };

    /// <summary>The side whose gains and losses the player wants to see on this page. Null if the player has not chosen one.</summary>
    QV_NationSide? chosenSide;

    public InfoWindow(GameScene game)
    {
        this.game = game;
        name = "info";
        anchor = Anchor.topRight;
        margin = new(0, 76, 16, 0);
        width = wide;
        visible = false;
        order = 1;
        surface = GameTheme.panel;
        padding = 20;
        children.Add(
            new Column
            {
                stretch = Stretch.Width,
                gap = 12,
                children =
                {
                    new Row
                    {
                        stretch = Stretch.Width,
                        gap = 10,
                        children =
                        {
                            new Column
                            {
                                stretch = Stretch.Width,
                                gap = 2,
                                children =
                                {
                                    title,
                                    new Row
                                    {
                                        gap = 9,
                                        stretch = Stretch.Width,
                                        children = { flag, place },
                                    },
                                },
                            },
                            closeButton,
                        },
                    },
                    marks,
                    picture,
                    rows,
                    worth,
                },
            }
        );
        closeButton.clicked = close;
    }

    readonly Button closeButton = GameTheme.iconButton("close", 36);

    /// <summary>The page that the info window shows. It is kept when the window is closed, so that the player can open the same page
    /// again.</summary>
    public InfoPage? page { get; private set; }

    /// <summary>Opens the window on top of the screen `over`, with the page about this thing. False if the player may know nothing about
    /// it.</summary>
    public bool show(object? about, Screen over)
    {
        if (pageOf(about) is not { } now)
            return false;
        if (!isShown)
            game.signal(PathGameData.soundOpen);
        if (parent != over)
            over.children.Add(this);
        margin = new(0, 76, 16 + ((over as GUICards)?.takenAtRight ?? 0), 0);
        visible = true;
        chosenSide = null;
        if (now.about != page?.about)
            pulse();
        write(now);
        return true;
    }

    void pulse()
    {
        title.stopTweens();
        title.scale = Vector2.One;
        title.punch(.1f, .3f, 1);
    }

    /// <summary>Whether the player can see the info window. It is also gone when the screen that contained it has been closed.</summary>
    public bool isShown => visible && stage != null;

    public void close()
    {
        if (!isShown)
            return;
        game.signal(PathGameData.soundClose);
        visible = false;
    }

    /// <summary>Closes the window and removes its page, so that the player cannot open this page again.</summary>
    public void forget()
    {
        close();
        page = null;
    }

    /// <summary>Shows the page about this thing if the window is open. A closed window stays closed, but shows the page when it is
    /// opened.</summary>
    public void turnTo(object? about)
    {
        if (pageOf(about) is not { } now)
            return;
        chosenSide = null;
        if (isShown)
            write(now);
        else
            page = now;
    }

    /// <summary>Opens the window with the page that it showed last. If there was none, it explains how to get information about things on
    /// the map.</summary>
    public void open(Screen over)
    {
        if (page != null && show(page.about, over))
            return;
        if (parent != over)
            over.children.Add(this);
        visible = true;
        write(new(this, L.str("InfoWindow_Blank_Title_Mobile")) { place = L.str("InfoWindow_WelcomeMsg_Desktop") });
        page = null;
    }

    /// <summary>Updates the page that is shown. Call this after something has changed in the war.</summary>
    public void update()
    {
        if (isShown && page != null && pageOf(page.about) is { } now)
            write(now);
    }

    /// <summary>Returns the page about this thing. During a battle, the strength and morale of a unit are the ones that the screen of the
    /// battle shows.</summary>
    InfoPage? pageOf(object? about)
    {
        return game.sc.phases.current is ZUN_PhaseBattle { battleCtlr: { } battle } ? battle.shown(read) : read();

        InfoPage? read() => InfoPage.of(about, game.sc, game.map.watcher);
    }

    void write(InfoPage now)
    {
        page = now;
        title.text = now.title;
        title.font = Cuts.title.sized(now.title.Length > 24 ? 20 : 26);
        place.text = now.place;
        flag.children.clear();
        flag.visible = now.side != null;
        if (now.side != null)
            flag.add(new FlagFace(SideLooks.of(now.side)) { size = new(26, 16) });
        marks.children.clear();
        // The badges belong on the picture. If there is no picture, they are shown with the marks under the title.
        string? file = AM.pictureFile(now.picture);
        marks.children.Add((file == null ? now.marks.Concat(now.badges) : now.marks).Select(badge));
        marks.visible = marks.children.Count > 0;
        writePicture(now, file);
        rows.children.clear();
        rows.children.Add(now.rows.Select(row));
        writeWorth(now);
    }

    void writePicture(InfoPage now, string? file)
    {
        picture.children.clear();
        picture.visible = file != null;
        if (file == null)
            return;
        picture.surface = new Flat(Palette.edge);
        picture.tip = now.pictureTip == "" ? null : now.pictureTip;
        picture.add(
            new Image(file)
            {
                fit = Fit.Cover,
                stretch = Stretch.Both,
                margin = new(17, 1.5f, 1.5f, 1.5f),
            }
        );
        var look = SideLooks.of(now.side);
        picture.add(new Node { surface = new Sketch(pen => look.paintHoist(pen, new(1.5f, 1.5f, 15, 150))) });
        picture.add(
            new Row
            {
                gap = 7,
                anchor = Anchor.bottomLeft,
                margin = new(25, 0, 0, 9),
                children = { now.badges.Select(badge) },
            }
        );
    }

    static Node badge(InfoBadge badge) =>
        new Row
        {
            gap = 6,
            height = 28,
            padding = (9, 0),
            surface = new Framed(badge.isAlarm ? Palette.alarm : Palette.ink, badge.isAlarm ? Palette.ink : Palette.paper, 1.5f, 3),
            color = badge.isAlarm ? Palette.ink : Palette.paper,
            tip = badge.tip == "" ? null : badge.tip,
            children =
            {
                Icons.image(badge.icon, 15),
                new Label(Icons.withStars(badge.text)) { font = Cuts.row.sized(15.5f) },
            },
        };

    static Node row(InfoRow row) =>
        new Column
        {
            stretch = Stretch.Width,
            height = 33,
            children =
            {
                new Row
                {
                    stretch = Stretch.Both,
                    gap = 12,
                    children =
                    {
                        Icons.image(row.icon, 17, Palette.secondary),
                        new Label(row.label) { font = Cuts.caption.sized(15.5f), color = Palette.secondary },
                        new Space(),
                        row.value,
                    },
                },
                new Node
                {
                    stretch = Stretch.Width,
                    height = 1,
                    surface = new Flat(Palette.rowLine),
                },
            },
        };

    void writeWorth(InfoPage now)
    {
        worth.children.clear();
        worth.visible = now.worth != null;
        if (now.worth is not { } stakes)
            return;
        var side = stakes.sides.FirstOrDefault(one => one == chosenSide) ?? stakes.first(game.sc);
        var (look, stake) = (SideLooks.of(side), stakes.stake(side));
        var lines = new Column { gap = 3, padding = new(30, 12, 12, 12) };
        lines.children.Add([heading(stake.occasion, side), figures(stake.points, stake.gold, stake.tension)]);
        if (stake.pointsAtEnd != 0)
            lines.children.Add([heading(stake.lastly, side), amount("victory-points", stake.pointsAtEnd)]);
        worth.surface = new Layers(new Flat(look.dark), new Drawn((painter, area) => painter.outline(area, 1.5f, Palette.edge)));
        worth.color = Color.White;
        worth.children.Add([new HoistStrip(look) { stretch = Stretch.Height, width = 17 }, lines]);
        if (stakes.sides.Count < 2)
            return;
        var next = stakes.sides.SkipWhile(one => one != side).ElementAtOrDefault(1) ?? stakes.sides[0];
        worth.add(
            new Button
            {
                look = GameTheme.iconOnly,
                size = new(44),
                anchor = Anchor.bottomRight,
                margin = new(0, 0, 12, 12),
                tip = L.str("Info_NextSide", L.str(next.name)),
                children = { InfoPage.flag(next) },
                clicked = () =>
                {
                    chosenSide = next;
                    writeWorth(now);
                },
            }
        );
    }

    static Label heading(string text, QV_NationSide side) =>
        new(text == "" ? "" : L.str(text, L.str(side.name))) { font = Cuts.row.sized(16) };

    Row figures(int points, int gold, int tension)
    {
        var row = new Row { gap = 20, children = { amount("victory-points", points) } };
        // A 0 beside the coin would look like the income of the region, which is shown with the same icon.
        if (gold != 0)
            row.children.Add(amount("gold", gold));
        if (game.sc.current is { usesTensionIndex: true })
            row.children.Add(amount("tension", tension));
        return row;
    }

    static Row amount(string icon, int value) =>
        new()
        {
            gap = 8,
            children =
            {
                Icons.image(icon, 17),
                new Label(Sums.change(value)) { font = Cuts.heading.sized(20) },
            },
        };
}

/// <summary>A strip with the pattern by which everything that belongs to a side is marked.</summary>
sealed class HoistStrip(SideLook side) : Node
{
    Sketch? sketch;

    protected override void arrangeContent(Rect room) => sketch = new(pen => side.paintHoist(pen, area.grow(-1.5f)));

    protected override void paint(IPainter painter) => sketch?.paint(painter);
}
