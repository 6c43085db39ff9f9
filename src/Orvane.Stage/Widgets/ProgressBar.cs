namespace Orvane.Stage;

public class ProgressBar : Node
{
    public ProgressBar(float part = 0)
    {
        this.part = part;
        stretch = Stretch.Width;
    }

    /// <summary>The part that is done, from 0 to 1.</summary>
    public float part { get; set; }

    /// <summary>The surface of the part that is done. Null uses the theme's.</summary>
    public ISurface? fill { get; init; }

    protected override bool isSingleShape => false;

    protected override Vector2 measureContent(Vector2 room) => new(80, stage?.theme.progressHeight ?? 0);

    protected override void paint(IPainter painter)
    {
        base.paint(painter);
        stage!.theme.progressTrack.paint(painter, area);
        float done = Math.Clamp(part, 0, 1);
        if (done > 0)
            (fill ?? stage.theme.progressFill).paint(painter, area with { width = size.X * done });
    }
}
