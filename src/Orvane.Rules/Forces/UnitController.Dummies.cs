namespace Orvane.Rules;

/// <summary>Creates units that exist only for battles and calculations, such as a generic leader. They are never registered.</summary>
public partial class UnitController
{
    public static QV_Unit genericLeader(QV_Nation? nation, DomainType domain, string stamp)
    {
        var leader = new QV_Unit
        {
            name = "Battle_Generic_Leader_Name",
            shortName = "Battle_Generic_Leader_Name",
            description = "Battle_Generic_Leader_Desc",
            nation = nation,
            category = UnitCategoryType.Leader,
            leaderRank = LeaderRankType.Star_1,
            isGenericLeader = true,
            mainMoveDomain = domain,
            stamp = stamp,
        };
        leader.addCombatDomain(domain, 0, 0, canFight: true, isLeader: true);
        leader.addCombatDomainAltered(domain, 0, 0, canFight: true, isLeader: true);
        return leader;
    }

    public static QV_UnitStack dummyStack(QV_Nation? nation, DomainType moveAtkDomain, int count)
    {
        var stack = new QV_UnitStack();
        for (int i = 0; i < count; i++)
        {
            var unit = new QV_Unit
            {
                nation = nation,
                mainMoveDomain = moveAtkDomain,
                stepsMax = 99,
                stepsCurrent = 99,
            };
            unit.addCombatDomain(moveAtkDomain, 0, 0, canFight: true, isLeader: true);
            stack.addInOrder(unit);
        }
        return stack;
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(u))]
    public static QV_Unit? dummyUnit(QV_Unit? u, DomainType atkDomain)
    {
        var dummy = likeness(u);
        dummy?.addCombatDomain(atkDomain, 0, 0, canFight: true, isLeader: false);
        return dummy;
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(u))]
    public static QV_Unit? dummyUnit(QV_Unit? u)
    {
        var dummy = likeness(u);
        if (dummy != null)
            dummy.pCombatDomains = [.. u!.currentCombatDomains ?? []];
        return dummy;
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(u))]
    static QV_Unit? likeness(QV_Unit? u) =>
        u == null
            ? null
            : new()
            {
                name = u.name,
                shortName = u.shortName,
                nation = u.nation,
                mainMoveDomain = u.mainMoveDomain,
                damagePerHit = 1,
            };
}
