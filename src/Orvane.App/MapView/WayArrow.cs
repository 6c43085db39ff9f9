namespace Orvane.App;

/// <summary>The arrow of a march that is being planned, announced or taught. It bends from border to border, and its head stops
/// before the counter at its goal.</summary>
sealed class WayArrow(Map map)
{
    readonly MapArrow arrow = new()
    {
        fill = Palette.signal,
        rim = Palette.ink,
        shaft = (8 * Terrain.pixel, 16 * Terrain.pixel),
        headSize = new(38 * Terrain.pixel, 40 * Terrain.pixel),
        rimWidth = 3 * Terrain.pixel,
    };

    Vector2[] stops = [];
    RegionView? goal;
    Vector2 end;
    float laidFor;

    public bool isVisible
    {
        set => arrow.visible = value;
    }

    public Color color
    {
        set => arrow.fill = value;
    }

    /// <summary>Draws the arrow from `start` across these borders to a place in the region.</summary>
    public void lead(Vector2 start, IEnumerable<Vector2> borders, RegionView? goal, Vector2 end)
    {
        (stops, this.goal, this.end) = ([start, .. borders], goal, end);
        lay();
    }

    public WayArrow show()
    {
        map.arrows.add(arrow);
        map.camera.changed += follow;
        return this;
    }

    public void growIn(float seconds) => arrow.play(Tween.number(0, 1, seconds, part => arrow.shown = part, owner: arrow));

    public void remove()
    {
        map.camera.changed -= follow;
        arrow.remove();
    }

    /// <summary>Returns where marks for these places are on the arrow's shaft.</summary>
    public Vector2[] onShaft(IReadOnlyList<Vector2> places, float room) => arrow.onShaft(places, room);

    /// <summary>Moves the arrow's head when the camera comes nearer, because counters then cover less of the map.</summary>
    void follow()
    {
        if (laidFor != map.zoom)
            lay();
    }

    void lay()
    {
        laidFor = map.zoom;
        arrow.path = winding([.. stops, head()]);
    }

    /// <summary>Adds bends to the path, to one side and to the other in turn.</summary>
    static Vector2[] winding(Vector2[] stops)
    {
        const float strength = .16f;
        List<Vector2> way = [stops[0]];
        for (int i = 1; i < stops.Length; i++)
        {
            var along = stops[i] - stops[i - 1];
            way.Add((stops[i] + stops[i - 1]) / 2 + new Vector2(-along.Y, along.X) * (i % 2 == 0 ? strength : -strength));
            way.Add(stops[i]);
        }
        return [.. way];
    }

    /// <summary>Returns the tip of the arrow. It stops before a counter that would hide it.</summary>
    Vector2 head()
    {
        const float apart = 3,
            near = 2.5f;
        if (goal?.unitViews.Where(view => view.visible).MinBy(view => Vector2.Distance(view.position, end)) is not { } counter)
            return end;
        float half = (map.camera.toMap(counter.windowPoint(counter.size)) - counter.position).X + apart;
        var back = stops[^1] - counter.position;
        float steps = MathF.Max(MathF.Abs(back.X), MathF.Abs(back.Y)) / half;
        return steps > 1 && Vector2.Distance(counter.position, end) < half * near ? counter.position + back / steps : end;
    }
}
