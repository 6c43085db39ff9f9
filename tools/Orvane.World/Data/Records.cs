namespace Orvane.World;

static class Records
{
    /// <summary>Returns a record with the entries of both. If both have a key, the second one wins.</summary>
    public static Record with(this Record first, Record second)
    {
        Record both = new(first);
        both.take(second);
        return both;
    }

    /// <summary>Copies the entries of the other record into this one.</summary>
    public static void take(this Record record, Record other)
    {
        foreach (var (key, value) in other)
            record[key] = value;
    }
}
