namespace Orvane.Rules;

public partial class QV_UnitStack
{
    static readonly DomainType[] travelled = [DomainType.Air, DomainType.Sea, DomainType.Land];

    /// <summary>The move range of the slowest unit. 0 for an empty stack.</summary>
    public double moveRange(bool withModificator)
    {
        double range = isEmpty ? 0 : double.MaxValue;
        foreach (var unit in all)
            range = Math.Min(range, unit.moveRange(withModificator));
        return range;
    }

    /// <summary>Whether no unit can move. False for an empty stack.</summary>
    public bool allImmobile(bool withModificator) => !isEmpty && every(withModificator, static (unit, with) => unit.moveRange(with) <= 0);

    public bool hasImmobile(bool withModificator) => any(withModificator, static (unit, with) => unit.moveRange(with) == 0);

    public bool allStatic() => allImmobile(false) && allImmobile(true);

    public bool infiniteMovement() => every(static unit => unit.infiniteMovement);

    public bool acceptsLocomotionType(LocomotionType locomotionType) =>
        every(locomotionType, static (unit, type) => unit.authorizedLocomotion is not { } allowed || allowed.Contains(type));

    public void resetMove()
    {
        foreach (var unit in all)
            unit.resetMove();
    }

    public void emptyMove()
    {
        foreach (var unit in all)
            unit.emptyMove();
    }

    public void moved(double moveRange)
    {
        foreach (var unit in all)
            unit.moved(moveRange);
    }

    public bool hasMoved() => any(static unit => unit.hasMoved);

    public bool hasHomogeneousMoveDomain() =>
        !isEmpty && every(units[0].mainMoveDomain, static (unit, domain) => unit.mainMoveDomain == domain);

    /// <summary>The main domain of all units. None if they differ.</summary>
    public DomainType mainMoveDomain => hasHomogeneousMoveDomain() ? units[0].mainMoveDomain : DomainType.None;

    public List<DomainType> mainMoveDomains
    {
        get
        {
            List<DomainType> domains = [];
            foreach (var unit in all)
                if (unit.mainMoveDomain != DomainType.None && !domains.Contains(unit.mainMoveDomain))
                    domains.Add(unit.mainMoveDomain);
            return domains;
        }
    }

    public bool hasMoveDomain(DomainType domain) => every(domain, static (unit, domain) => unit.hasMoveDomain(domain));

    public List<DomainType> commonMoveDomains() => [.. travelled.Where(hasMoveDomain)];

    public List<DomainType> combatDomains() => [.. units.SelectMany(unit => unit.combatDomains() ?? []).Distinct()];

    public void resetLastMovementPath()
    {
        foreach (var unit in all)
            unit.resetLastMovementPath();
    }

    public void addLastMovementPath(QV_RegionList? regions)
    {
        foreach (var unit in all)
            unit.addLastMovementPath(regions);
    }

    public QV_RegionList? lastMovementPath => unitInFront?.lastMovementPath;

    public QV_Region? lastMovementPathPreLastItem() => lastMovementPath is { count: >= 2 } path ? path[path.count - 2] : null;

    public bool isEntrenched() => any(static unit => unit.isEntrenched());

    /// <summary>The level of the stack's trenches: that of the first entrenched unit.</summary>
    public TrenchLevelType entrenchedLevel()
    {
        foreach (var unit in all)
            if (unit.entrenchedLevel() is var level and not TrenchLevelType.None)
                return level;
        return TrenchLevelType.None;
    }

    public void setEntrenched(bool state)
    {
        foreach (var unit in all)
            unit.setEntrenched(state);
    }

    public bool canGoBombing() => every(static unit => unit.canGoBombing());

    /// <summary>Orders the units to bomb, or takes the order back. Does not give the order if any of them cannot bomb.</summary>
    public void setBombing(bool state)
    {
        if (state && !canGoBombing())
            return;
        foreach (var unit in all)
            unit.setBombing(state);
    }

    public bool isBombing => every(static unit => unit.isBombing);
    public bool hasBombing => any(static unit => unit.isBombing);
}
