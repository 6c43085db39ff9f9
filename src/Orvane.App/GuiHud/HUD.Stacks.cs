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
        map.onUnitStackSelected += units =>
        {
            // Not when it is pressed: the window could grow over what is about to be chosen or pulled away.
            if (map.selectedUnitView is { } chosen)
                turnInfo(units[0], chosen);
            // The card table lies where the units would be shown, and a click may be the answer to a card.
            if (scene.cards.isOpen || scene.phaseScreen is GUIPhaseReinforcements { isOpen: true, isChoosing: true })
                return;
            stack.show(units);
            if (map.selectedUnitView is { } counter)
                bringOut(counter);
        };
        // Another stack may follow at once.
        map.onUnitStackDeselected += _ =>
        {
            stack.close();
            stage?.clock.after(
                .3f,
                () =>
                {
                    if (!stack.visible)
                        map.endRoomAbove();
                },
                this
            );
        };
        map.onInfoWanted += about => scene.showInfo(about);
        map.onStructureClicked += openTown;
        map.onRegionClicked += view => turnInfo(view.region, map.highlightedUnitView);
        map.onStructureClicked += town => turnInfo(town, map.highlightedUnitView);
        map.onStructureClicked += town => sayCardsFirst(map.regionViewFor(sc.regions.withStructure(town)));
        map.onUnitStackClicked += counter => sayCardsFirst(counter.regionView);
    }

    /// <summary>The window may grow. Whoever is chosen, or has to march in a lesson, comes out from below it.</summary>
    void turnInfo(object? about, RegionAnchorUnitView? counter)
    {
        info.turnTo(about);
        if (counter != null)
            bringOut(counter);
    }

    /// <summary>From below the window and the panel. What comes out from below one may come to lie below the other.</summary>
    void bringOut(RegionAnchorUnitView counter)
    {
        stage!.layout();
        for (int i = 0; i < 2; i++)
        {
            if (info.isShown)
                scene.map.makeRoomBefore(info, counter);
            if (stack.visible)
                scene.map.makeRoomAbove(stack, counter);
        }
    }

    /// <summary>It has just been opened or closed.</summary>
    void makeRoomForInfo()
    {
        var map = scene.map;
        reopenInfo.visible = !info.isShown;
        if (!info.isShown)
            map.endRoomBefore();
        else if ((map.selectedUnitView ?? map.highlightedUnitView) is { } counter)
            bringOut(counter);
    }

    /// <summary>While a card may be played nothing on the map answers to a click.</summary>
    void sayCardsFirst(RegionView? view)
    {
        if (view != null && phaseLabel.isCardPlay)
            scene.map.tell(view, L.str("CardsGUI_MapWaits"));
    }

    protected override void appeared() => stage!.clock.eachFrame(_ => showTools(), this);

    public void holdCurrentStack() => stackCycleButton.holdCurrentStack();

    void showTools()
    {
        reopenStack.visible = !stack.visible && scene.map.selectedUnitView != null && !scene.cards.isOpen;
        if (reopenInfo.visible == info.isShown)
            makeRoomForInfo();
        // Whoever marches on the map sees where to, and can go there, also below the panel.
        bool isAside = scene.map.isCarrying && stage!.pointer.carried is { } drag && !drag.source.isInside(stack);
        foreach (Node panel in (ReadOnlySpan<Node>)[stack, info])
            (panel.alpha, panel.touchable) = (isAside ? 0 : 1, !isAside);
    }

    /// <summary>The map in the colours of those who hold it, until the next press.</summary>
    void showSideColors()
    {
        sideColors.chosen = !sideColors.chosen;
        foreach (var view in scene.map.views)
            view.showSideColor(sideColors.chosen);
    }

    // While another screen asks for a town, a click is the answer to that. Whoever buys wants to know who guards it.
    bool mayOpenTowns => scene.openScreens.All(screen => screen is GUIPhasePurchase);

    void openTown(QV_Structure town)
    {
        if (sc.players.current is not { isComputer: false } player || !player.owns(town) || !mayOpenTowns)
            return;
        info.close();
        scene.open(new GUIStructureInfos(scene, town));
    }

    /// <summary>The unfolded log, the info window, then the chosen stack. False when none is open.</summary>
    public bool closeTopmost()
    {
        if (log.isUnfolded)
        {
            log.toggle();
            return true;
        }
        if (info.isShown)
        {
            info.close();
            // Nobody has asked for the first lesson's hint: the key does what it was pressed for.
            return info.page != null || !hasTaughtToAsk;
        }
        if (!stack.visible)
            return false;
        scene.map.unSelectUnit();
        stack.close();
        return true;
    }

    /// <summary>With keys alone: all stacks of the player one after the other, also those that have moved.</summary>
    public void selectNextStack()
    {
        var all = scene
            .map.views.SelectMany(view => view.unitViews)
            .Where(view => view.owner == scene.map.watcher && view.owner != null)
            .ToList();
        if (all.Count == 0 || !scene.map.mayRead)
            return;
        var next = all[(all.IndexOf(scene.map.selectedUnitView!) + 1) % all.Count];
        scene.map.moveTo(next.position, Map.zoomMapExamineRegion).unawaited();
        scene.map.selectUnit(next);
    }

    /// <summary>And all his towns. The one after the last is the first again.</summary>
    public void openNextTown()
    {
        if (!scene.map.mayRead || sc.players.current is not { isComputer: false } player || !mayOpenTowns)
            return;
        QV_Structure[] towns = [.. sc.regions.regions.Select(region => region.structure).OfType<QV_Structure>().Where(player.owns)];
        if (towns.Length == 0)
            return;
        lastTown = towns[(Array.IndexOf(towns, lastTown) + 1) % towns.Length];
        if (scene.map.regionViewFor(sc.regions.withStructure(lastTown)) is { } view)
            scene.map.moveTo(view.position, Map.zoomMapExamineRegion).unawaited();
        openTown(lastTown);
    }

    QV_Structure? lastTown;

    /// <summary>What the right button tells, for those who have no mouse: the chosen stack, then its region and the town there.</summary>
    public bool askAbout()
    {
        var map = scene.map;
        var view = map.selectedUnitView?.regionView ?? map.regionUnderMouse ?? map.regionAt(map.camera.center);
        object? first = map.selectedUnitView?.units[0];
        object?[] all = [first, view?.region, view?.region.structure];
        object[] known = [.. all.OfType<object>()];
        int last = info.isShown ? Array.IndexOf(known, info.page?.about) : -1;
        return known.Length > 0 && scene.showInfo(known[(last + 1) % known.Length]);
    }
}
