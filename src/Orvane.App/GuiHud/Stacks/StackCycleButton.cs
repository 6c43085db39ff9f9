namespace Orvane.App;

/// <summary>The button that shows how many stacks have not moved yet, and selects the next of them. If the player decides that a stack
/// should stay where it is, the button leaves it out for the rest of the phase.</summary>
sealed class StackCycleButton : Button
{
    readonly GameScene scene;
    readonly HashSet<Guid> held = [];

    // The stacks that had not moved yet when the button was last pressed, and the index of the one that was selected then. That stack may
    // have moved since, so the index is needed to find the next one.
    List<QV_UnitStack> tour = [];
    int place = -1;

    public StackCycleButton(GameScene scene)
        : base(Icons.path("next-stack"), "")
    {
        this.scene = scene;
        visible = false;
        stretch = Stretch.Width;
        look = GameTheme.button with { pack = 0 };
        // There is no tooltip while a stack is being moved, because the map shows texts about the move.
        tipContent = Tooltip.of(() => scene.map.isCarrying ? "" : L.str("HUD_StackCycle_Tip"));
        clicked = showNext;
    }

    /// <summary>Makes the space bar keep the selected stack where it is. Usually this key would press the button that has the
    /// focus.</summary>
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

    /// <summary>Leaves the selected stack out for the rest of the phase, because it should stay where it is, and selects the next
    /// one.</summary>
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

    /// <summary>Puts the units aside: they stay where they are and are not selected again in this phase.</summary>
    public void hold(QV_UnitStack units)
    {
        foreach (var unit in units)
            held.Add(unit.id);
        // The phase must know which stacks should stay where they are, because a lesson continues only when every other stack has moved.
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
        scene.map.moveTo(next).unawaited();
        // Only the stack that is selected now should flash.
        scene.map.selectedUnitView?.setFlashing(0);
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
