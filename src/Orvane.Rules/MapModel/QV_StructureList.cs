using System.Collections;
using System.Runtime.CompilerServices;

namespace Orvane.Rules;

/// <summary>An ordered list of structures. Its + and - change the list on their left.</summary>
[CollectionBuilder(typeof(QV_StructureList), nameof(of))]
public partial class QV_StructureList : IEnumerable<QV_Structure>
{
    public List<QV_Structure> pStructures { get; set; } = [];

    public QV_StructureList() { }
    public QV_StructureList(IEnumerable<QV_Structure>? structures) => pStructures = structures is null ? [] : [.. structures];
    public QV_StructureList(QV_Structure? structure) => pStructures = structure is null ? [] : [structure];
    public static QV_StructureList of(ReadOnlySpan<QV_Structure> structures) => new() { pStructures = [.. structures] };

    public List<QV_Structure> toList => [.. pStructures];
    public int count => pStructures.Count;
    public QV_Structure? this[int index] { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public QV_Structure? this[Guid id] { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public QV_Structure? this[string name] { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public QV_Structure? structureAtIndex(int index) => this[index];

    public bool contains(QV_Structure? structure) => throw new NotImplementedException();
    public QV_StructureList add(QV_Structure? structure) => throw new NotImplementedException();
    public QV_StructureList add(IEnumerable<QV_Structure>? structures) => throw new NotImplementedException();
    public bool remove(QV_Structure? structure) => throw new NotImplementedException();
    public bool remove(QV_StructureList? structures) => throw new NotImplementedException();
    public int removeAll(Predicate<QV_Structure> match) => throw new NotImplementedException();
    public void reverse() => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
    public QV_StructureList clone() => new(pStructures);

    public static QV_StructureList? operator +(QV_StructureList? list, QV_Structure? structure) => throw new NotImplementedException();
    public static QV_StructureList? operator +(QV_StructureList? list, QV_StructureList? other) => throw new NotImplementedException();
    public static QV_StructureList? operator -(QV_StructureList? list, QV_Structure? structure) => throw new NotImplementedException();
    public static QV_StructureList? operator -(QV_StructureList? list, QV_StructureList? other) => throw new NotImplementedException();
    public static bool operator ==(QV_StructureList? a, QV_StructureList? b) => throw new NotImplementedException();
    public static bool operator !=(QV_StructureList? a, QV_StructureList? b) => !(a == b);
    public override bool Equals(object? other) => other is QV_StructureList list && this == list;
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(pStructures);

    public QV_StructureList withNation(QV_Nation? nation) => throw new NotImplementedException();
    public QV_StructureList withoutNation(QV_Nation? nation) => throw new NotImplementedException();
    public QV_StructureList withNationSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_StructureList withoutNationSide(QV_NationSide? side) => throw new NotImplementedException();
    public QV_StructureList withNoSide() => throw new NotImplementedException();
    public QV_StructureList withSiege(bool withModificators) => throw new NotImplementedException();
    public QV_StructureList withPort() => throw new NotImplementedException();
    public QV_StructureList withAirport() => throw new NotImplementedException();
    public QV_Structure? withUnit(QV_Unit? unit) => throw new NotImplementedException();

    public List<QV_Structure>.Enumerator GetEnumerator() => pStructures.GetEnumerator();
    IEnumerator<QV_Structure> IEnumerable<QV_Structure>.GetEnumerator() => pStructures.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => pStructures.GetEnumerator();
}
