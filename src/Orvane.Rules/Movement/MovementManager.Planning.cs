using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

public partial class MovementManager
{
    bool leavesImmobile;

    /// <summary>Starts a plan for the units where they are: in the open, in a structure or aboard a transporter. False when they cannot
    /// leave.</summary>
    public bool startPlanningMove(QV_UnitStack? units, DomainType domain, bool ignoreImmobileUnits)
    {
        reset();
        (unit, moveDomain, leavesImmobile) = (new(units), domain, ignoreImmobileUnits);
        movingStack = whoCanMove(ignoreImmobileUnits);
        if (sc.regions.regionWith(movingStack[0], true, true) is not { } region)
            return false;
        movingStack.removeAll(unit => !region.contains(unit, true, true));

        if (!forceMove && region.isInBattle && unit.canBeDropped().isEmpty)
        {
            state = MoveSelectedRegionInBattle;
            return false;
        }
        path = new(movingStack, domain) { sight = sight };
        add(region);
        return true;
    }

    QV_UnitStack whoCanMove(bool ignoreImmobileUnits)
    {
        var able = unit.withoutDead().withMoveDomain(moveDomain);
        return ignoreImmobileUnits && !able.allImmobile(true) ? able.withoutImmobile(true) : able;
    }

    /// <summary>Adds a region to the path and returns the state of that step. If the region is already on the
    /// path, the path is cut back to it.</summary>
    public RegionState add(QV_Region? region)
    {
        if (path == null || region == null)
            return None;
        int known = path.indexOf(region);
        if (known >= 0 && known == path.count - 1)
            return state = path.lastState;

        if (known >= 0 && path.state(known) == MoveSelectedPassDisembark)
        {
            // The stack goes back aboard, so the landing is cancelled.
            path.rebuildPath(region, removeRegion: false);
            path.setState(known, MoveSelectedInvalidDomain);
            return state = MoveSelectedInvalidDomain;
        }
        if (known >= 0)
            path.rebuildPath(region, removeRegion: true);
        else
            removeRefusedSteps();

        state = rateNext(region, path);
        if (selectionStateCannotPass(state))
            return state;

        path.add(region, state);
        if (!selectionStateFail(state))
            removeRefusedSteps();
        return state;
    }

    RegionState rateNext(QV_Region region, MovementUnitView path)
    {
        if (movingStack.hasBunker())
            return MoveSelectedFail;
        if (forceMove)
            return MoveSelectedPass;
        return selectionStateMoveOverriden?.Invoke(region, path, movingStack) is { } own and not None
            ? own
            : rate(region, path, movingStack);
    }

    // Removes refused steps, because each is shown only until the next step is planned. In the air defence phase they stay: aircraft may
    // fly over such regions, and pay for each of them.
    void removeRefusedSteps()
    {
        if (sc.phases.currentPhaseType == GamePhaseType.AerialDefenseMovement)
            return;
        for (int i = path!.count - 1; i > 0; i--)
            if (selectionStateFail(path.state(i)))
                path.remove(i);
    }

    /// <summary>Replaces the path by a cheaper one to the same region, if there is one. If the stack cannot get there this turn, the new
    /// states show the real obstacle, and not only that the last step has no connection.</summary>
    public void shorten()
    {
        if (selectionStateCannotPass(state) || path is not { count: > 1, lastItem: { } goal })
            return;
        var way = cheapestWay();
        if (path.firstItem!.connectionWith(goal) != null && planned([goal]) is { } straight)
            // Prefer the direct step into a fight: it matters which border the stack crosses.
            if (way == null || !selectionStatePass(way.lastState) || way.moveCount >= straight.moveCount)
                way = straight;
        // If there is no other way, accept a path with a fight or a conquest on it.
        if (way == null && !path.lastItemIsValid())
            way = reach().GetValueOrDefault(goal);
        if (way != null && (!path.lastItemIsValid() || way.moveCount < path.moveCount))
            (path, state) = (way, way.lastState);
        else if (
            way == null
            && state is MoveSelectedInvalidConnection or MoveSelectedNoMoveLeft or MoveSelectedCrossedEnemy
            && !isClosed(path[path.count - 2], goal)
            && hinderedWay(goal) is { } hindered
        )
            (path, state) = (hindered, hindered.lastState);
    }

    /// <summary>Whether the stack cannot cross the border of two neighbouring regions, for example because of a card. The player needs this
    /// reason, and not that the long way round is too far.</summary>
    bool isClosed(QV_Region? from, QV_Region to) =>
        state == MoveSelectedInvalidConnection && from?.domain == to.domain && from.connectionWith(to) != null;

