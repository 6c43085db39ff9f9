using Orvane.Rules;
using static Orvane.Rules.RegionState;

namespace Orvane.Soak;

/// <summary>A human player with a simple plan, to see how the computer players deal with it. A computer player buys for him and answers
/// his questions. "rush": all armies go to the nearest enemy capital, aboard ships if there is no way by land. "land": the same, but
/// always by ship. "towns": all armies go to the towns that win him the war. "forts": to the nearest fortress of another player.
/// "modest": he holds his regions with one unit in each town and wherever the enemy could win three points, takes neighbouring regions
/// that are empty or weak, from islands by ship, and drives weaker fleets from his coasts. "idle": nothing moves. In all other plans he
/// sends leaders to units without one.</summary>
sealed partial class PlainPerson(ScenarioController sc, QV_Player player, string plan) : ICommander
{
    public static readonly string[] plans = ["rush", "land", "towns", "forts", "modest", "idle"];

    const double strongEnough = 1.5;
    const int fewestBesiegers = 3,
        fewestWithLeader = 3,
        progress = 10;

    readonly ComputerCommander helper = new(sc, player);
    readonly HashSet<QV_Region> homeland = [.. sc.regions.regions.Where(region => region.isAllied(player.nationSide))];

    QV_NationSide side => player.nationSide!;
    QV_Region? home => side.mainNation?.capital;

    public async Task play(QV_Phase phase)
    {
        if (phase is ZUN_PhasePurchase or ZUN_PhaseReplacement)
            await helper.play(phase);
        else if (phase is ZUN_PhaseNavalMovement && sails)
            sail();
        else if (phase is ZUN_PhaseNavalMovement && plan == "modest")
        {
            if (isIsland)
                ferry();
            clearShores();
        }
        else if (phase is ZUN_PhaseLandMovement && plan != "idle")
            march();
    }

    public Task answer(Question question) => helper.answer(question);

    void march()
    {
        if (sails)
            land();
        if (plan == "modest" && isIsland)
            landWhereWeak();
        spreadLeaders();
        if (plan == "modest")
            postSentries();
        var steps = plan == "modest" ? stepsTo(front(), DomainType.Land) : stepsTo(goals(), DomainType.Land);
        foreach (var from in sc.regions.regions.ToList())
        {
            bool besieges = ZUN_PhaseSiege.hasSiege(from, withModificators: false) && !side.contains(from.structure?.nation);
            if (from.domain != DomainType.Land || from.isInBattle || besieges)
                continue;
            var army = from.unitsAllied(side, false).withMainMoveDomain(DomainType.Land);
            army.removeAll(unit => unit.isDead || unit.hasMoved || !unit.canMove() || unit.moveRange(true) == 0);
            if (plan == "modest")
                takeEmptyLand(army, from);
            leaveGuard(army, from);
            if (army.countFor(UnitCategoryType.Combat) == 0)
                continue;
            if (sails && homeland.Contains(from))
                embark(army, from);
            else if (plan == "modest")
                takeNextDoor(army, from, steps);
            else
                advance(army, from, steps);
        }
    }

    /// <summary>Sends leaders who are not needed to stacks without one, because these cannot attack.</summary>
    void spreadLeaders()
    {
        List<QV_Region> places = [.. sc.regions.regions.Where(region => region.domain == DomainType.Land && !region.isInBattle)];
        foreach (var camp in places.Where(isLeaderless).OrderByDescending(menIn).ToList())
        foreach (var from in places)
            if (
                menOf(from).withCategory(UnitCategoryType.Leader).OrderByDescending(leader => leader.leaderRank).ElementAtOrDefault(1)
                    is { hasMoved: false } second
                && new QV_UnitStack(second) is var alone
                && ZUN_PathFinding.regionStatesForStackMovement(alone).GetValueOrDefault(camp) == MoveSelectedPass
                && go(alone, from, camp)
            )
                break;

        bool isLeaderless(QV_Region region) => menIn(region) >= fewestWithLeader && !menOf(region).hasLeader(false);
        int menIn(QV_Region region) => menOf(region).countFor(UnitCategoryType.Combat);
        QV_UnitStack menOf(QV_Region region) => region.unitsAllied(side, false).withMainMoveDomain(DomainType.Land);
    }

