using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

// Sends units without a task to take empty or weakly defended regions next to them, when all other orders are given.
public partial class AI_Tactic
{
    const int fewestWhoStay = 2,
        fewestInParty = 3;

    /// <summary>How many times as strong as the enemy a part of an army must be to attack. This is less than for a whole army, because the
    /// units that stay behind still hold their region if the attack fails.</summary>
    const float oddsOfParty = 1.5f;

    /// <summary>Units in their own region can hold it against an enemy that is up to this many times as strong as they are.</summary>
    public const float oddsOfThoseWhoStay = 2;

    /// <summary>Takes neighbouring enemy land: an empty region with one unit, a defended one with a part of an army. This part may include
    /// units whose orders would only take them to another region of their own side.</summary>
    public void takeLandNextDoor()
    {
        var (orders, conquests) = marches();
        HashSet<QV_Region> aims = [.. orders.Select(order => order.objectiveReachable()).OfType<QV_Region>()];
        HashSet<QV_Unit> marching = [.. orders.SelectMany(order => order.stack!)],
            busy =

            [
                .. conquests
                    .Concat(orders.Where(order => order.objective == side.mainNation?.capital || isSea(order.objective!)))
                    .SelectMany(order => order.stack!),
            ];
        foreach (var prey in mind.strategy.regions.OrderBy(record => record.enemyPower))
        {
            if (!isEnemyLand(prey.region) || prey.region.isInBattle || aims.Contains(prey.region))
                continue;
            if ((isOpen(prey.region) ? wayOfTheWeakest(prey.region, marching) : wayOfParty(prey, marching, busy)) is not { } way)
                continue;
            turnRound(way, orders);
            marching.UnionWith(way.stack!);
            busy.UnionWith(way.stack!);
        }
        heldBack.ExceptWith(marching);
    }

    bool isOpen(QV_Region region) => region.unitsEnemy(side, inStructureUnits: true).countFor(UnitCategoryType.Combat) == 0;

    static IEnumerable<QV_Region> homesNextTo(QV_Region prey) =>
        prey.neighbours.Where(home => home.domain == DomainType.Land && !home.isInBattle);

    QV_StackPath? wayOfTheWeakest(QV_Region open, HashSet<QV_Unit> marching) =>
        (
            from home in homesNextTo(open)
            from unit in whoMayLeave(home, marching)
            orderby unit.powerIndex(DomainType.Land, BattleRole.Attacker)
            select wayTo(open, home, new QV_UnitStack(unit))
        ).FirstOrDefault(way => way != null);

    /// <summary>The combat units in the region that can be sent away. The last two must stay, or the last three in a siege. Guards can
    /// leave only if there are more than four units, and units whose role is to stay never can.</summary>
    IEnumerable<QV_Unit> whoMayLeave(QV_Region home, HashSet<QV_Unit> marching)
    {
        var men = whoStays(home, marching).withCategory(UnitCategoryType.Combat);
        return men.count > (mind.operation.isBesieging(home) ? fewestBesiegers : fewestWhoStay) ? men.Where(isFree) : [];

        bool isFree(QV_Unit unit) =>
            (men.count > smallestWatch || !mind.operation.getAIUnit(unit).isLeftBehindDefenseStack) && !isToStay(unit);
    }

    bool isToStay(QV_Unit unit) => mind.behaviour.getAIProfileForUnit(unit, null).aiRole.neverMoves;

    QV_UnitStack whoStays(QV_Region home, HashSet<QV_Unit> marching)
    {
        var men = home.unitsAllied(side, false).withMainMoveDomain(DomainType.Land);
        men.removeAll(unit => marching.Contains(unit) || !AI_Operation.canLead(unit) || !unit.isSupplied());
        return men;
    }

