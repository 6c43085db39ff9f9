using System.Globalization;

namespace Orvane.App;

/// <summary>Shows the version of the program on the screen. Only developers can switch this on.</summary>
sealed class HUDVersionInfos : Label
{
    public HUDVersionInfos()
        : base($"Build {BuildInfo.hash}\nDate {BuildInfo.date}\nDebug {SharedData.debugMode}")
    {
        font = Cuts.note;
        anchor = Anchor.topLeft;
        margin = new(16, 70, 0, 0);
        rim = Palette.ink;
        visible = touchable = false;
    }
}

/// <summary>Shows how long the program needs for each frame. Only developers can switch this on.</summary>
sealed class FPSDisplay : Node
{
    static readonly Font digits = Cuts.row;

    double last;
    float pDeltaTime;

    public FPSDisplay()
    {
        anchor = Anchor.topRight;
        margin = new(0, 70, 16, 0);
        size = new(150, 24);
        touchable = false;
    }

    protected override void paint(IPainter painter)
    {
        pDeltaTime += ((float)(stage!.seconds - last) - pDeltaTime) * .1f;
        last = stage.seconds;
        if (!SharedData.showFPS)
            return;
        string text = string.Create(
            CultureInfo.InvariantCulture,
            $"{pDeltaTime * 1000:0.0} ms ({1 / MathF.Max(pDeltaTime, .0001f):0} fps)"
        );
        painter.fill(area, Palette.ink);
        painter.text(text, digits, new(8, 18), Palette.paper);
    }
}
