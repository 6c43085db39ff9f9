using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Orvane.Rules;

/// <summary>An ordered list of units, for example in a slot, aboard a ship, in a battle or in a selection. It has no id, and only
/// refers to units that UnitController owns. Methods that select units return a new stack. Those whose names begin with add, set,
/// remove or clear change this one.</summary>
public partial class QV_UnitStack : IEnumerable<QV_Unit>
{
    readonly List<QV_Unit> units;

    // Whether a unit may be in the stack twice. This is only possible if the stack was made from a list of units. All other stacks contain
    // each unit once, so selections from them need no search for duplicates.
    bool mayRepeat;

    /// <summary>A leader who leads the stack for the rest of a battle, whatever other leaders are in it. Null when there is none.</summary>
    public QV_Unit? temporaryLeader { get; set; }

    public QV_UnitStack() => units = [];

    /// <summary>Creates a copy of the stack. It has the same units, and copies of the stack's own modifiers.</summary>
    public QV_UnitStack(QV_UnitStack? stack)
    {
        units = stack == null ? [] : [.. stack.units];
        if (stack == null)
            return;
        mayRepeat = stack.mayRepeat;
        if (stack.ownModificators is { count: > 0 } own)
            ownModificators = new(own);
    }

    public QV_UnitStack(QV_Unit? unit) => units = unit == null ? [] : [unit];

    public QV_UnitStack(IEnumerable<QV_Unit>? units)
    {
        this.units = units == null ? [] : [.. units];
        mayRepeat = count > 1;
    }

    ReadOnlySpan<QV_Unit> all => CollectionsMarshal.AsSpan(units);

    public int count => units.Count;
    public bool isEmpty => units.Count == 0;

    /// <summary>The unit at this index. Null if the index is out of range.</summary>
    public QV_Unit? this[int index] => (uint)index < (uint)units.Count ? units[index] : null;

    public QV_Unit? this[Guid id] => this[indexOf(id)];
    public QV_Unit? unitInFront => this[0];
    public QV_Unit? last => this[count - 1];

    public List<QV_Unit> toUnit() => [.. units];

    public List<QV_Unit>.Enumerator GetEnumerator() => units.GetEnumerator();

    IEnumerator<QV_Unit> IEnumerable<QV_Unit>.GetEnumerator() => units.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => units.GetEnumerator();

    int indexOf(Guid id)
    {
        var units = all;
        for (int i = 0; i < units.Length; i++)
            if (units[i].id == id)
                return i;
        return -1;
    }

    public int indexOf(QV_Unit? unit) => unit == null ? -1 : indexOf(unit.id);

    /// <summary>Adds the unit at the end, unless it is already in the stack. A leader who now leads the stack goes to the front.</summary>
    public void addUnit(QV_Unit? unit)
    {
        if (unit != null && indexOf(unit.id) < 0)
            append(unit);
    }

    /// <summary>Adds the unit at the end, even if it is the leader. The unit must not be in the stack yet.</summary>
    internal void addInOrder(QV_Unit unit) => units.Add(unit);

    /// <summary>Adds those units at the end that are not in the stack yet. No leader goes to the front.</summary>
    public QV_UnitStack addUnit(QV_UnitStack? units)
    {
        if (units == null || ReferenceEquals(units, this))
            return this;
        bool search = !isEmpty || units.mayRepeat;
        foreach (var unit in units.all)
            if (!search || indexOf(unit.id) < 0)
                this.units.Add(unit);
        return this;
    }

    public QV_UnitStack addUnit(IEnumerable<QV_Unit>? units)
    {
        foreach (var unit in units ?? [])
            addUnit(unit);
        return this;
    }

    void append(QV_Unit unit)
    {
        units.Add(unit);
        if (!unit.isLeader || count == 1 || !leadsNow(unit))
            return;
        units.RemoveAt(count - 1);
        units.Insert(0, unit);
    }

    public void clear()
    {
        units.Clear();
        mayRepeat = false;
        ownModificators?.clear(force: false);
    }

    public bool removeUnit(QV_Unit? unit)
    {
        int index = indexOf(unit);
        if (index < 0)
            return false;
        units.RemoveAt(index);
        return true;
    }

    public void removeUnit(QV_UnitStack? units)
    {
        for (int i = (units?.count ?? 0) - 1; i >= 0 && !isEmpty; i--)
            removeUnit(units![i]);
    }

    public QV_Unit? removeAt(int i)
    {
        var unit = this[i];
        if (unit != null)
            units.RemoveAt(i);
        return unit;
    }

    public void removeAll(Predicate<QV_Unit> predicate) => units.RemoveAll(predicate);

    /// <param name="inLoadedToo">Whether to search among the units aboard too.</param>
    public bool contains(QV_Unit? unit, bool inLoadedToo = false)
    {
        if (unit == null)
            return false;
        if (indexOf(unit.id) >= 0)
            return true;
        if (inLoadedToo)
            foreach (var carrier in all)
                if (carrier.transportedUnits is { isEmpty: false } load && load.indexOf(unit.id) >= 0)
                    return true;
        return false;
    }

    public bool contains(QV_UnitStack? stack, bool inLoadedToo = false)
    {
        if (stack == null || stack.isEmpty)
            return false;
        foreach (var unit in stack.all)
            if (!contains(unit, inLoadedToo))
                return false;
        return true;
    }

    public bool containsAtLeastOne(QV_UnitStack? stack, bool inLoadedToo = false)
    {
        if (stack != null)
            foreach (var unit in stack.all)
                if (contains(unit, inLoadedToo))
                    return true;
        return false;
    }

    public QV_UnitStack commonUnits(QV_UnitStack? stack, bool inLoadedToo = false) =>
        stack == null
            ? new()
            : stack.select((here: this, inLoadedToo), static (unit, where) => where.here.contains(unit, where.inLoadedToo));

    public QV_Nation? nation
    {
        get
        {
            foreach (var unit in all)
                if (unit.nation is { } nation)
                    return nation;
            return null;
        }
    }

    public List<QV_Nation> nations
    {
        get
        {
            List<QV_Nation> nations = [];
            foreach (var unit in all)
                if (unit.nation is { } nation && !nations.Contains(nation))
                    nations.Add(nation);
            return nations;
        }
    }

    public string name => unitInFront?.name ?? "";

    public static bool operator ==(QV_UnitStack? a, QV_UnitStack? b)
    {
        if (ReferenceEquals(a, b))
            return true;
        if (a is null || b is null || a.count != b.count)
            return false;
        for (int i = 0; i < a.count; i++)
            if (a.units[i].id != b.units[i].id)
                return false;
        return true;
    }

    public static bool operator !=(QV_UnitStack? a, QV_UnitStack? b) => !(a == b);

    public override bool Equals(object? other) => other is QV_UnitStack stack && this == stack;

    // The hash does not depend on the units, because they change, and a dictionary must still find the stack afterwards.
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public string toString(string sep) => string.Join(sep, units.Select(unit => unit.name));

    public override string ToString() => toString(", ");

    public string toStringId(char sep) => string.Join(sep, toGuid());
}
