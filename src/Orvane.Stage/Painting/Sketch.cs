namespace Orvane.Stage;

/// <summary>Records shapes, so that they can be painted again and again. Use it for drawings that are shown often and rarely
/// change.</summary>
public sealed class Sketch : IPainter, ISurface
{
    readonly Mesh shapes = new();
    readonly Stack<Vector2[]> clips = new();
    Vertex[] moved = new Vertex[64];

    public Sketch() { }

    public Sketch(Action<Sketch> draw) => draw(this);

    public Matrix3x2 place { get; set; } = Matrix3x2.Identity;
    public float alpha { get; set; } = 1;
    public Rect seen => new(-1e6f, -1e6f, 2e6f, 2e6f);

    public void paint(IPainter painter) => shapes.paint(painter);

    public void addTo(Mesh mesh, in Matrix3x2 place, float alpha = 1) => mesh.add(shapes, place, alpha);

    internal void recolor(ReadOnlySpan<Recoloring> changes) => shapes.recolor(changes);

    /// <summary>Removes all shapes, so that the sketch can be drawn again.</summary>
    public void clear()
    {
        shapes.clear();
        clips.Clear();
        place = Matrix3x2.Identity;
        alpha = 1;
    }

    /// <summary>Paints the sketch at the upper left corner of the area. Its size does not depend on that area.</summary>
    void ISurface.paint(IPainter painter, Rect area)
    {
        var before = painter.place;
        painter.place = Matrix3x2.CreateTranslation(area.corner) * before;
        paint(painter);
        painter.place = before;
    }

    public void triangles(ReadOnlySpan<Vertex> shape, ReadOnlySpan<ushort> places, Picture? picture = null)
    {
        if (moved.Length < shape.Length)
            moved = new Vertex[2 * shape.Length];
        for (int i = 0; i < shape.Length; i++)
            moved[i] = shape[i] with { at = Vector2.Transform(shape[i].at, place) };
        var corners = moved.AsSpan(0, shape.Length);
        if (isWhole(corners))
        {
            shapes.add(corners, places, picture, alpha);
            return;
        }
        List<Vertex> cut = [],
            next = [];
        for (int i = 0; i + 2 < places.Length; i += 3)
        {
            cut.Clear();
            for (int corner = 0; corner < 3; corner++)
                cut.Add(corners[places[i + corner]]);
            foreach (var clip in clips)
                (cut, next) = inside(clip, cut, next);
            if (cut.Count < 3)
                continue;
            shapes.add(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(cut), Shapes.fanOf(cut.Count), picture, alpha);
        }
    }

    /// <summary>Cuts off the parts of the following shapes that are outside this outline, until `endClip` is called. The outline must be
    /// convex, and its points must go clockwise.</summary>
    public void beginClip(ReadOnlySpan<Vector2> points)
    {
        var clip = points.ToArray();
        for (int i = 0; i < clip.Length; i++)
            clip[i] = Vector2.Transform(clip[i], place);
        clips.Push(clip);
    }

    public void beginClip(Rect area) =>
        beginClip([area.corner, new(area.right, area.y), new(area.right, area.bottom), new(area.x, area.bottom)]);

    public void endClip() => clips.Pop();

    public void text(string text, Font font, Vector2 at, Color color) => throw new NotSupportedException("A sketch holds shapes only.");

    public void beginFade(Rect area, float alpha) => throw new NotSupportedException("A sketch holds shapes only.");

    public void endFade() => throw new NotSupportedException("A sketch holds shapes only.");

    bool isWhole(ReadOnlySpan<Vertex> corners)
    {
        foreach (var clip in clips)
            for (int edge = 0; edge < clip.Length; edge++)
                foreach (ref readonly var corner in corners)
                    if (side(clip[edge], clip[(edge + 1) % clip.Length], corner.at) < 0)
                        return false;
        return true;
    }

    static float side(Vector2 from, Vector2 to, Vector2 point) =>
        (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);

    static (List<Vertex> cut, List<Vertex> spare) inside(Vector2[] clip, List<Vertex> shape, List<Vertex> next)
    {
        for (int edge = 0; edge < clip.Length && shape.Count > 0; edge++)
        {
            Vector2 start = clip[edge],
                end = clip[(edge + 1) % clip.Length];
            next.Clear();
            for (int i = 0; i < shape.Count; i++)
            {
                Vertex here = shape[i],
                    there = shape[(i + 1) % shape.Count];
                float before = side(start, end, here.at),
                    after = side(start, end, there.at);
                if (before >= 0)
                    next.Add(here);
                if (before >= 0 == after >= 0)
                    continue;
                float part = before / (before - after);
                next.Add(here with { at = Vector2.Lerp(here.at, there.at, part), spot = Vector2.Lerp(here.spot, there.spot, part) });
            }
            (shape, next) = (next, shape);
        }
        return (shape, next);
    }
}
