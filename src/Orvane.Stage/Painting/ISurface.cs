namespace Orvane.Stage;

/// <summary>The look of a rectangle, for example a flat colour or a panel with a border. Many nodes can share one surface.</summary>
public interface ISurface
{
    void paint(IPainter painter, Rect area);

    /// <summary>How far the surface paints beyond the rectangle.</summary>
    float bleed => 0;
}
