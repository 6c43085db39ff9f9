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
    public QV_Structure? this[int index]
    {
        get => index >= 0 && index < count ? pStructures[index] : null;
        set { if (index >= 0 && index < count && value is not null) pStructures[index] = value; }
    }

    public QV_Structure? this[Guid id]
    {
        get => this[indexOf(id)];
        set => this[indexOf(id)] = value;
    }

    public QV_Structure? this[string name]
    {
        get => this[pStructures.FindIndex(structure => structure.name == name)];
        set => this[pStructures.FindIndex(structure => structure.name == name)] = value;
    }

    int indexOf(Guid id) => pStructures.FindIndex(structure => structure.id == id);
    public bool contains(QV_Structure? structure) => structure is not null && indexOf(structure.id) >= 0;

    public QV_StructureList add(QV_Structure? structure)
    {
        if (structure is not null) pStructures.Add(structure);
        return this;
    }

    public QV_StructureList add(IEnumerable<QV_Structure>? structures)
    {
        if (structures is not null) pStructures.AddRange(ReferenceEquals(structures, this) ? toList : structures);
        return this;
    }

    public bool remove(QV_Structure? structure)
    {
        int index = structure is null ? -1 : indexOf(structure.id);
        if (index >= 0) pStructures.RemoveAt(index);
        return index >= 0;
    }

    public bool remove(QV_StructureList? structures)
    {
        bool removed = false;
        for (int i = (structures?.count ?? 0) - 1; i >= 0; i--) removed |= remove(structures![i]);
        return removed;
    }

    public void reverse() => pStructures.Reverse();
    public void reset() => pStructures.Clear();
    public QV_StructureList clone() => new(pStructures);

    public static bool operator ==(QV_StructureList? a, QV_StructureList? b) =>
        ReferenceEquals(a, b) || a is not null && b is not null && a.pStructures.SequenceEqual(b.pStructures);

    public static bool operator !=(QV_StructureList? a, QV_StructureList? b) => !(a == b);
    public override bool Equals(object? other) => other is QV_StructureList list && this == list;

    // Lists change, so their content gives no hash.
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public QV_Structure? withUnit(QV_Unit? unit) => pStructures.Find(structure => structure.contains(unit));

    public List<QV_Structure>.Enumerator GetEnumerator() => pStructures.GetEnumerator();
    IEnumerator<QV_Structure> IEnumerable<QV_Structure>.GetEnumerator() => pStructures.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => pStructures.GetEnumerator();
}
