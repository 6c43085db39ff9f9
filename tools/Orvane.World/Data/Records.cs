namespace Orvane.World;

static class Records
{
    /// <summary>Both records in one; what is said twice is taken from the second.</summary>
    public static Record with(this Record first, Record second)
    {
        Record both = new(first);
        both.take(second);
        return both;
    }

    /// <summary>Writes the other record into this one.</summary>
    public static void take(this Record record, Record other)
    {
        foreach (var (key, value) in other)
            record[key] = value;
    }
}
