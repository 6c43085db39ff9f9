namespace Orvane.Stage;

/// <summary>Calculations with the outlines of areas and with other lines.</summary>
public static class Outline
{
    /// <summary>Whether the point is inside the outline. If the outline crosses itself, a part that is enclosed twice counts as
    /// outside.</summary>
    public static bool contains(ReadOnlySpan<Vector2> outline, Vector2 point)
    {
        bool inside = false;
        for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
        {
            Vector2 a = outline[i],
                b = outline[last];
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }

    /// <summary>Returns twice the area inside the outline. The result is positive if its points go clockwise on the screen, otherwise
    /// negative.</summary>
    public static float turn(ReadOnlySpan<Vector2> outline)
    {
        float sum = 0;
        for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
            sum += outline[last].X * outline[i].Y - outline[i].X * outline[last].Y;
        return sum;
    }

    public static Rect around(ReadOnlySpan<Vector2> points)
    {
        if (points.IsEmpty)
            return default;
        Vector2 low = points[0],
            high = low;
        foreach (var point in points)
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        return new(low, high - low);
    }

    /// <summary>Divides the area into triangles by cutting off one corner after the other. Returns the indexes of three points for each
    /// triangle. An outline that crosses itself is filled as well as possible.</summary>
    public static ushort[] triangulate(ReadOnlySpan<Vector2> outline)
    {
        if (outline.Length < 3)
            return [];
        List<ushort> left = [],
            triangles = [];
        for (int i = 0; i < outline.Length; i++)
            if (outline[i] != outline[(i + 1) % outline.Length])
                left.Add((ushort)i);
        if (turn(outline) < 0)
            left.Reverse();
        int at = 0,
            tries = 0;
        while (left.Count > 3)
        {
            int count = left.Count;
            ushort a = left[(at + count - 1) % count],
                b = left[at % count],
                c = left[(at + 1) % count];
            if (tries <= count && !isEar(outline, left, a, b, c))
            {
                at = (at + 1) % count;
                tries++;
                continue;
            }
            triangles.AddRange([a, b, c]);
            left.RemoveAt(at % count);
            tries = 0;
            if (at >= left.Count)
                at = 0;
        }
        if (left.Count == 3)
            triangles.AddRange(left);
        return [.. triangles];
    }

    /// <summary>Makes the line smoother by cutting off its corners. Each pass divides a corner into two flatter ones.</summary>
    public static Vector2[] smooth(ReadOnlySpan<Vector2> points, bool closed = true, int passes = 1)
    {
        Vector2[] line = points.ToArray();
        for (; passes > 0 && line.Length > 2; passes--)
        {
            List<Vector2> next = [];
            if (!closed)
                next.Add(line[0]);
            for (int i = 0; i < (closed ? line.Length : line.Length - 1); i++)
            {
                Vector2 a = line[i],
                    b = line[(i + 1) % line.Length];
                next.Add(Vector2.Lerp(a, b, .25f));
                next.Add(Vector2.Lerp(a, b, .75f));
            }
            if (!closed)
                next.Add(line[^1]);
            line = [.. next];
        }
        return line;
    }

    /// <summary>Leaves out points that are nearer than `distance` to the point before. They would not be visible, and each point makes
    /// drawing slower.</summary>
    public static Vector2[] thin(ReadOnlySpan<Vector2> points, float distance)
    {
        List<Vector2> kept = [];
        foreach (var point in points)
            if (kept.Count == 0 || Vector2.DistanceSquared(kept[^1], point) >= distance * distance)
                kept.Add(point);
        return [.. kept];
    }

    /// <summary>Makes straight pieces of a line uneven, like borders on a real map. The result does not depend on the direction of the
    /// line, so two neighbouring areas still have the same border.</summary>
    public static Vector2[] roughen(ReadOnlySpan<Vector2> points, float step, float strength = .12f, bool closed = true)
    {
        List<Vector2> line = [];
        for (int i = 0; i < (closed ? points.Length : points.Length - 1); i++)
        {
            Vector2 from = points[i],
                to = points[(i + 1) % points.Length];
            bool turned = (from.X, from.Y).CompareTo((to.X, to.Y)) > 0;
            List<Vector2> piece = [turned ? to : from];
            wander(piece, piece[0], turned ? from : to, step, strength);
            if (turned)
                piece.Reverse();
            line.AddRange(turned ? piece : piece[..^1]);
            if (turned)
                line.RemoveAt(line.Count - 1);
        }
        if (!closed && points.Length > 0)
            line.Add(points[^1]);
        return [.. line];
    }

    static void wander(List<Vector2> line, Vector2 from, Vector2 to, float step, float strength)
    {
        var along = to - from;
        if (along.Length() > step)
        {
            uint chance = (uint)(from.X * 131 + to.Y * 71) * 2654435761u ^ (uint)(from.Y * 193 + to.X * 37) * 2246822519u;
            float side = (chance >> 8 & 0xFFFF) / 32768f - 1;
            var middle = (from + to) / 2 + new Vector2(-along.Y, along.X) * side * strength;
            wander(line, from, middle, step, strength);
            wander(line, middle, to, step, strength);
            return;
        }
        line.Add(to);
    }

    /// <summary>Returns a smooth curve through all these points. Its own points are about `step` units apart.</summary>
    public static Vector2[] curve(ReadOnlySpan<Vector2> through, float step)
    {
        List<Vector2> points = [];
        foreach (var point in through)
            if (points.Count == 0 || Vector2.DistanceSquared(points[^1], point) > .0001f)
                points.Add(point);
        if (points.Count < 3)
            return [.. points];
        List<Vector2> line = [];
        for (int i = 0; i + 1 < points.Count; i++)
        {
            Vector2 a = points[Math.Max(0, i - 1)],
                b = points[i],
                c = points[i + 1],
                d = points[Math.Min(points.Count - 1, i + 2)];
            int pieces = Math.Clamp((int)(Vector2.Distance(b, c) / MathF.Max(step, .1f)), 1, 200);
            for (int piece = 0; piece < pieces; piece++)
            {
                float s = (float)piece / pieces;
                line.Add(.5f * (2 * b + (c - a) * s + (2 * a - 5 * b + 4 * c - d) * s * s + (3 * b - a - 3 * c + d) * s * s * s));
            }
        }
        line.Add(points[^1]);
        return [.. line];
    }

    /// <summary>Returns points that are spread over the area, about `distance` apart. They are sorted from top to bottom, because drawings
    /// further down must cover those further up.</summary>
    public static List<Vector2> strew(ReadOnlySpan<Vector2> outline, float distance, float margin, int seed)
    {
        List<Vector2> points = [];
        var room = around(outline);
        uint chance = (uint)seed * 2654435761u + 97;
        float next()
        {
            chance ^= chance << 13;
            chance ^= chance >> 17;
            chance ^= chance << 5;
            return (chance & 0xFFFF) / 65536f - .5f;
        }
        int row = 0;
        for (float y = room.y; y < room.bottom; y += distance * .8f, row++)
        for (float x = room.x + row % 2 * distance / 2; x < room.right; x += distance)
        {
            var point = new Vector2(x + next() * distance * .7f, y + next() * distance * .5f);
            if (contains(outline, point) && (margin <= 0 || gap(outline, point) >= margin))
                points.Add(point);
        }
        points.Sort((one, other) => one.Y.CompareTo(other.Y));
        return points;
    }

    /// <summary>Returns the distance between a point and the nearest point of the outline.</summary>
    public static float gap(ReadOnlySpan<Vector2> outline, Vector2 point)
    {
        float least = float.MaxValue;
        for (int i = 0, last = outline.Length - 1; i < outline.Length; last = i++)
        {
            Vector2 a = outline[last],
                along = outline[i] - a;
            float part = along == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - a, along) / along.LengthSquared(), 0, 1);
            least = MathF.Min(least, Vector2.DistanceSquared(point, a + along * part));
        }
        return MathF.Sqrt(least);
    }

    static bool isEar(ReadOnlySpan<Vector2> outline, List<ushort> left, ushort a, ushort b, ushort c)
    {
        Vector2 p = outline[a],
            q = outline[b],
            r = outline[c];
        if (side(p, q, r) <= 0)
            return false;
        foreach (ushort other in left)
        {
            if (other == a || other == b || other == c)
                continue;
            var point = outline[other];
            if (side(p, q, point) >= 0 && side(q, r, point) >= 0 && side(r, p, point) >= 0)
                return false;
        }
        return true;
    }

    static float side(Vector2 from, Vector2 to, Vector2 point) =>
        (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
}
