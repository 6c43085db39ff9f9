namespace Orvane.Stage;

/// <summary>An arrow on the map along a curve. It becomes wider towards its head.</summary>
public sealed class MapArrow : MapShape
{
    Vector2[] points = [];

    public MapArrow() => touchable = false;

    /// <summary>The points through which the arrow leads, from its start to its tip.</summary>
    public IReadOnlyList<Vector2> path
    {
        get => points;
        set
        {
            points = [.. value];
            cover(Outline.around(points));
            outgrown();
        }
    }

    public Color fill
    {
        get;
        set
        {
            field = value;
            redraw();
        }
    } = Color.White;
    public Color rim
    {
        get;
        set
        {
            field = value;
            redraw();
        }
    } = Color.Black;
    public float rimWidth
    {
        get;
        set
        {
            field = value;
            redraw();
        }
    } = 2.5f;

    /// <summary>The width of the arrow at its start, and where its head begins. It becomes wider in between.</summary>
    public (float start, float end) shaft
    {
        get;
        set
        {
            field = value;
            redraw();
        }
    } = (8, 16);
    public Vector2 headSize
    {
        get;
        set
        {
            field = value;
            redraw();
        }
    } = new(38, 40);

    /// <summary>How much of the arrow is visible from its start, from 0 to 1. Change it over time to let the arrow grow.</summary>
    public float shown
    {
        get;
        set
        {
            field = value;
            redraw();
        }
    } = 1;

    protected override float bleed => (MathF.Max(headSize.X, headSize.Y) + rimWidth) * thickness + 20;

    /// <summary>Returns where marks can be drawn on the arrow, as near as possible to these places. The marks do not overlap and are not on
    /// the head of the arrow: they are at least twice `room` apart, and at least `room` from the end of the shaft.</summary>
    public Vector2[] onShaft(IReadOnlyList<Vector2> places, float room)
    {
        thickness = (parent as MapLayer)?.thickness ?? thickness;
        var curve = bent;
        float end = lengthOf(curve) - (headSize.X + 2 * rimWidth - room) * thickness;
        var marks = new Vector2[places.Count];
        for (int i = marks.Length - 1; i >= 0; i--)
        {
            end = MathF.Max(0, MathF.Min(end - 2 * room * thickness, distanceTo(curve, places[i])));
            marks[i] = at(curve, end);
        }
        return marks;
    }

    Vector2[] bent => Outline.curve(points, 3);

    protected override void draw(Sketch pen)
    {
        var curve = bent;
        if (curve.Length < 2 || shown <= 0)
            return;
        float rimWidth = this.rimWidth * thickness;
        var headSize = this.headSize * thickness;
        float length = lengthOf(curve) * MathF.Min(1, shown),
            head = MathF.Min(headSize.X, length * .6f),
            stem = length - head;

        // The head of the arrow is straight, even if the curve bends where the head is.
        var tip = at(curve, length);
        var neck = at(curve, stem);
        var way = tip == neck ? Vector2.UnitX : Vector2.Normalize(tip - neck);
        var side = new Vector2(-way.Y, way.X);
        float size = head / headSize.X,
            barb = rimWidth * size;
        ReadOnlySpan<Vector2> outer =
        [
            tip + way * rimWidth * 1.6f,
            neck + side * (headSize.Y * size / 2 + rimWidth * 1.3f) - way * (rimWidth + barb),
            neck - side * (headSize.Y * size / 2 + rimWidth * 1.3f) - way * (rimWidth + barb),
        ];
        ReadOnlySpan<Vector2> inner =
        [
            tip - way * rimWidth * .4f,
            neck + side * headSize.Y * size / 2 - way * barb,
            neck - side * headSize.Y * size / 2 - way * barb,
        ];
        ribbon(pen, curve, stem, rimWidth, rim);
        pen.polygon(outer, rim);
        ribbon(pen, curve, stem + 1, 0, fill);
        pen.polygon(inner, fill);
    }

    void ribbon(Sketch pen, Vector2[] curve, float length, float more, Color color)
    {
        List<Vertex> corners = [];
        List<ushort> order = [];
        const float step = 3;
        int pieces = Math.Max(1, (int)(length / step));
        for (int i = 0; i <= pieces; i++)
        {
            float part = (float)i / pieces,
                distance = length * part;
            var along = at(curve, distance + step) - at(curve, distance - step);
            along = along.LengthSquared() < .0001f ? Vector2.UnitX : Vector2.Normalize(along);
            var half = new Vector2(-along.Y, along.X) * (float.Lerp(shaft.start, shaft.end, part) * thickness / 2 + more);
            var point = at(curve, distance) - (i == 0 ? along * more : Vector2.Zero);
            corners.Add(new(point + half, color));
            corners.Add(new(point - half, color));
            if (i == 0)
                continue;
            int last = corners.Count;
            foreach (int place in (ReadOnlySpan<int>)[last - 4, last - 3, last - 2, last - 2, last - 3, last - 1])
                order.Add((ushort)place);
        }
        pen.triangles(corners.ToArray(), order.ToArray());
    }

    static float lengthOf(Vector2[] curve)
    {
        float whole = 0;
        for (int i = 1; i < curve.Length; i++)
            whole += Vector2.Distance(curve[i - 1], curve[i]);
        return whole;
    }

    /// <summary>Returns how long the curve is from its start to its point that is nearest to this place.</summary>
    static float distanceTo(Vector2[] curve, Vector2 place)
    {
        int nearest = 0;
        for (int i = 1; i < curve.Length; i++)
            if (Vector2.DistanceSquared(curve[i], place) < Vector2.DistanceSquared(curve[nearest], place))
                nearest = i;
        return lengthOf(curve[..(nearest + 1)]);
    }

    static Vector2 at(Vector2[] curve, float distance)
    {
        for (int i = 1; i < curve.Length; i++)
        {
            float length = Vector2.Distance(curve[i - 1], curve[i]);
            if (distance <= length)
                return Vector2.Lerp(curve[i - 1], curve[i], length <= 0 ? 0 : MathF.Max(0, distance / length));
            distance -= length;
        }
        return curve[^1];
    }
}
