using Microsoft.Xna.Framework.Graphics;

namespace Orvane.Stage;

readonly record struct Recoloring(Color before, Color after);

/// <summary>Triangles that rarely change. They are kept on the graphics card, so that a frame only has to say where to draw them.</summary>
public sealed class Mesh : IDisposable
{
    /// <summary>A part of the triangles that can be drawn with one call. The number of its corners is limited, because their indexes have
    /// only 16 bits.</summary>
    internal sealed class Part(Picture? picture)
    {
        public readonly Picture? picture = picture;
        public Vertex[] corners = [];
        public ushort[] order = [];
        public int cornerCount,
            orderCount;

        /// <summary>The copy of the triangles on the graphics card. `made` is the place of their picture at the time of copying. If the
        /// picture has moved since, a new copy is needed.</summary>
        public VertexBuffer? vertices;
        public IndexBuffer? indices;
        public Spot made;

        public bool isStale = true;
    }

    readonly List<Part> spare = [];

    internal List<Part> parts { get; } = [];

    public Rect reach { get; private set; }

    /// <summary>Removes all triangles from the mesh, so that it can be filled again. Keeps the memory for them.</summary>
    public void clear()
    {
        spare.AddRange(parts);
        parts.Clear();
        reach = default;
    }

    /// <summary>Adds a shape in front of all shapes that the mesh already contains. `alpha` is its opacity.</summary>
    public void add(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture = null, float alpha = 1) =>
        add(corners, order, picture, alpha, Matrix3x2.Identity);

    public void add(Mesh other, in Matrix3x2 place, float alpha = 1)
    {
        foreach (var part in other.parts)
            add(part.corners.AsSpan(0, part.cornerCount), part.order.AsSpan(0, part.orderCount), part.picture, alpha, place);
    }

    void add(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> order, Picture? picture, float alpha, in Matrix3x2 place)
    {
        if (order.Length == 0 || alpha <= 0)
            return;
        if (corners.Length > ushort.MaxValue)
            throw new ArgumentException("A shape of a mesh has at most 65535 corners.");
        var part = parts.Count > 0 ? parts[^1] : null;
        if (part == null || part.picture != picture || part.cornerCount + corners.Length > ushort.MaxValue)
            parts.Add(part = take(picture));
        int first = part.cornerCount;
        makeRoom(ref part.corners, first + corners.Length);
        makeRoom(ref part.order, part.orderCount + order.Length);
        bool moves = !place.IsIdentity;
        Vector2 low = new(float.MaxValue),
            high = new(float.MinValue);
        var target = part.corners.AsSpan(first, corners.Length);
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = corners[i];
            if (moves)
                corner.at = Vector2.Transform(corner.at, place);
            if (alpha < 1)
                corner.color = corner.color with { A = (byte)(corner.color.A * alpha) };
            (low, high) = (Vector2.Min(low, corner.at), Vector2.Max(high, corner.at));
            target[i] = corner;
        }
        var places = part.order.AsSpan(part.orderCount, order.Length);
        for (int i = 0; i < order.Length; i++)
            places[i] = (ushort)(first + order[i]);
        part.cornerCount += corners.Length;
        part.orderCount += order.Length;
        reach = reach.with(new(low, high - low));
    }

    /// <summary>Replaces colours in the whole mesh. The shapes do not change.</summary>
    internal void recolor(ReadOnlySpan<Recoloring> changes)
    {
        foreach (var part in parts)
        {
            part.isStale = true;
            foreach (ref var corner in part.corners.AsSpan(0, part.cornerCount))
            foreach (var change in changes)
                if (corner.color == change.before)
                {
                    corner.color = change.after;
                    break;
                }
        }
    }

    /// <summary>Draws the triangles one after the other. Used by painters that cannot keep them on the graphics card.</summary>
    public void paint(IPainter painter)
    {
        foreach (var part in parts)
            painter.triangles(part.corners.AsSpan(0, part.cornerCount), part.order.AsSpan(0, part.orderCount), part.picture);
    }

    public void Dispose()
    {
        clear();
        foreach (var part in spare)
        {
            part.vertices?.Dispose();
            part.indices?.Dispose();
        }
        spare.Clear();
    }

    Part take(Picture? picture)
    {
        int found = spare.FindIndex(part => part.picture == picture);
        if (found < 0)
            return new(picture);
        var part = spare[found];
        spare.RemoveAt(found);
        part.cornerCount = part.orderCount = 0;
        part.isStale = true;
        return part;
    }

    static void makeRoom<T>(ref T[] array, int count)
    {
        if (array.Length < count)
            Array.Resize(ref array, Math.Max(count, array.Length * 2));
    }
}
