namespace Orvane.App;

/// <summary>Says how many stacks have not moved yet, and leads to the next one of
/// them. One that is put aside does not come back in this phase.</summary>
sealed class StackCycleButton : Button
{
    readonly GameScene scene;
    readonly HashSet<Guid> held = [];

    // As they were when one of them was shown last, and its place among them: it may have marched away since.
    List<QV_UnitStack> tour = [];
    int place = -1;

    public StackCycleButton(GameScene scene)
        : base(Icons.path("next-stack"), "")
    {
        this.scene = scene;
        visible = false;
        stretch = Stretch.Width;
        look = GameTheme.button with { pack = 0 };
        // The march that keys lead has words of its own.
        tipContent = Tooltip.of(() => scene.map.isCarrying ? "" : L.str("HUD_StackCycle_Tip"));
        clicked = showNext;
    }

    /// <summary>The space bar leaves the stack where it is, also while the keys rest here.</summary>
    protected override bool onKey(KeyPress press)
    {
        if (press is not { key: InputManager.holdStack, isPlain: true })
            return base.onKey(press);
        if (!press.repeated)
            holdCurrentStack();
        return true;
    }

    public void init()
    {
        held.Clear();
        (tour, place) = ([], -1);
        update();
    }

    public void update()
    {
        int count = stacks.Count;
        visible = count > 0;
        text = L.str(count == 1 ? "HUD_StackWaits" : "HUD_StacksWait", count);
    }

    public void hide() => visible = false;

    /// <summary>Leaves the stack that is shown where it is, and goes on. Without one it only goes on.</summary>
    public void holdCurrentStack()
    {
        if (!visible)
            return;
        if (scene.map.selectedUnitView is { } current)
        {
            if (stacks.Contains(current))
                remember(current);
            hold(current.units);
        }
        showNext();
    }

    void hold(QV_UnitStack units)
    {
        foreach (var unit in units)
            held.Add(unit.id);
        // A lesson waits until everybody has marched or was told to stay.
        scene.war.order(() =>
        {
            (scene.sc.phases.current as ZUN_MovementPhase)?.putAside(units, scene.sc);
            scene.hud.updateMovement();
            return Task.CompletedTask;
        });
        update();
    }

    List<QV_Unit> movable =>
        scene.map.mayRead && scene.sc.phases.current is ZUN_MovementPhase phase
            ? phase.movableInMapOrder(scene.sc).FindAll(unit => !held.Contains(unit.id))
            : [];

    List<RegionAnchorUnitView> stacks => [.. movable.Select(scene.map.anchorUnitView).OfType<RegionAnchorUnitView>().Distinct()];

    void showNext()
    {
        var all = stacks;
        if (all.Count == 0)
            return;
        var next = tour[(place + 1)..].Concat(tour[..(place + 1)]).Select(stackOf).FirstOrDefault(view => view != null) ?? all[0];
        remember(next);
        scene.map.moveTo(next.position, Map.zoomMapExamineRegion).unawaited();
        scene.map.selectUnit(next);
        next.setFlashing(6);

        RegionAnchorUnitView? stackOf(QV_UnitStack known) => all.Find(view => view.units.containsAtLeastOne(known));
    }

    void remember(RegionAnchorUnitView shown)
    {
        var all = stacks;
        (tour, place) = ([.. all.Select(view => view.units)], all.IndexOf(shown));
    }
}
