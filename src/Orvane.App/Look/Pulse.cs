namespace Orvane.App;

/// <summary>Draws a green ring that becomes brighter and darker around something that the player should click.</summary>
static class Pulse
{
    const float period = 1.6f;

    public static void paint(Node around, IPainter painter, ISurface? ring = null)
    {
        float before = painter.alpha;
        painter.alpha = before * (.5f - .5f * MathF.Cos((float)around.stage!.seconds * MathF.Tau / period));
        (ring ?? GameTheme.theme.focus).paint(painter, around.area);
        painter.alpha = before;
    }
}
