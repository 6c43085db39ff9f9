namespace Orvane.App;

// Marches that are drawn with the keyboard. The arrow keys lead from region to region, and the space bar chooses a stack or a town in the
// last one.
partial class March
{
    public bool isLedByKeys { get; private set; }

    public RegionView head => under ?? start;

    /// <summary>The region from which the next step of the march starts. If the units could not stay in the last region, this is the one
    /// before it.</summary>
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

    /// <summary>Replaces the last region of the march by another neighbour of the region before it: the next one clockwise if `by` is 1,
    /// anticlockwise if it is -1.</summary>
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

    /// <summary>Chooses what the units do in the last region of the march. Each call goes on to the next possibility: join another stack,
    /// board a ship, enter the town, or just stay in the region.</summary>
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
}
