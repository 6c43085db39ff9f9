using Orvane.Rules;

namespace Orvane.Soak;

/// <summary>Does at random whatever the rules allow, and so reaches situations that no player would look for.</summary>
sealed class RandomCommander(ScenarioController sc) : ICommander
{
    const int longestWay = 4;

    QV_NationSide side => sc.players.current!.nationSide!;

    internal static bool chance(int percent) => SystemUtil.randomRange(1, 100) <= percent;

    internal static T any<T>(IReadOnlyList<T> items) => items[SystemUtil.randomRange(0, items.Count - 1)];

    public Task play(QV_Phase phase)
    {
        switch (phase)
        {
            case ZUN_MovementPhase movement:
                move(movement);
                break;
            case ZUN_PhasePurchase shop:
                buy(shop);
                break;
            case ZUN_PhaseMaintenance upkeep:
                pay(upkeep);
                break;
            case ZUN_PhaseReplacement replacement:
                replace(replacement);
                break;
        }
        return Task.CompletedTask;
    }

    void move(ZUN_MovementPhase phase)
    {
        foreach (var stack in stacks(phase.moveDomain).Where(_ => chance(70)).ToList())
        {
            var units = chance(80) ? stack : new QV_UnitStack(stack.Where(_ => chance(50)));
            units.removeAll(unit => unit.hasMoved || unit.isDead);
            if (units.isEmpty)
                continue;
            if (phase is ZUN_PhaseAerialMovement)
                units.setBombing(units.canGoBombing() && chance(50));
            if (phase.planMove(units, sc) is { } plan)
                walk(plan);
        }
    }

    List<QV_UnitStack> stacks(DomainType domain)
    {
        List<QV_UnitStack> found = [];
        foreach (var region in sc.regions.regions)
        foreach (var list in region.stacks(true))
            if (side.contains(list.toStack().nation))
            {
                found.Add(list.toStack().withMainMoveDomain(domain));
                found.Add(list.toStack().transportedUnits().withMainMoveDomain(domain));
            }
        found.RemoveAll(stack => stack.isEmpty);
        return found;
    }

    static void walk(MovementManager plan)
    {
        for (int steps = SystemUtil.randomRange(1, longestWay); steps > 0; steps--)
            if (plan.path?.lastItem?.neighbours is { Length: > 0 } open)
                plan.add(any(open));

        if (plan.path?.lastItem is not { } goal)
            return;
        if (chance(30) && goal.structure is { } structure && plan.endPlanningMove(structure))
            return;
        if (chance(30) && goal.stacks(true) is { Count: > 0 } others && plan.endPlanningMove(any(others).toStack()))
            return;
        if (plan.isBuildingMove)
            plan.endPlanningMove(goal);
    }

    void buy(ZUN_PhasePurchase shop)
    {
        foreach (var unit in shop.buyableUnitsList.shuffled())
            if (chance(30) && sc.regions.regions.Where(region => region.canProduce(unit)).ToList() is { Count: > 0 } places)
                shop.dropBoughtUnit(any(places), new QV_UnitStack(unit));
        while (chance(50) && shop.buyRepair() == null) { }
        while (chance(30) && shop.buyCard() == null) { }
    }

    void pay(ZUN_PhaseMaintenance upkeep)
    {
        foreach (var stack in upkeep.stackListForDomain(DomainType.All))
            if (chance(80))
                upkeep.pay(stack);
            else if (stack.randomUnit() is { } unit)
                upkeep.disbandUnit(stack, unit);
    }

    void replace(ZUN_PhaseReplacement replacement)
    {
        foreach (var unit in replacement.updateWeakenedUnits(sc).Values.SelectMany(units => units).ToList())
            if (chance(70))
                replacement.replaceUnit(unit);
    }

    /// <summary>Whether the question leaves nothing to choose. Such a question should not be asked.</summary>
    static bool isPointless(Question question) =>
        question switch
        {
            CardToPlay card => card.playableCards.count == 0,
            CardsQuestion cards => cards.cards.count == 0,
            CardsToOrder order => order.cards.count == 0,
            BattleVictim victim => victim.units.isEmpty,
            RegionToFight fight => fight.regions.count == 0,
            UserSelectionRequest request => request.numSelectable == 0,
            _ => false,
        };

    public Task answer(Question question)
    {
        if (isPointless(question))
            throw new InvalidOperationException($"{question} leaves nothing to choose");
        switch (question)
        {
            case CardToPlay card:
                card.choose(card.playableCards is { count: > 0 } playable && (card.mustPlay || chance(60)) ? any(playable.ToList()) : null);
                break;
            case CardsQuestion cards:
                cards.choose(cards.cards.OrderBy(_ => SystemUtil.randomRange(0, 999)).Take(SystemUtil.randomRange(cards.min, cards.max)));
                break;
            case CardsToOrder order:
                order.choose(order.cards.OrderBy(_ => SystemUtil.randomRange(0, 999)));
                break;
            case BattleVictim victim:
                victim.choose(victim.units.randomUnit());
                break;
            case RangeToFight range:
                range.choose(chance(50));
                break;
            case RegionToFight fight:
                fight.choose(any(fight.regions.ToList()));
                break;
            case RegionToBreakInto push:
                push.choose(push.phase.validRegions is { count: > 0 } open && chance(70) ? any(open.ToList()) : null);
                break;
            case UserSelectionRequest request:
                request.selectRandomItems(SystemUtil.randomRange(request.minSelectedItems, request.maxSelectedItems));
                break;
        }
        if (!question.isAnswered)
            question.answerAtOnce();
        return Task.CompletedTask;
    }
}
