namespace Orvane.Rules;

// Whether the phase takes place, how a computer player moves in it, and what is tidied up at its end.
public abstract partial class ZUN_MovementPhase
{
    ModificatorList bans(ScenarioController sc) =>
        sc.players.current?.nationSide?.getModificators().withEffect(Modificator.getConnectionNoMoveEffectForDomain(moveDomain)) ?? new();

    public override bool canExecute(ScenarioController sc) =>
        bans(sc).count == 0
        // If the war was saved during this phase, the phase continues after loading even if no unit is left to move. The player still has
        // to end it.
        && (leftWaiting != null || (sc.players.current is { isComputer: true } ? hasOrders(sc) : hasMovableUnits(sc)));

    protected bool hasMovableUnits(ScenarioController sc) => !withMovableUnits(sc.units.withDomain(moveDomain), sc).isEmpty;

    /// <summary>Whether a computer player has something to do in this phase. Saves do not contain its orders,
    /// so it plans a loaded turn again.</summary>
    protected virtual bool hasOrders(ScenarioController sc) =>
        sc.moveOrders.orderCount(type) > 0
        || !sc.moveOrders.initialized
            && sc.phases.currentIsAfter(GamePhaseType.AIComputation)
            && sc.phases.the<ZUN_PhaseAIComputation>().canExecute(sc);

    /// <summary>Shows the player the cards because of which the phase is left out: those that skip it, and those that forbid all moves in
    /// it.</summary>
    public override void onPassedOver(ScenarioController sc)
    {
        base.onPassedOver(sc);
        foreach (var ban in bans(sc))
            sc.cards.addToRecentlyActive(sc.cards.cardWithEffectId(ban.originObjectId));
    }

    const int mostShownTogether = 4;

    /// <summary>Lets a human player move units until the player ends the phase. A computer player first makes the plans that are still
    /// missing, then its orders are carried out.</summary>
    public override async Task execute(ScenarioController sc)
    {
        await base.execute(sc);
        if (sc.players.current is not { isComputer: true } || sc.moveOrders.orders(type) is not { } orders)
            return;
        // Moves that share no region are shown at the same time.
        List<QV_StackPath> together = [];
        while (orders.Count > 0)
        {
            var order = orders[0];
            orders.RemoveAt(0);
            if (together.Count == mostShownTogether || together.Exists(other => touches(order, other)))
            {
                await sc.table.show();
                together.Clear();
            }
            carryOut(order, sc);
            together.Add(order);
        }
        await sc.table.show();
    }

    static bool touches(QV_StackPath one, QV_StackPath other) =>
        one.path is not { } way || other.path is not { } taken || way.Any(taken.contains);

    // An order that is no longer possible is skipped.
    void carryOut(QV_StackPath order, ScenarioController sc)
    {
        prepare(order);
        if (
            order.stack?.withoutDead() is not { isEmpty: false } stack
            || !sc.players.current!.owns(stack)
            || sc.regions.regionWith(stack[0], true, true) == null
        )
            return;
        sc.table.tell(new MoveOrdered(order));
        if (new MovementManager(sc) { selectionStateMoveOverriden = selectionStateMove }.move(order))
            onMoved(order, sc);
    }

    /// <summary>Adapts the order to what has changed since it was planned.</summary>
    protected virtual void prepare(QV_StackPath order) { }

    protected virtual void onMoved(QV_StackPath order, ScenarioController sc) { }

    public override void endExecute(ScenarioController sc)
    {
        if (sc.players.current?.nationSide is not { } side)
            return;
        sc.removeDeadUnits(); // a garrison that fell with its town can be raised again
        foreach (var region in sc.regions.regions)
        {
            region.fusionAnchorUnitStacks(side, moveDomain);
            region.anchors.removeEmptied();
            region.removeModificators(ModificatorEffectType.ReconTestDone, force: false);
        }
        sc.units.withDomain(moveDomain).withStatus(UnitStatusType.On_Map).withSide(side).resetMove();
        onMovesRestored(sc);
    }

    protected virtual void onMovesRestored(ScenarioController sc) { }
}
