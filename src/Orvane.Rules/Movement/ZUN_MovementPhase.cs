namespace Orvane.Rules;

/// <summary>What the four movement phases have in common.</summary>
public abstract partial class ZUN_MovementPhase : QV_Phase
{
    /// <summary>The units that a human player can still move in this phase. Null for a computer player.</summary>
    public QV_UnitStack? notMovedUnits { get; private set; }

    public int initialNotMovedUnitsCount { get; private set; }

    bool hasMoved;

    /// <summary>Whether a lesson leads one of the player's units along an arrow. If so, the player must give orders to all units before
    /// the phase can end.</summary>
    bool isLed;

    public DomainType moveDomain =>
        type switch
        {
            GamePhaseType.LandMovement => DomainType.Land,
            GamePhaseType.NavalMovement => DomainType.Sea,
            _ => DomainType.Air,
        };

    protected override void resetImpl(bool loading)
    {
        showNextPhaseButton = false;
        notMovedUnits = null;
        initialNotMovedUnitsCount = 0;
        hasMoved = isLed = false;
        (leftWaiting, leftInitialCount) = (null, 0);
    }

    public override bool initialize(ScenarioController sc)
    {
        if (!base.initialize(sc))
        {
            onPassedOver(sc);
            return false;
        }
        if (sc.players.current is { isComputer: false })
        {
            notMovedUnits = withMovableUnits(sc.units.withDomain(moveDomain), sc);
            notMovedUnits.removeAll(unit => unit.hasMoved || leftWaiting?.Contains(unit.id) == false);
            excuseStranded(sc);
        }
        initialNotMovedUnitsCount = Math.Max(notMovedUnits?.count ?? 0, leftInitialCount);
        // The save says whether a lesson was leading the player, because the lesson's message may have been read and removed since.
        isLed |=
            leftWaiting == null && getModificators().withEffect(ModificatorEffectType.PhaseDisplayMessage).Any(mark => leads(mark, sc));
        showNextPhaseButton = !sc.isLesson || !isLed || notMovedUnits is not { isEmpty: false };
        return true;
    }

    static bool leads(Modificator lesson, ScenarioController sc) =>
        sc.cards.cardEffectWithId(lesson.originObjectId) is DisplayMessageEffect { requiresPhaseInitialized: true };

    /// <summary>The current side's units on the map that have moves left and are not held by a battle.</summary>
    public static QV_UnitStack withMovableUnits(QV_UnitStack? units, ScenarioController? sc)
    {
        if (units is null or { isEmpty: true } || sc?.players.current?.nationSide is not { } side)
            return new();
        return withoutEngagedUnits(units.withStatus(UnitStatusType.On_Map).withSide(side).withoutImmobile(true), sc);
    }

    /// <summary>Returns the units that no battle holds. Hidden units may leave a battle, so they are included.</summary>
    public static QV_UnitStack withoutEngagedUnits(QV_UnitStack? units, ScenarioController? sc)
    {
        if (units == null || sc == null)
            return new();
        var free = new QV_UnitStack(units);
        free.removeAll(unit => !unit.hidden && sc.regions.regionWith(unit, false, false)?.isInBattle == true);
        return free;
    }

    /// <summary>Whether no unit has been moved in this phase, although some still wait for orders. The game then asks before it ends the
    /// phase.</summary>
    public bool nobodyHasMoved => initialNotMovedUnitsCount > 0 && !hasMoved && notMovedUnits is { isEmpty: false };

    /// <summary>Starts the plan of a player's move when a stack is picked up on the map. If the stack cannot leave, the plan has
    /// no path, and its state says why.</summary>
    /// <param name="sight">What the player sees. A plan made with this value must be carried out with carryOut, since the stack may meet
    /// unseen enemies.</param>
    public MovementManager planMove(QV_UnitStack? units, ScenarioController sc, Sight? sight = null)
    {
        var plan = new MovementManager(sc) { selectionStateMoveOverriden = selectionStateMove, sight = sight };
        plan.startPlanningMove(units, moveDomain, ignoreImmobileUnits: true);
        return plan;
    }

    /// <summary>The phase's own rule for one step. With None, the usual rule applies.</summary>
    protected virtual RegionState selectionStateMove(QV_Region destination, MovementUnitView path, QV_UnitStack movingStack) =>
        RegionState.None;

    /// <summary>Call this when the units have moved, so that they no longer wait for orders.</summary>
    public void onMoveEnded(QV_UnitStack? units, ScenarioController sc)
    {
        hasMoved = true;
        putAside(units, sc);
    }

    /// <summary>Call this when the player has picked up the units and put them back into their region. If the phase can end only when every
    /// unit has moved, this means that they are to stay there. Otherwise they still wait for orders.</summary>
    public void putBack(QV_UnitStack units, ScenarioController sc)
    {
        if (sc.isLesson && isLed)
            putAside(units, sc);
    }

    /// <summary>Removes the units from those that still wait for orders.</summary>
    public void putAside(QV_UnitStack? units, ScenarioController sc)
    {
        if (notMovedUnits is null or { isEmpty: true } || units is null or { isEmpty: true })
            return;
        notMovedUnits.removeUnit(units);
        excuseStranded(sc);
        if (!notMovedUnits.isEmpty)
            return;
        showNextPhaseButton = true;
        sc.table.tell(new AllUnitsMoved(this));
    }

    // In some lessons of the tutorial, the phase can end only when every unit has moved. Units that cannot go anywhere, such as troops at
    // sea, do not count, because otherwise the phase would never end.
    void excuseStranded(ScenarioController sc)
    {
        if (!sc.isLesson)
            return;
        foreach (var camp in notMovedUnits!.toUnit().GroupBy(unit => sc.regions.regionWith(unit, true, true)).ToList())
        {
            // All units of a region are checked together first, because units may be allowed to attack together but not alone.
            if (canLeave(camp.Key, new(camp), sc))
                continue;
            foreach (var unit in camp)
                if (!canLeave(camp.Key, new(unit), sc))
                    notMovedUnits.removeUnit(unit);
        }
    }

    bool canLeave(QV_Region? from, QV_UnitStack units, ScenarioController sc) =>
        from?.neighbours.Any(region =>
        {
            var plan = planMove(units, sc);
            plan.add(region);
            return plan.canEndIn(region);
        }) == true;
}
