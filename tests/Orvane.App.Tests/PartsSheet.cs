using Orvane.Rules;
using Color = Microsoft.Xna.Framework.Color;

namespace Orvane.App.Tests;

/// <summary>Shows every control and small part of the game in every state on one screen, to check at
/// a glance that they fit together.</summary>
sealed class PartsSheet : Screen
{
    static readonly Font caption = new(15, FontWeight.SemiBold, FontWidth.SemiCondensed);
    static readonly Font figure = new(17.5f, FontWeight.Bold, FontWidth.Condensed);

    public readonly TextField saveName = new("Spring push");
    public readonly Slider music = new(64) { most = 100, step = 1 };
    public readonly Toggle fog = new("Fog of war", true) { stretch = Stretch.Width },
        quick = new("Quick battles") { stretch = Stretch.Width };
    public readonly Column regions = new() { gap = 5, stretch = Stretch.Width };
    public readonly Button disband = new("Disband") { isMain = true, width = 128 },
        keep = new("Keep them") { width = 128 };
    public readonly Label answer = new("They leave the game for good. You get 1 gold back.");

    public PartsSheet(SoundManager? sounds = null, IDisplay? display = null)
    {
        name = "parts";
        surface = new Flat(Palette.well);
        children.Add(at(17, 16, panel(318, 309, buttons())));
        children.Add(at(17, 338, panel(318, 334, settings())));
        children.Add(at(353, 17, new PhaseBanner(SideLook.red, "Land battles", "Velmar fights in 2 regions")));
        children.Add(at(353, 129, panel(431, 162, question())));
        children.Add(at(353, 306, tipOf()));
        children.Add(at(353, 385, panel(431, 287, lists())));
        children.Add(at(800, 15, pieces()));
        children.Add(at(807, 586, dice()));
        children.Add(at(1207, 19, nightTrain()));
        children.Add(at(1441, 18, new CardBack(SideLook.blue)));
        children.Add(at(1441, 236, trials(sounds, display)));
        children.Add(at(1213, 357, sides()));
        children.Add(at(1211, 563, swatches()));
        children.Add(at(17, 687, panel(1566, 196, icons())));
    }

    protected internal override void loaded()
    {
        saveName.select(saveName.text.Length, saveName.text.Length);
        stage!.keyboard.focusOn(saveName);
    }

    static Node at(float x, float y, Node node)
    {
        node.position = new(x, y);
        return node;
    }

    /// <summary>Parts that cannot be judged by a picture, because they play a sound, change the window or move.</summary>
    static Node trials(SoundManager? sounds, IDisplay? display) =>
        new Column
        {
            width = 141,
            gap = 6,
            children =
            {
                new Row
                {
                    gap = 6,
                    stretch = Stretch.Width,
                    children = { small(new TestSoundEffect(sounds)), small(new TestVisualEffect(VisualFXType.Dust_A)) },
                },
                new SetResolution(display) { stretch = Stretch.Width },
            },
        };

    static Button small(Button button)
    {
        button.look = GameTheme.iconOnly with { font = caption, padding = (6, 0) };
        button.stretch = Stretch.Width;
        return button;
    }

    static Node panel(float width, float height, Node content)
    {
        content.stretch = Stretch.Both;
        return new()
        {
            size = new(width, height),
            surface = GameTheme.panel,
            padding = 20,
            children = { content },
        };
    }

    static Node buttons()
    {
        var grid = new Grid
        {
            columns = 2,
            gap = new(8, 8),
            fillWidth = true,
            stretch = Stretch.Width,
        };
        foreach (string state in (string[])["Normal", "Hover", "Pressed", "Disabled", "Focus"])
        foreach (var style in (ControlStyle[])[GameTheme.button, GameTheme.mainButton])
            grid.add(
                new Button(state)
                {
                    look = shown(style, state) with { height = state == "Focus" ? 34 : 42 },
                    enabled = state != "Disabled",
                    stretch = Stretch.Width,
                    margin = state == "Focus" ? 4 : 0,
                }
            );
        return new Column
        {
            gap = 4,
            margin = new(0, -7, 0, 0),
            children =
            {
                new Label("Buttons") { font = figure },
                grid,
            },
        };
    }

    /// <summary>The style with one of its states shown all the time, since the sheet shows all states at once.</summary>
    static ControlStyle shown(ControlStyle style, string state) =>
        state switch
        {
            "Hover" => style with { normal = style.hover },
            "Pressed" => style with { normal = style.pressed },
            "Focus" => style with { normal = new Layers(GameTheme.theme.focus, style.normal!) },
            _ => style,
        };

