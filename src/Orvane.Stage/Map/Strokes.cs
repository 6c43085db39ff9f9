using System.Runtime.InteropServices;

namespace Orvane.Stage;

/// <summary>Draws coloured bands along a line. The bands follow a smoothed version of the line, because they would have spikes along a
/// jagged coast otherwise.</summary>
static class Strokes
{
    const float finest = 5;

    [ThreadStatic]
    static List<Vector2>? points,
        sides,
        even;

    [ThreadStatic]
    static List<float>? lengths;

    [ThreadStatic]
    static List<Vertex>? corners;

    [ThreadStatic]
    static List<ushort>? order;

    public static void draw(IPainter painter, ReadOnlySpan<Vector2> line, ReadOnlySpan<Band> bands, bool closed, float thickness)
    {
        if (line.Length < 2 || bands.IsEmpty)
            return;
        float reach = 0;
        foreach (var band in bands)
            reach = MathF.Max(reach, band.reach * thickness);
        follow(line, closed, reach);
        if (points!.Count < 2)
            return;
        foreach (var band in bands)
            if (band.dash <= 0)
            {
                solid(painter, band, thickness, 0, lengths![^1]);
                if (closed || band.from != -band.to)
                    continue;
                // The ends of the line are round, so that there is no notch where two lines meet at an angle.
                round(painter, band.to * thickness, 0, band.color);
                round(painter, band.to * thickness, points.Count - 1, band.color);
            }
            else
            {
                // If the line is closed, the dashes become a little longer or shorter, so that a whole number of them fits.
                float step = (band.dash + band.gap) * thickness,
                    whole = lengths![^1];
                if (closed)
                    step = whole / MathF.Max(1, MathF.Round(whole / step));
                for (float at = 0; at < whole; at += step)
                    solid(painter, band, thickness, at, MathF.Min(whole, at + band.dash * thickness));
            }
    }

    /// <summary>Prepares a line for drawing. Long pieces are divided. For each point, this calculates its distance from the start, the
    /// direction to its right, and a position on a smoother line.</summary>
    static void follow(ReadOnlySpan<Vector2> line, bool closed, float reach)
    {
        (points ??= []).Clear();
        (sides ??= []).Clear();
        (even ??= []).Clear();
        (lengths ??= []).Clear();
        float most = MathF.Max(finest, reach);
        int pieces = closed ? line.Length : line.Length - 1;
        points.Add(line[0]);
        lengths.Add(0);
        for (int i = 0; i < pieces; i++)
        {
            Vector2 from = line[i],
                to = line[(i + 1) % line.Length];
            float length = Vector2.Distance(from, to);
            if (length < .01f)
                continue;
            int parts = Math.Clamp((int)MathF.Ceiling(length / most), 1, 200);
            for (int part = 1; part <= parts; part++)
            {
                points.Add(Vector2.Lerp(from, to, (float)part / parts));
                lengths.Add(lengths[^1] + length / parts);
            }
        }
        float half = MathF.Max(finest / 2, MathF.Min(reach * .8f, lengths[^1] / 4));
        int behind = 0,
            ahead = 0;
        for (int i = 0; i < points.Count; i++)
        {
            // The ends of an open line stay where they are, because other lines meet them there.
            float span = closed ? half : MathF.Min(half, MathF.Min(lengths[i], lengths[^1] - lengths[i]));
            Vector2 before = at(lengths[i] - half, closed, ref behind),
                after = at(lengths[i] + half, closed, ref ahead),
                along = after - before;
            along = along.LengthSquared() < .0001f ? Vector2.UnitX : Vector2.Normalize(along);
            sides.Add(new(-along.Y, along.X));
            if (span != half)
                (before, after) = (at(lengths[i] - span, closed, ref behind), at(lengths[i] + span, closed, ref ahead));
            even.Add((before + after + points[i]) / 3);
        }
    }

    static void round(IPainter painter, float radius, int end, Color color)
    {
        float start = MathF.Atan2(sides![end].Y, sides[end].X),
            way = end == 0 ? MathF.PI : -MathF.PI;
        int steps = Math.Clamp((int)(MathF.Sqrt(radius) * 3), 2, 12);
        Span<Vector2> arc = stackalloc Vector2[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            var (sine, cosine) = MathF.SinCos(start + way * i / steps);
            arc[i] = points![end] + radius * new Vector2(cosine, sine);
        }
        painter.polygon(arc, color);
    }

    /// <summary>Returns the point of the line at this distance from its start. `after` is an index that the next call needs, so that it can
    /// begin its search near this point.</summary>
    static Vector2 at(float distance, bool closed, ref int after)
    {
        float whole = lengths![^1];
        if (closed)
            distance = (distance % whole + whole) % whole;
        while (after > 0 && lengths[after - 1] >= distance)
            after--;
        while (after < points!.Count && lengths[after] < distance)
            after++;
        return after == 0 ? points[0]
            : after == points.Count ? points[^1]
            : Vector2.Lerp(points[after - 1], points[after], part(after, distance));
    }

    static float part(int after, float distance) =>
        (distance - lengths![after - 1]) / MathF.Max(.0001f, lengths[after] - lengths[after - 1]);

    static void solid(IPainter painter, in Band band, float thickness, float from, float to)
    {
        (corners ??= []).Clear();
        (order ??= []).Clear();
        float near = band.from * thickness,
            far = band.to * thickness;
        var color = band.color;
        int next = lengths!.BinarySearch(from);
        if (next < 0)
            next = ~next;
        if (next > 0 && next < lengths.Count && lengths[next] > from)
            between(next, from);
        for (; next < lengths.Count && lengths[next] <= to; next++)
            add(points![next], even![next], sides![next]);
        if (next > 0 && next < lengths.Count && lengths[next - 1] < to)
            between(next, to);
        for (int i = 2; i < corners.Count; i += 2)
            foreach (int place in (ReadOnlySpan<int>)[i - 2, i - 1, i, i, i - 1, i + 1])
                order.Add((ushort)place);
        painter.triangles(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(order));

        void between(int after, float distance)
        {
            float share = part(after, distance);
            add(
                Vector2.Lerp(points![after - 1], points[after], share),
                Vector2.Lerp(even![after - 1], even[after], share),
                Vector2.Lerp(sides![after - 1], sides[after], share)
            );
        }
        // The part of a band close to the line follows all its bends. Parts farther away follow a smoother line.
        void add(Vector2 point, Vector2 smooth, Vector2 side)
        {
            corners!.Add(new(Vector2.Lerp(point, smooth, MathF.Min(1, MathF.Abs(near) / finest)) + side * near, color));
            corners.Add(new(Vector2.Lerp(point, smooth, MathF.Min(1, MathF.Abs(far) / finest)) + side * far, color));
        }
    }
}
