namespace Orvane.App;

/// Says how many stacks can still move, and shows the next one of them on the map.
sealed class StackCycleButton : Button
{
    readonly GameScene scene;
    RegionAnchorUnitView? currentView;

    public StackCycleButton(GameScene scene)
        : base(Icons.path("next-stack"), "")
    {
        this.scene = scene;
        visible = false;
        stretch = Stretch.Width;
        look = GameTheme.button with { pack = 0 };
        clicked = showNext;
    }

    public void init()
    {
        currentView = null;
        update();
    }

    public void update()
    {
        int count = stacks.Count;
        visible = count > 0;
        text = string.Format(L.str(count == 1 ? "HUD_StackCanMove" : "HUD_StacksCanMove"), count);
    }

    public void hide() => visible = false;

    List<RegionAnchorUnitView> stacks =>
        scene.sc.phases.current is ZUN_MovementPhase { notMovedUnits: { isEmpty: false } units }
            ? [.. units.Select(scene.map.anchorUnitView).OfType<RegionAnchorUnitView>().Distinct()]
            : [];

    void showNext()
    {
        if (stacks is not { Count: > 0 } all)
            return;
        currentView = all[(all.IndexOf(currentView!) + 1) % all.Count];
        _ = scene.map.moveTo(currentView.position, SharedData.zoomMapExamineRegion);
        currentView.setFlashing(3);
    }
}
