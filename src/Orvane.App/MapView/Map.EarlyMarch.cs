namespace Orvane.App;

// Lets the player drag a stack while another one is still moving. When that one has arrived, the drag begins, or, if the player has dropped
// the stack by then, its order is given.
partial class Map
{
    EarlyMarch? early;

    /// <summary>Whether the player has already dragged the next stack, and waits until the moving one has arrived.</summary>
    public bool isAwaited => early != null && isMoving;

    sealed class EarlyMarch(RegionAnchorUnitView stack)
    {
        public RegionAnchorUnitView stack { get; } = stack;

        /// <summary>The units that the player sees in the stack. The moving stack may be about to join them.</summary>
        public QV_UnitStack units { get; } = new(stack.units.Where(stack.shows));

        /// <summary>The places on the map over which the player has dragged the stack, without those covered by panels.</summary>
        public List<Vector2> way { get; } = [];

        /// <summary>The counter or the town on which the stack was dropped. Null if there was none.</summary>
        public Node? target { get; set; }

        /// <summary>The value of `StageRoot.presses` and the topmost screen when the stack was dropped. Null while the player is still
        /// dragging it.</summary>
        public (int presses, Screen? top)? dropped { get; set; }

        /// <summary>Adds a place to `way`. Leaves out places very close to the last one, because a mouse can report hundreds per
        /// second.</summary>
        public void pass(Vector2 place)
        {
            const float step = 6;
            if (dropped == null && (way.Count == 0 || Vector2.Distance(way[^1], place) > step))
                way.Add(place);
        }
    }

    /// <summary>Called when the player has released the mouse button on the map. If a stack was dropped too early, remembers where. This is
    /// not done in `onUp`, because that is also called when the drag was cancelled.</summary>
    protected override void onClick()
    {
        base.onClick();
        if (early is not { dropped: null } march)
            return;
        var counter = under<RegionAnchorUnitView>();
        if (stage!.pointer.isClicking || counter == march.stack)
        {
            early = null;
            return;
        }
        march.target = counter ?? (Node?)under<RegionAnchorStructureView>();
        // A counter or a town may extend over a border, but its middle is in its own region.
        march.way.Add(march.target?.position ?? camera.toMap(stage.pointer.at));
        march.dropped = (stage.presses, stage.screens.top);
        tell(march.stack.regionView, L.str("March_AfterOthers"));
    }

    /// <summary>Goes on with the early march as soon as no other stack is moving. Forgets it if the stack cannot move any more, or if the
    /// player has pressed anything or a screen has opened since the stack was dropped.</summary>
    void followEarlyMarch()
    {
        if (early is not { } march)
            return;
        bool isMeant =
            (march.dropped is { } then ? then == (stage!.presses, stage.screens.top) : stage!.pointer.held == this)
            && march.stack.stage != null
            && isMovable(march.stack)
            && !comesAfterHighlighted(march.stack);
        if (isMeant && isMoving)
            return;
        early = null;
        if (!isMeant)
            tell(march.stack.regionView, L.str("March_Stays"));
        else if (march.dropped == null)
            stage.pointer.pullAgain();
        else if (this.march(march.units) != null)
        {
            (load as March)?.letGo(march.way, march.target?.stage == null ? null : march.target);
            putDown();
        }
    }
}
