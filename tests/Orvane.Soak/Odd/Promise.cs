using Orvane.App;
using Orvane.Rules;
using static Orvane.Rules.RegionState;

namespace Orvane.Soak;

/// <summary>Remembers what the map says about a march before the stack is dropped, and checks afterwards whether it has come true.</summary>
/// <param name="words">The text beside the pointer.</param>
sealed class Promise(ScenarioController sc, MovementManager plan, QV_Region goal, string words)
{
    readonly QV_NationSide side = sc.players.current!.nationSide!;
    readonly RegionState state = plan.state;
    readonly QV_UnitStack army = new(plan.movingStack);
    readonly bool allArrive = !plan.path!.embark || !plan.unitsWillBeLeftBehind,
        goesAboard = plan.path.embark,
        isHidden = plan.movingStack.isHidden(),
        meetsHidden = goal.hasHiddenEnemyUnit(sc.players.current!.nationSide),
        wasInBattle = goal.isInBattle,
        takesOnlyGoal = plan.path.count == 2 && plan.path.state(0) != MoveSelectedCrush,
        stays = plan.path.count == 1,
        isSecret =
            goal.unitsEnemy(sc.players.current!.nationSide, false) is var others
            && StackFace.hidesKind(others, sc.nationSides.sideFor(others), sc);
    readonly int garrison = goal.whoComesOutAgainst(sc.players.current!.nationSide).count;
    readonly int points = sc.players.current!.victoryPoints;
    readonly List<QV_Unit> enemies = goal.unitsEnemy(sc.players.current!.nationSide, true).toUnit();
    readonly string text = $"{OddWatch.named(plan.movingStack)} {plan.path.pathToString(" > ", false, true, true)}";

    public override string ToString() => text;

    public IEnumerable<string> broken(bool moved)
    {
        if (!moved)
            return [$"refused when it was let go: {text}"];
        // Aircraft may be shot down or turn back on the way.
        if (plan.moveDomain == DomainType.Air)
            return [];
        return faults().Select(fault => $"{fault}: {text}");
    }

    IEnumerable<string> faults()
    {
        if (army.Any(unit => unit.isDead))
            yield return "somebody died on the march";
        else if (allArrive && army.Any(unit => sc.regions.regionWith(unit, true, true) != goal))
            yield return "somebody did not arrive";
        if (allArrive && goesAboard && !army.insideTransport)
            yield return "not all are aboard";
        if (state == MoveSelectedBattle && !goal.isInBattle)
            yield return "no battle";
        if (state == MoveSelectedSiege && !ZUN_PhaseSiege.hasSiege(goal, false))
            yield return "no siege";
        bool takes = state is MoveSelectedConquer or MoveSelectedCrush or MoveSelectedCrushNoCombatUnit;
        if (takes && !isHidden && goal.domain == DomainType.Land && goal.nationSide != side)
            yield return "the land was not taken";
        // On a longer path the stack may take other regions too, which bring points of their own. So does the region that it leaves, if it
        // overruns enemies there.
        if (
            state is MoveSelectedConquer or MoveSelectedSiege
            && takesOnlyGoal
            && side.victoryPoints - points is not 0 and var won
            && !words.Contains(Sums.change(won))
        )
            yield return $"{won} points that the map did not announce";
        if (state is MoveSelectedPass or MoveSelectedSiege or MoveSelectedConquer && goal.isInBattle && !wasInBattle && !meetsHidden)
            yield return "an unforeseen battle";
        if (state is MoveSelectedPass or MoveSelectedSiege or MoveSelectedBattle && enemies.Exists(unit => unit.isDead))
            yield return "enemies died without a fight";
        // If the last region that was added to the plan was refused, the text beside the pointer describes that region, not the goal.
        if (StateIcons.isRefusal(state))
            yield break;
        if (
            army.mainMoveDomain == DomainType.Land
            && army.needsSupply()
            && goal is { domain: DomainType.Land, isInBattle: false }
            && allArrive
            && !stays
        )
            if (!army.insideHost && isFed() == words.Contains(L.str("March_NoSupply")))
                yield return $"supply comes: {isFed()}, and the map announced: {words}";
        if (state == MoveSelectedBattle && goal.isInBattle && !wasInBattle && !meetsHidden && !isSecret && garrison == 0 && allArrive)
        {
            var (own, others) = FightDetails.forces(goal, isSiege: false, sc);
            var way = goal.connectionWith(own.withoutMainMoveDomain(DomainType.Air).lastMovementPathPreLastItem());
            if (BattleWords.advantage(goal, way, own, others, sc) is var real && !words.Contains(real))
                yield return $"the strength in battle is not what the map announced: {real} instead of {words}";
        }
    }

    /// <summary>Whether supply would reach the region if the turn began now.</summary>
    bool isFed()
    {
        var regions = sc.regions.regions;
        bool[] before = [.. regions.Select(region => region.pSupplied)];
        sc.phases.the<ZUN_PhaseSupply>().updateRegions(sc);
        bool isFed = goal.isSupplied() || !sc.phases.the<ZUN_PhaseSupply>().isActive(sc);
        foreach (var (i, was) in before.Index())
            regions[i].setSupplied(was);
        return isFed;
    }
}
