using System.Diagnostics;

namespace Orvane.Stage;

/// <summary>Makes sure that the program does not draw more frames than the display can show. Usually the graphics driver waits for the
/// display. If it does not, or if there is nothing to draw, the program sleeps between two frames.</summary>
sealed class Pace
{
    const int usualRate = 60,
        enough = 10;

    readonly double frame = 1000.0 / (Sdl.refreshRate is > 0 and var rate ? rate : usualRate);
    long since = Stopwatch.GetTimestamp();
    int quick;

    /// <summary>Sleeps until it is time for the next frame. Called after frames in which nothing was drawn, because the graphics driver
    /// does not wait then.</summary>
    public void rest()
    {
        int left = (int)(frame - Stopwatch.GetElapsedTime(since).TotalMilliseconds);
        if (left > 0)
            Thread.Sleep(left);
        since = Stopwatch.GetTimestamp();
    }

    /// <summary>Called after each frame that was drawn. If several frames in a row were very short, the driver does not wait for the
    /// display, so this method waits instead. A single short frame is normal after a long one.</summary>
    public void shown()
    {
        quick = Stopwatch.GetElapsedTime(since).TotalMilliseconds < frame / 5 ? quick + 1 : 0;
        if (quick > enough)
            rest();
        since = Stopwatch.GetTimestamp();
    }
}
