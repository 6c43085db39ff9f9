namespace Orvane.Rules;

/// <summary>The stacks in one slot or structure. The list keeps a copy of each stack that is added, so later changes to
/// that stack do not affect the list.</summary>
public partial class QV_UnitStackList : IEnumerable<QV_UnitStack>
{
    readonly List<QV_UnitStack> stacks = [];

    public QV_UnitStackList() { }

    public QV_UnitStackList(QV_UnitStackList? other) => addStack(other);

    public QV_UnitStackList(QV_UnitStack? stack)
    {
        if (stack != null)
            addStack(stack);
    }

    /// <summary>Creates a list of these stacks. It keeps the stacks themselves, not copies.</summary>
    public QV_UnitStackList(IEnumerable<QV_UnitStack>? stacks) => this.stacks.AddRange(stacks ?? []);

    public QV_UnitStackList(IEnumerable<QV_UnitStackList>? lists)
    {
        foreach (var list in lists ?? [])
            addStack(list);
    }

    public List<QV_UnitStack>.Enumerator GetEnumerator() => stacks.GetEnumerator();

    IEnumerator<QV_UnitStack> IEnumerable<QV_UnitStack>.GetEnumerator() => stacks.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => stacks.GetEnumerator();

    public int stackCount => stacks.Count;

    /// <summary>The stack at this index. Null if the index is out of range.</summary>
    public QV_UnitStack? this[int index] => (uint)index < (uint)stacks.Count ? stacks[index] : null;

    /// <summary>Adds a copy of the stack, and returns the copy.</summary>
    public QV_UnitStack addStack(QV_UnitStack stack)
    {
        var copy = new QV_UnitStack(stack);
        stacks.Add(copy);
        return copy;
    }

    public void addStack(QV_UnitStackList? other)
    {
        for (int i = 0, given = other?.stackCount ?? 0; i < given; i++)
            addStack(other!.stacks[i]);
    }

    /// <summary>Adds a new stack that contains only this unit.</summary>
    public QV_UnitStack addUnit(QV_Unit unit)
    {
        var stack = new QV_UnitStack(unit);
        stacks.Add(stack);
        return stack;
    }

    public void setStack(QV_UnitStack stack)
    {
        stacks.Clear();
        addStack(stack);
    }

    public void resetUnits() => stacks.Clear();

    /// <summary>Removes the unit from the first stack that contains it. The stack stays in the list, even if it is empty then.</summary>
    public bool removeUnit(QV_Unit? unit)
    {
        foreach (var stack in stacks)
            if (stack.removeUnit(unit))
                return true;
        return false;
    }

    /// <summary>Removes the units from all stacks, and then removes the empty stacks.</summary>
    public void removeStack(QV_UnitStack? units)
    {
        if (units == null)
            return;
        foreach (var stack in stacks)
            if (ReferenceEquals(stack, units))
                stack.removeAll(_ => true);
            else
                stack.removeUnit(units);
        stacks.RemoveAll(static stack => stack.isEmpty);
    }

    /// <summary>Merges all stacks into one.</summary>
    public void fusion()
    {
        if (stackCount > 0)
            setStack(toStack());
    }

    public void removeDeadUnits()
    {
        foreach (var stack in stacks)
            stack.removeDeadUnits();
    }

    public void resetPanics()
    {
        foreach (var stack in stacks)
            stack.resetPanics();
    }

    public void setPoolStatus(UnitStatusType status)
    {
        foreach (var stack in stacks)
            stack.setPoolStatus(status);
    }

    public void setHidden(bool state)
    {
        foreach (var stack in stacks)
            stack.setHidden(state);
    }

    public int unitCount()
    {
        int count = 0;
        foreach (var stack in stacks)
            count += stack.count;
        return count;
    }

    public int countFor(UnitCategoryType category)
    {
        int count = 0;
        foreach (var stack in stacks)
            count += stack.countFor(category);
        return count;
    }