    Node settings()
    {
        var volume = new Label("64") { font = figure };
        music.changed = value => volume.text = value.ToString();
        return new Column
        {
            margin = new(0, -6, 0, 0),
            children =
            {
                fog,
                quick,
                new Space(13),
                new Row
                {
                    stretch = Stretch.Width,
                    children =
                    {
                        new Label("Music") { font = caption },
                        new Space(),
                        volume,
                    },
                },
                music,
                new Space(10),
                new Label("Name of this save") { font = caption },
                new Space(2),
                saveName,
                new Space(18),
                new Row
                {
                    stretch = Stretch.Width,
                    children =
                    {
                        new Label("Loading the map") { font = caption },
                        new Space(),
                        new Label("25 of 38") { font = figure },
                    },
                },
                new Space(3),
                new ProgressBar(25 / 38f),
            },
        };
    }

    Node question()
    {
        keep.clicked = () => answer.text = "The Oster Rifles stay.";
        disband.clicked = () => answer.text = "The Oster Rifles have left.";
        return new Column
        {
            padding = (4, 0),
            margin = new(0, -6, 0, 5),
            children =
            {
                new Row
                {
                    gap = 12,
                    children =
                    {
                        Icons.image("disband", 30, Palette.alarm),
                        new Label("Disband the Oster Rifles?") { font = new(23, FontWeight.ExtraBold, FontWidth.Condensed) },
                    },
                },
                new Space(2),
                answer,
                new Space(),
                new Row
                {
                    gap = 9,
                    anchor = Anchor.right,
                    children = { keep, disband },
                },
            },
        };
    }

    static Node tipOf() =>
        new Column
        {
            width = 431,
            surface = GameTheme.theme.tip,
            padding = (9, 7),
            children =
            {
                new Label("Supply line") { font = figure },
                new Label("Traced by road or rail to Velm. Cut it and the stack loses 1 morale.")
                {
                    font = new(15, FontWeight.Regular, FontWidth.SemiCondensed),
                },
            },
        };

    Node lists()
    {
        var group = new ChoiceGroup();
        (string, int)[] held =
        [
            ("Osterlee", 8),
            ("Sallowfield", 5),
            ("Brask", 4),
            ("Orlen Pass", 3),
            ("Port Merrow", 3),
            ("Ruden Field", 2),
            ("Velm", 2),
            ("Iskerry", 1),
            ("Marrow Ford", 1),
            ("Hathe", 1),
            ("Dunmoor", 1),
        ];
        foreach (var (name, units) in held)
            regions.add(
                new Choice
                {
                    group = group,
                    chosen = regions.children.Count == 0,
                    stretch = Stretch.Width,
                    look = regions.children.Count == 1 ? GameTheme.row with { normal = GameTheme.row.hover } : null,
                    children =
                    {
                        new Label(name),
                        new Space(),
                        new Label($"{units} units")
                        {
                            font = Cuts.caption,
                            color = regions.children.Count < 2 ? null : Palette.secondary,
                            margin = new(0, 0, -8, 0),
                        },
                    },
                }
            );
        Node empty(string text) => new Label(text) { color = Palette.secondary, anchor = Anchor.center };
        return new Tabs { margin = new(-3, -4, -4, -5) }
            .with("Land", new ScrollView(regions) { stretch = Stretch.Both })
            .with("Sea", empty("No ship is at sea."))
            .with("Air", empty("No airship is in the air."));
    }

