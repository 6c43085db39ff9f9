using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Orvane.Bench;

/// <summary>Milliseconds that the calling thread has worked: other programs on the machine are not our work.</summary>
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
