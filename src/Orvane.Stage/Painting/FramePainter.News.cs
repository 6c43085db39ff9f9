using System.Runtime.InteropServices;

namespace Orvane.Stage;

/// <summary>Compares each frame with the previous one. If they are equal, the graphics card need not draw anything.</summary>
public sealed partial class FramePainter
{
    readonly List<Call> calls = [],
        shownCalls = [];
    readonly List<Corner> shownCorners = [];
    readonly List<int> shownOrder = [];

    /// <summary>Whether this frame looks different from the previous one. Also remembers it, so that the next frame can be compared with
    /// it.</summary>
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

    /// <summary>Compares two lists byte by byte, because this is the fastest way for tens of thousands of items. If they differ, stores the
    /// new one. Returns whether they were different.</summary>
    static bool keepPlain<T>(List<T> shown, ReadOnlySpan<T> now)
        where T : unmanaged =>
        keep(shown, now, MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(shown))));

    /// <summary>Replaces the stored items by the new ones if they are different. Returns whether they were different.</summary>
    static bool keep<T>(List<T> shown, ReadOnlySpan<T> now, bool isSame)
    {
        if (isSame)
            return false;
        CollectionsMarshal.SetCount(shown, now.Length);
        now.CopyTo(CollectionsMarshal.AsSpan(shown));
        return true;
    }
}
