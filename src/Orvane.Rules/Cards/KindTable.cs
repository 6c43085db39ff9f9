namespace Orvane.Rules;

static class KindTable
{
    /// <summary>Returns the table, or throws an exception if a kind is missing. This happens before the first card is read.</summary>
    public static IReadOnlyDictionary<K, V> complete<K, V>(K none, Dictionary<K, V> table)
        where K : struct, Enum
    {
        K[] missing = [.. Enum.GetValues<K>().Where(kind => !kind.Equals(none) && !table.ContainsKey(kind))];
        return missing.Length == 0
            ? table
            : throw new InvalidOperationException($"No class for {typeof(K).Name} {string.Join(", ", missing)}");
    }
}
