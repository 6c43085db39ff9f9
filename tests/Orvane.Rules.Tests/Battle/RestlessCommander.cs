namespace Orvane.Rules.Tests;

/// <summary>
/// Moves whatever can move, towards the enemy when there is one next door: a person by hand, a computer by orders. Answers at
/// once, and pushes on wherever it may.
/// </summary>
public sealed class RestlessCommander(Func<ScenarioController> game) : PassingCommander
{
    public override Task play(QV_Phase phase)
    {
        var sc = game();
        if (!sc.players.current!.isComputer)
        {
            if (phase is ZUN_MovementPhase movement) move(sc, movement);
            return Task.CompletedTask;
        }
        if (phase is ZUN_PhaseAIComputation)
        {
            order(sc, DomainType.Land, GamePhaseType.LandMovement);
            order(sc, DomainType.Sea, GamePhaseType.NavalMovement);
        }
        else if (phase is ZUN_PhaseAerialMovement or ZUN_PhaseAerialDefenseMovement) order(sc, DomainType.Air, phase.type);
        return Task.CompletedTask;
    }

    static void order(ScenarioController sc, DomainType domain, GamePhaseType phase)
    {
        var side = sc.players.current!.nationSide;
        foreach (var region in sc.regions.regions)
        {
            var units = region.unitsAllied(side, true).withMainMoveDomain(domain);
            if (units.isEmpty) continue;
            var goal = region.neighbours.FirstOrDefault(next => next.hasEnemyUnit(side, true)) ?? anyOf(anyOf(region.neighbours).neighbours);
            if (ZUN_PathFinding.getOneValidPath(region, goal, units) is not { } path) continue;
            path.setHideOnMoveEnd(SystemUtil.randomRange(0, 1) == 0);
            if (phase == GamePhaseType.AerialMovement) units.setBombing(SystemUtil.randomRange(0, 1) == 0);
            AI.addOrder(path, phase);
        }
    }

    static QV_Region anyOf(QV_Region[] regions) => regions[SystemUtil.randomRange(0, regions.Length - 1)];

    static void move(ScenarioController sc, ZUN_MovementPhase phase)
    {
        foreach (var region in sc.regions.regions)
        {
            if (region.structure is { } built && sc.players.current!.owns(built)) advance(sc, phase, region, built.toStack.withMainMoveDomain(phase.moveDomain));
            foreach (var slot in region.anchorUnitsAllied(sc.players.current!.nationSide))
                if (!slot.isHosted) advance(sc, phase, region, slot.toStack.withMainMoveDomain(phase.moveDomain));
        }
    }

    static void advance(ScenarioController sc, ZUN_MovementPhase phase, QV_Region from, QV_UnitStack units)
    {
        units.removeAll(unit => unit.hasMoved);
        if (units.isEmpty || phase.planMove(units, sc) is not { } plan) return;
        var side = sc.players.current!.nationSide;
        bool bombs = phase is ZUN_PhaseAerialMovement && units.canGoBombing() && SystemUtil.randomRange(0, 1) == 0;
        if (bombs) units.setBombing(true);
        var goals = from.neighbours.Where(region => region.hasEnemyUnit(side, true)).DefaultIfEmpty(anyOf(from.neighbours));
        foreach (var goal in goals)
        {
            plan.add(goal);
            if (plan.endPlanningMove(goal) || (plan = phase.planMove(units, sc)) is null) return;
        }
    }

    public override Task answer(Question question)
    {
        if (question is RegionToBreakInto { phase.validRegions: { count: > 0 } open } push) push.choose(open[0]);
        else question.answerAtOnce();
        return Task.CompletedTask;
    }
}
