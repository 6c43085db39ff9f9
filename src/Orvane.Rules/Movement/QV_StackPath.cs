namespace Orvane.Rules;

/// <summary>A move order: the regions from the start to the objective, each at most once, and what to do at the end. The states of the
/// regions date from the last updateSelectionStatesAndCost.</summary>
public partial class QV_StackPath
{
    readonly List<QV_Region> regions = [];
    readonly List<RegionState> states = [];

    /// <summary>The move points that the path costs with the current states. `rawCost` is what it would cost if every step were
    /// possible.</summary>
    public double cost { get; private set; }
    public double rawCost { get; private set; }

    public QV_Region? objective { get; set; }
    public bool enterStructure { get; set; }
    public bool hideStackOnMoveEnd { get; set; } = true;

    /// <summary>The units that follow the path. This is a copy, which belongs to the path.</summary>
    public QV_UnitStack? stack { get; set; }

    /// <summary>The path is not valid if one of its regions has one of these states.</summary>
    public List<RegionState> avoidedStates { get; } = [];

    public QV_StackPath() { }

    public QV_StackPath(QV_Region? start, QV_Region? objective, QV_UnitStack? stackMoving)
    {
        append(start);
        append(objective);
        aim(objective, stackMoving);
    }

    /// <param name="pathFound">The regions from the objective back to the start, as a search finds them.</param>
    public QV_StackPath(QV_RegionList? pathFound, QV_Region? objective, QV_UnitStack? stackMoving)
    {
        for (int i = (pathFound?.count ?? 0) - 1; i >= 0; i--)
            append(pathFound![i]);
        aim(objective, stackMoving);
    }

    /// <summary>Creates the same path for another stack.</summary>
    public QV_StackPath(QV_StackPath? stackPathFrom, QV_UnitStack? stackMoving)
    {
        if (stackPathFrom == null)
        {
            hideStackOnMoveEnd = false;
            return;
        }
        foreach (var region in stackPathFrom.regions)
            append(region);
        aim(stackPathFrom.objective, stackMoving);
        (enterStructure, hideStackOnMoveEnd) = (stackPathFrom.enterStructure, stackPathFrom.hideStackOnMoveEnd);
        avoidedStates.AddRange(stackPathFrom.avoidedStates);
        updateSelectionStatesAndCost();
    }

    void aim(QV_Region? objective, QV_UnitStack? stackMoving)
    {
        this.objective = objective;
        stack = stackMoving == null ? null : new(stackMoving);
    }

    void append(QV_Region? region)
    {
        if (region == null || contains(region))
            return;
        regions.Add(region);
        states.Add(RegionState.None);
    }

    /// <summary>Cuts the path after the region, which becomes the objective. False when the region is not on the path.</summary>
    public bool setObjective(QV_Region? newObjective)
    {
        if (newObjective == objective)
            return true;
        int index = indexOf(newObjective);
        if (index < 0)
            return false;

        regions.RemoveRange(index + 1, regions.Count - index - 1);
        states.RemoveRange(index + 1, states.Count - index - 1);
        objective = newObjective;
        updateSelectionStatesAndCost();
        return true;
    }

    public void addAvoidedState(RegionState state) => avoidedStates.Add(state);

    public void addAvoidedState(IReadOnlyCollection<RegionState>? states) => avoidedStates.AddRange(states ?? []);

    public void excludePanickedUnits()
    {
        if (stack is { isEmpty: false })
            stack = stack.withoutPanic();
    }

    /// <summary>Rates every region by the rules that also apply to human players, and updates the costs.</summary>
    public void updateSelectionStatesAndCost()
    {
        if (count == 0)
            return;
        bool isRuled = stack is { isEmpty: false };
        var plan = new MovementUnitView(isRuled ? stack : null, isRuled ? stack!.mainMoveDomain : DomainType.None);
        for (int i = 0; i < count; i++)
        {
            states[i] = isRuled ? MovementManager.rate(regions[i], plan, stack!) : RegionState.MoveSelectedPass;
            if (i > 0 && states[i] == RegionState.MoveSelectedPassFromPort)
            {
                plan.setState(0, RegionState.MoveSelectedPass);
                states[0] = RegionState.MoveSelectedPass;
            }
            plan.add(regions[i], states[i]);
        }
        cost = plan.computeMoveCost();
        for (int i = 0; i < count; i++)
            plan.setState(i, RegionState.MoveSelectedPass);
        rawCost = plan.computeMoveCost();
    }
}
