using System.Collections.Concurrent;

namespace Orvane.App;

/// <summary>The name of a region on the map, with the patterned strip of the side that holds it. The letters have a pale outline, so that
/// they are readable on every kind of terrain.</summary>
sealed class RegionName : Row
{
    const float rimWidth = 1.8f;

    static readonly Color rim = Palette.hex(0xE6E8D6);
    static readonly ConcurrentDictionary<SideLook, Sketch> hoists = [];

    /// <summary>The star beside the name of a region that is worth victory points. It is dark with a pale outline, so that it can be seen
    /// on every kind of terrain.</summary>
    static readonly Sketch star = new(pen =>
    {
        Vector2 middle = new(6, 6.5f);
        Span<Vector2> corners = stackalloc Vector2[10];
        for (int i = 0; i < corners.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / corners.Length);
            corners[i] = middle + (i % 2 == 0 ? 6.2f : 2.7f) * new Vector2(sine, -cosine);
        }
        pen.stroke(corners, 2 * rimWidth, rim, closed: true);
        for (int i = 0; i < corners.Length; i++)
            pen.polygon([middle, corners[i], corners[(i + 1) % corners.Length]], Palette.onPaper);
    });

    /// <param name="hasPoints">Whether to add a star, because the region is worth victory points.</param>
    public RegionName(string name, SideLook? side, bool hasPoints = false)
    {
        gap = 6;
        if (side != null)
            children.Add(new Node { size = new(11, 14), surface = hoistOf(side) });
        children.Add(
            new Label(name.ToUpperInvariant())
            {
                font = Cuts.regionName,
                color = Palette.ink,
                rim = rim,
                rimWidth = rimWidth,
            }
        );
        if (hasPoints)
            children.Add(new Node { size = new(12), surface = star });
    }

    /// <summary>The region to which the name belongs. Null if the name is not on the map of a war.</summary>
    public RegionView? regionView { get; init; }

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
