namespace Orvane.Rules.Tests;

/// <summary>Random armies of every kind of unit, with or without leaders, some of them aboard ships.</summary>
public sealed class RandomArmies(int seed)
{
    readonly Random chance = new(seed);

    bool oneIn(int number) => chance.Next(number) == 0;

    public QV_Unit[] army(DomainType domain)
    {
        List<QV_Unit> units = [];
        for (int i = chance.Next(1, 9); i > 0; i--)
            units.Add(unit(domain));
        if (!oneIn(3))
            units.Add(leader(domain));
        for (int i = chance.Next(3); i > 0; i--)
            units.Add(support(domain));
        return [.. units];
    }

    QV_Unit unit(DomainType domain)
    {
        var role = chance.GetItems(Enum.GetValues<UnitRoleType>(), 1)[0];
        var unit = Some.fighter(domain, chance.Next(10), chance.Next(6), chance.Next(1, 5), role);
        if (oneIn(4))
            unit.addCombatDomain(DomainType.Air, chance.Next(10), chance.Next(10), canFight: true, isLeader: false);
        unit.pIsElite = oneIn(6);
        unit.isGuard = oneIn(8);
        unit.isBunker = domain == DomainType.Land && oneIn(20);
        unit.isHeavy = oneIn(5);
        unit.isAntiCavalry = oneIn(8);
        unit.isStealth = oneIn(8);
        unit.destroyAfterAttack = oneIn(10);
        unit.successAttackIsPanic = oneIn(10);
        unit.successAttackIsLoss = oneIn(10);
        unit.damagePerHit = oneIn(6) ? 2 : 1;
        unit.damageIfPanic = oneIn(10) ? 1 : 0;
        unit.isAntiAircraft = domain != DomainType.Air && oneIn(5);
        if (domain == DomainType.Sea)
            fitOut(unit);
        return unit;
    }

    void fitOut(QV_Unit ship)
    {
        ship.isSubmarine = oneIn(5);
        ship.isAntiSubmarine = oneIn(5);
        if (!oneIn(3))
            return;
        bool carrier = ship.isAircraftCarrier = oneIn(2);
        ship.transportCapacity = 3;
        ship.addTransportableDomain(carrier ? DomainType.Air : DomainType.Land);
        for (int i = 0; i < 2; i++)
        {
            var aboard =
                carrier ? unit(DomainType.Air)
                : oneIn(4) ? leader(DomainType.Land)
                : unit(DomainType.Land);
            if (carrier)
                aboard.addCombatDomain(DomainType.Sea, chance.Next(10), chance.Next(10), canFight: true, isLeader: false);
            aboard.transportCost = 1;
            aboard.addTransportableInDomain(DomainType.Sea);
            Assert.True(ship.addTransportedUnit(aboard));
        }
    }

    QV_Unit leader(DomainType domain) =>
        Some.leader((LeaderRankType)chance.Next(1, 5), domain: domain, factor: chance.Next(5), moral: chance.Next(4));

    static QV_Unit support(DomainType domain)
    {
        var unit = Some.unit("support", domain: domain, steps: 1);
        unit.category = UnitCategoryType.Support;
        return unit;
    }
}