    static Node pieces()
    {
        (PlateShape shape, string name, string figure)[] domains =
        [
            (PlateShape.Land, "Land", "infantry"),
            (PlateShape.Sea, "Sea", "ironclad"),
            (PlateShape.Air, "Air", "airship"),
        ];
        (SideLook side, string strength, int pile)[] stacks =
        [
            (SideLook.red, "8", 2),
            (SideLook.blue, "5", 1),
            (SideLook.ochre, "3", 0),
            (SideLook.neutral, "1", 0),
        ];
        var sheet = new Node
        {
            size = new(393, 533),
            surface = new Framed(Palette.plain, Palette.edge, 1.5f),
            color = Palette.ink,
        };
        sheet.add(
            new Node
            {
                size = new(390, 100),
                position = new(1.5f, 101),
                surface = new Flat(Palette.sea),
            }
        );
        for (int row = 0; row < domains.Length; row++)
        {
            var (shape, domain, picture) = domains[row];
            sheet.add(new Label(domain) { font = figure, position = new(12, 39 + 100 * row) });
            for (int column = 0; column < stacks.Length; column++)
            {
                var (side, strength, pile) = stacks[column];
                sheet.add(
                    at(
                        68 + 80 * column,
                        31 + 100 * row,
                        counter(side, shape, picture, strength, pile, column == 0 ? MovesLeft.All + row : MovesLeft.Hidden)
                    )
                );
            }
        }
        (string name, CounterTag? marker, int trench, bool chosen)[] states =
        [
            ("Leader", new("leader", Palette.paper), 0, false),
            ("Panic", new("panic", Palette.alarm), 0, false),
            ("No supply", new("no-supply", Color.White), 0, false),
            ("Dug in 2", null, 2, false),
            ("Chosen", null, 0, true),
        ];
        for (int i = 0; i < states.Length; i++)
        {
            var (name, marker, trench, chosen) = states[i];
            var face = counter(SideLook.red, PlateShape.Land, "infantry", "4", 1, chosen ? MovesLeft.All : MovesLeft.Hidden);
            face.face.marker = marker is { } tag ? tag with { icon = Icons.path(tag.icon) } : null;
            face.face.trench = trench;
            face.face.chosen = chosen;
            face.scale = new(1.05f);
            sheet.add(at(18 + 76 * i, 316, face));
            sheet.add(
                new Label(name)
                {
                    font = new(15, FontWeight.Bold, FontWidth.Condensed),
                    anchor = Anchor.topLeft,
                    origin = Anchor.top,
                    position = new(41 + 76 * i, 370),
                }
            );
        }
        sheet.add(new TownPlate(SideLook.red, "Velm", [("capital", 1), ("fortress", 2)], Star.Large).with(position: new(30, 424)));
        sheet.add(new TownPlate(SideLook.blue, "Port Merrow", [("port", 1), ("trading-post", 1)]).with(position: new(136, 424)));
        sheet.add(new TownPlate(SideLook.ochre, "Ruden Field", [("airport", 1), ("production", 1)]).with(position: new(272, 424)));
        sheet.add(
            new Label("Land has square corners, ships a keel, aircraft a dome.")
            {
                font = Cuts.caption,
                anchor = Anchor.bottom,
                position = new(0, -20),
            }
        );
        return sheet;
    }

    static CounterShown counter(SideLook side, PlateShape shape, string figure, string strength, int pile, MovesLeft moves) =>
        new(
            new()
            {
                side = side,
                shape = shape,
                strength = strength,
                pile = pile,
                moves = moves,
            },
            figure
        )
        {
            scale = new(1.2f),
        };

    static Node dice()
    {
        var row = new Row { gap = 8.6f, anchor = Anchor.top };
        for (int value = 0; value < 10; value++)
            row.add(new DieFace(value));
        return new Column
        {
            width = 380,
            gap = 18,
            children =
            {
                row,
                new Label("The die has ten faces, 0 to 9. Six and nine are underlined.")
                {
                    font = Cuts.caption,
                    color = Palette.secondary,
                    anchor = Anchor.top,
                },
            },
        };
    }

    static Node nightTrain()
    {
        var night = new Node
        {
            surface = new Sketch(pen =>
            {
                var side = SideLook.red;
                pen.fill(new(0, 0, 182, 110), side.color);
                pen.fill(new(0, 0, 182, 24), Color.White.faded(.12f));
                pen.fill(new(0, 51, 182, 20), Color.White.faded(.2f));
                pen.polygon([new(0, 62), new(38, 34), new(68, 55), new(68, 110), new(0, 110)], side.dark);
                pen.polygon([new(68, 55), new(106, 23), new(144, 59), new(144, 110), new(68, 110)], side.dark);
                pen.polygon([new(144, 59), new(182, 43), new(182, 110), new(144, 110)], side.dark);
                pen.fill(new(0, 99, 182, 3), Palette.ink);
            }),
        };
        night.add(
            new Image(Icons.figure("armoured-train"))
            {
                isIcon = true,
                size = new(56),
                position = new(30, 49),
                color = Palette.ink,
            }
        );
        night.add(Icons.image("transport", 42, Palette.ink).with(position: new(99, 55)));
        return new CardFace(
            SideLook.red,
            "Night Train",
            night,
            "Needs a railway.",
            "Carry up to 4 units by rail, however far.",
            [CardSigns.sign(Icons.path("move")), CardSigns.sign(Icons.path("supply"))]
        );
    }

    static Node sides()
    {
        (SideLook side, string name, string note)[] all =
        [
            (SideLook.red, "Velmar", "Slant stripes, peak"),
            (SideLook.blue, "Sorrin", "Level stripes, ring"),
            (SideLook.ochre, "Dask", "Checks, diamond"),
            (SideLook.neutral, "Neutral", "Plain, no emblem"),
        ];
        return new Column
        {
            gap = 8,
            children =
            {
                all.Select(one => new Row
                {
                    gap = 19,
                    height = 42,
                    children =
                    {
                        new FlagFace(one.side),
                        new Node { size = new(75, 39), surface = new Drawn((painter, area) => frontier(painter, area, one.side)) },
                        new Column
                        {
                            gap = -3,
                            margin = new(-2, -4, 0, 0),
                            children =
                            {
                                new Label(one.name) { font = new(19, FontWeight.Bold, FontWidth.Condensed) },
                                new Label(one.note) { font = Cuts.caption, color = Palette.secondary },
                            },
                        },
                    },
                }),
            },
        };
    }

