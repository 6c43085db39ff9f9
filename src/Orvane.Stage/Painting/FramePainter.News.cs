using System.Runtime.InteropServices;

namespace Orvane.Stage;

/// <summary>While nothing moves one frame is like the other, and the graphics card may rest.</summary>
public sealed partial class FramePainter
{
    readonly List<Call> calls = [],
        shownCalls = [];
    readonly List<Corner> shownCorners = [];
    readonly List<int> shownOrder = [];

    /// <summary>Whether this frame looks different from the one that was news last.</summary>
    internal bool isNews()
    {
        calls.Clear();
        bool isStale = false;
        foreach (var group in CollectionsMarshal.AsSpan(spareGroups)[..usedGroups])
        foreach (ref var call in CollectionsMarshal.AsSpan(group.calls))
        {
            calls.Add(call);
            isStale |= call.mesh is { isStale: true } || call.sheet.staleTo > call.sheet.staleFrom;
        }
        ReadOnlySpan<Call> callsNow = CollectionsMarshal.AsSpan(calls);
        return keep(shownCalls, callsNow, callsNow.SequenceEqual(CollectionsMarshal.AsSpan(shownCalls)))
            | keepPlain(shownCorners, corners.AsSpan(0, cornerCount))
            | keepPlain(shownOrder, order.AsSpan(0, orderCount))
            | isStale;
    }

    /// <summary>Byte by byte: there are tens of thousands of them in each frame.</summary>
    static bool keepPlain<T>(List<T> shown, ReadOnlySpan<T> now)
        where T : unmanaged =>
        keep(shown, now, MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(shown))));

    /// <summary>True when it had to be kept.</summary>
    static bool keep<T>(List<T> shown, ReadOnlySpan<T> now, bool isSame)
    {
        if (isSame)
            return false;
        CollectionsMarshal.SetCount(shown, now.Length);
        now.CopyTo(CollectionsMarshal.AsSpan(shown));
        return true;
    }
}
