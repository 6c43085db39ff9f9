namespace Orvane.App;

/// <summary>The lines on the map, such as borders and rivers. A line consists of several coloured bands. Widths are in pixels while the
/// whole map is visible.</summary>
static class MapBands
{
    const float pixel = Terrain.pixel;

    public static readonly Band[] region = [wide(1.5f, Palette.regionLine)],
        coast = [wide(2, Palette.regionLine)],
        river = [wide(6.5f, Palette.riverEdge), wide(4, Palette.river)],
        largeRiver = [wide(9, Palette.riverEdge), wide(6, Palette.river)],
        road = [wide(5, Palette.roadEdge), wide(3, Palette.road)],
        railway = [wide(2, Palette.railway), wide(7.5f, Palette.railway, 1.5f, 6)],
        seaBorder = [wide(1, Palette.riverEdge, 7, 5)],
        limit = [wide(4.6f, Palette.signal)],
        limitRim = [wide(7.6f, Palette.ink)],
        shallows = [wide(68, lighter(.16f)), wide(40, lighter(.3f)), wide(18, lighter(.5f))];

    /// <summary>Returns the coloured band along the border of a side's land. It is drawn inside the side's own region. `from` is its
    /// distance from the border, which leaves room for a river.</summary>
    public static Band[] frontier(SideLook side, float from = 0) =>
        side.hoist switch
        {
            Hoist.Slanted => [inside(from, from + 7, side.color)],
            Hoist.Level => [inside(from, from + 8, side.color), inside(from + 3, from + 5, Palette.paper)],
            Hoist.Checks => [inside(from, from + 7, side.color), inside(from, from + 7, Palette.ink, 6, 9)],
            _ => [inside(from, from + 2, side.color)],
        };

    /// <summary>Returns the bands that mark a region along its border, for example as the goal of a move. `broken` is for regions that a
    /// path only crosses. The coloured band comes after the dark line, because it must cover the places in corners where the dark line
    /// crosses itself.</summary>
    public static Band[] state(Color hue, bool broken = false) =>
        broken
            ? [inside(6, 8, Palette.ink), inside(0, 6, hue), inside(0, 6, Palette.ink, 7, 12)]
            : [inside(8, 10, Palette.ink), inside(0, 8, hue)];

    static Band wide(float width, Color color, float dash = 0, float gap = 0) => Band.wide(width * pixel, color, dash * pixel, gap * pixel);

    static Band inside(float from, float to, Color color, float dash = 0, float gap = 0) =>
        new(from * pixel, to * pixel, color, dash * pixel, gap * pixel);

    static Color lighter(float part) => Color.Lerp(Palette.sea, Palette.hex(0xE9F3F2), part);
}
