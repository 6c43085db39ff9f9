namespace Orvane.Rules;

public static class DictionaryUtil
{
    public static K firstKeyForValue<K, V>(IReadOnlyDictionary<K, V> map, V value)
    {
        foreach (var (key, held) in map)
            if (Equals(held, value)) return key;
        throw new ArgumentException("Dictionary does not contain the given value");
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(map))]
    public static Dictionary<Guid, Guid>? coreModelsToGuidDict<T, U>(IReadOnlyDictionary<T, U?>? map)
        where T : QV_CoreModel where U : QV_CoreModel =>
        map?.Where(pair => pair.Value is not null).ToDictionary(pair => pair.Key.id, pair => pair.Value!.id);
}
