using System.Numerics;
using Orvane.Rules;
using static Orvane.Rules.RegionState;
using static Orvane.Soak.RandomCommander;

namespace Orvane.Soak;

/// <summary>A simulated human player who makes legal moves that computer players never make, with the same calls as a drag on the map. For
/// example, he sends generals aboard in a port, leaves units or leaders alone, empties towns, and attacks by land and air at once. For
/// everything else he chooses at random among the moves that are allowed.</summary>
sealed class OddPerson(ScenarioController sc, OddWatch watch, OddWar war) : ICommander
{
    const int mostOrders = 16,
        longestWay = 3,
        cardsDealt = 4;

    readonly RandomCommander usual = new(sc);
    readonly Chart chart = new(sc);

    QV_NationSide side => sc.players.current!.nationSide!;

    public async Task answer(Question question)
    {
        await war.leavesAt(question);
        watch.note($"is asked for {question.GetType().Name}");
        await usual.answer(question);
    }

    public async Task play(QV_Phase phase)
    {
        if (war.wasLeftIn(phase))
            return;
        if (phase is ZUN_PhasePurchase)
            deal();
        if (phase is not ZUN_MovementPhase movement)
        {
            await usual.play(phase);
            return;
        }
        for (int orders = SystemUtil.randomRange(2, mostOrders); orders > 0; orders--)
        {
            if (await war.leavesIn(phase))
                return;
            await (
                SystemUtil.randomRange(1, 5) switch
                {
                    1 => useHarbour(),
                    2 => giveOrder(movement),
                    _ => march(movement),
                }
            );
            watch.look();
        }
    }

    /// <summary>Draws some cards, so that in time every card comes into every player's hand.</summary>
    void deal()
    {
        var player = sc.players.current!;
        player.updateDeck(sc.current);
        foreach (
            var card in player.deck.Where(card => card.canBeDrawn).OrderBy(_ => SystemUtil.randomRange(0, 9999)).Take(cardsDealt).ToList()
        )
            player.drawCard(card);
    }

    /// <summary>The stacks that can move in this domain. The units of each are in one place: in the
    /// open, in a town, or aboard one ship.</summary>
    List<QV_UnitStack> stacks(DomainType domain)
    {
        List<QV_UnitStack> places =
        [
            .. from region in sc.regions.regions from slot in region.anchorUnitsAllied(side) select slot.toStack,
            .. from town in sc.structures where side.contains(town.nation) select town.toStack,
        ];
        places.AddRange([.. from place in places from ship in place where ship.transportedCount > 0 select ship.transportedUnits!]);
        return [.. from place in places let able = place.withoutDead().withMoveDomain(domain) where !able.isEmpty select able];
    }

    /// <summary>Returns all units of the stack, one of them, only the leaders, all except the leaders, or some at random.</summary>
    static QV_UnitStack partOf(QV_UnitStack stack)
    {
        var part = SystemUtil.randomRange(1, 9) switch
        {
            <= 4 => new QV_UnitStack(stack),
            5 => new QV_UnitStack(stack.randomUnit()),
            6 => stack.withCategory(UnitCategoryType.Leader),
            7 => new QV_UnitStack(stack.Where(unit => !unit.isLeader)),
            _ => new QV_UnitStack(stack.Where(_ => chance(50))),
        };
        return part.isEmpty ? new QV_UnitStack(stack) : part;
    }

    bool isNearEnemies(QV_Region? region) => region?.neighbours.Any(next => next.hasEnemyUnit(side, true)) == true;

    /// <summary>Returns a random stack, usually one near an enemy or a port, because most others are where nothing happens.</summary>
    QV_UnitStack? someStack(DomainType domain)
    {
        var all = stacks(domain);
        if (all.Count == 0)
            return null;
        var interesting = all.FindAll(stack =>
            sc.regions.regionWith(stack[0], true, true) is { } here && (here.hasPort || isNearEnemies(here))
        );
        return any(interesting.Count > 0 && chance(80) ? interesting : all);
    }

