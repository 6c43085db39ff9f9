namespace Orvane.App;

/// <summary>Numbers on the map which show where the targets of a list are.</summary>
sealed class TargetMarks(Map map)
{
    readonly List<Node> marks = [];

    /// <summary>Shows the number of each target on the map. If several targets are at the same place, only the first one gets a number,
    /// because a click there chooses it.</summary>
    /// <param name="choose">Called with the row of a target when the player clicks its number. The number can be outside the counter, the
    /// town or even the region of the target, so the map would take the click for another target.</param>
    public void show(IEnumerable<(Target target, Choice row)> rows, Action<Choice> choose)
    {
        // Otherwise the panels of the card would always cover the targets at the left and right edge of the map.
        map.makeRoomBeside(this, true);
        int number = 0;
        foreach (var (target, row) in rows)
        {
            number++;
            if (map.regionViewFor(target.region) is not { } view)
                continue;
            var thing = thingOf(target, view);
            var place = thing?.position ?? view.position;
            if (marks.Exists(mark => Vector2.Distance(mark.position, place) < 2 * NumberDisc.radius * Terrain.pixel))
                continue;
            // The number is at the corner of a node that is about as large as the marked thing. So it stays there when the player zooms in.
            marks.Add(
                map.effects.add(
                    new Node
                    {
                        size = spanOf(thing) + new Vector2(2 * NumberDisc.radius),
                        position = place,
                        children =
                        {
                            new NumberDisc(number) { solid = true, chosen = () => choose(row) },
                        },
                    }
                )
            );
        }
    }

    /// <summary>Returns what the number of a target is attached to: its counter or the name plate of its town. Null if the number is in the
    /// middle of the region.</summary>
    static Node? thingOf(Target target, RegionView view) =>
        view.unitViews.FirstOrDefault(target.stands) ?? (target.isInTown ? view.structureView : (Node?)null);

    /// <summary>Returns the size of the area around the middle of the marked thing that has the number at its top left corner. Usually this
    /// is the thing itself. The number of a town is beside the icons above the name, because the corner above a long name is empty and can be
    /// in a neighbouring region.</summary>
    static Vector2 spanOf(Node? thing) =>
        thing switch
        {
            null => Vector2.Zero,
            RegionAnchorStructureView { icons: { X: > 0 } icons } town => new Vector2(icons.X, town.size.Y - icons.Y) * town.scale
                + new Vector2(2 * (NumberDisc.radius + 3), 0),
            _ => thing.size * thing.scale,
        };

    // The width of the panels at each edge of the screen, which cover the map: left, top, right and bottom.
    static readonly Edges panels = new(GUICards.side + 32, 90, 378, 90);

    bool isOnMap;

    /// <summary>Clicks the row of a target that the player has clicked on the map. The map stays where it is, because the player may be
    /// about to click the next target.</summary>
    public void click(Choice row)
    {
        isOnMap = true;
        row.click();
        isOnMap = false;
        // Shows the row if it is in the hidden part of its list.
        for (var above = row.parent; above != null; above = above.parent)
            (above as ScrollView)?.reveal(row, .2f);
    }

    /// <summary>Moves the map if the region of the target is not visible between the panels. Does nothing during `click`.</summary>
    public void reveal(Target target)
    {
        if (isOnMap || map.regionViewFor(target.region) is not { } view)
            return;
        var (place, free) = (map.windowPlace(view.position) / map.stage!.scale, new Rect(Vector2.Zero, map.stage.size).shrink(panels));
        if (!free.contains(place))
            map.fitBetween(panels, [view]).unawaited();
    }

    public void clear()
    {
        map.makeRoomBeside(this, false);
        foreach (var mark in marks)
            mark.remove();
        marks.Clear();
    }
}

/// <summary>A round mark with a number. A row of a list and a place on the map have the same number if they belong together.</summary>
sealed class NumberDisc : Node
{
    public const float radius = 13;

    static readonly Font numbers = new(16, FontWeight.Bold, FontWidth.Condensed);
    readonly string text;

    /// <summary>Called when the player clicks the number on the map.</summary>
    public Action? chosen { get; init; }

    public NumberDisc(int number)
    {
        text = number.ToString();
        size = new(2 * radius);
    }

    protected override bool isSingleShape => false;

    protected override void paint(IPainter painter)
    {
        painter.disc(area.center, radius, Palette.ink);
        painter.disc(area.center, 11.5f, Palette.signal);
        painter.text(text, numbers, area.center + new Vector2(-stage!.fonts.width(text, numbers) / 2, 6), Palette.ink);
    }
}