    /// <summary>Whether the stack only passes through the regions between start and goal, so that
    /// any other path would do as well.</summary>
    public bool isPassage()
    {
        for (int i = 1; i < path?.count - 1; i++)
            if (isBusy(path![i]!, path.state(i)))
                return false;
        return path != null;
    }

    bool isOnlyPassed(MovementUnitView way) => !isBusy(way.lastItem!, way.lastState);

    /// <summary>Whether the stack fights or takes something in the region even if it moves on. A blockade does not count,
    /// since it needs ships that stay.</summary>
    bool isBusy(QV_Region region, RegionState state) =>
        state switch
        {
            MoveSelectedConquer => true,
            MoveSelectedBlockade or MoveSelectedBreaksBlockade => false,
            MoveSelectedSiege => side?.contains(region) != true,
            _ => selectionStateCouldPass(state),
        };

    /// <summary>Whether these units of the stack could take the same path without the others.</summary>
    public bool wouldArrive(QV_UnitStack units) => planned(path!.items().Skip(1), units) != null;

    /// <summary>The path of the same stack, or only of these `units`, over these regions. Null when they cannot take it.</summary>
    MovementUnitView? planned(IEnumerable<QV_Region> way, QV_UnitStack? units = null)
    {
        if (afresh(units) is not { } other)
            return null;
        foreach (var region in way)
            other.add(region);
        return other.canEndIn(way.Last()) ? other.path : null;
    }

    /// <summary>A new plan for the same stack, or only for these `units`, before its first step.</summary>
    MovementManager? afresh(QV_UnitStack? units = null)
    {
        var other = new MovementManager(sc) { selectionStateMoveOverriden = selectionStateMoveOverriden, sight = sight };
        return other.startPlanningMove(units ?? unit, moveDomain, leavesImmobile) ? other : null;
    }

    public bool unitsWillBeLeftBehind =>
        path is { moveInsideCurrentRegion: false } && !movingStack.isEmpty && (movingStack.count < unit.count || findsNoRoomForAll);

    bool findsNoRoomForAll =>
        path!.embark && carriersIn(path.lastItem!)?.transportableUnits(movingStack) is { } load && load.count < movingStack.count;

    /// <summary>Tells the player what the step into the region means, or why it is not possible.</summary>
    public string stateMessage(QV_Region region)
    {
        string text = state switch
        {
            MoveSelectedPass when path is { disembark: true } => L.str("Movement_Disembark"),
            MoveSelectedInvalidEmbarkNoTransport => L.str("Movement_Invalid_Embark_No_Transport"),
            MoveSelectedInvalidEmbarkNoTransportCapacity => L.str("Movement_Invalid_Embark_No_Transport_Capacity"),
            MoveSelectedInvalidEmbarkNoValidConnection => L.str("Movement_Invalid_Embark_No_Valid_Connection"),
            MoveSelectedRegionInBattle => L.str(moveDomain == DomainType.Sea ? "Movement_OneFleetAttacks" : "Movement_OneArmyAttacks"),
            MoveSelectedNoMoveLeft when movingStack.Any(unit => unit.isMoveLocked) => $"{L.str("CardModificator_LockUnit")}.",
            // The enemy that stops this garrison is outside the garrison's own town, not on the path.
            MoveSelectedCrossedEnemy when movingStack.insideStructure && path?.state(0) == MoveSelectedBattle => L.str(
                "Movement_BesiegedFirst"
            ),
            MoveSelectedCrossedEnemy when path?.barrier is { } enemy => L.str("Movement_Barred", L.str(enemy.name)),
            MoveSelectedFail when sc.phases.current is ZUN_PhaseAerialDefenseMovement => L.str("Movement_Cannot_Be_Defended"),
            MoveSelectedInvalidConnection when path?.lastError is { Length: > 0 } why => why,
            _ => LocalTypes.regionSelectionStateLocaString(state, region),
        };
        if (cardAgainst(region) is { } card)
            text += $"\n[{L.str(card.name)}]";
        return text;
    }

    /// <summary>The card that forbids the step into the region, or null.</summary>
    public QV_Card? cardAgainst(QV_Region region)
    {
        var keeper = state switch
        {
            MoveUnitNotAcceptedDiplomacy => region.diplomaticEntityId,
            MoveUnitNotAccepted => region.forbiddenBy(unit),
            _ => Guid.Empty,
        };
        return keeper == Guid.Empty ? null : sc.cards.cardWithEffectId(keeper);
    }
}
