namespace Orvane.Stage;

/// <summary>Memory is tidied in frames that have little else to do: left alone,
/// .NET does so wherever it stands, also in the fullest frame.</summary>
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
