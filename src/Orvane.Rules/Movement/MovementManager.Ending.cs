using System.Numerics;

namespace Orvane.Rules;

// Ends a planned move: in a region, with other units or in a structure. The methods return false when the
// move is not possible; no unit has moved then.
public partial class MovementManager
{
    public enum EndMovementStateType
    {
        Battle,
        ChangeNationality,
        Fusion,
        LoadInUnit,
        LoadInStructure,
        Overrun,
        Blockade,
        BreaksBlockade,
        None,
    }

    /// <param name="finalPosition">Where on the map the stack is put. Null: a free slot of the region.</param>
    public bool endPlanningMove(QV_Region? destination, Vector3? finalPosition = null)
    {
        if (!canEndIn(destination))
            return fail();
        if (path!.moveInsideCurrentRegion)
            movingStack = whoCanMove(ignoreImmobileUnits: false);
        if (path.toPort)
            return endPlanningMove(destination!.port!.structure);
        if (path.embark)
            return carriersIn(destination!) is { } carriers ? launchMove(EndMovementStateType.LoadInUnit, carriers) : fail();
        return canStandOn(destination!.domain) ? launchMove(EndMovementStateType.None, finalPosition: finalPosition) : fail();
    }

    /// <summary>Ends the move at other units in the last region of the path: in the open, in its
    /// structure or aboard a transporter.</summary>
    public bool endPlanningMove(QV_UnitStack? others)
    {
        if (others == null || !canEndIn(sc.regions.regionWith(others[0], true, true)))
            return fail();
        if (path!.moveInsideCurrentRegion)
            movingStack = whoCanMove(ignoreImmobileUnits: false);

        // The stack was dropped on itself: nothing moves.
        if (others.containsAtLeastOne(movingStack))
            return fail();

        var interaction = allowedInteraction(movingStack, others, out _);
        if (interaction == AnchorInteractionType.None || interaction == AnchorInteractionType.Fusion && others.mainMoveDomain != moveDomain)
        {
            shakeClosingCard(others.structureStackIsIn);
            return fail();
        }
        if (!forceMove)
            path.trim();
        if (interaction == AnchorInteractionType.Load)
            return launchMove(EndMovementStateType.LoadInUnit, others.mainMoveDomain == DomainType.Air ? others.helicopters() : others);
        if (others.insideTransport)
            return launchMove(EndMovementStateType.LoadInUnit, others.transporters());
        if (others.insideStructure)
            return launchMove(EndMovementStateType.LoadInStructure, structure: others.structureStackIsIn);
        return launchMove(EndMovementStateType.Fusion, others);
    }

    public bool endPlanningMove(QV_Structure? structure)
    {
        if (structure == null || !canEndIn(sc.regions.withStructure(structure)))
            return fail();
        if (path!.moveInsideCurrentRegion)
            movingStack = whoCanMove(ignoreImmobileUnits: false);
        if (!structure.acceptPhysical(movingStack) || side is not { } owner || !owner.contains(structure.nation))
            return fail();
        // Besiegers keep the stack out of a structure only in ordinary moves. Forced moves, such as retreats, still lead inside.
        if (isShutOffBySiege(structure))
            return fail();
        if (!forceMove && structure.closedBy(owner) != null)
        {
            shakeClosingCard(structure);
            return fail();
        }
        if (!forceMove)
            path.trim();
        return launchMove(EndMovementStateType.LoadInStructure, structure: structure);
    }

    /// <summary>Whether besiegers keep the stack out of the structure. The move may still end in the region around it.</summary>
    public bool isShutOffBySiege(QV_Structure? structure) => !forceMove && structure?.isShutOffFor(movingStack, path?.firstItem) == true;

    public Task<bool> carryOut(QV_Region? destination, Vector3? finalPosition = null) =>
        carryOut(() => endPlanningMove(destination, finalPosition));

    public Task<bool> carryOut(QV_UnitStack? others) => carryOut(() => endPlanningMove(others));

    public Task<bool> carryOut(QV_Structure? structure) => carryOut(() => endPlanningMove(structure));

    async Task<bool> carryOut(Func<bool> arrive)
    {
        var goal = path?.lastItem;
        bool moved = planAgain() && (path!.lastItem == goal ? arrive() : path.moveOutsideCurrentRegion && endPlanningMove(path.lastItem));
        await sc.table.show();
        return moved;
    }

    /// <summary>Plans the same path again before the order is carried out: earlier orders may have changed the situation.</summary>
    bool planAgain()
    {
        if (path is not { } way || !startPlanningMove(unit, moveDomain, leavesImmobile) || path!.firstItem != way.firstItem)
            return false;
        for (int i = 1; i < way.count; i++)
            add(way[i]);
        if (sight != null && canEndIn(way.lastItem))
            meetUnseen(path);
        return true;
    }

    /// <summary>Plans the path again with all enemies, because the first plan considered only those that the side can see. The stack then
    /// attacks unseen enemies that bar the way, or stops in the region before them if it may not attack.</summary>
    void meetUnseen(MovementUnitView promised)
    {
        sight = null;
        startPlanningMove(unit, moveDomain, leavesImmobile);
        for (int i = 1; i < promised.count; i++)
            if (add(promised[i]) is var met && promised.isValid(i) && !selectionStatePass(met) && !selectionStateCouldPass(met))
            {
                removeRefusedSteps();
                return;
            }
    }

    public bool canEndIn(QV_Region? region) =>
        path is { count: > 0 } && region != null && region == path.lastItem && (forceMove || path.lastItemIsValid());

    bool canStandOn(DomainType domain) =>
        domain == DomainType.All
        || (movingStack.mainMoveDomain == DomainType.Air ? domain is DomainType.Land or DomainType.Sea : movingStack.hasMoveDomain(domain));

    QV_UnitStack? carriersIn(QV_Region region)
    {
        foreach (var slot in region.anchorUnitsAllied(side))
            if (slot.toStack is var fleet && fleet.canTransport(movingStack) == TransportCasesType.Ok)
                return fleet;
        return null;
    }

    void shakeClosingCard(QV_Structure? structure)
    {
        if (side is not { } owner || structure?.closedBy(owner) is not { } rule)
            return;
        sc.cards.addToRecentlyActive(sc.cards.cardWithEffectId(rule.originObjectId));
        sc.cards.shakeRecentlyActiveCards(sc.table);
    }

    bool fail()
    {
        reset();
        return false;
    }
}
