namespace Orvane.App;

// What the player has chosen on the map, and what he asks about.
partial class HUD
{
    readonly Button reopenStack = GameTheme.iconButton("load", 44, L.str("Stack_Open")),
        reopenInfo = GameTheme.iconButton("info", 44, L.str("Info_Open")),
        sideColors = GameTheme.iconButton("capital", 44, L.str("HUD_SideColors"));

    Row mapTools()
    {
        reopenStack.clicked = () => stack.show(scene.map.selectedUnitView!.units);
        reopenInfo.clicked = () => info.open(scene);
        sideColors.clicked = showSideColors;
        return new()
        {
            gap = 8,
            anchor = Anchor.right,
            children = { reopenStack, reopenInfo, sideColors },
        };
    }

    void listen()
    {
        var map = scene.map;
        map.onUnitStackSelected += stack.show;
        map.onUnitStackDeselected += _ => stack.close();
        map.onInfoWanted += about => scene.showInfo(about);
        map.onStructureClicked += openTown;
    }

    protected override void appeared() => stage!.clock.eachFrame(_ => showTools(), this);

    void showTools()
    {
        reopenStack.visible = !stack.visible && scene.map.selectedUnitView != null;
        reopenInfo.visible = !info.visible;
    }

    /// The map in the colours of those who hold it, until the next press.
    void showSideColors()
    {
        sideColors.chosen = !sideColors.chosen;
        foreach (var view in scene.map.views)
            view.showSideColor(sideColors.chosen);
    }

    void openTown(QV_Structure town) { }
}
