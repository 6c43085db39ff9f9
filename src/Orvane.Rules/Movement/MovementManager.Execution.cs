using System.Numerics;
using static Orvane.Rules.MovementManager.EndMovementStateType;

namespace Orvane.Rules;

// Carries out a planned move. The units stay in their old place until they arrive, so that no unit is ever in two places.
public partial class MovementManager
{
    readonly List<QV_Region> leg = [];
    EndMovementStateType ending;

    bool launchMove(
        EndMovementStateType joining,
        QV_UnitStack? others = null,
        QV_Structure? structure = null,
        Vector3? finalPosition = null
    )
    {
        var way = path!;
        var (start, last) = (way.firstItem!, way.lastItem!);
        ending = endingOf(way, joining);
        notePath(way);
        if (way.moveOutsideCurrentRegion)
            movingStack.setEntrenched(false);
        if (movingStack.isHidden() && !last.allowsStackToHide(movingStack))
        {
            movingStack.setHidden(false);
            if (meetsEnemy(last))
                ending = Battle;
        }
        if (way.lastState == RegionState.MoveSelectedSiege)
            ZUN_PhaseSiege.setSiege(last, true);

        var moved = new QV_UnitStack(movingStack);
        bool leavesHost = movingStack.insideHost;
        leg.Clear();
        leg.Add(start);
        if (travel(way))
        {
            if (!forceMove && !movingStack.isHidden())
                reconTest(last);
            arrive(last, others, structure, finalPosition);
            if (way.moveOutsideCurrentRegion)
                movingStack.moved(way.moveCount);
            if (way.disembark || leavesHost && !movingStack.canBeDropped().isEmpty)
                movingStack.emptyMove();
        }
        lookAgainAt(start, last);
        act(last);
        if (!forceMove && sc.phases.current is ZUN_MovementPhase phase)
        {
            if (way.moveInsideCurrentRegion && ending == None && !leavesHost)
                phase.putBack(moved, sc);
            else
                phase.onMoveEnded(moved, sc);
        }
        path = null;
        return true;
    }

    EndMovementStateType endingOf(MovementUnitView way, EndMovementStateType joining) =>
        way.lastState switch
        {
            RegionState.MoveSelectedBattle => Battle,
            _ when way.crush => Overrun,
            _ when joining != None => joining,
            RegionState.MoveSelectedBlockade => Blockade,
            RegionState.MoveSelectedBreaksBlockade => BreaksBlockade,
            _ => moveDomain == DomainType.Land && !way.lastItem!.hasSameSide(movingStack) ? ChangeNationality : None,
        };

    // Units retreat the way they came, so the path is remembered.
    void notePath(MovementUnitView way)
    {
        if (!movingStack.hasMoved())
            movingStack.resetLastMovementPath();
        movingStack.addLastMovementPath(way.items());
    }

    /// <summary>Leads the stack along its path, with everything that happens on the way. False when no unit arrives, because all were shot
    /// down or sent back to base.</summary>
    bool travel(MovementUnitView way)
    {
        if (moveDomain == DomainType.Land && way.moveOutsideCurrentRegion)
            crushIn(way.firstItem!);
        for (int i = 1; i < way.count; i++)
        {
            leg.Add(way[i]!);
            if (moveDomain == DomainType.Air)
            {
                if (!flyThrough(way[i]!, i == way.count - 1))
                    return false;
            }
            else if (i == way.count - 1)
                break;
            else if (moveDomain == DomainType.Land)
                marchThrough(way[i]!);
            else
                sailThrough(way[i]!);
        }
        tellLeg();
        return true;
    }

    // Reports the regions passed so far. Called before each event on the way, so that the map shows the event in the right region.
    void tellLeg()
    {
        if (leg.Count > 1)
            sc.table.tell(new StackMoved(new(movingStack), [.. leg], moveDomain, moveDomain == DomainType.Land && path!.usesRailroad));
        leg.RemoveRange(0, Math.Max(leg.Count - 1, 0));
    }

    void marchThrough(QV_Region region)
    {
        if (region.hasEnemyUnit(side, false))
            crushIn(region);
        else if (region.nationSide != side && !region.hasAlliedUnit(side, false, false))
            changeNationality(region);
    }

    void crushIn(QV_Region region)
    {
        if (!forceMove && region.hasEnemyUnit(side, false) && movingStack.superiorityCrush(region.defendersAgainst(side)))
            overrun(region);
    }

    void sailThrough(QV_Region region)
    {
        if (!forceMove && region.hasEnemyUnit(side, false) && !hasCombatUnit(region.unitsEnemy(side, false)))
            overrun(region);
    }

    void changeNationality(QV_Region region)
    {
        if (movingStack.isHidden() || isRetreat && region.nationSide != null)
            return;
        tellLeg();
        var garrison = region.whoComesOutAgainst(side);
        sc.changeNationality(region, side);
        tellOverrun(region, garrison.deadUnits()); // the garrison of a town without walls falls with the region
    }

