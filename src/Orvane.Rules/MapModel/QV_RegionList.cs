using System.Collections;
using System.Runtime.CompilerServices;

namespace Orvane.Rules;

/// <summary>An ordered list of regions; repeats are allowed. Two lists are equal when they hold equal regions in the same order.</summary>
[CollectionBuilder(typeof(QV_RegionList), nameof(of))]
public partial class QV_RegionList : IEnumerable<QV_Region>
{
    public List<QV_Region> pRegions { get; set; } = [];

    public QV_RegionList() { }
    public QV_RegionList(int capacity) => pRegions = new(Math.Max(capacity, 4));
    public QV_RegionList(IEnumerable<QV_Region>? regions) => pRegions = regions is null ? [] : [.. regions];
    public QV_RegionList(QV_Region? region) => pRegions = region is null ? [] : [region];
    public static QV_RegionList of(ReadOnlySpan<QV_Region> regions) => new() { pRegions = [.. regions] };

    public List<QV_Region> toList => [.. pRegions];
    public QV_Region[] toArray => [.. pRegions];
    public int count => pRegions.Count;
    public QV_Region? last => pRegions.Count == 0 ? null : pRegions[^1];

    public bool contains(QV_Region? region) => throw new NotImplementedException();
    public QV_Region? this[int index] { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public QV_Region? this[Guid id] => throw new NotImplementedException();
    public int this[QV_Region? region] => throw new NotImplementedException();
    public QV_Region? this[string name] { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public QV_RegionList add(QV_Region? region) => throw new NotImplementedException();
    public QV_RegionList add(IEnumerable<QV_Region>? regions) => throw new NotImplementedException();
    public bool remove(QV_Region? region) => throw new NotImplementedException();
    public bool remove(QV_RegionList? regions) => throw new NotImplementedException();
    public void removeAt(int index) => throw new NotImplementedException();
    public int removeAll(Predicate<QV_Region> match) => throw new NotImplementedException();
    public void clear() => throw new NotImplementedException();
    public void reverse() => throw new NotImplementedException();
    public QV_RegionList clone() => new(pRegions);
    public void updateIdModels(ScenarioController sc) => throw new NotImplementedException();

    /// <summary>Strings the two together in a new list; repeats stay.</summary>
    public static QV_RegionList? operator +(QV_RegionList? list, QV_Region? region) => throw new NotImplementedException();
    public static QV_RegionList? operator +(QV_RegionList? list, QV_RegionList? other) => throw new NotImplementedException();
    /// <summary>A new list without one occurrence of each region on the right.</summary>
    public static QV_RegionList? operator -(QV_RegionList? list, QV_Region? region) => throw new NotImplementedException();
    public static QV_RegionList? operator -(QV_RegionList? list, QV_RegionList? other) => throw new NotImplementedException();
    public static bool operator ==(QV_RegionList? a, QV_RegionList? b) => throw new NotImplementedException();
    public static bool operator !=(QV_RegionList? a, QV_RegionList? b) => !(a == b);
    public override bool Equals(object? other) => other is QV_RegionList list && this == list;
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(pRegions);

    public QV_RegionList? withUnitAllied(QV_NationSide? side, bool inStructure) => throw new NotImplementedException();
    public QV_RegionList? withUnitEnemy(QV_NationSide? side, bool inStructure) => throw new NotImplementedException();
    public QV_RegionList? withNationSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_RegionList? withoutNationSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_RegionList withoutNation(QV_Nation? nation) => throw new NotImplementedException();
    public QV_RegionList regionsWithNoSide() => throw new NotImplementedException();
    public QV_RegionList withPort() => throw new NotImplementedException();
    public QV_RegionList withAirport() => throw new NotImplementedException();
    public QV_RegionList? withStructureForSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_RegionList? withStructureNotForSide(QV_NationSide? side) => throw new NotImplementedException();

    public List<QV_Region>.Enumerator GetEnumerator() => pRegions.GetEnumerator();
    IEnumerator<QV_Region> IEnumerable<QV_Region>.GetEnumerator() => pRegions.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => pRegions.GetEnumerator();
}
