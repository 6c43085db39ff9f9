namespace Orvane.App;

/// <summary>Finds places on the map for names, towns and counters, so that they do not cover each other.</summary>
static class Typesetter
{
    const float step = 4;
    const int rounds = 5;

    public static void arrange(IReadOnlyList<MapBlock> blocks)
    {
        var near = blocks.ToDictionary(
            block => block,
            block => blocks.Where(other => other != block && around(other).meets(around(block))).ToArray()
        );
        // The blocks that still need a place, or may need a better one because another block near them has moved.
        HashSet<MapBlock> waiting = [.. blocks];
        for (int round = 0; round < rounds && waiting.Count > 0; round++)
            foreach (var block in blocks.Where(block => !block.isSeaName))
            {
                MapBlock[] placed = block.seaName is { } name ? [block, name] : [block];
                if (!waiting.Overlaps(placed))
                    continue;
                Vector2[] before = [.. placed.Select(one => one.shift)];
                if (block.seaName == null)
                    block.shift = bestFor(block, near[block]).shift;
                else
                    share(block, near[block], block.seaName, near[block.seaName]);
                for (int i = 0; i < placed.Length; i++)
                    if (placed[i].shift != before[i])
                        waiting.UnionWith(near[placed[i]]);
                waiting.ExceptWith(placed);
            }
    }

    static Rect around(MapBlock block) => block.frame.with(block.counters.moved(block.home)).grow(25);

    static (Vector2 shift, float cost) bestFor(MapBlock block, MapBlock[] near)
    {
        var (best, least) = (Vector2.Zero, float.MaxValue);
        foreach (var shift in nearestFirst)
        {
            // The search can end here. The places are sorted by distance, and the distance is a part of the cost. So all remaining places
            // are worse than the best one found so far.
            if (way(shift) >= least)
                break;
            if (cost(block, shift, near, least) is var price && price < least)
                (best, least) = (shift, price);
        }
        return (best, least);
    }

    /// <summary>Finds places for the ships in a sea and for the name of this sea. Both are chosen together, because both need a wide area
    /// of water and the best place for one may leave too little room for the other.</summary>
    static void share(MapBlock ships, MapBlock[] nearShips, MapBlock name, MapBlock[] nearName)
    {
        nearName = [.. nearName.Where(other => other != ships)];
        // First finds a place for the ships and for the name separately, which is quick. Pairs of places that cost more than this result
        // need not be tried.
        (name.shift, float least) = bestFor(name, nearName);
        (ships.shift, float more) = bestFor(ships, nearShips);
        least += more;
        var names = choice(name, nearName, least);
        foreach (var (place, cost) in choice(ships, [.. nearShips.Where(other => other != name)], least))
        foreach (var (beside, further) in names)
        {
            if (cost + further >= least)
                break;
            float all = cost + further + ships.overlap(place, name, beside);
            if (all < least)
                (ships.shift, name.shift, least) = (place, beside, all);
        }
    }

    static List<(Vector2 shift, float cost)> choice(MapBlock block, MapBlock[] near, float most)
    {
        List<(Vector2 shift, float cost)> places = [];
        foreach (var shift in nearestFirst)
        {
            if (way(shift) >= most)
                break;
            if (cost(block, shift, near, most) is var price && price < most)
                places.Add((shift, price));
        }
        places.Sort((one, other) => one.cost.CompareTo(other.cost));
        return places;
    }

    static readonly Vector2[] nearestFirst =
    [
        .. from x in Enumerable.Range(-(int)(MapBlock.farthest / step), 2 * (int)(MapBlock.farthest / step) + 1)
        from y in Enumerable.Range(-(int)(MapBlock.farthest / step), 2 * (int)(MapBlock.farthest / step) + 1)
        let shift = new Vector2(x, y) * step
        orderby shift.LengthSquared()
        select shift,
    ];

    static float way(Vector2 shift) => shift.LengthSquared() / 40;

    /// <summary>Returns how bad a place for a block is. The cost is low near its original place, if the block covers nothing else and stays
    /// inside its region. When the cost has reached `most`, the calculation stops, because the place is not good enough.</summary>
    static float cost(MapBlock block, Vector2 shift, MapBlock[] near, float most)
    {
        if (!block.reaches(shift))
            return float.MaxValue;
        float cost = way(shift);
        foreach (var other in near)
            cost += block.overlap(shift, other, other.shift);
        return cost < most ? cost + astray(block, shift, near) : cost;
    }

    /// <summary>Returns the cost for the part of a block that is outside its region. It is high for counters on land, and low for names.
    /// Names and counters of a sea should rather extend into another sea than onto land.</summary>
    static float astray(MapBlock block, Vector2 shift, MapBlock[] near)
    {
        var place = block.home + shift;
        return block.isLand ? 60 * outside(block.counters, 2, 1) + 12 * outside(block.words, 2, 1)
            : block.isSeaName ? atSea(block.words, 8, 1)
            : atSea(block.counters, 4, 4);

        float atSea(Rect box, int across, int down) =>
            outside(box, across, down) is > 0 and var count
                ? 20 * count + 100 * near.Where(other => other.isLand).Sum(land => inside(land, box, across, down))
                : 0;

        int outside(Rect box, int across, int down) => (across + 1) * (down + 1) - inside(block, box, across, down);

        int inside(MapBlock region, Rect box, int across, int down)
        {
            int count = 0;
            if (!region.frame.meets(box.moved(place)))
                return count;
            for (int x = 0; x <= across; x++)
            for (int y = 0; y <= down; y++)
                if (Outline.contains(region.outline, place + box.corner + box.size * new Vector2((float)x / across, (float)y / down)))
                    count++;
            return count;
        }
    }

    /// <summary>Returns the place at which something of this size covers the least of names, towns and counters. If several are equal, the
    /// first one.</summary>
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
}
