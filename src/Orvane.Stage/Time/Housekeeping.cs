namespace Orvane.Stage;

/// <summary>Lets .NET free unused memory in frames that have little other work. Otherwise this could happen in a busy frame and delay
/// it.</summary>
sealed class Housekeeping
{
    const long much = 24 << 20;
    const double little = 1;

    int rounds;
    long allocated;

    public void after(double milliseconds)
    {
        long now = GC.GetTotalAllocatedBytes();
        if (rounds != GC.CollectionCount(0))
            (rounds, allocated) = (GC.CollectionCount(0), now);
        else if (milliseconds < little && now - allocated > much)
            GC.Collect(0);
    }
}