    async Task march(ZUN_MovementPhase phase)
    {
        if (someStack(phase.moveDomain) is not { } stack)
            return;
        var plan = phase.planMove(partOf(stack), sc);
        for (int steps = chance(15) ? 0 : SystemUtil.randomRange(1, longestWay); steps > 0; steps--)
            if (plan.path?.lastItem?.neighbours is { Length: > 0 } open)
            {
                var enemies = open.Where(next => next.hasEnemyUnit(side, true)).ToList();
                plan.add(any<QV_Region>(enemies.Count > 0 && chance(70) ? enemies : open));
                if (chance(50))
                    plan.shorten();
            }
        if (plan.path?.lastItem is { } goal && plan.canEndIn(goal))
            await letGo(plan, goal);
    }

    /// <summary>Ends a planned march in its last region, as if the player released the stack there: on another stack of his side, on a
    /// town, or on open ground. Then checks that the result is the one that the map had announced.</summary>
    async Task letGo(MovementManager plan, QV_Region goal)
    {
        var town = side.contains(goal.structure?.nation) ? goal.structure : null;
        bool isInside = town?.contains(plan.movingStack[0]) == true && plan.path is { count: 1 },
            isShut = town?.closedBy(side) != null || plan.isShutOffBySiege(town),
            isOpen = !isShut && town?.acceptPhysical(plan.movingStack) == true;
        if (plan.path!.toPort && isShut)
            return;
        bool isPeaceful = MovementManager.selectionStatePass(plan.state) || plan.state is MoveSelectedSiege or MoveSelectedBlockade;
        var friends = goal.anchorUnitsAllied(side)
            .Select(slot => slot.toStack)
            .Where(others => !others.insideStructure && !others.containsAtLeastOne(plan.movingStack))
            .Where(others => MovementManager.allowedInteraction(plan.movingStack, others, out _) != AnchorInteractionType.None)
            .ToList();

        var promise = new Promise(sc, plan, goal, chart.wordsFor(plan, goal));
        watch.note($"lets go: {promise}");
        watch.foresee(plan.path);
        bool moved =
            plan.path.toPort || isPeaceful && isOpen && !isInside && chance(40) ? await plan.carryOut(town)
            : isPeaceful && friends.Count > 0 && chance(50) ? await plan.carryOut(any(friends))
            : await plan.carryOut(goal, new Vector3(1, 1, -1));
        watch.blame(promise.broken(moved));
    }

    async Task giveOrder(ZUN_MovementPhase phase)
    {
        if (someStack(phase.moveDomain) is not { } stack)
            return;
        var chosen = chance(40) ? new QV_UnitStack() : partOf(stack);
        var orders = StackOrder
            .offered(new OrderedUnits(sc, stack, chosen))
            .Where(order => order.refusal == null && (order is not DisbandOrder || chance(10)))
            .ToList();
        if (orders.Count == 0)
            return;
        var wish = any(orders);
        watch.note($"orders {wish.GetType().Name} for {OddWatch.named(wish.units)}");
        if (!await wish.carryOut())
            watch.blame([$"{wish.GetType().Name} was offered and not carried out"]);
    }

    /// <summary>Moves units from a town aboard a ship in its port, or ashore again.</summary>
    async Task useHarbour()
    {
        var ports = sc.structures.Where(town => side.contains(town.nation) && !town.toStack.withTransportCapacity().isEmpty).ToList();
        if (ports.Count == 0)
            return;
        var town = any(ports);
        var ship = town.toStack.withTransportCapacity().randomUnit()!;
        bool lands = ship.transportedCount > 0 && chance(35);
        var units = partOf(lands ? ship.transportedUnits! : town.toStack.withMainMoveDomain(DomainType.Land));
        if (units.isEmpty || (lands ? HarbourOrders.refusesLanding(units, town) : HarbourOrders.refusesBoarding(units, ship)) != null)
            return;
        watch.note($"{OddWatch.named(units)} go {(lands ? "ashore" : "aboard")} in {town.name}");
        if (!await (lands ? HarbourOrders.goAshore(sc, units, town) : HarbourOrders.board(sc, units, ship)))
            watch.blame([$"{OddWatch.named(units)} could go {(lands ? "ashore" : "aboard")} in {town.name}, and did not"]);
    }
}
