namespace Orvane.Rules;

public partial class QV_StackPath
{
    public int count => regions.Count;
    public QV_Region? this[int index] => (uint)index < (uint)count ? regions[index] : null;
    public QV_RegionList? path => count == 0 ? null : new(regions);
    public QV_Region? start => this[0];

    int indexOf(QV_Region? region)
    {
        for (int i = 0; i < count; i++)
            if (regions[i] == region)
                return i;
        return -1;
    }

    RegionState stateAt(int index) => (uint)index < (uint)count ? states[index] : RegionState.None;

    public RegionState state(QV_Region? region) => stateAt(indexOf(region));

    public bool contains(QV_Region? region) => indexOf(region) >= 0;

    public bool hasSamePath(QV_StackPath? stackPath) => count > 0 && stackPath != null && regions.SequenceEqual(stackPath.regions);

    public bool avoidState(RegionState state) => avoidedStates.Contains(state);

    /// <summary>Whether the path reaches its objective without any of the states to avoid.</summary>
    public bool valid() => objective != null && contains(objective) && firstAvoided() < 0;

    int firstAvoided() => avoidedStates.Count == 0 ? -1 : states.FindIndex(avoidState);

    public QV_Region? firstAvoidedRegion() => this[firstAvoided()];

    public RegionState firstAvoidedState() => stateAt(firstAvoided());

    /// <summary>The region that the next search should leave out. Normally this is the first region with a state to avoid. But if that
    /// state means that an enemy blocks the path, it is the region before, because the enemy is there.</summary>
    public QV_Region? firstRegionToIgnore() =>
        firstAvoidedState() == RegionState.MoveSelectedCrossedEnemy ? this[firstAvoided() - 1] : firstAvoidedRegion();

    int lastReachable()
    {
        int reached = 0;
        while (reached + 1 < count && isOpen(states[reached + 1]))
            reached++;
        return reached;
    }

    bool isOpen(RegionState state) =>
        !avoidState(state) && !MovementManager.selectionStateFail(state) && !MovementManager.selectionStateCannotPass(state);

    /// <summary>The last region on the path that the stack can reach. Null when it cannot leave the start.</summary>
    public QV_Region? objectiveReachable() => lastReachable() is > 0 and var index ? regions[index] : null;

    /// <summary>The path as far as the stack can go. Null when it cannot leave the start, unless the order is to enter a structure
    /// there.</summary>
    public QV_StackPath? pathToReachable()
    {
        int reached = lastReachable();
        if (count == 0 || reached == 0 && !enterStructure)
            return null;
        var part = new QV_StackPath { objective = regions[reached], stack = stack == null ? null : new(stack) };
        for (int i = 0; i <= reached; i++)
            part.append(regions[i]);
        return part;
    }

    public override string ToString() => $"[{start?.name} -> {objective?.name}] ({count} regions): {stack?.ToString() ?? "empty"}";
}
