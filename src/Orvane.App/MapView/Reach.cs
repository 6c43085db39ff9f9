namespace Orvane.App;

/// <summary>Marks on the map all regions that the selected stack can reach.</summary>
sealed class Reach(Map map)
{
    // The regions whose marks still have to change. On a large map this takes more than one frame.
    readonly Queue<Action> due = [];
    QV_UnitStack? last;
    bool isStale,
        isPutOff;

    public bool isShown { get; private set; }

    /// <summary>Makes the marks be calculated again. Call this after every event of the war, because the selected stack may now reach other
    /// regions.</summary>
    public void forget() => isStale = true;

    /// <summary>Updates the marks if another stack has been selected. Called in every frame. Regions that both stacks can reach are not
    /// drawn again.</summary>
    public void follow(QV_UnitStack? units)
    {
        if (isStale || units != last)
        {
            // If the current frame has already taken long, for example because the stack was selected in it, the marks appear one frame
            // later.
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
                ways.TryGetValue(view.region, out var way) && !isClosedPort(way) ? way.lastState
                : ways.Count > 0 && view.region == plan!.path!.firstItem ? RegionState.MoveSelectedPass
                : RegionState.None;
            if (state != RegionState.None)
                reached.Add(view);
            if (view.changesReach(state))
                due.Enqueue(() => view.setReach(state));
        }
        due.Enqueue(() => map.showLimits(reached));
    }

    /// <summary>Whether the fleet would only get as far as a port that a card has closed. Ships cannot stay anywhere else in such a
    /// region.</summary>
    bool isClosedPort(MovementUnitView way) => way.toPort && map.watcher is { } side && way.lastItem!.structure?.closedBy(side) != null;
}
