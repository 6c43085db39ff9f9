namespace Orvane.Rules;

/// <summary>The only place where the program reads the time of day. Setting `now` stops the clock for the calling
/// code and the tasks that it starts.</summary>
public static class Clock
{
    static readonly AsyncLocal<DateTime?> stopped = new();

#pragma warning disable RS0030 // this is the place that the ban points to
    public static DateTime now
    {
        get => stopped.Value ?? DateTime.Now;
        set => stopped.Value = value;
    }
#pragma warning restore RS0030

    public static void runAgain() => stopped.Value = null;
}
