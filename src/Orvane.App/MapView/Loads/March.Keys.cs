namespace Orvane.App;

// Without a mouse the march goes from region to region, and its goal there is chosen by a key.
partial class March
{
    public bool isLedByKeys { get; private set; }

    public RegionView head => under ?? start;

    /// <summary>Where the next step begins: not in a region that has refused them.</summary>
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

    /// <summary>Takes the last step back and tries the next region around, clockwise or not.</summary>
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

    /// <summary>From the region itself to those whom the march may join there, to its ships, to its town, and back.</summary>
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
