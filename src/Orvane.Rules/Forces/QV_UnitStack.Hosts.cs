namespace Orvane.Rules;

/// <summary>Where the units are, where they came from, and how to group them by that.</summary>
public partial class QV_UnitStack
{
    /// <summary>Whether all units are inside a structure. False for an empty stack. Setting this property changes it for every
    /// unit.</summary>
    public bool insideStructure
    {
        get => !isEmpty && every(static unit => unit.insideStructure);
        set
        {
            foreach (var unit in all)
                unit.insideStructure = value;
        }
    }

    public bool insideHost => !isEmpty && every(static unit => unit.insideHost);

    public List<QV_Structure> lastStructures
    {
        get
        {
            List<QV_Structure> structures = [];
            foreach (var unit in all)
                if (unit.lastStructure is { } structure && !structures.Contains(structure))
                    structures.Add(structure);
            return structures;
        }
    }

    public QV_Structure? structureStackIsIn => insideStructure && lastStructures is [var only] ? only : null;

    public bool hasHomogeneousLastHost() =>
        unitInFront?.lastHost is { } host && every(host, static (unit, host) => unit.lastHost?.id == host.id);

    public QV_CoreModel? lastHost => hasHomogeneousLastHost() ? units[0].lastHost : null;

    public bool hasHomogenesousPreviousRegion() =>
        unitInFront?.previousRegion is { } region && every(region, static (unit, region) => unit.previousRegion?.id == region.id);

    public QV_Region? previousRegion => hasHomogenesousPreviousRegion() ? units[0].previousRegion : null;

    public void removeFromHost()
    {
        // Use a copy, because a unit that leaves its structure or transporter may also be removed from this stack.
        var leaving = units.ToArray();
        for (int i = leaving.Length - 1; i >= 0; i--)
            leaving[i].removeFromHost();
    }

    public QV_UnitStackList groupByLastHost() => groupBy(static unit => unit.lastHost, static (a, b) => ReferenceEquals(a, b));

    public QV_UnitStackList groupByPreviousRegion() => groupBy(static unit => unit.previousRegion, static (a, b) => a?.id == b?.id);

    /// <summary>Divides the units into groups that have the same origin. Each group begins with the unit that comes first in the stack. The
    /// other units of the group follow in reverse order.</summary>
    QV_UnitStackList groupBy(Func<QV_Unit, QV_CoreModel?> origin, Func<QV_CoreModel?, QV_CoreModel?, bool> same)
    {
        var groups = new QV_UnitStackList();
        var left = new QV_UnitStack(this);
        while (left.removeAt(0) is { } first)
        {
            var group = new QV_UnitStack(first);
            for (int i = left.count - 1; i >= 0; i--)
                if (same(origin(left.units[i]), origin(first)))
                    group.addUnit(left.removeAt(i));
            groups.addStack(group);
        }
        return groups;
    }

    public Dictionary<DomainType, QV_UnitStack>? groupByMainMoveDomain()
    {
        if (isEmpty)
            return null;
        Dictionary<DomainType, QV_UnitStack> groups = [];
        foreach (var unit in all)
        {
            if (!groups.TryGetValue(unit.mainMoveDomain, out var group))
                groups.Add(unit.mainMoveDomain, group = new());
            group.addUnit(unit);
        }
        return groups;
    }

    /// <summary>Returns up to four stacks, in the order air, land, sea, space. A unit without a main domain joins the first of land, air,
    /// sea and space in which it can move.</summary>
    public QV_UnitStackList splitByMoveDomain()
    {
        QV_UnitStack air = new(),
            land = new(),
            sea = new(),
            space = new();
        foreach (var unit in all)
            (
                unit.mainMoveDomain switch
                {
                    DomainType.Air => air,
                    DomainType.Sea => sea,
                    DomainType.Space => space,
                    DomainType.Land => land,
                    _ => null,
                }
            )?.addUnit(unit);

        foreach (var unit in all)
            if (unit.mainMoveDomain is DomainType.None or DomainType.All)
                (
                    unit.hasMoveDomain(DomainType.Land) ? land
                    : unit.hasMoveDomain(DomainType.Air) ? air
                    : unit.hasMoveDomain(DomainType.Sea) ? sea
                    : unit.hasMoveDomain(DomainType.Space) ? space
                    : null
                )?.addUnit(unit);

        var stacks = new QV_UnitStackList();
        foreach (var stack in (QV_UnitStack[])[air, land, sea, space])
            if (!stack.isEmpty)
                stacks.addStack(stack);
        return stacks;
    }
}
