using System.Diagnostics.CodeAnalysis;

namespace Orvane.Rules;

public static class ListUtil
{
    [return: NotNullIfNotNull(nameof(map))]
    public static List<T>? sortKeysByDecreasingValue<T>(IReadOnlyDictionary<T, int>? map)
        where T : notnull => map?.OrderByDescending(pair => pair.Value).Select(pair => pair.Key).ToList();

    /// <summary>Moves the item at index i to index newOrder[i].</summary>
    public static void reorder<T>(IList<T>? list, IReadOnlyList<int>? newOrder)
    {
        if (list?.Count == newOrder?.Count)
            reorderEnd(list, newOrder);
    }

    /// <summary>Reorders only the last items of the list, as many as `newOrder` contains. Index 0 in `newOrder` means the first of these
    /// items.</summary>
    public static void reorderEnd<T>(IList<T>? list, IReadOnlyList<int>? newOrder)
    {
        if (list == null || newOrder == null || newOrder.Count > list.Count)
            return;
        int first = list.Count - newOrder.Count;
        var before = list.Skip(first).ToArray();
        for (int i = 0; i < before.Length; i++)
            if (newOrder[i] >= 0 && newOrder[i] < before.Length)
                list[first + newOrder[i]] = before[i];
    }

    public static void shuffle<T>(IList<T>? list)
    {
        for (int i = list?.Count - 1 ?? 0; i > 0; i--)
            swap(list!, i, SystemUtil.randomRange(0, i));
    }

    /// <summary>Shuffles only the last `nLast` items. The ranges of the random numbers must not change, because replays rely on
    /// them.</summary>
    public static void shuffleEnd<T>(IList<T>? list, int nLast)
    {
        if (list == null || nLast <= 0)
            return;
        if (nLast >= list.Count)
        {
            shuffle(list);
            return;
        }
        int first = list.Count - nLast;
        for (int i = list.Count - 1; i >= first; i--)
            swap(list, i, SystemUtil.randomRange(first, list.Count - 1));
    }

    static void swap<T>(IList<T> list, int i, int j) => (list[i], list[j]) = (list[j], list[i]);
}
