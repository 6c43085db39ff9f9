namespace Orvane.Stage;

/// <summary>What a rectangle looks like: a flat colour, a panel with a line inside. One surface serves many nodes.</summary>
public interface ISurface
{
    void paint(IPainter painter, Rect area);

    /// <summary>How far it paints beyond the rectangle.</summary>
    float bleed => 0;
}
