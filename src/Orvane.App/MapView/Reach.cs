namespace Orvane.App;

/// <summary>How far the chosen stack can go, laid on the ground as soon as it is chosen.</summary>
sealed class Reach(Map map)
{
    // A great map takes more than one frame.
    readonly Queue<Action> due = [];
    QV_UnitStack? last;
    bool isStale,
        isPutOff;

    public bool isShown { get; private set; }

    /// <summary>Something has happened in the war: the same stack may go elsewhere now.</summary>
    public void forget() => isStale = true;

    /// <summary>For every frame. Between two stacks chosen one after the other only those regions change that differ.</summary>
    public void follow(QV_UnitStack? units)
    {
        if (isStale || units != last)
        {
            // Where the choice itself has filled the frame, its reach comes with the next one.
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
