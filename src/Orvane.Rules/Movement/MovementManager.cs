namespace Orvane.Rules;

/// One move of one stack. Planning only looks: startPlanningMove, then add for every region on
/// the way. Ending the plan carries the move out, whole, and tells what happened; carryOut also waits until it has been
/// seen. The moves that the program makes by itself go the same way.
public partial class MovementManager(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    /// The move is made whatever the rules say of its steps: retreats, returns to base, teleports. Nobody fights on the way.
    public bool forceMove { get; set; }

    /// A phase may rate the steps by a rule of its own; with None the usual one decides.
    public Func<QV_Region, MovementUnitView, QV_UnitStack, RegionState>? selectionStateMoveOverriden { get; set; }

    /// Everything that was picked up, also who cannot move.
    public QV_UnitStack unit { get; private set; } = new();

    /// Those of them that take part in the move.
    public QV_UnitStack movingStack { get; private set; } = new();

    public DomainType moveDomain { get; private set; }

    /// The way planned so far, with its states and costs; none when nothing is planned.
    public MovementUnitView? path { get; private set; }

    /// How the region offered last was rated.
    public RegionState state { get; private set; }

    public bool isBuildingMove => path != null;

    QV_NationSide? side => sc.nationSides.sideFor(unit);

    /// Forgets the plan.
    public void reset()
    {
        path = null;
        movingStack = new();
        state = RegionState.None;
    }
}
