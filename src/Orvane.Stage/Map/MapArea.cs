using System.Runtime.InteropServices;

namespace Orvane.Stage;

/// <summary>An area of the map, for example a region. The pointer hits it only inside its outline, and not everywhere in the rectangle
/// around it.</summary>
public class MapArea : MapShape
{
    static readonly Color none = new(0, 0, 0, 0);

    readonly Vector2[] outline;
    Color drawnWash = none;
    IReadOnlyList<Band> drawnBands = [];
    bool wasPlain;
    ushort[]? triangles;
    List<Vector2>? strewn;

    /// <summary>Creates the area. The points must be in order, in either direction,
    /// and the first one must not be repeated at the end.</summary>
    public MapArea(IEnumerable<Vector2> outline)
    {
        this.outline = [.. outline];
        if (Outline.turn(this.outline) < 0)
            Array.Reverse(this.outline);
        cover(Outline.around(this.outline));
    }

    /// <summary>The colour of the whole area. If there is a `picture`, it is tinted with this colour. All other decoration is drawn above
    /// it, in this order: `scatter`, `wash`, `stripes`, `bands`.</summary>
    public Color fill
    {
        get;
        set => change(ref field, value);
    } = none;

    /// <summary>A picture that covers the whole area. It is tinted with the colour `fill`, unless that is transparent.</summary>
    public Picture? picture
    {
        get;
        set => change(ref field, value);
    }

    public Scatter? scatter
    {
        get;
        set
        {
            strewn = null;
            change(ref field, value);
        }
    }
    public Color wash
    {
        get;
        set => change(ref field, value);
    } = none;
    public Stripes? stripes
    {
        get;
        set => change(ref field, value);
    }

    /// <summary>The bands along the inside of the outline.</summary>
    public IReadOnlyList<Band> bands
    {
        get;
        set => change(ref field, value);
    } = [];

    internal override bool hasLines => bands.Count > 0;

    protected override float bleed => bands.Count == 0 ? 0 : bands.Max(band => band.reach);

    public override bool covers(Vector2 point) => Outline.contains(outline, point + corner);

    /// <summary>Prepares the drawing of the area while it is still invisible. Call this if many areas will appear in the same frame.
    /// Changes of their colours are quick after that.</summary>
    public void prepare()
    {
        if (parent is MapLayer layer)
            thickness = layer.thickness;
        _ = drawn;
    }

    protected override void draw(Sketch pen)
    {
        triangles ??= Outline.triangulate(outline);
        (drawnWash, drawnBands, wasPlain) = (wash, bands, isPlain);
        if (picture != null)
            lay(pen, fill.A == 0 ? Color.White : fill, picture);
        else if (fill.A > 0)
            lay(pen, fill);
        if (scatter is { drawings.Count: > 0 } drawings)
            strew(pen, drawings);
        if (wash.A > 0)
            lay(pen, wash);
        if (stripes is { width: > 0 } pattern)
            stripe(pen, pattern);
        Strokes.draw(pen, outline, bands.ToArray(), true, thickness);
    }

    /// <summary>Whether the area consists only of a transparent colour and bands. Its colours can then be changed without drawing it
    /// again.</summary>
    bool isPlain => fill.A == 0 && picture == null && scatter == null && stripes == null;

    private protected override bool recolor(Sketch pen)
    {
        if (!isPlain || !wasPlain || wash.A > 0 != drawnWash.A > 0 || bands.Count != drawnBands.Count)
            return false;
        Span<Recoloring> changes = stackalloc Recoloring[bands.Count + 1];
        changes[0] = new(drawnWash, wash);
        for (int i = 0; i < bands.Count; i++)
        {
            if (bands[i] with { color = none } != drawnBands[i] with { color = none })
                return false;
            changes[i + 1] = new(drawnBands[i].color, bands[i].color);
        }
        // Replacing a colour changes all parts of the drawing that have it. So if two parts had the same colour and now need different
        // ones, the area must be drawn again.
        foreach (var one in changes)
        foreach (var other in changes)
            if (one.before == other.before && one.after != other.after)
                return false;
        pen.recolor(changes);
        (drawnWash, drawnBands) = (wash, bands);
        return true;
    }

