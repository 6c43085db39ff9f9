namespace Orvane.World;

static class Records
{
    /// <summary>Both records in one; what is said twice is taken from the second.</summary>
    public static Record with(this Record first, Record second)
    {
        Record both = new(first);
        foreach (var (key, value) in second) both[key] = value;
        return both;
    }
}
