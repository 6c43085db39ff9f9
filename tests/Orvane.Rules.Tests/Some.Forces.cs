namespace Orvane.Rules.Tests;

public static partial class Some
{
    /// <summary>A land combat unit with 2 strength points that fights and moves on land, unless the parameters say otherwise.</summary>
    public static QV_Unit unit(
        string name = "infantry",
        QV_Nation? nation = null,
        DomainType domain = DomainType.Land,
        int steps = 2,
        int attack = 3,
        int defense = 3,
        int moral = 3,
        double range = 3
    )
    {
        var unit = new QV_Unit
        {
            name = name,
            nation = nation,
            stepsMax = steps,
            stepsCurrent = steps,
            pMoveRange = range,
            pMoveRangeAltered = range,
            poolStatus = UnitStatusType.On_Map,
        };
        unit.setMoral(moral);
        unit.addMoveDomain(domain, setMain: true);
        unit.addCombatDomain(domain, attack, defense, canFight: true, isLeader: false);
        return unit;
    }

    public static QV_Unit leader(
        LeaderRankType rank = LeaderRankType.Star_1,
        LeaderHierarchyType hierarchy = LeaderHierarchyType.A,
        QV_Nation? nation = null,
        DomainType domain = DomainType.Land,
        int factor = 1,
        int moral = 2
    )
    {
        var leader = unit($"{rank} {hierarchy}", nation, domain, attack: factor, defense: factor, moral: moral);
        leader.category = UnitCategoryType.Leader;
        leader.leaderRank = rank;
        leader.leaderHierarchy = hierarchy;
        leader.addCombatDomain(domain, factor, factor, canFight: true, isLeader: true);
        return leader;
    }

    /// <summary>A ship that carries land units.</summary>
    public static QV_Unit transport(int capacity = 4, QV_Nation? nation = null, string name = "transport")
    {
        var ship = unit(name, nation, DomainType.Sea);
        ship.transportCapacity = capacity;
        ship.addTransportableDomain(DomainType.Land);
        return ship;
    }

    /// <summary>A land unit that ships can carry.</summary>
    public static QV_Unit passenger(int cost = 1, string name = "passenger", QV_Nation? nation = null)
    {
        var unit = Some.unit(name, nation);
        unit.transportCost = cost;
        unit.addTransportableInDomain(DomainType.Sea);
        return unit;
    }

    public static QV_UnitStack stack(params QV_Unit[] units)
    {
        var stack = new QV_UnitStack();
        foreach (var unit in units)
            stack.addUnit(unit);
        return stack;
    }

    public static Modificator modificator(ModificatorEffectType effect, double value = 0, bool removable = true) =>
        new(effect, ModificatorType.Alteration, ModificatorDurationType.Permanent, "", value, false) { removable = removable };
}
