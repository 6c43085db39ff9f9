namespace Orvane.App;

// Without a mouse, the march goes from region to region, and a key chooses its goal there.
partial class March
{
    public bool isLedByKeys { get; private set; }

    public RegionView head => under ?? start;

    /// <summary>Where the next step begins. If the units cannot end in the last region, this is the one before.</summary>
    public RegionView foothold => before == null || under == start || plan.canEndIn(under?.region) ? head : before;

    RegionView? before;

    public void step(RegionView next)
    {
        isLedByKeys = true;
        before = foothold;
        under = next;
        last = next.position;
        plan.add(next.region);
        showPlan(next.position);
        aimAt(null, null);
    }

    /// <summary>Takes back the last step and tries the next neighbour instead: clockwise for 1, anticlockwise for -1.</summary>
    public void turn(int by)
    {
        var from = before ?? start;
        RegionView[] around =
        [
            .. from
                .region.neighbours.Select(map.regionViewFor)
                .OfType<RegionView>()
                .OrderBy(view => MathF.Atan2(view.position.Y - from.position.Y, view.position.X - from.position.X)),
        ];
        if (around.Length == 0)
            return;
        int now = Array.IndexOf(around, head);
        step(from);
        step(around[now < 0 ? 0 : (now + by + around.Length) % around.Length]);
    }

    /// <summary>Goes on to the next goal in the region: the region itself, then units to join, ships and the
    /// town, and then the region again.</summary>
    public void nextTarget()
    {
        Node?[] goals = [null, .. head.unitViews, head.structureView];
        for (int i = Array.IndexOf(goals, goal?.target) + 1; i < goals.Length; i++)
        {
            aimAt(goals[i] as RegionAnchorUnitView, goals[i] as RegionAnchorStructureView);
            if (goal?.target != null)
                return;
        }
        aimAt(null, null);
    }

    public void letGo() => letGo(last);
}
