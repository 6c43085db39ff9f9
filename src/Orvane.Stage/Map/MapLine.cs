namespace Orvane.Stage;

/// <summary>A line on the map, for example a river or a road. It consists of one or more coloured bands. Each band covers those before
/// it.</summary>
public class MapLine : MapShape
{
    readonly Vector2[] line;
    readonly bool closed;

    public MapLine(IEnumerable<Vector2> points, params Band[] bands)
        : this(points, false, bands) { }

    public MapLine(IEnumerable<Vector2> points, bool closed, params Band[] bands)
    {
        line = [.. points];
        this.closed = closed;
        this.bands = bands;
        cover(Outline.around(line));
    }

    public Band[] bands
    {
        get;
        set
        {
            field = value;
            redraw();
            outgrown();
        }
    }

    protected override float bleed => bands.Length == 0 ? 0 : bands.Max(band => band.reach);

    protected override void draw(Sketch pen) => Strokes.draw(pen, line, bands, closed, thickness);
}