    /// <summary>The path on which a part of a neighbouring army can take the region. This part consists of the best units, but no more than
    /// are needed, under the weakest leader who can command them. If no leader can command enough units alone, several leaders go together.
    /// Null when no army can do it.</summary>
    QV_StackPath? wayOfParty(AI_Region prey, HashSet<QV_Unit> marching, HashSet<QV_Unit> busy)
    {
        foreach (var home in homesNextTo(prey.region))
        {
            var army = whoStays(home, busy);
            var leaders = army.withCategory(UnitCategoryType.Leader);
            int men = army.countFor(UnitCategoryType.Combat);
            if (leaders.isEmpty || !seesPrey(leaders[0]!, men))
                continue;
            foreach (var command in commands(leaders))
                if (
                    partyOf(command, army, prey) is { } party
                    && canHold(home, whoStays(home, marching), party, prey.region)
                    && !risksTheKing(party, prey.region)
                    && wayTo(prey.region, home, party) is { } way
                )
                    return way;
        }
        return null;
    }

    /// <summary>Returns the leaders who could command an attack: each one alone, the weakest first, then the best two together, the best
    /// three, and so on.</summary>
    static IEnumerable<List<QV_Unit>> commands(QV_UnitStack leaders)
    {
        List<QV_Unit> all = [.. leaders.sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: true)];
        foreach (var leader in all)
            yield return [leader];
        for (int together = 2; together <= all.Count; together++)
            yield return all[^together..];
    }

    /// <summary>Whether the leader notices that a region next door can be taken. A leader whose own order was cancelled this turn, because
    /// the front needs its units, always notices it.</summary>
    bool seesPrey(QV_Unit leader, int men) =>
        mind.behaviour.getAIProfileForUnit(leader, null).aiRole is { neverMoves: false } role
        && (heldBack.Contains(leader) || role.isAlert(men));

    QV_UnitStack? partyOf(List<QV_Unit> leaders, QV_UnitStack army, AI_Region prey)
    {
        var party = new QV_UnitStack(leaders);
        float needed = strengthAgainst(army, prey.region) * oddsOfParty;
        foreach (var unit in bestMen(leaders, army, prey.region))
        {
            party.addInOrder(unit);
            if (party.count > fewestInParty && attackOf(party) > needed)
                return party;
        }
        return null;
    }

    /// <summary>The strongest units of the army, as many as the leaders can command and as there is room for.</summary>
    IEnumerable<QV_Unit> bestMen(List<QV_Unit> leaders, QV_UnitStack army, QV_Region aim) =>
        army.withCategory(UnitCategoryType.Combat)
            .sortByMoralAndPowerIndex(DomainType.Land, BattleRole.Attacker, ascending: false)
            .Take(Math.Min(leaders.Sum(AI_Operation.followersFor), aim.isDifficult ? mind.operation.roomIn(aim) : int.MaxValue));

    /// <summary>Whether the units that stay can hold the region against all neighbouring enemies except the one that is attacked. Outside
    /// the capital this does not matter if the attacked side is about to win the war.</summary>
    bool canHold(QV_Region home, QV_UnitStack army, QV_UnitStack party, QV_Region prey)
    {
        bool isCapital = home == side.mainNation?.capital;
        if (isAboutToWin(prey.nationSide) && !isCapital)
            return true;
        var rest = new QV_UnitStack(army);
        rest.removeAll(unit => party.contains(unit));
        return rest.countFor(UnitCategoryType.Combat) >= (isCapital ? smallestWatch : fewestWhoStay)
            && defenceOf(rest) * oddsOfThoseWhoStay >= mind.strategy.strongestNextTo(home, except: prey);
    }

    static QV_StackPath? wayTo(QV_Region prey, QV_Region home, QV_UnitStack party)
    {
        var way = new QV_StackPath(home, prey, party);
        way.updateSelectionStatesAndCost();
        return
            way.state(prey)
                is MoveSelectedConquer
                    or MoveSelectedPass
                    or MoveSelectedBattle
                    or MoveSelectedCrush
                    or MoveSelectedCrushNoCombatUnit
                    or MoveSelectedSiege
            ? way
            : null;
    }
}
