namespace Orvane.World.Map;

/// <summary>The map as a fine grid, with the region of every cell.</summary>
sealed class RegionRaster
{
    const double cell = 2;

    public readonly int width,
        height;
    readonly MapPlan plan;
    readonly short[] owner;

    public RegionRaster(MapPlan plan)
    {
        this.plan = plan;
        width = (int)((plan.right - plan.left) / cell);
        height = (int)((plan.bottom - plan.top) / cell);
        owner = new short[width * height];
        Parallel.For(0, height, fillRow);
        for (int pass = 0; pass < 4; pass++)
        {
            joinScatteredParts();
            untieCorners();
        }
        joinScatteredParts();
    }

    /// <summary>The region of a cell. -1 beyond the edge of the map.</summary>
    public int this[int x, int y] => x < 0 || y < 0 || x >= width || y >= height ? -1 : owner[y * width + x];

    public (double x, double y) corner(double i, double j) => (plan.left + i * cell, plan.top + j * cell);

    void fillRow(int j)
    {
        for (int i = 0; i < width; i++)
        {
            var (x, y) = corner(i + 0.5, j + 0.5);
            double bentX = x + 13 * Noise.at(x, y, 85, 1) + 7 * Noise.at(x, y, 31, 2) + 3 * Noise.at(x, y, 13, 3);
            double bentY = y + 13 * Noise.at(x, y, 85, 4) + 7 * Noise.at(x, y, 31, 5) + 3 * Noise.at(x, y, 13, 6);
            owner[j * width + i] = nearest(bentX, bentY);
        }
    }

    short nearest(double x, double y)
    {
        short best = 0;
        double least = double.MaxValue;
        for (short r = 0; r < plan.regions.Count; r++)
            foreach (Seed seed in plan.regions[r].seeds)
            {
                double dx = x - seed.x,
                    dy = y - seed.y,
                    distance = Math.Sqrt(dx * dx + dy * dy) - seed.reach;
                if (distance < least)
                    (least, best) = (distance, r);
            }
        return best;
    }

    /// <summary>The noise can separate a few cells from their region. They are given to the region around them.</summary>
    void joinScatteredParts()
    {
        var part = new int[owner.Length];
        List<int> sizes = [0];
        var main = new int[plan.regions.Count];
        Queue<int> open = new();
        for (int start = 0; start < owner.Length; start++)
        {
            if (part[start] != 0)
                continue;
            int id = sizes.Count,
                size = 0;
            part[start] = id;
            open.Enqueue(start);
            while (open.TryDequeue(out int at))
            {
                size++;
                foreach (int next in around(at))
                    if (part[next] == 0 && owner[next] == owner[start])
                    {
                        part[next] = id;
                        open.Enqueue(next);
                    }
            }
            sizes.Add(size);
            if (size > sizes[main[owner[start]]])
                main[owner[start]] = id;
        }
        for (bool changed = true; changed; )
        {
            changed = false;
            for (int at = 0; at < owner.Length; at++)
            {
                if (part[at] == main[owner[at]])
                    continue;
                foreach (int next in around(at))
                    if (part[next] == main[owner[next]])
                    {
                        (owner[at], part[at]) = (owner[next], part[next]);
                        changed = true;
                        break;
                    }
            }
        }
    }

    /// <summary>Changes places where a region touches itself only at a corner, because its outline would cross itself there.</summary>
    void untieCorners()
    {
        for (int j = 0; j + 1 < height; j++)
        for (int i = 0; i + 1 < width; i++)
        {
            int a = j * width + i,
                b = a + 1,
                c = a + width,
                d = c + 1;
            if (owner[a] == owner[d] && owner[b] != owner[a] && owner[c] != owner[a])
                owner[b] = owner[a];
            else if (owner[b] == owner[c] && owner[a] != owner[b] && owner[d] != owner[b])
                owner[a] = owner[b];
        }
    }

    IEnumerable<int> around(int at)
    {
        int x = at % width;
        if (x > 0)
            yield return at - 1;
        if (x + 1 < width)
            yield return at + 1;
        if (at >= width)
            yield return at - width;
        if (at + width < owner.Length)
            yield return at + width;
    }

    /// <summary>Finds the place in each region with the most room around it, for the counters.</summary>
    public (double x, double y)[] centres()
    {
        var room = new int[owner.Length];
        for (int j = 0; j < height; j++)
        for (int i = 0; i < width; i++)
            room[j * width + i] = step(i, j, room, -1);
        for (int j = height - 1; j >= 0; j--)
        for (int i = width - 1; i >= 0; i--)
            room[j * width + i] = Math.Min(room[j * width + i], step(i, j, room, 1));
        var sum = new (double x, double y, int count)[plan.regions.Count];
        for (int at = 0; at < owner.Length; at++)
        {
            ref var s = ref sum[owner[at]];
            s = (s.x + at % width, s.y + at / width, s.count + 1);
        }
        var best = new (double score, int at)[plan.regions.Count];
        Array.Fill(best, (double.MinValue, 0));
        for (int at = 0; at < owner.Length; at++)
        {
            var s = sum[owner[at]];
            double dx = at % width - s.x / s.count,
                dy = at / width - s.y / s.count;
            double score = Math.Min(room[at] / 5.0, 30) - 0.25 * Math.Sqrt(dx * dx + dy * dy);
            if (score > best[owner[at]].score)
                best[owner[at]] = (score, at);
        }
        return [.. best.Select(b => corner(b.at % width + 0.5, b.at / width + 0.5))];
    }

    int step(int i, int j, int[] room, int way)
    {
        int own = owner[j * width + i],
            least = int.MaxValue;
        foreach (var (dx, dy, cost) in (ReadOnlySpan<(int, int, int)>)[(way, 0, 5), (0, way, 5), (way, way, 7), (-way, way, 7)])
        {
            int x = i + dx,
                y = j + dy;
            least = Math.Min(least, this[x, y] == own ? room[y * width + x] + cost : 5);
        }
        return least;
    }
}
