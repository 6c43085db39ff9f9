namespace Orvane.Rules;

/// <summary>What the four movement phases share. Each kind says in canExecute whether it runs.</summary>
public abstract partial class ZUN_MovementPhase : QV_Phase
{
    /// <summary>The units of a person that may still move; none for a computer player.</summary>
    public QV_UnitStack? notMovedUnits { get; private set; }

    public int initialNotMovedUnitsCount { get; private set; }

    bool hasMoved;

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
        hasMoved = false;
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
        showNextPhaseButton = !sc.isLesson || notMovedUnits is not { isEmpty: false };
        return true;
    }

    /// <summary>Units of the current side on the map that have moves left and are not held by a battle.</summary>
    public static QV_UnitStack withMovableUnits(QV_UnitStack? units, ScenarioController? sc)
    {
        if (units is null or { isEmpty: true } || sc?.players.current?.nationSide is not { } side)
            return new();
        return withoutEngagedUnits(units.withStatus(UnitStatusType.On_Map).withSide(side).withoutImmobile(true), sc);
    }

    /// <summary>Who is hidden can slip away from a battle.</summary>
    public static QV_UnitStack withoutEngagedUnits(QV_UnitStack? units, ScenarioController? sc)
    {
        if (units == null || sc == null)
            return new();
        var free = new QV_UnitStack(units);
        free.removeAll(unit => !unit.hidden && sc.regions.regionWith(unit, false, false)?.isInBattle == true);
        return free;
    }

    /// <summary>The player is about to pass without having moved anybody: worth a question, unless he has told all of them to stay.</summary>
    public bool nobodyHasMoved => initialNotMovedUnitsCount > 0 && !hasMoved && notMovedUnits is { isEmpty: false };

    /// <summary>Begins the plan of a player's move: what the map calls when a stack is picked up. Nothing is being planned when the
    /// stack cannot leave; the plan's state says why.</summary>
    /// <param name="sight">What the player sees. A plan made with it is carried out, not only ended: it may meet others.</param>
    public MovementManager planMove(QV_UnitStack? units, ScenarioController sc, Sight? sight = null)
    {
        var plan = new MovementManager(sc) { selectionStateMoveOverriden = selectionStateMove, sight = sight };
        plan.startPlanningMove(units, moveDomain, ignoreImmobileUnits: true);
        return plan;
    }

    /// <summary>A rule of the phase's own for one step; None leaves it to the usual one.</summary>
    protected virtual RegionState selectionStateMove(QV_Region destination, MovementUnitView path, QV_UnitStack movingStack) =>
        RegionState.None;

    /// <summary>The units of a finished move need no more attention.</summary>
    public void onMoveEnded(QV_UnitStack? units, ScenarioController sc)
    {
        hasMoved = true;
        putAside(units, sc);
    }

    /// <summary>Units that were lifted stand in their region again. A lesson has told the player that they stay then; elsewhere he has only
    /// changed his mind.</summary>
    public void putBack(QV_UnitStack units, ScenarioController sc)
    {
        if (sc.isLesson)
            putAside(units, sc);
    }

    /// <summary>The player leaves them where they are.</summary>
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

    // A lesson goes on when everybody has moved. Troops on the open sea have nowhere to go: it would never end.
    void excuseStranded(ScenarioController sc)
    {
        if (!sc.isLesson)
            return;
        foreach (var camp in notMovedUnits!.toUnit().GroupBy(unit => sc.regions.regionWith(unit, true, true)).ToList())
        {
            // Together they may attack where one alone may not.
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