    static void frontier(IPainter painter, Rect area, SideLook side)
    {
        painter.fill(area, Palette.plain);
        var band = area with { y = area.center.Y - 3.5f, height = 7 };
        switch (side.hoist)
        {
            case Hoist.Slanted:
                painter.fill(band, side.color);
                break;
            case Hoist.Level:
                painter.fill(band with { y = band.y - 1.5f, height = 3.5f }, side.color);
                painter.fill(band with { y = band.y + 5, height = 3.5f }, side.color);
                break;
            case Hoist.Checks:
                painter.fill(band, side.color);
                for (float x = 0; x < band.width; x += 16)
                    painter.fill(band with { x = band.x + x, width = 6 }, Palette.ink);
                break;
            default:
                painter.fill(band with { y = band.y + 3, height = 1.5f }, side.color);
                break;
        }
    }

    static Node swatches()
    {
        Node swatch(string name, Color color, float height, Color text, bool line) =>
            new()
            {
                size = new(58, height),
                surface = line ? new Framed(color, Palette.rowLine) : new Flat(color),
                children =
                {
                    new Label(name)
                    {
                        font = new(15, FontWeight.Bold, FontWidth.Condensed),
                        color = text,
                        anchor = Anchor.center,
                    },
                },
            };
        return new Grid
        {
            columns = 6,
            gap = new(5, 11),
            children =
            {
                swatch("Panel", Palette.panel, 54, Palette.paper, true),
                swatch("Raised", Palette.raised, 54, Palette.paper, true),
                swatch("Well", Palette.well, 54, Palette.paper, true),
                swatch("Paper", Palette.paper, 54, Palette.ink, true),
                swatch("Signal", Palette.signal, 54, Palette.ink, true),
                swatch("Alarm", Palette.alarm, 54, Palette.ink, true),
                swatch("Plain", Palette.plain, 40, Palette.ink, false),
                swatch("Farm", Palette.farmland, 40, Palette.ink, false),
                swatch("Forest", Palette.forest, 40, Palette.ink, false),
                swatch("Hills", Palette.hills, 40, Palette.ink, false),
                swatch("Peaks", Palette.mountains, 40, Palette.ink, false),
                swatch("Sea", Palette.sea, 40, Palette.ink, false),
            },
        };
    }

    static Node icons()
    {
        string[] names =
        [
            "Gold",
            "Victory points",
            "Morale",
            "Steps",
            "Attack",
            "Defence",
            "Move",
            "Supply",
            "No supply",
            "Siege",
            "Blockade",
            "Trench",
            "Hidden",
            "Reveal",
            "Panic",
            "Dead",
            "Leader",
            "Transport",
            "Port",
            "Airport",
            "Fortress",
            "Trading post",
            "Road",
            "Rail",
            "Bridge",
            "River",
            "Mountain pass",
            "Beach",
            "Strait",
            "Card",
            "Dice",
            "Options",
            "Save",
            "Load",
            "Next phase",
            "Info",
            "Undo",
            "Close",
            "Sort",
            "Split",
            "Disband",
            "Entrench",
            "Battle",
            "Bombing",
            "Land",
            "Sea",
            "Air",
            "Capital",
            "Production",
            "Log",
            "Wait",
            "Tension",
            "Confirm",
            "Add",
            "Remove",
            "Next stack",
        ];
        return new Grid
        {
            columns = 19,
            gap = new(0, 11),
            fillWidth = true,
            margin = new(-6, -6, -6, -10),
            children =
            {
                names.Select(name => new Column
                {
                    gap = 3,
                    width = 78,
                    children =
                    {
                        Icons.image(name.ToLowerInvariant().Replace(' ', '-'), 27).with(anchor: Anchor.top),
                        new Label(name)
                        {
                            font = new(13.2f, FontWeight.SemiBold, FontWidth.Condensed),
                            color = Palette.secondary,
                            anchor = Anchor.top,
                        },
                    },
                }),
            },
        };
    }

    /// <summary>A counter whose figure is loaded when the counter appears.</summary>
    sealed class CounterShown : Node
    {
        readonly string figure;

        public CounterShown(CounterFace face, string figure)
        {
            this.figure = figure;
            this.face = face;
            children.Add(face);
        }

        public CounterFace face { get; }

        protected override void appeared() => face.figure = stage!.pictures.get(Icons.figure(figure));
    }
}
