namespace Orvane.Stage;

/// <summary>Draws simple shapes such as rectangles, circles and lines. The outline of a rectangle is inside it. A line has half of its
/// thickness on each side.</summary>
public static class Shapes
{
    const int mostCorners = 128;
    static readonly ushort[] fan = [.. Enumerable.Range(2, mostCorners).SelectMany(i => new[] { (ushort)0, (ushort)(i - 1), (ushort)i })];
    static readonly ushort[] band =
    [
        .. Enumerable
            .Range(0, mostCorners)
            .SelectMany(i => new[] { 2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 2, 2 * i + 1, 2 * i + 3 })
            .Select(i => (ushort)i),
    ];

    /// <summary>Returns the indexes of the corners for the triangles into which a shape with this number of corners is divided.</summary>
    internal static ReadOnlySpan<ushort> fanOf(int corners) => fan.AsSpan(0, 3 * (corners - 2));

    public static void fill(this IPainter painter, Rect area, Color color)
    {
        if (area.isEmpty || color.A == 0)
            return;
        ReadOnlySpan<Vertex> corners =
        [
            new(area.corner, color),
            new(new(area.right, area.y), color),
            new(new(area.right, area.bottom), color),
            new(new(area.x, area.bottom), color),
        ];
        painter.triangles(corners, fan.AsSpan(0, 6));
    }

    public static void outline(this IPainter painter, Rect area, float thick, Color color)
    {
        painter.fill(area with { height = thick }, color);
        painter.fill(area with { y = area.bottom - thick, height = thick }, color);
        painter.fill(new(area.x, area.y + thick, thick, area.height - 2 * thick), color);
        painter.fill(new(area.right - thick, area.y + thick, thick, area.height - 2 * thick), color);
    }

    /// <summary>Fills a shape with a colour. It must be convex, which means that it has no notches, and can have at most 128
    /// corners.</summary>
    public static void polygon(this IPainter painter, ReadOnlySpan<Vector2> points, Color color)
    {
        if (points.Length < 3 || color.A == 0)
            return;
        Span<Vertex> corners = stackalloc Vertex[points.Length];
        for (int i = 0; i < points.Length; i++)
            corners[i] = new(points[i], color);
        painter.triangles(corners, fan.AsSpan(0, 3 * (points.Length - 2)));
    }

    public static void roundFill(this IPainter painter, Rect area, float radius, Color color)
    {
        if (area.isEmpty)
            return;
        Span<Vector2> points = stackalloc Vector2[mostCorners];
        painter.polygon(points[..roundCorners(area, radius, points)], color);
    }

    public static void roundOutline(this IPainter painter, Rect area, float radius, float thick, Color color)
    {
        Span<Vector2> points = stackalloc Vector2[mostCorners];
        int count = roundCorners(area.grow(-thick / 2), MathF.Max(0, radius - thick / 2), points);
        painter.stroke(points[..count], thick, color, closed: true);
    }

    public static void disc(this IPainter painter, Vector2 center, float radius, Color color) =>
        painter.roundFill(new Rect(center, default).grow(radius), radius, color);

    public static void ring(this IPainter painter, Vector2 center, float radius, float thick, Color color) =>
        painter.roundOutline(new Rect(center, default).grow(radius), radius, thick, color);

    public static void line(this IPainter painter, Vector2 from, Vector2 to, float thick, Color color) =>
        painter.stroke([from, to], thick, color);

    /// <summary>Draws a line through these points, with pointed corners. There may be at most 127 points. With more, nothing is
    /// drawn.</summary>
    public static void stroke(this IPainter painter, ReadOnlySpan<Vector2> points, float thick, Color color, bool closed = false)
    {
        int count = points.Length;
        if (count < 2 || count >= mostCorners || color.A == 0)
            return;
        int ends = closed ? count + 1 : count;
        Span<Vertex> corners = stackalloc Vertex[2 * ends];
        for (int i = 0; i < ends; i++)
        {
            var here = points[i % count];
            var before =
                i > 0 ? points[i - 1]
                : closed ? points[count - 1]
                : here;
            var after =
                i + 1 < count ? points[i + 1]
                : closed ? points[(i + 1) % count]
                : here;
            var side = join(direction(before, here), direction(here, after)) * (thick / 2);
            corners[2 * i] = new(here + side, color);
            corners[2 * i + 1] = new(here - side, color);
        }
        painter.triangles(corners, band.AsSpan(0, 6 * (ends - 1)));
    }

    /// <summary>Draws a picture in this rectangle. `cut` is the part of the picture to draw, in its own pixels. Null draws all of
    /// it.</summary>
    public static void picture(this IPainter painter, Picture picture, Rect area, Color tint, Rect? cut = null)
    {
        if (area.isEmpty || tint.A == 0)
            return;
        Vector2 from = cut is { } part ? part.corner / picture.size : Vector2.Zero;
        Vector2 to = cut is { } same ? new Vector2(same.right, same.bottom) / picture.size : Vector2.One;
        ReadOnlySpan<Vertex> corners =
        [
            new(area.corner, tint, from),
            new(new(area.right, area.y), tint, new(to.X, from.Y)),
            new(new(area.right, area.bottom), tint, to),
            new(new(area.x, area.bottom), tint, new(from.X, to.Y)),
        ];
        painter.triangles(corners, fan.AsSpan(0, 6), picture);
    }

    static int roundCorners(Rect area, float radius, Span<Vector2> points)
    {
        radius = MathF.Min(radius, MathF.Min(area.width, area.height) / 2);
        if (radius < .5f)
        {
            points[0] = area.corner;
            points[1] = new(area.right, area.y);
            points[2] = new(area.right, area.bottom);
            points[3] = new(area.x, area.bottom);
            return 4;
        }
        int steps = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(radius) * 1.3f), 2, mostCorners / 4 - 2),
            count = 0;
        for (int quarter = 0; quarter < 4; quarter++)
        {
            var center = new Vector2(
                quarter is 1 or 2 ? area.right - radius : area.x + radius,
                quarter < 2 ? area.y + radius : area.bottom - radius
            );
            for (int i = 0; i <= steps; i++)
            {
                float angle = MathF.PI / 2 * (quarter + 2 + (float)i / steps);
                var point = center + radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
                // If the corners are so round that they form a circle, the end of one is the start of the next. That point is added only
                // once, because the line would otherwise have a kink there.
                if (count == 0 || Vector2.DistanceSquared(points[count - 1], point) > .0025f)
                    points[count++] = point;
            }
        }
        if (Vector2.DistanceSquared(points[count - 1], points[0]) <= .0025f)
            count--;
        return count;
    }

    static Vector2 direction(Vector2 from, Vector2 to) => from == to ? Vector2.Zero : Vector2.Normalize(to - from);

    static Vector2 join(Vector2 before, Vector2 after)
    {
        if (before == Vector2.Zero)
            before = after;
        if (after == Vector2.Zero)
            after = before;
        var middle = before + after;
        if (middle.LengthSquared() < .0001f)
            return new(-before.Y, before.X);
        middle = Vector2.Normalize(middle);
        var side = new Vector2(-middle.Y, middle.X);
        // Limits the length of the line's pointed corner at a sharp bend.
        return side / MathF.Max(.4f, Vector2.Dot(side, new(-before.Y, before.X)));
    }
}
