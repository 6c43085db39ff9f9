namespace Orvane.Rules;

/// <summary>One move of one stack. Planning changes nothing in the game: call startPlanningMove, then call `add` for every region of the
/// path. endPlanningMove carries out the whole move and reports what happened; carryOut also waits until it has been shown. Moves that the
/// program makes by itself work the same way.</summary>
public partial class MovementManager(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    /// <summary>Whether the move is made whatever the rules say about its steps, and without fights on the way. This is for retreats,
    /// returns to base and teleports.</summary>
    public bool forceMove { get; set; }

    /// <summary>Whether the move is a retreat from a battle. The result of the battle is settled, so the stack takes no land from another
    /// side, not even when it enters its own fortress there.</summary>
    public bool isRetreat { get; init; }

    /// <summary>A rule of the current phase for single steps. Where it returns None, the usual rule applies.</summary>
    public Func<QV_Region, MovementUnitView, QV_UnitStack, RegionState>? selectionStateMoveOverriden { get; set; }

    /// <summary>What the planning side can see. Null when it sees everything, as in moves that the program makes by itself.</summary>
    public Sight? sight { get; set; }

    /// <summary>All units that were picked up, including those that cannot move.</summary>
    public QV_UnitStack unit { get; private set; } = new();

    /// <summary>The units of `unit` that take part in the move. Units of another domain stay behind, and usually those without move points
    /// too.</summary>
    public QV_UnitStack movingStack { get; private set; } = new();

    public DomainType moveDomain { get; private set; }

    /// <summary>The path planned so far, with its states and costs. Null when nothing is planned.</summary>
    public MovementUnitView? path { get; private set; }

    /// <summary>The state of the region that the player last tried to add to the path.</summary>
    public RegionState state { get; private set; }

    public bool isBuildingMove => path != null;

    QV_NationSide? side => sc.nationSides.sideFor(unit);

    public void reset()
    {
        path = null;
        movingStack = new();
        state = RegionState.None;
    }
}
