namespace Orvane.Rules.Tests;

/// <summary>Plays both human and computer players at random. Moves every stack that can move, towards an enemy if there is one in
/// the next region: directly for a human player, by orders for a computer player. Buys units, sometimes plays a card, answers
/// everything else at once, and advances after a victory wherever it may. All choices come from the war's own random numbers, so
/// that a loaded war continues in the same way.</summary>
public sealed class RestlessCommander(Func<ScenarioController> game) : PassingCommander
{
    public override Task play(QV_Phase phase)
    {
        var sc = game();
        if (phase is ZUN_PhasePurchase purchase)
            buy(sc, purchase);
        if (!sc.players.current!.isComputer)
        {
            if (phase is ZUN_MovementPhase movement)
                move(sc, movement);
            return Task.CompletedTask;
        }
        if (phase is ZUN_PhaseAIComputation)
        {
            order(sc, DomainType.Land, GamePhaseType.LandMovement);
            order(sc, DomainType.Sea, GamePhaseType.NavalMovement);
        }
        else if (phase is ZUN_PhaseAerialMovement or ZUN_PhaseAerialDefenseMovement)
            order(sc, DomainType.Air, phase.type);
        return Task.CompletedTask;
    }

    static void buy(ScenarioController sc, ZUN_PhasePurchase shop)
    {
        if (oneIn(2))
            shop.buyCard();
        if (oneIn(2))
            shop.buyRepair();
        foreach (var unit in shop.buyableUnitsList.toUnit())
            if (oneIn(3))
                sc.regions.regions.FirstOrDefault(region => shop.dropBoughtUnit(region, new(unit)) == null);
    }

    static bool oneIn(int number) => SystemUtil.randomRange(1, number) == 1;

    static void order(ScenarioController sc, DomainType domain, GamePhaseType phase)
    {
        var side = sc.players.current!.nationSide;
        foreach (var region in sc.regions.regions)
        {
            var units = region.unitsAllied(side, true).withMainMoveDomain(domain);
            if (units.isEmpty)
                continue;
            var goal = region.neighbours.FirstOrDefault(next => next.hasEnemyUnit(side, true))
                ?? anyOf(anyOf(region.neighbours).neighbours);
            if (ZUN_PathFinding.getOneValidPath(region, goal, units) is not { } path)
                continue;
            path.hideStackOnMoveEnd = oneIn(2);
            if (phase == GamePhaseType.AerialMovement)
                units.setBombing(oneIn(2));
            GM.sc.moveOrders.addOrder(path, phase);
        }
    }

    static QV_Region anyOf(QV_Region[] regions) => regions[SystemUtil.randomRange(0, regions.Length - 1)];

    static void move(ScenarioController sc, ZUN_MovementPhase phase)
    {
        foreach (var region in sc.regions.regions)
        {
            if (region.structure is { } built && sc.players.current!.owns(built))
                advance(sc, phase, region, built.toStack.withMainMoveDomain(phase.moveDomain));
            foreach (var slot in region.anchorUnitsAllied(sc.players.current!.nationSide))
                if (!slot.isHosted)
                    advance(sc, phase, region, slot.toStack.withMainMoveDomain(phase.moveDomain));
        }
    }

    static void advance(ScenarioController sc, ZUN_MovementPhase phase, QV_Region from, QV_UnitStack units)
    {
        units.removeAll(unit => unit.hasMoved);
        if (units.isEmpty || phase.planMove(units, sc) is not { } plan)
            return;
        var side = sc.players.current!.nationSide;
        bool bombs = phase is ZUN_PhaseAerialMovement && units.canGoBombing() && oneIn(2);
        if (bombs)
            units.setBombing(true);
        var goals = from.neighbours.Where(region => region.hasEnemyUnit(side, true)).DefaultIfEmpty(anyOf(from.neighbours));
        foreach (var goal in goals)
        {
            plan.add(goal);
            if (plan.endPlanningMove(goal) || (plan = phase.planMove(units, sc)) == null)
                return;
        }
    }

    public override Task answer(Question question)
    {
        if (question is RegionToBreakInto { phase.validRegions: { count: > 0 } open } push)
            push.choose(open[0]);
        else if (question is not CardToPlay { playableCards: { count: > 0 } hand } card || !oneIn(3) || !card.choose(hand[0]))
            question.answerAtOnce();
        return Task.CompletedTask;
    }
}
