namespace Orvane.Rules.Tests;

/// <summary>Moves whatever can move, towards the enemy when there is one next door. Answers at once, and pushes on wherever it may.</summary>
public sealed class RestlessCommander(Func<ScenarioController> game) : PassingCommander
{
    public override Task play(QV_Phase phase)
    {
        if (phase is ZUN_MovementPhase movement) move(game(), movement);
        return Task.CompletedTask;
    }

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
        var goals = from.neighbours.Where(region => region.hasEnemyUnit(side, true)).DefaultIfEmpty(from.neighbours[SystemUtil.randomRange(0, from.neighbours.Length - 1)]);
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
