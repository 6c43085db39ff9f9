namespace Orvane.App;

/// <summary>The star on a town that is worth victory points. A small star stands for a single point and a medium one for several. A large
/// star is only on the few large towns that decide a war.</summary>
enum Star
{
    None,
    Small,
    Medium,
    Large,
}

/// <summary>The sign of a town on the map: a plate with its name, and above it round icons for its port, its fortress and other
/// structures.</summary>
sealed class TownPlate : Column
{
    static readonly Font names = new(16, FontWeight.Bold, FontWidth.Condensed);

    /// <summary>Creates the sign of a town. The level of a structure is shown only if it is above 1. The level of a fortress is always
    /// shown, because 0 is the strongest.</summary>
    public TownPlate(SideLook side, string name, IEnumerable<(string icon, int level)> structures, Star star = Star.None)
    {
        gap = -2;
        color = Palette.ink;
        children.Add(
            new Row
            {
                gap = 5,
                anchor = Anchor.top,
                order = 1,
                children = { structures.Select(disc) },
            }
        );
        children.Add(
            new Row
            {
                height = 22,
                gap = 8,
                padding = new(1.5f, 1.5f, star == Star.Large ? 12 : 8, 1.5f),
                surface = new Framed(Palette.paper, Palette.ink, 1.5f, 3),
                children =
                {
                    new Strip(side) { width = 11, stretch = Stretch.Height },
                    new Row
                    {
                        gap = 4,
                        children =
                        {
                            new Label(name) { font = names },
                            star == Star.Small ? [points(11, Palette.onPaper.faded(.6f))] : Array.Empty<Node>(),
                            star == Star.Medium ? [points(14, Palette.ink)] : Array.Empty<Node>(),
                        },
                    },
                    star == Star.Large ? [new Node { width = 4, children = { seal() } }] : Array.Empty<Node>(),
                },
            }
        );
    }

    /// <summary>Whether the point is on the name of the town or on the icons above it.</summary>
    public bool shows(Vector2 point) => children.Any(row => row.reach.seenThrough(row.toParent).contains(point));

    static Node disc((string icon, int level) structure) =>
        new()
        {
            size = new(23),
            surface = new Framed(Palette.ink, Palette.paper, 1.2f, 12),
            children =
            {
                Icons.image(structure.icon, 14, Palette.paper).with(anchor: Anchor.center),
                structure is { icon: "fortress" } or { level: > 1 } ? [level(structure.level)] : Array.Empty<Node>(),
            },
        };

    static Node level(int level) =>
        new()
        {
            size = new(14.5f),
            surface = new Framed(Palette.paper, Palette.ink, 1.1f, 7.5f),
            anchor = Anchor.topRight,
            position = new(7, -6),
            children =
            {
                new Label(level.ToString()) { font = new(11, FontWeight.Bold, FontWidth.Condensed), anchor = Anchor.center },
            },
        };

    static Node points(float size, Color color) => Icons.image("strategic", size, color).with(anchor: Anchor.center);

    static Node seal() =>
        new()
        {
            size = new(19),
            surface = new Flat(Palette.ink, 10),
            anchor = Anchor.left,
            position = new(3, 0),
            children = { Icons.image("strategic", 13, Palette.paper).with(anchor: Anchor.center) },
        };

    sealed class Strip(SideLook side) : Node
    {
        Sketch? sketch;

        protected override void arrangeContent(Rect room) =>
            sketch = new(pen =>
            {
                side.paintHoist(pen, new(0, 0, size.X - 1, size.Y), 3.6f);
                pen.fill(new(size.X - 1, 0, 1, size.Y), Palette.ink);
            });

        protected override void paint(IPainter painter) => sketch?.paint(painter);
    }
}