    void tellOverrun(QV_Region region, QV_UnitStack victims)
    {
        if (!victims.isEmpty)
            sc.table.tell(new StackOverran(new(movingStack), region, victims));
    }

    void overrun(QV_Region region)
    {
        tellLeg();
        changeNationality(region);
        // If the region was in battle, the garrison of its town was also in the open. It has fallen with the region, and is reported already.
        var victims = region.unitsEnemy(side, false).withMainMoveDomain(movingStack.mainMoveDomain).withoutDead();
        tellOverrun(region, victims);
        sc.units.killStack(victims, UnitDamageCause.Overrun, region.id);
        region.removeDeadUnits();
        region.callOffBattle();
        // The destroyed units may have been besiegers, or may have prevented a siege, so sieges are checked again.
        ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
    }

    void arrive(QV_Region region, QV_UnitStack? others, QV_Structure? structure, Vector3? finalPosition)
    {
        switch (ending)
        {
            case Fusion:
                join(others!, region);
                break;
            case LoadInUnit:
                loadInUnit(others!, region);
                break;
            case LoadInStructure:
                loadInStructure(structure!, region);
                break;
            default:
                stand(region, finalPosition);
                if (path!.moveInsideCurrentRegion)
                    sc.table.tell(new StackMoved(new(movingStack), [region], moveDomain));
                break;
        }
    }

    void act(QV_Region region)
    {
        if (movingStack.isEmpty)
            return;
        if (ending == Battle)
            sc.regions.startBattle(region, movingStack);
        else if (ending == ChangeNationality)
            changeNationality(region);
        else if (ending == Overrun)
            overrun(region);
    }

    /// <summary>Updates blockades and sieges at both ends of the move, since they depend on the units there.</summary>
    void lookAgainAt(QV_Region start, QV_Region last)
    {
        ZUN_PhaseSiege.updateBlockades(start, sc);
        if (last != start)
            ZUN_PhaseSiege.updateBlockades(last, sc);
        if (ZUN_PhaseSiege.hasSiege(start, false) && !ZUN_PhaseSiege.isInSiege(start, sc))
            ZUN_PhaseSiege.setSiege(start, false);
        // When only enemy aircraft are outside the fortress, the plan says "conquer" instead of "siege", so the siege is checked here.
        if (moveDomain == DomainType.Land && ending != Battle && ZUN_PhaseSiege.isInSiege(last, movingStack.withoutHidden(), sc))
            ZUN_PhaseSiege.setSiege(last, true);
    }

    void stand(QV_Region region, Vector3? position = null)
    {
        var slot = position == null ? region.firstFreeAnchorUnit() : null;
        slot ??= (RegionAnchorUnit)region.addAnchor(RegionAnchorType.UnitsStack);
        if (position is { } point)
            (slot.mapPosition, slot.regionPosition) = (point, point - new Vector3(region.position, 0));
        sc.place(movingStack, slot);
    }

    void join(QV_UnitStack others, QV_Region region)
    {
        if (region.anchors.anchorUnit(others[0], false) is not { } slot)
        {
            stand(region);
            return;
        }
        // When a hidden stack and a visible one join, the hidden one is uncovered.
        if (movingStack.isHidden() != others.isHidden())
            (movingStack.isHidden() ? movingStack : others).setHidden(false);
        sc.place(movingStack, slot);
        sc.table.tell(new StackJoined(new(movingStack), region, slot));
    }

    /// <summary>Loads the stack onto the carriers. Units for which there is no room stay where they are.</summary>
    void loadInUnit(QV_UnitStack carriers, QV_Region region)
    {
        if (movingStack.isHidden() != carriers.isHidden())
            (movingStack.isHidden() ? movingStack : carriers).setHidden(false);
        movingStack = carriers.transportUnits(movingStack);
        sc.regions.removeStack(movingStack);
        carriers.updateGradePenalty(); // a leader aboard commands other units than one on land
        movingStack.emptyMove();
        sc.table.tell(new StackLoaded(new(movingStack), region, carriers));
    }

    void loadInStructure(QV_Structure structure, QV_Region region)
    {
        // A hidden stack that enters a structure must not take the region around it. So the stack is uncovered only after
        // `changeNationality`, which ignores hidden stacks.
        if (side?.contains(region) != true && !region.hasEnemyUnit(side, false))
            changeNationality(region);
        movingStack.setHidden(false);
        movingStack.removeUnit(sc.place(movingStack, structure));
        // Passengers enter the structure too.
        sc.place(movingStack.transportedUnits(), structure);
        region.callOutNewcomers();
        sc.table.tell(new StackEnteredStructure(new(movingStack), region, structure));
    }
}
