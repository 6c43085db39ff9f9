namespace Orvane.Rules;

/// <summary>One move of one stack. Planning only looks: startPlanningMove, then add for every region on
/// the way. Ending the plan carries the move out, whole, and tells what happened; carryOut also waits until it has been
/// seen. The moves that the program makes by itself go the same way.</summary>
public partial class MovementManager(ScenarioController sc)
{
    readonly ScenarioController sc = sc;

    /// <summary>The move is made whatever the rules say of its steps: retreats,
    /// returns to base, teleports. Nobody fights on the way.</summary>
    public bool forceMove { get; set; }

    /// <summary>Away from a battlefield. What the battle brings is settled: nobody takes another's land on his retreat, not even where he
    /// goes into a fort of his own.</summary>
    public bool isRetreat { get; init; }

    /// <summary>A phase may rate the steps by a rule of its own; with None the usual one decides.</summary>
    public Func<QV_Region, MovementUnitView, QV_UnitStack, RegionState>? selectionStateMoveOverriden { get; set; }

    /// <summary>What whoever plans can see. Null: everything, as for the program's own moves.</summary>
    public Sight? sight { get; set; }

    /// <summary>Everything that was picked up, also who cannot move.</summary>
    public QV_UnitStack unit { get; private set; } = new();

    /// <summary>Those of them that take part in the move.</summary>
    public QV_UnitStack movingStack { get; private set; } = new();

    public DomainType moveDomain { get; private set; }

    /// <summary>The way planned so far, with its states and costs; none when nothing is planned.</summary>
    public MovementUnitView? path { get; private set; }

    /// <summary>How the region offered last was rated.</summary>
    public RegionState state { get; private set; }

    public bool isBuildingMove => path != null;

    QV_NationSide? side => sc.nationSides.sideFor(unit);

    /// <summary>Forgets the plan.</summary>
    public void reset()
    {
        path = null;
        movingStack = new();
        state = RegionState.None;
    }
}
