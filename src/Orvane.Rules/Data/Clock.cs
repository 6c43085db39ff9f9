namespace Orvane.Rules;

/// <summary>The only door to the time of day. Setting it stops the clock for the caller and the flows it starts.</summary>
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
