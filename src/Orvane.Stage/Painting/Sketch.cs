namespace Orvane.Stage;

/// Remembers plain shapes and paints them all at once: for what is drawn often and changes rarely.
public sealed class Sketch : IPainter, ISurface
{
    readonly List<Vertex> corners = [];
    readonly List<ushort> order = [];
    readonly Stack<Vector2[]> clips = new();

    public Sketch(Action<Sketch> draw) => draw(this);

    public Matrix3x2 place { get; set; } = Matrix3x2.Identity;
    public float alpha { get; set; } = 1;
    public Rect seen => new(-1e6f, -1e6f, 2e6f, 2e6f);
    public int triangleCount => order.Count / 3;

    public void paint(IPainter painter) =>
        painter.triangles(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(corners), System.Runtime.InteropServices.CollectionsMarshal.AsSpan(order));

    /// As a surface it keeps its size and lies in the corner.
    void ISurface.paint(IPainter painter, Rect area)
    {
        var before = painter.place;
        painter.place = Matrix3x2.CreateTranslation(area.corner) * before;
        paint(painter);
        painter.place = before;
    }

    public void triangles(ReadOnlySpan<Vertex> shape, ReadOnlySpan<ushort> places, Picture? picture = null)
    {
        if (picture != null) throw new NotSupportedException("A sketch holds plain shapes only.");
        List<Vertex> cut = [], next = [];
        for (int i = 0; i + 2 < places.Length; i += 3)
        {
            cut.Clear();
            for (int corner = 0; corner < 3; corner++)
            {
                var vertex = shape[places[i + corner]];
                cut.Add(vertex with { at = Vector2.Transform(vertex.at, place), color = vertex.color with { A = (byte)(vertex.color.A * alpha) } });
            }
            foreach (var clip in clips) (cut, next) = inside(clip, cut, next);
            for (int corner = 2; corner < cut.Count; corner++)
            {
                add(cut[0]);
                add(cut[corner - 1]);
                add(cut[corner]);
            }
        }
    }

    /// Until endClip only what lies within these points stays. They go clockwise and have no dent.
    public void beginClip(ReadOnlySpan<Vector2> points)
    {
        var clip = points.ToArray();
        for (int i = 0; i < clip.Length; i++) clip[i] = Vector2.Transform(clip[i], place);
        clips.Push(clip);
    }

    public void beginClip(Rect area) => beginClip([area.corner, new(area.right, area.y), new(area.right, area.bottom), new(area.x, area.bottom)]);
    public void endClip() => clips.Pop();

    public void text(string text, Font font, Vector2 at, Color color) => throw new NotSupportedException("A sketch holds plain shapes only.");
    public void beginFade(Rect area, float alpha) => throw new NotSupportedException("A sketch holds plain shapes only.");
    public void endFade() => throw new NotSupportedException("A sketch holds plain shapes only.");

    void add(Vertex vertex)
    {
        int known = -1;
        // Neighbouring triangles share most corners.
        for (int i = corners.Count - 1; i >= Math.Max(0, corners.Count - 6) && known < 0; i--)
            if (corners[i] == vertex) known = i;
        if (known < 0)
        {
            known = corners.Count;
            corners.Add(vertex);
        }
        order.Add(checked((ushort)known));
    }

    static (List<Vertex> cut, List<Vertex> spare) inside(Vector2[] clip, List<Vertex> shape, List<Vertex> next)
    {
        for (int edge = 0; edge < clip.Length && shape.Count > 0; edge++)
        {
            Vector2 start = clip[edge], along = clip[(edge + 1) % clip.Length] - start;
            float side(Vector2 point) => along.X * (point.Y - start.Y) - along.Y * (point.X - start.X);
            next.Clear();
            for (int i = 0; i < shape.Count; i++)
            {
                Vertex here = shape[i], there = shape[(i + 1) % shape.Count];
                float before = side(here.at), after = side(there.at);
                if (before >= 0) next.Add(here);
                if (before >= 0 != after >= 0) next.Add(here with { at = Vector2.Lerp(here.at, there.at, before / (before - after)) });
            }
            (shape, next) = (next, shape);
        }
        return (shape, next);
    }
}
