namespace Orvane.Rules;

/// <summary>The path of one stack while it is planned: the region where the stack is, then one region for each step, each with the state
/// that the move rules gave it. The states belong to the plan and are not stored on the regions.</summary>
public partial class MovementUnitView(QV_UnitStack? stack, DomainType moveDomain)
{
    readonly List<QV_Region> pMovement = [];
    readonly List<RegionState> states = [];

    public QV_UnitStack? stack { get; } = stack;
    public DomainType moveDomain { get; } = moveDomain;

    /// <summary>The move points that the stack can spend on the path.</summary>
    public double maxMove { get; set; } = stack?.moveRange(true) ?? 0;

    /// <summary>The move points that the path costs.</summary>
    public double moveCount { get; private set; }

    /// <summary>Whether the moves cost nothing, because the stack has unlimited move points.</summary>
    public bool noMoveCost { get; set; }

    public int count => pMovement.Count;
    public QV_Region? this[int index] => (uint)index < (uint)count ? pMovement[index] : null;
    public QV_Region? firstItem => this[0];
    public QV_Region? lastItem => this[count - 1];

    public QV_RegionList items() => new(pMovement);

    public int indexOf(QV_Region? region)
    {
        for (int i = 0; i < count; i++)
            if (pMovement[i] == region)
                return i;
        return -1;
    }

    public bool contains(RegionState state) => states.Contains(state);

    public RegionState state(int index) => (uint)index < (uint)count ? states[index] : RegionState.None;

    public RegionState lastState => state(count - 1);

    public void setState(int index, RegionState state)
    {
        if ((uint)index < (uint)count)
            states[index] = state;
    }

    /// <summary>Appends a region. The default state is right for the region where the stack is, and
    /// for one that it is known to reach.</summary>
    public void add(QV_Region? region, RegionState state = RegionState.MoveSelectedPass)
    {
        if (region == null)
            return;
        pMovement.Add(region);
        states.Add(state);
        updateMoveCost();
    }

    /// <summary>A copy of the path so far, to continue it differently.</summary>
    public MovementUnitView copy()
    {
        var other = new MovementUnitView(stack, moveDomain)
        {
            sight = sight,
            maxMove = maxMove,
            noMoveCost = noMoveCost,
            moveCount = moveCount,
        };
        other.pMovement.AddRange(pMovement);
        other.states.AddRange(states);
        return other;
    }

    public void remove(int index)
    {
        if ((uint)index >= (uint)count)
            return;
        cut(index);
        updateMoveCost();
    }

    void cut(int index)
    {
        pMovement.RemoveAt(index);
        states.RemoveAt(index);
    }

    /// <summary>Cuts the path after the region, or before it with `removeRegion`. The region must be on the path.</summary>
    public void rebuildPath(QV_Region region, bool removeRegion)
    {
        int kept = indexOf(region) + (removeRegion ? 0 : 1);
        pMovement.RemoveRange(kept, count - kept);
        states.RemoveRange(kept, states.Count - kept);
        updateMoveCost();
    }

    /// <summary>Removes the steps that are not possible, but never the port from which a fleet leaves.</summary>
    public bool trim()
    {
        int before = count;
        for (int i = count - 1; i >= 0; i--)
            if (isValid(i))
                continue;
            else if (i == 0 && moveDomain == DomainType.Sea && count > 1 && pMovement[0].hasPort)
                states[0] = RegionState.MoveSelectedPass;
            else
                cut(i);
        return count != before;
    }

    public bool isValid(int index) =>
        MovementManager.selectionStatePass(state(index)) || MovementManager.selectionStateCouldPass(state(index));

    public bool lastItemIsValid() => isValid(count - 1);

    int lastValidBefore(int index)
    {
        do index--;
        while (index >= 0 && !isValid(index));
        return index;
    }

    public QV_Region? previousValid(int index) => this[lastValidBefore(Math.Min(index, count))];

    public QV_Region? lastValidItem => previousValid(count);

    /// <summary>Whether the stack does not leave its region: it only leaves a structure or transporter, or moves within the
    /// region.</summary>
    public bool moveInsideCurrentRegion => count == 1;

    public bool moveOutsideCurrentRegion => count > 1;
    public bool disembark => state(0) == RegionState.MoveSelectedPassDisembark;
    public bool embark => lastState == RegionState.MoveSelectedPassEmbark;
    public bool crush => lastState is RegionState.MoveSelectedCrush or RegionState.MoveSelectedCrushNoCombatUnit;
    public bool toPort => lastState == RegionState.MoveSelectedPassToPort;

    /// <summary>The first region on the path where an enemy stops the stack. The last region does not count.</summary>
    public QV_Region? barrier
    {
        get
        {
            for (int i = 0; i < count - 1; i++)
                if (states[i] == RegionState.MoveSelectedBattle || i > 0 && !isValid(i) || isBattleIn(pMovement[i]))
                    return pMovement[i];
            return null;
        }
    }

    /// <summary>Returns the land on the path that the stack will take from others. Land for which it has to fight is included. A march does
    /// not take land that it only passes through if other units of its side are there, for example aircraft.</summary>
    public HashSet<QV_Region> prizes()
    {
        // Before a march, the stack overruns weak enemies in its own region, if there are any.
        HashSet<QV_Region> taken = state(0) == RegionState.MoveSelectedCrush ? [pMovement[0]] : [];
        for (int i = 1; i < count; i++)
            if (
                states[i] is RegionState.MoveSelectedBattle or RegionState.MoveSelectedCrush or RegionState.MoveSelectedCrushNoCombatUnit
                || states[i] is RegionState.MoveSelectedConquer or RegionState.MoveSelectedSiege
                    && (i == count - 1 || !pMovement[i].hasAlliedUnit(side, false, false))
            )
                taken.Add(pMovement[i]);
        return taken;
    }

    public bool usesRailroad
    {
        get
        {
            if (moveDomain != DomainType.Land)
                return false;
            for (int i = 1; i < count; i++)
                if (pMovement[i - 1].connectionWith(pMovement[i])?.hasRailRoad() == true)
                    return true;
            return false;
        }
    }

    public override string ToString() =>
        $"MovementUnitView {pathToString(" -> ", false, true, true)} maxMove={maxMove} currentCost={moveCount}";
}
