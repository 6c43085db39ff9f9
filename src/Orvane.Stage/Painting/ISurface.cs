namespace Orvane.Stage;

/// <summary>The look of a rectangle, for example a single colour or a panel with a border. Several nodes can use the same
/// surface.</summary>
public interface ISurface
{
    void paint(IPainter painter, Rect area);

    /// <summary>How far the surface paints outside its rectangle, in stage units.</summary>
    float bleed => 0;
}
