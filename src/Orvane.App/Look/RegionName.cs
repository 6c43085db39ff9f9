using System.Collections.Concurrent;

namespace Orvane.App;

/// A region's name with the hoist of who holds it, readable on any ground.
sealed class RegionName : Row
{
    static readonly ConcurrentDictionary<SideLook, Sketch> hoists = [];

    /// <param name="hasPoints">Whoever holds it comes nearer to victory.</param>
    public RegionName(string name, SideLook? side, bool hasPoints = false)
    {
        gap = 6;
        touchable = false;
        if (side != null)
            children.Add(new Node { size = new(11, 14), surface = hoistOf(side) });
        children.Add(
            new Label(name.ToUpperInvariant())
            {
                font = Cuts.regionName,
                color = Palette.ink,
                rim = Palette.hex(0xE6E8D6),
                rimWidth = 1.8f,
            }
        );
        if (hasPoints)
            children.Add(Icons.image("victory-points", 12, Palette.onPaper));
    }

    static Sketch hoistOf(SideLook side)
    {
        if (hoists.TryGetValue(side, out var known))
            return known;
        return hoists[side] = new(pen =>
        {
            pen.fill(new(0, 0, 11, 14), Palette.ink);
            side.paintHoist(pen, new(1.2f, 1.2f, 8.6f, 11.6f), 3.8f);
        });
    }
}
