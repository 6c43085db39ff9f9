using System.Runtime.CompilerServices;

namespace Orvane.Rules;

public class QV_StructureList : IEnumerable<QV_Structure>
{
    public List<QV_Structure> pStructures { get; set; } = [];

    public QV_StructureList() { }

    public QV_StructureList(IEnumerable<QV_Structure>? structures) => pStructures = structures == null ? [] : [.. structures];

    public QV_StructureList(QV_Structure? structure) => pStructures = structure == null ? [] : [structure];

    public List<QV_Structure> toList => [.. pStructures];
    public int count => pStructures.Count;
    public QV_Structure? this[int index] => index >= 0 && index < count ? pStructures[index] : null;

    public QV_StructureList clone() => new(pStructures);

    public static bool operator ==(QV_StructureList? a, QV_StructureList? b) =>
        ReferenceEquals(a, b) || a is not null && b is not null && a.pStructures.SequenceEqual(b.pStructures);

    public static bool operator !=(QV_StructureList? a, QV_StructureList? b) => !(a == b);

    public override bool Equals(object? other) => other is QV_StructureList list && this == list;

    // The hash must not depend on the content, because lists can change.
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public List<QV_Structure>.Enumerator GetEnumerator() => pStructures.GetEnumerator();

    IEnumerator<QV_Structure> IEnumerable<QV_Structure>.GetEnumerator() => pStructures.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => pStructures.GetEnumerator();
}
