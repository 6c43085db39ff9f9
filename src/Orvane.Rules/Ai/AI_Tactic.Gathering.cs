namespace Orvane.Rules;

// Gathers armies against enemies that are too strong for each of them alone, but not for all together.
public partial class AI_Tactic
{
    /// <summary>Sends armies without orders to one region if they are around an enemy that is too strong for each of them, so that they can
    /// attack together next turn. Call this when all other orders are given.</summary>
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

    /// <summary>The paths on which the armies around this enemy go to the strongest one among them. Empty when the strongest army can
    /// attack alone, or when all together would be too weak.</summary>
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
