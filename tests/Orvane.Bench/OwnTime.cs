using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Orvane.Bench;

/// <summary>The time in ms that the calling thread has worked, so that other programs on the machine do not count. On systems without this
/// figure, the time that has passed.</summary>
static class OwnTime
{
    const int ofThread = 3;
    static readonly long[] time = new long[2];

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] secondsAndNanoseconds);

    public static double now =>
        OperatingSystem.IsLinux() && clock_gettime(ofThread, time) == 0
            ? time[0] * 1e3 + time[1] / 1e6
            : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;
}
