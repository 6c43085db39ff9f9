namespace Orvane.World;

static class Records
{
    /// Both records in one; what is said twice is taken from the second.
    public static Record with(this Record first, Record second)
    {
        Record both = new(first);
        both.take(second);
        return both;
    }

    /// Writes the other record into this one.
    public static void take(this Record record, Record other)
    {
        foreach (var (key, value) in other)
            record[key] = value;
    }
}
