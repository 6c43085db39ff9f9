namespace Orvane.Rules;

// Who is too strong for each of those around him is not too strong for all of them.
public partial class AI_Tactic
{
    /// <summary>Once everybody has his orders, those who stay around an enemy whom none of them can beat alone gather in one place, to go for
    /// him tomorrow.</summary>
    public void gatherForces()
    {
        if (!isAwake)
            return;
        var (orders, _) = marches();
        HashSet<QV_Region> aims = [.. orders.Select(order => order.objectiveReachable()).OfType<QV_Region>()];
        HashSet<QV_Unit> marching = [.. orders.SelectMany(order => order.stack!)];
        foreach (var prey in mind.strategy.regions.Where(isWorthGathering).OrderByDescending(record => pointsFor(record.region)).ToList())
            if (!aims.Contains(prey.region))
                foreach (var way in waysToGather(prey, marching))
                {
                    GM.sc.moveOrders.addOrder(way, GamePhaseType.LandMovement);
                    marching.UnionWith(way.stack!);
                }
    }

    bool isWorthGathering(AI_Region record) => record.enemyPower > 0 && isEnemyLand(record.region) && !record.region.isInBattle;

    /// <summary>None when the strongest needs nobody, or when all together would be too few.</summary>
    List<QV_StackPath> waysToGather(AI_Region prey, HashSet<QV_Unit> marching)
    {
        var armies = homesNextTo(prey.region)
            .Where(isOwnLand)
            .Select(home => (home, men: whoStays(home, marching)))
            .Where(army => army.men.hasLeader(false))
            .OrderByDescending(army => attackOf(army.men))
            .ToList();
        if (armies.Count < 2)
            return [];
        var (camp, strongest) = armies[0];
        float needed = strengthAgainst(strongest, prey.region) * oddsOfParty,
            power = attackOf(strongest);
        if (power >= needed)
            return [];
        List<QV_StackPath> ways = [];
        foreach (var (home, men) in armies.Skip(1))
        {
            var party = new QV_UnitStack(men);
            party.removeAll(
                men.withCategory(UnitCategoryType.Combat)
                    .sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Defender, ascending: true)
                    .Take(fewestWhoStay)
                    .Contains
            );
            party.removeAll(isToStay);
            if (
                party.countFor(UnitCategoryType.Combat) == 0
                || !canHold(home, men, party, prey.region)
                || AI_Operation.peacefulWay(home, camp, party) is not { } way
                || !mind.operation.hasRoom(way)
            )
                continue;
            ways.Add(way);
            power += attackOf(party);
            if (power >= needed)
                return ways;
        }
        return [];
    }
}
