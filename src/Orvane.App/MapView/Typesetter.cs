namespace Orvane.App;

/// What a region shows: its counters, its town, its name. All keep their places to each other and move together. Only the name of a sea is a
/// block of its own, without counters.
sealed class MapBlock(Vector2 home, Vector2[] outline, Rect counters, Rect? words)
{
    /// Where it would stand if it were alone.
    public Vector2 home { get; } = home;
    public Vector2[] outline { get; } = outline;
    public Rect counters { get; } = counters;
    public Rect? words { get; } = words;

    public bool isName => counters.isEmpty;

    /// From its home.
    public Vector2 shift { get; set; }
    public Vector2 place => home + shift;

    /// How much of its words would lie under something there.
    public float hidden(Rect room)
    {
        if (words is not { } text)
            return 0;
        var both = text.moved(home + shift).common(room);
        return both.width * both.height;
    }

    /// How much of it would lie under something there.
    public float covered(Rect room)
    {
        return part(counters) + (words is { } text ? part(text) : 0);

        float part(Rect own)
        {
            var both = own.moved(home + shift).common(room);
            return both.width * both.height;
        }
    }
}

/// Moves blocks that cover each other apart: regions are as small as they are, and names as long.
static class Typesetter
{
    const float step = 4,
        farthest = 36;
    const int rounds = 5;

    public static void arrange(IReadOnlyList<MapBlock> blocks)
    {
        var near = blocks.Select(block => blocks.Where(other => other != block && reach(other).meets(reach(block))).ToArray()).ToArray();
        for (int round = 0; round < rounds; round++)
        {
            bool moved = false;
            for (int i = 0; i < blocks.Count; i++)
            {
                // The name of a sea chooses first: its ships need less room.
                bool isFirst = round == 0 && blocks[i].isName;
                var best = bestFor(blocks[i], isFirst ? [.. near[i].Where(other => other.outline != blocks[i].outline)] : near[i]);
                moved |= best != blocks[i].shift;
                blocks[i].shift = best;
            }
            if (!moved)
                return;
        }
    }

    /// Near home and inside the region is best. A town may look out over the coast; a counter may not, nor the name of a sea.
    static Vector2 bestFor(MapBlock block, MapBlock[] near)
    {
        var room = Outline.around(block.outline);
        float across = most(room.width),
            down = most(room.height),
            least = float.MaxValue;
        Vector2 best = default;
        foreach (var shift in nearestFirst)
        {
            float cost = shift.LengthSquared() / 40;
            // All others lie still farther away.
            if (cost >= least)
                break;
            if (MathF.Abs(shift.X) > across || MathF.Abs(shift.Y) > down)
                continue;
            foreach (var other in near)
                cost += overlap(block, shift, other);
            if (cost < least)
                cost += 60 * outside(block, block.counters, shift);
            if (cost < least && block.words is { } words)
                cost += block.isName ? 30 * outside(block, words, shift, 8) : 12 * outside(block, words, shift);
            if (cost < least)
                (best, least) = (shift, cost);
        }
        return best;

        static float most(float size) => Math.Clamp(size * .3f, 8, farthest);
    }

    static readonly Vector2[] nearestFirst =
    [
        .. from x in Enumerable.Range(-(int)(farthest / step), 2 * (int)(farthest / step) + 1)
        from y in Enumerable.Range(-(int)(farthest / step), 2 * (int)(farthest / step) + 1)
        let shift = new Vector2(x, y) * step
        orderby shift.LengthSquared()
        select shift,
    ];

    /// The first of these places that covers least, for something small that comes and goes.
    public static Vector2 freest(IEnumerable<MapBlock> blocks, Vector2 size, params ReadOnlySpan<Vector2> places)
    {
        var (best, least) = (places[0], float.MaxValue);
        foreach (var place in places)
        {
            var room = new Rect(place - size / 2, size);
            float covered = blocks.Sum(block => block.covered(room));
            if (covered < least)
                (best, least) = (place, covered);
        }
        return best;
    }

    static Rect reach(MapBlock block) => Outline.around(block.outline).with(block.counters.moved(block.home)).grow(25);

    static int outside(MapBlock block, Rect box, Vector2 shift, int parts = 2)
    {
        int count = 0;
        for (int x = 0; x <= parts; x++)
        for (int y = 0; y <= 1; y++)
            if (!Outline.contains(block.outline, block.home + shift + box.corner + box.size * new Vector2((float)x / parts, y)))
                count++;
        return count;
    }

    static float overlap(MapBlock one, Vector2 shift, MapBlock other)
    {
        var place = one.home + shift;
        return other.covered(one.counters.moved(place).grow(.5f))
            + (one.words is { } words ? other.covered(words.moved(place).grow(.5f)) : 0);
    }
}
