namespace Orvane.Stage;

/// What a rectangle looks like: a flat colour, a panel with a line inside. One surface serves many nodes.
public interface ISurface
{
    void paint(IPainter painter, Rect area);

    /// How far it paints beyond the rectangle.
    float bleed => 0;
}
