using System.Diagnostics;

namespace Orvane.Stage;

/// <summary>As many frames as the display can show. Usually its driver waits for it; where it does not, or nothing is drawn, the program
/// sleeps instead of turning a thousand frames a second.</summary>
sealed class Pace
{
    const int usualRate = 60,
        enough = 10;

    readonly double frame = 1000.0 / (Sdl.refreshRate is > 0 and var rate ? rate : usualRate);
    long since = Stopwatch.GetTimestamp();
    int quick;

    /// <summary>Nothing was drawn, so nobody has waited.</summary>
    public void rest()
    {
        int left = (int)(frame - Stopwatch.GetElapsedTime(since).TotalMilliseconds);
        if (left > 0)
            Thread.Sleep(left);
        since = Stopwatch.GetTimestamp();
    }

    /// <summary>A single quick frame after a slow one proves nothing, and another display may be quicker than this one.</summary>
    public void shown()
    {
        quick = Stopwatch.GetElapsedTime(since).TotalMilliseconds < frame / 5 ? quick + 1 : 0;
        if (quick > enough)
            rest();
        since = Stopwatch.GetTimestamp();
    }
}