    /// <summary>Whether all units have the same main domain. Empty stacks are ignored. True for a list of only empty stacks, but
    /// false for a list without stacks.</summary>
    public bool hasHomogeneousMoveDomain()
    {
        var shared = DomainType.None;
        foreach (var stack in stacks)
        {
            if (stack.isEmpty)
                continue;
            var domain = stack.mainMoveDomain;
            if (domain == DomainType.None || shared != DomainType.None && domain != shared)
                return false;
            shared = domain;
        }
        return stackCount > 0;
    }

    /// <summary>The main domain of all units. None if they differ.</summary>
    public DomainType mainMoveDomain => hasHomogeneousMoveDomain() ? firstUnit?.mainMoveDomain ?? DomainType.None : DomainType.None;

    public QV_Nation? nation
    {
        get
        {
            foreach (var stack in stacks)
                if (stack.nation is { } nation)
                    return nation;
            return null;
        }
    }

    public List<QV_Nation> nations => [.. stacks.SelectMany(stack => stack.nations).Distinct()];

    public QV_Unit? firstUnit
    {
        get
        {
            foreach (var stack in stacks)
                if (stack.unitInFront is { } unit)
                    return unit;
            return null;
        }
    }

    public bool contains(QV_Unit? unit, bool includeTransported)
    {
        foreach (var stack in stacks)
            if (stack.contains(unit, includeTransported))
                return true;
        return false;
    }

    public bool contains(QV_UnitStack? stack, bool includeTransported)
    {
        if (stack == null || stack.isEmpty)
            return false;
        foreach (var unit in stack)
            if (!contains(unit, includeTransported))
                return false;
        return true;
    }

    public bool isSupplied()
    {
        foreach (var stack in stacks)
            if (!stack.isSupplied())
                return false;
        return true;
    }

    public bool isHidden()
    {
        foreach (var stack in stacks)
            if (!stack.isHidden())
                return false;
        return true;
    }

    public bool hasConvertibleUnits(bool onMap)
    {
        var convertible = toStack().convertibleUnits();
        return onMap ? !convertible.withStatus(UnitStatusType.On_Map).isEmpty : !convertible.isEmpty;
    }

    /// <summary>Returns all units in one new stack, each of them once.</summary>
    public QV_UnitStack toStack()
    {
        var together = new QV_UnitStack();
        foreach (var stack in stacks)
            together.addUnit(stack);
        return together;
    }

    public List<QV_Unit> toUnit()
    {
        List<QV_Unit> units = new(unitCount());
        foreach (var stack in stacks)
            units.AddRange(stack);
        return units;
    }

    public override string ToString() =>
        $"[UnitStackList: stackCount={stackCount}, mainMoveDomain={mainMoveDomain}, nation={nation}, "
        + $"nations={string.Join(", ", nations)}, firstUnit={firstUnit}, unitCount={unitCount()}]";

    /// <summary>Returns a list of unit ids for each stack that is not empty.</summary>
    public List<object?> toStringList()
    {
        List<object?> list = [];
        foreach (var stack in stacks)
            if (!stack.isEmpty)
                list.Add(stack.toList());
        return list;
    }

    /// <summary>Adds stacks of placeholders. Entries that are no ids are skipped.</summary>
    public bool fromStringList(List<object?>? list)
    {
        if (list == null)
            return false;
        foreach (var one in list)
        {
            if (one is not ICollection { Count: > 0 } ids || one is IDictionary)
            {
                if (one is string)
                    ReadingNotes.current?.misread(one, "which is no stack: each stack is a list within the list");
                continue;
            }
            var stack = new QV_UnitStack();
            foreach (var id in ids)
                if (Guid.TryParse(id as string, out var guid))
                    stack.addUnit(new QV_Unit(guid));
            stacks.Add(stack);
        }
        return true;
    }

    /// <summary>Replaces placeholders by the registered units. Removes unknown units, duplicates and
    /// empty stacks, but keeps the order.</summary>
    public void updateIdModels(ScenarioController sc)
    {
        HashSet<Guid> known = [];
        foreach (var stack in stacks)
        {
            stack.updateIdModels(sc);
            stack.removeAll(unit => !known.Add(unit.id));
        }
        stacks.RemoveAll(static stack => stack.isEmpty);
    }
}
