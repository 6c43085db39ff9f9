using System.Numerics;

namespace Orvane.Rules;

/// <summary>A slot that contains units. Slots in front of a structure only show units that are inside it.</summary>
public partial class RegionAnchorUnit : RegionAnchor
{
    public const float regionAnchorUnitViewDepthLevel = -1;

    static readonly Vector3 onTop = new(0, 0, regionAnchorUnitViewDepthLevel);

    public RegionAnchorUnit()
        : base(RegionAnchorType.UnitsStack) => regionPosition = mapPosition = onTop;

    /// <summary>The stacks belong to this slot alone, but the units in them are the same objects everywhere.</summary>
    public QV_UnitStackList stacks { get; set; } = new();

    public override Vector3 regionPosition
    {
        get;
        set => field = atDepth(value);
    }
    public override Vector3 mapPosition
    {
        get;
        set => field = atDepth(value);
    }

    static Vector3 atDepth(Vector3 value) => value.Z < onTop.Z ? value : value with { Z = onTop.Z };

    /// <summary>Whether the slot is empty, so that an arriving stack can take it.</summary>
    public bool free => unitCount == 0;

    public int unitCount => stacks.unitCount();
    public int stackCount => stacks.stackCount;
    public QV_UnitStack toStack => stacks.toStack();
    public QV_Nation? nation => stacks.nation;
    public DomainType mainMoveDomain => free ? DomainType.None : stacks.mainMoveDomain;

    /// <summary>Whether the units in the slot belong to the side. An empty slot is neither allied nor enemy.</summary>
    public bool isAllied(QV_NationSide? side) => side != null && nation is { } owner && side.contains(owner);

    public bool isEnemy(QV_NationSide? side) => side != null && nation is { } owner && !side.contains(owner);

    bool all(Predicate<QV_Unit> fits)
    {
        foreach (var stack in stacks)
        foreach (var unit in stack)
            if (!fits(unit))
                return false;
        return !free;
    }

    /// <summary>Whether all units are inside a structure or a transporter. The slot then only shows them.</summary>
    public bool isHosted => all(unit => unit.insideStructure || unit.insideTransport);

    public bool insideStructure
    {
        get => all(unit => unit.insideStructure);
        set
        {
            foreach (var unit in toStack)
                unit.insideStructure = value;
        }
    }

    public QV_Structure? structureStackIsIn => insideStructure ? toStack.structureStackIsIn : null;

    public bool contains(QV_Unit? unit, bool includeTransported) => stacks.contains(unit, includeTransported);

    public bool contains(QV_UnitStack? stack, bool includeTransported) => stacks.contains(stack, includeTransported);

    public bool hasMoveDomain(DomainType domain) => !free && toStack.hasMoveDomain(domain);

    public override string toString() =>
        $"{base.toString()}, Unit count {unitCount}, Stack Count {stackCount}, Structure Stack Is In {structureStackIsIn?.name ?? "NONE"}, "
        + $"Main Domain {mainMoveDomain} Units {toStack.toString(", ")}";

    public override string ToString() => toString();
}