    void leaveGuard(QV_UnitStack army, QV_Region from)
    {
        if (
            (plan == "modest" ? from.hasStructure || isWorthHolding(from) : from == home)
            && army.FirstOrDefault(unit => unit.isCombat) is { } guard
        )
            army.removeUnit(guard);
    }

    void advance(QV_UnitStack army, QV_Region from, Dictionary<QV_Region, int> steps)
    {
        var best = ZUN_PathFinding
            .regionStatesForStackMovement(army)
            .Where(one => one.Key != from && steps.ContainsKey(one.Key) && isOpen(army, one.Key, one.Value))
            .Select(one => (region: one.Key, gain: gain(one.Key, one.Value)))
            .OrderByDescending(one => one.gain)
            .FirstOrDefault();
        if (best.gain > 0)
            go(army, from, best.region);

        int gain(QV_Region region, RegionState state) =>
            (steps.GetValueOrDefault(from, sc.regions.count) - steps[region]) * progress
            + (state == MoveSelectedPass ? 0 : region.strategicImportance + region.income + (region.hasStructure ? progress / 2 : 0));
    }

    /// <summary>Whether the region belongs to another player. Sides without a player are left in peace.</summary>
    bool isPrey(QV_Region region) =>
        region.domain == DomainType.Land && region.nationSide is { } owner && owner != side && sc.players.with(owner) != null;

    bool isFront(QV_Region region) => region.isAllied(side) && region.neighbours.Any(isPrey);

    IEnumerable<QV_Region> front() => sc.regions.regions.Where(isFront);

    static bool go(QV_UnitStack army, QV_Region from, QV_Region to) =>
        ZUN_PathFinding.getOneValidPath(from, to, army, []) is { } path && new MovementManager(GM.sc).move(path);

    bool isOpen(QV_UnitStack army, QV_Region region, RegionState state) =>
        state switch
        {
            MoveSelectedPass or MoveSelectedConquer or MoveSelectedCrush or MoveSelectedCrushNoCombatUnit => true,
            MoveSelectedSiege => army.countFor(UnitCategoryType.Combat) >= fewestBesiegers,
            MoveSelectedBattle => army.powerIndex(BattleRole.Attacker) > strongEnough * defence(region),
            _ => false,
        };

    int defence(QV_Region region) =>
        region.unitsEnemy(side, inStructureUnits: region.structure is { isFortification: false }).powerIndex(BattleRole.Defender);

    /// <summary>The regions that the plan aims at: every fortress, the towns that win the war, or the nearest enemy capital.</summary>
    IEnumerable<QV_Region> goals()
    {
        if (plan == "forts")
            return sc.regions.regions.Where(region => region.structure is { isFortification: true } && isPrey(region));
        if (plan == "towns")
            return from aim in sc.current!.victoryConditions(VictoryConditionType.OccupiedZone).OfType<OccupiedZoneVictoryCondition>()
                where aim.occupyingSide == side
                from town in aim.occupiedStructures
                where sc.regions.withStructure(town) is { } place && !place.isAllied(side)
                select sc.regions.withStructure(town)!;

        var way = stepsTo(new[] { home }.OfType<QV_Region>(), sails ? DomainType.All : DomainType.Land);
        return sc
            .players.Select(enemy => enemy.nationSide?.mainNation?.capital)
            .OfType<QV_Region>()
            .Where(capital => !capital.isAllied(side) && way.ContainsKey(capital))
            .OrderBy(capital => way[capital])
            .Take(1);
    }

    /// <summary>The distance of every region from the nearest goal, in regions, by land alone, by sea alone, or by both.</summary>
    static Dictionary<QV_Region, int> stepsTo(IEnumerable<QV_Region> goals, DomainType by)
    {
        var steps = goals.Distinct().ToDictionary(goal => goal, _ => 0);
        Queue<QV_Region> edge = new(steps.Keys);
        while (edge.TryDequeue(out var from))
            foreach (var next in from.neighbours)
                if ((by == DomainType.All || next.domain == by) && steps.TryAdd(next, steps[from] + 1))
                    edge.Enqueue(next);
        return steps;
    }
}
