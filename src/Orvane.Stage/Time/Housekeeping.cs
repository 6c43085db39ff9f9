namespace Orvane.Stage;

/// <summary>Collects garbage in frames with little other work. Otherwise .NET would do it at any time, even in the busiest frame.</summary>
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
