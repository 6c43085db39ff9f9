namespace Orvane.Stage;

public class ProgressBar : Node
{
    public ProgressBar(float part = 0)
    {
        this.part = part;
        stretch = Stretch.Width;
    }

    /// <summary>How much of the work is done, from 0 to 1. The bar is filled up to there.</summary>
    public float part { get; set; }

    /// <summary>The background of the filled part of the bar. If null, the theme decides.</summary>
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
