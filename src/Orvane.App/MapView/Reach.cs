namespace Orvane.App;

/// <summary>Shows on the ground how far the selected stack can go.</summary>
sealed class Reach(Map map)
{
    // The changes that are still to be made. On a large map they take more than one frame.
    readonly Queue<Action> due = [];
    QV_UnitStack? last;
    bool isStale,
        isPutOff;

    public bool isShown { get; private set; }

    /// <summary>Call this when something has happened in the war, because the same stack may now reach other regions.</summary>
    public void forget() => isStale = true;

    /// <summary>Called in every frame. When another stack is selected, only those regions change that differ.</summary>
    public void follow(QV_UnitStack? units)
    {
        if (isStale || units != last)
        {
            // If selecting the stack has already used up this frame, its reach is shown one frame later.
            isPutOff = !isPutOff && map.stage!.isFrameFull;
            if (isPutOff)
                return;
            (last, isStale) = (units == null ? null : new(units), false);
            seek();
        }
        while (due.TryDequeue(out var lay))
        {
            lay();
            if (map.stage!.isFrameFull)
                return;
        }
    }

    void seek()
    {
        due.Clear();
        var plan = last == null ? null : March.planOf(last, map);
        var ways = plan?.reach() ?? [];
        HashSet<RegionView> reached = [];
        if (isShown != ways.Count > 0)
        {
            isShown = !isShown;
            foreach (var view in map.views)
                view.tint();
        }
        foreach (var view in map.views)
        {
            var state =
                ways.TryGetValue(view.region, out var way) ? way.lastState
                : ways.Count > 0 && view.region == plan!.path!.firstItem ? RegionState.MoveSelectedPass
                : RegionState.None;
            if (state != RegionState.None)
                reached.Add(view);
            if (view.changesReach(state))
                due.Enqueue(() => view.setReach(state));
        }
        due.Enqueue(() => map.showLimits(reached));
    }
}
