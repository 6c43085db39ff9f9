namespace Orvane.App;

/// <summary>The arrow for a march on the map. It crosses each border where the units cross it, and ends in front of the counter at its
/// goal, so that the counter stays visible.</summary>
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

    /// <summary>Moves the beginning of the arrow to this place.</summary>
    public Vector2 start
    {
        set
        {
            stops[0] = value;
            lay();
        }
    }

    /// <summary>Draws the arrow. It begins at `start`, crosses the borders at these points, and ends at `end` in the region
    /// `goal`.</summary>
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

    /// <summary>Returns the points on the arrow that are nearest to these places, but not on its head. The discs with move points are drawn
    /// there.</summary>
    public Vector2[] onShaft(IReadOnlyList<Vector2> places, float room) => arrow.onShaft(places, room);

    /// <summary>Draws the arrow again after the player has zoomed. Its head must stop in front of a counter, whose size on the map changes
    /// with the zoom.</summary>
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

    /// <summary>Adds points between the given ones, so that the arrow bends to the left and to the right in turn.</summary>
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

    /// <summary>Returns the place of the arrow's tip. If a counter would cover the tip, it is in front of that counter.</summary>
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
