using static Orvane.Rules.RegionState;

namespace Orvane.Rules;

/// <summary>Aircraft take up positions for the enemies' turns. They may go only where they can
/// defend, and do not fight on the way.</summary>
public class ZUN_PhaseAerialDefenseMovement : ZUN_MovementPhase
{
    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.AerialDefenseMovement, screen: false);
        base.resetImpl(loading);
    }

    protected override bool hasOrders(ScenarioController sc) => hasMovableUnits(sc);

    public override bool initialize(ScenarioController sc)
    {
        if (!base.initialize(sc))
            return false;
        sc.units.resetBombing();
        return true;
    }

    public static bool regionCanBeDefended(QV_Region? region, QV_NationSide? side)
    {
        if (region == null || side == null || region.nationSide is { } owner && owner != side)
            return false;
        if (!region.unitsEnemy(side, false).isHidden())
            return false;
        bool isOwn = region.structure is { } built && side.contains(built.nation);
        if (!isOwn && region.unitsAllied(side, false).isHidden())
            return false;
        return isOwn
            || region.structure?.toStack is not { } garrison
            || !garrison.hasAirInterceptor(false, true) && !garrison.hasAntiAircraft();
    }

    protected override RegionState selectionStateMove(QV_Region destination, MovementUnitView path, QV_UnitStack movingStack)
    {
        var side = GM.currentSide;
        if (!regionCanBeDefended(destination, side))
            return MoveSelectedFail;
        return MovementManager.rate(destination, path, movingStack) switch
        {
            MoveSelectedBattle or MoveSelectedIntercept or MoveSelectedNoCombatUnit or MoveSelectedRegionInBattle => MoveSelectedFail,
            MoveSelectedInvalidConnection when canFlyTo(destination, path, movingStack, side) => MoveSelectedPass,
            var usual => usual,
        };
    }

    /// <summary>Whether the aircraft can reach the destination. They may fly over regions that they cannot defend.</summary>
    static bool canFlyTo(QV_Region destination, MovementUnitView path, QV_UnitStack stack, QV_NationSide? side) =>
        path.firstItem is { } start
        && destination.accept(stack, side, testDomain: true) == MoveSelectedPass
        && ZUN_PathFinding.getOneValidPath(start, destination, stack) is { } way
        && way.valid()
        && way.cost <= stack.moveRange(true);
}
