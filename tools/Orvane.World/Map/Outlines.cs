namespace Orvane.World.Map;

/// <summary>A point in tenths of a map unit. The numbers are whole, so that neighbours share exactly the same points.</summary>
readonly record struct Point(int x, int y);

/// <summary>A line between two regions, from one point where several borders meet to the next.</summary>
sealed record Border(int left, int right, Point[] points)
{
    public double length => points.Zip(points.Skip(1), (a, b) => Math.Sqrt(Math.Pow(a.x - b.x, 2) + Math.Pow(a.y - b.y, 2))).Sum() / 10;
}

/// <summary>Draws each border only once and joins the outlines of the regions from them, so that neighbours always fit.</summary>
sealed class Outlines
{
    public readonly List<Border> borders = [];
    public readonly List<Point[]> zones = [];
    public readonly Point[] centres;

    readonly MapPlan plan;
    readonly RegionRaster raster;
    readonly double scale;

    /// <summary>Draws the outlines of a plan. The middle of the map is (0, 0), and
    /// north is up. One unit of the plan is `scale` map units.</summary>
    public Outlines(MapPlan plan, double scale)
    {
        (this.plan, this.scale) = (plan, scale);
        raster = new(plan);
        centres = [.. raster.centres().Select(c => place(c.x, c.y))];
        traceBorders();
        for (int region = 0; region < plan.regions.Count; region++)
            zones.Add(outline(region));
    }

    Point place(double x, double y) =>
        new(
            (int)Math.Round((x - (plan.left + plan.right) / 2) * scale * 10),
            (int)Math.Round(((plan.top + plan.bottom) / 2 - y) * scale * 10)
        );

    /// <summary>A direction along the edges of cells, with the cells to its left and right.</summary>
    readonly record struct Way(int dx, int dy, int leftX, int leftY, int rightX, int rightY);

    readonly record struct Step(int x, int y, int way);

    // Right, down, left and up. The rows of the grid are counted downwards.
    static readonly Way[] ways = [new(1, 0, 0, -1, 0, 0), new(0, 1, 0, 0, -1, 0), new(-1, 0, -1, 0, -1, -1), new(0, -1, -1, -1, 0, -1)];

    int leftOf(Step s) => raster[s.x + ways[s.way].leftX, s.y + ways[s.way].leftY];

    int rightOf(Step s) => raster[s.x + ways[s.way].rightX, s.y + ways[s.way].rightY];

    bool isBorder(Step s) => leftOf(s) != rightOf(s);

    IEnumerable<Step> stepsFrom(int x, int y) => Enumerable.Range(0, 4).Select(way => new Step(x, y, way)).Where(isBorder);

    bool isMeeting(int x, int y) => stepsFrom(x, y).Count() > 2 || (x == 0 || x == raster.width) && (y == 0 || y == raster.height);

    void traceBorders()
    {
        HashSet<Step> walked = [];
        for (int y = 0; y <= raster.height; y++)
        for (int x = 0; x <= raster.width; x++)
        {
            if (!isMeeting(x, y))
                continue;
            foreach (Step first in stepsFrom(x, y))
                if (!walked.Contains(first))
                    borders.Add(walk(first, walked));
        }
    }

    Border walk(Step step, HashSet<Step> walked)
    {
        int left = leftOf(step),
            right = rightOf(step);
        List<(double x, double y)> line = [(step.x, step.y)];
        while (true)
        {
            walked.Add(step);
            int x = step.x + ways[step.way].dx,
                y = step.y + ways[step.way].dy;
            Step back = new(x, y, (step.way + 2) % 4);
            walked.Add(back);
            line.Add((x, y));
            if (isMeeting(x, y))
                break;
            step = stepsFrom(x, y).Single(s => s != back);
        }
        bool edge = left < 0 || right < 0,
            coast = !edge && plan.regions[left].sea != plan.regions[right].sea;
        var drawn =
            edge ? [line[0], line[^1]]
            : coast ? thin(fray(smooth(line, 4)), 0.5)
            : thin(smooth(line, 8), 0.8);
        return new(left, right, [.. drawn.Select(p => raster.corner(p.x, p.y)).Select(p => place(p.x, p.y)).Distinct()]);
    }

    static List<(double x, double y)> smooth(List<(double x, double y)> line, int times)
    {
        for (; times > 0; times--)
        {
            var next = line.ToList();
            for (int i = 1; i + 1 < line.Count; i++)
                next[i] = ((line[i - 1].x + 2 * line[i].x + line[i + 1].x) / 4, (line[i - 1].y + 2 * line[i].y + line[i + 1].y) / 4);
            line = next;
        }
        return line;
    }

    /// <summary>Adds small bays and headlands to a coast. Borders on land do not have them.</summary>
    static List<(double x, double y)> fray(List<(double x, double y)> line) =>
        [
            .. line.Select(
                (p, i) =>
                    i == 0 || i == line.Count - 1
                        ? p
                        : (
                            p.x + 1.5 * Noise.at(p.x, p.y, 5, 7) + 0.8 * Noise.at(p.x, p.y, 2.5, 8),
                            p.y + 1.5 * Noise.at(p.x, p.y, 5, 9) + 0.8 * Noise.at(p.x, p.y, 2.5, 10)
                        )
            ),
        ];

    /// <summary>Leaves out the points that are at most `tolerance` away from the simpler line.</summary>
    static List<(double x, double y)> thin(List<(double x, double y)> line, double tolerance)
    {
        if (line.Count < 3)
            return line;
        var (a, b) = (line[0], line[^1]);
        double dx = b.x - a.x,
            dy = b.y - a.y,
            length = Math.Sqrt(dx * dx + dy * dy),
            most = 0;
        int at = 0;
        for (int i = 1; i + 1 < line.Count; i++)
        {
            double away =
                length == 0
                    ? Math.Sqrt(Math.Pow(line[i].x - a.x, 2) + Math.Pow(line[i].y - a.y, 2))
                    : Math.Abs((line[i].x - a.x) * dy - (line[i].y - a.y) * dx) / length;
            if (away > most)
                (most, at) = (away, i);
        }
        if (most <= tolerance)
            return [a, b];
        return [.. thin(line[..(at + 1)], tolerance), .. thin(line[at..], tolerance).Skip(1)];
    }

    Point[] outline(int region)
    {
        var open = borders
            .Where(b => b.left == region || b.right == region)
            .Select(b => b.left == region ? b.points : [.. b.points.Reverse()])
            .ToList();
        string name = plan.regions[region].name;
        if (open.Count == 0)
            throw new InvalidDataException($"{name} has no border: it is covered by its neighbours, or lies inside a single one");
        List<Point> line = [.. open[0]];
        open.RemoveAt(0);
        while (line[^1] != line[0])
        {
            int next = open.FindIndex(b => b[0] == line[^1]);
            if (next < 0)
                throw new InvalidDataException($"the outline of {name} does not close");
            line.AddRange(open[next].Skip(1));
            open.RemoveAt(next);
        }
        if (open.Count > 0)
            throw new InvalidDataException($"{name} encloses another region: let the inner one touch a second neighbour");
        line.RemoveAt(line.Count - 1);
        return [.. line];
    }
}