    void lay(Sketch pen, Color color, Picture? picture = null)
    {
        var room = new Rect(corner, size);
        Span<Vertex> corners = outline.Length <= 1024 ? stackalloc Vertex[outline.Length] : new Vertex[outline.Length];
        for (int i = 0; i < outline.Length; i++)
            corners[i] = new(outline[i], color, (outline[i] - room.corner) / Vector2.Max(room.size, Vector2.One));
        pen.triangles(corners, triangles, picture);
    }

    void strew(Sketch pen, Scatter scatter)
    {
        strewn ??= Outline.strew(outline, scatter.distance, scatter.margin, scatter.seed);
        var before = pen.place;
        for (int i = 0; i < strewn.Count; i++)
        {
            pen.place = Matrix3x2.CreateTranslation(strewn[i]) * before;
            // Chooses one of the drawings for each place. The choice looks random, but is the same each time.
            scatter.drawings[(int)((uint)(i * 2654435761u) >> 8) % scatter.drawings.Count].paint(pen);
        }
        pen.place = before;
    }

    /// <summary>Draws stripes over the area, by keeping those parts of its triangles that are inside a stripe.</summary>
    void stripe(Sketch pen, Stripes pattern)
    {
        var (sine, cosine) = MathF.SinCos(pattern.degrees * MathF.PI / 180);
        var across = new Vector2(-sine, cosine);
        float step = MathF.Max(.5f, pattern.width + pattern.gap);
        List<Vector2> slice = [],
            next = [];
        List<Vertex> corners = [];
        List<ushort> order = [];
        for (int i = 0; i < triangles!.Length; i += 3)
        {
            Vector2 a = outline[triangles[i]],
                b = outline[triangles[i + 1]],
                c = outline[triangles[i + 2]];
            float u = Vector2.Dot(a, across),
                v = Vector2.Dot(b, across),
                w = Vector2.Dot(c, across);
            float low = MathF.Min(u, MathF.Min(v, w)),
                high = MathF.Max(u, MathF.Max(v, w));
            for (float from = MathF.Floor(low / step) * step; from < high; from += step)
            {
                slice.Clear();
                slice.AddRange([a, b, c]);
                (slice, next) = keep(slice, next, across, from);
                (slice, next) = keep(slice, next, -across, -from - pattern.width);
                if (slice.Count < 3)
                    continue;
                int first = corners.Count;
                foreach (var point in slice)
                    corners.Add(new(point, pattern.color));
                for (int corner = 2; corner < slice.Count; corner++)
                    order.AddRange([(ushort)first, (ushort)(first + corner - 1), (ushort)(first + corner)]);
                if (corners.Count < 60_000)
                    continue;
                pen.triangles(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(order));
                corners.Clear();
                order.Clear();
            }
        }
        pen.triangles(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(order));
    }

    /// <summary>Cuts a shape along a line, and keeps the part that is farther than `least` in the direction `way`. Also returns the list
    /// that is no longer needed, so that the next call can use it again.</summary>
    static (List<Vector2> kept, List<Vector2> spare) keep(List<Vector2> shape, List<Vector2> next, Vector2 way, float least)
    {
        next.Clear();
        for (int i = 0; i < shape.Count; i++)
        {
            Vector2 here = shape[i],
                there = shape[(i + 1) % shape.Count];
            float before = Vector2.Dot(here, way) - least,
                after = Vector2.Dot(there, way) - least;
            if (before >= 0)
                next.Add(here);
            if (before >= 0 != after >= 0)
                next.Add(Vector2.Lerp(here, there, before / (before - after)));
        }
        return (next, shape);
    }

    void change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        redraw();
        outgrown();
    }
}
