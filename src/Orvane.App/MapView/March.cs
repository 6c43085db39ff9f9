namespace Orvane.App;

/// A march that a player draws from region to region. It looks only: letting go notes the order.
sealed class March(MovementManager plan, RegionView start)
{
    public MovementManager plan { get; } = plan;
    public RegionView start { get; } = start;
    public Vector2 last { get; set; } = new(float.NaN);
    public RegionView? under { get; set; }

    /// Others to join, a ship or a town to enter, when the pointer is on one.
    public Node? target { get; set; }

    public MapArrow arrow { get; } =
        new()
        {
            fill = Palette.signal,
            rim = Palette.ink,
            shaft = (7 * Terrain.pixel, 15 * Terrain.pixel),
            headSize = new(34 * Terrain.pixel, 38 * Terrain.pixel),
            rimWidth = 2.5f * Terrain.pixel,
        };

    public List<Node> beads { get; } = [];
    public MarchTip tip { get; } = new();
}

/// Beside the pointer: where the march would go, what that means, and why not.
sealed class MarchTip : Column
{
    readonly Label title = new() { font = Cuts.row },
        reason =
            new()
            {
                font = Cuts.note,
                wrap = true,
                maxWidth = 280,
            };
    readonly Row head;

    public MarchTip()
    {
        gap = 4;
        padding = (10, 8);
        minWidth = 200;
        touchable = false;
        surface = new Framed(Palette.ink, Palette.paper, 1.5f, 3);
        color = Palette.paper;
        head = new() { gap = 14 };
        children.Add([head, reason]);
    }

    public void show(string title, string? icon, bool refused, string why)
    {
        this.title.text = title;
        reason.text = why;
        head.children.clear();
        head.children.Add(this.title);
        if (icon != null)
            head.children.Add(Icons.image(icon, 16, refused ? Palette.alarm : Palette.signal));
    }
}
