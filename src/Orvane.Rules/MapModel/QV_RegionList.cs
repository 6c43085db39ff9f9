using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Orvane.Rules;

/// <summary>An ordered list of regions; repeats are allowed. Two lists are equal when they hold equal regions in the same order.</summary>
[CollectionBuilder(typeof(QV_RegionList), nameof(of))]
public class QV_RegionList : IEnumerable<QV_Region>
{
    public List<QV_Region> pRegions { get; set; } = [];

    public QV_RegionList() { }

    public QV_RegionList(IEnumerable<QV_Region>? regions) => pRegions = regions == null ? [] : [.. regions];

    public QV_RegionList(QV_Region? region) => pRegions = region == null ? [] : [region];

    public static QV_RegionList of(ReadOnlySpan<QV_Region> regions) => new() { pRegions = [.. regions] };

    public List<QV_Region> toList => [.. pRegions];
    public int count => pRegions.Count;
    public QV_Region? last => pRegions.Count == 0 ? null : pRegions[^1];

    // A placeholder read from a file counts as the region with its id.
    public bool contains(QV_Region? region) => this[region] >= 0;

    public QV_Region? this[int index]
    {
        get => index >= 0 && index < count ? pRegions[index] : null;
        set
        {
            if (index >= 0 && index < count && value != null)
                pRegions[index] = value;
        }
    }
    public int this[QV_Region? region] => region == null ? -1 : pRegions.FindIndex(one => one == region);

    public QV_RegionList add(QV_Region? region)
    {
        if (region != null)
            pRegions.Add(region);
        return this;
    }

    public QV_RegionList add(IEnumerable<QV_Region>? regions)
    {
        if (regions != null)
            pRegions.AddRange(ReferenceEquals(regions, this) ? toList : regions);
        return this;
    }

    public bool remove(QV_Region? region)
    {
        int index = this[region];
        removeAt(index);
        return index >= 0;
    }

    /// <summary>Removes one occurrence of each region given.</summary>
    public bool remove(QV_RegionList? regions)
    {
        bool removed = false;
        for (int i = (regions?.count ?? 0) - 1; i >= 0; i--)
            removed |= remove(regions![i]);
        return removed;
    }

    public void removeAt(int index)
    {
        if (index >= 0 && index < count)
            pRegions.RemoveAt(index);
    }

    public int removeAll(Predicate<QV_Region> match) => pRegions.RemoveAll(match);

    public void clear() => pRegions.Clear();

    public void reverse() => pRegions.Reverse();

    public QV_RegionList clone() => new(pRegions);

    /// <summary>Replaces the placeholders read from a file by the regions of the war. Unknown ones are removed.</summary>
    public void updateIdModels(ScenarioController? sc)
    {
        if (sc != null)
            pRegions = [.. pRegions.Select(region => sc.regions[region.id]).OfType<QV_Region>()];
    }

    /// <summary>Returns a new list with the regions of both. Repeats stay.</summary>
    [return: NotNullIfNotNull(nameof(list)), NotNullIfNotNull(nameof(region))]
    public static QV_RegionList? operator +(QV_RegionList? list, QV_Region? region) =>
        list == null && region == null ? null : new QV_RegionList(list).add(region);

    [return: NotNullIfNotNull(nameof(list)), NotNullIfNotNull(nameof(other))]
    public static QV_RegionList? operator +(QV_RegionList? list, QV_RegionList? other) =>
        list == null && other == null ? null : new QV_RegionList(list).add(other);

    [return: NotNullIfNotNull(nameof(list))]
    public static QV_RegionList? operator -(QV_RegionList? list, QV_RegionList? other)
    {
        var left = list?.clone();
        left?.remove(other);
        return left;
    }

    public static bool operator ==(QV_RegionList? a, QV_RegionList? b) =>
        ReferenceEquals(a, b) || a is not null && b is not null && a.pRegions.SequenceEqual(b.pRegions);

    public static bool operator !=(QV_RegionList? a, QV_RegionList? b) => !(a == b);

    public override bool Equals(object? other) => other is QV_RegionList list && this == list;

    // The hash must not depend on the content, because lists can change.
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => string.Join(", ", pRegions.Select(region => region.name));

    public List<QV_Region>.Enumerator GetEnumerator() => pRegions.GetEnumerator();

    IEnumerator<QV_Region> IEnumerable<QV_Region>.GetEnumerator() => pRegions.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => pRegions.GetEnumerator();
}
