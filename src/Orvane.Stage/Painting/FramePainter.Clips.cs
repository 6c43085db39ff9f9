namespace Orvane.Stage;

/// <summary>Cuts off what is outside the visible area of a node, for example in a scrolled list. The triangles are cut here and not on the
/// graphics card. This needs fewer draw calls, leaves no jagged edges, and works for rotated nodes too.</summary>
public sealed partial class FramePainter
{
    readonly record struct Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d);

    readonly Stack<(Rect edge, Rect seen, int turned)> clips = new();
    readonly List<Quad> turned = [];
    Corner[] shape = new Corner[32],
        next = new Corner[32],
        spare = new Corner[64];

    /// <summary>The part of the window that remains visible after all clips without a rotation have been applied, in pixels.</summary>
    Rect edge;

    public void beginClip(Rect area)
    {
        clips.Push((edge, seen, turned.Count));
        var around = area.seenThrough(toPixels);
        if (toPixels is { M12: 0, M21: 0 })
            edge = edge.common(around);
        else
        {
            Vector2 at(float x, float y) => Vector2.Transform(new(x, y), toPixels);
            var quad = new Quad(at(area.x, area.y), at(area.right, area.y), at(area.right, area.bottom), at(area.x, area.bottom));
            turned.Add(toPixels.GetDeterminant() > 0 ? quad : new(quad.d, quad.c, quad.b, quad.a));
        }
        seen = seen.common(around);
    }

    public void endClip()
    {
        (edge, seen, int count) = clips.Pop();
        turned.RemoveRange(count, turned.Count - count);
    }

    bool isCut(Vector2 low, Vector2 high) =>
        turned.Count > 0 || clips.Count > 0 && (low.X < edge.x || low.Y < edge.y || high.X > edge.right || high.Y > edge.bottom);

    /// <summary>Cuts off the parts of new triangles that are outside the current clips. Their corners begin at the index `first`. The
    /// corners of the remaining parts are written to the same place.</summary>
    void cut(int first, int count, ReadOnlySpan<ushort> places)
    {
        // Reads the old corners from a copy, because the new ones overwrite them.
        if (spare.Length < count)
            spare = new Corner[Math.Max(count, 2 * spare.Length)];
        corners.AsSpan(first, count).CopyTo(spare);
        for (int i = 0; i + 2 < places.Length; i += 3)
        {
            shape[0] = spare[places[i]];
            shape[1] = spare[places[i + 1]];
            shape[2] = spare[places[i + 2]];
            int left = 3;
            left = inside(left, new(edge.x, edge.y), Vector2.UnitX);
            left = inside(left, new(edge.right, edge.y), Vector2.UnitY);
            left = inside(left, new(edge.right, edge.bottom), -Vector2.UnitX);
            left = inside(left, new(edge.x, edge.bottom), -Vector2.UnitY);
            for (int one = 0; one < turned.Count && left > 2; one++)
            {
                var quad = turned[one];
                left = inside(left, quad.a, quad.b - quad.a);
                left = inside(left, quad.b, quad.c - quad.b);
                left = inside(left, quad.c, quad.d - quad.c);
                left = inside(left, quad.d, quad.a - quad.d);
            }
            if (left < 3)
                continue;
            reserve(left, 3 * left);
            int start = cornerCount;
            for (int corner = 0; corner < left; corner++)
                corners[cornerCount++] = shape[corner];
            for (int corner = 2; corner < left; corner++)
            {
                order[orderCount++] = start;
                order[orderCount++] = start + corner - 1;
                order[orderCount++] = start + corner;
            }
        }
    }

    /// <summary>Cuts a shape along a line and keeps the part to its right, seen in the direction of the line. Returns the number of corners
    /// that are left.</summary>
    int inside(int count, Vector2 start, Vector2 along)
    {
        if (count < 3)
            return 0;
        bool all = true;
        for (int i = 0; i < count && all; i++)
            all = side(shape[i].at) >= 0;
        if (all)
            return count;
        if (next.Length < count + 2)
            (shape, next) = (grown(shape), grown(next));
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            ref var here = ref shape[i];
            ref var there = ref shape[i + 1 == count ? 0 : i + 1];
            float before = side(here.at),
                after = side(there.at);
            if (before >= 0)
                next[kept++] = here;
            if (before >= 0 != after >= 0)
                next[kept++] = Corner.between(here, there, before / (before - after));
        }
        (shape, next) = (next, shape);
        return kept;

        float side(Vector2 at) => along.X * (at.Y - start.Y) - along.Y * (at.X - start.X);
    }

    static Corner[] grown(Corner[] array)
    {
        Array.Resize(ref array, 2 * array.Length);
        return array;
    }
}
