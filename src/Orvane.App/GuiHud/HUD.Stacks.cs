namespace Orvane.App;

// The panel of the selected stack and the info window, with the buttons and keys that open them.
partial class HUD
{
    readonly Button reopenStack = GameTheme.iconButton("load", 44, L.str("Stack_Open")),
        reopenInfo = GameTheme.iconButton("info", 44, L.str("Info_Open")),
        sideColors = GameTheme.iconButton("capital", 44, L.str("HUD_SideColors"));

    Row mapTools()
    {
        reopenStack.clicked = () =>
        {
            stack.show(scene.map.selectedUnitView!.units);
            bringOut(scene.map.selectedUnitView);
        };
        reopenInfo.clicked = () =>
        {
            // While a computer player plans, only its own thread may look up regions.
            if (!sc.table.isThinking)
                info.open(scene);
        };
        sideColors.clicked = showSideColors;
        sideColors.undoesItself = true;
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
            // The info window changes only when the mouse button is released. It may become larger, and would cover the stack that the
            // player is about to drag.
            if (map.selectedUnitView is { } chosen)
                turnInfo(units[0], chosen);
            // The panel of the selected stack does not open while the card table is open, or while the player is choosing reinforcements or
            // their place. A click on a stack then chooses a target or a place, and the panel would be in the way.
            if (scene.cards.isOpen || scene.phaseScreen is GUIPhaseReinforcements { isOpen: true, isChoosing: true })
                return;
            stack.show(units);
            if (map.selectedUnitView is { } counter)
                bringOut(counter);
        };
        // Waits a moment before the lower edge is used for something else, because the player may select another stack at once.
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
        map.onInfoWanted += about =>
        {
            // Makes room even if the info window was already open, because it may become larger with its new page.
            if (scene.showInfo(about))
                makeRoomForInfo();
        };
        map.onStructureClicked += openTown;
        map.onRegionClicked += view => turnInfo(view.region, map.highlightedUnitView);
        map.onStructureClicked += town => turnInfo(town, map.highlightedUnitView);
        map.onStructureClicked += town => sayCardsFirst(map.regionViewFor(sc.regions.withStructure(town)));
        map.onUnitStackClicked += counter => sayCardsFirst(counter.regionView);
    }

    /// <summary>Shows another page in the info window. The window may become larger, so the map moves if it would cover the
    /// `counter`.</summary>
    void turnInfo(object? about, RegionAnchorUnitView? counter)
    {
        info.turnTo(about);
        if (counter != null)
            bringOut(counter);
    }

    /// <summary>Makes sure that neither the info window nor the panel of the selected stack covers the counter. If possible, the panel
    /// moves to the other edge of the window, so that the counter stays below the pointer and can be dragged at once. Otherwise the map
    /// moves.</summary>
    void bringOut(RegionAnchorUnitView counter)
    {
        stage!.layout();
        if (stack.visible && scene.map.isHiddenBy(stack, counter))
        {
            stack.isAbove = !stack.isAbove && isUpperEdgeFree;
            stage.layout();
        }
        for (int i = 0; i < 2; i++)
        {
            if (info.isShown)
                scene.map.makeRoomBefore(info, counter);
            if (stack is { visible: true, isAbove: false })
                scene.map.makeRoomAbove(stack, counter);
        }
    }

    // Whether the panel of the selected stack can be at the upper edge. There is no room for it while a lesson or the log is open there.
    bool isUpperEdgeFree => sc.phases.current is ZUN_MovementPhase && !scene.messages.isOpen && !log.isUnfolded;

    /// <summary>Moves the map if the info window has been opened over the selected stack. When the window has closed, the map may
    /// return.</summary>
    void makeRoomForInfo()
    {
        var map = scene.map;
        reopenInfo.visible = !info.isShown;
        if (!info.isShown)
            map.endRoomBefore();
        else if ((map.selectedUnitView ?? map.highlightedUnitView) is { } counter)
            bringOut(counter);
    }

    /// <summary>Explains to the player that the map does not react to clicks while a card may be played.</summary>
    void sayCardsFirst(RegionView? view)
    {
        if (view != null && phaseLabel.isCardPlay)
            scene.map.tell(view, L.str("CardsGUI_MapWaits"), panels: new(GUICards.side + 16, 0, 0, GUICards.handHeight));
    }

    protected override void appeared() => stage!.clock.eachFrame(_ => showTools(), this);

    public void holdCurrentStack() => stackCycleButton.holdCurrentStack();

    void showTools()
    {
        reopenStack.visible = !stack.visible && scene.map.selectedUnitView != null && !scene.cards.isOpen;
        if (reopenInfo.visible == info.isShown)
            makeRoomForInfo();
        // A march that is drawn by keyboard may lead to the upper end of the map, where the panel of the stack would cover it. The panel
        // then moves to the lower edge.
        if (stack.isAbove && scene.map.headByKeys is { } head)
        {
            stack.isAbove = false;
            scene.map.moveTo(head.position).unawaited();
        }
        // The panel of the stack and the info window are hidden while the player drags a stack on the map, so that it can also be dropped
        // in the regions behind them.
        bool isAside = scene.map.isCarrying && stage!.pointer.carried is { } drag && !drag.source.isInside(stack);
        foreach (Node panel in (ReadOnlySpan<Node>)[stack, info])
            (panel.alpha, panel.touchable) = (isAside ? 0 : 1, !isAside);
    }

    /// <summary>Shows or hides the colours of the sides that hold the regions.</summary>
    void showSideColors()
    {
        sideColors.chosen = !sideColors.chosen;
        foreach (var view in scene.map.views)
            view.showSideColor(sideColors.chosen);
    }

    // Whether a click on a town opens its page. While another screen is open, the click may be an answer to its question instead. The
    // purchase is an exception, because the player may want to know which units guard a town.
    bool mayOpenTowns => scene.openScreens.All(screen => screen is GUIPhasePurchase or { hidden: true });

    void openTown(QV_Structure town)
    {
        if (sc.players.current is not { isComputer: false } player || !player.owns(town) || !mayOpenTowns)
            return;
        info.close();
        scene.open(new GUIStructureInfos(scene, town));
    }

    /// <summary>Closes one thing that the player has opened over the map: the log, the info window or the panel of the selected stack, in
    /// this order. False when none of them is open.</summary>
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
            // Escape closes the info window and does nothing else. An exception is the window that the first lesson has opened: the player
            // did not ask for it, so Escape also opens the menu.
            return info.page != null || !hasTaughtToAsk;
        }
        if (!stack.visible)
            return false;
        scene.map.unSelectUnit();
        stack.close();
        return true;
    }

    /// <summary>Selects the player's next stack, for players without a mouse. Stacks that have already moved are included.</summary>
    public void selectNextStack()
    {
        var all = scene
            .map.views.SelectMany(view => view.unitViews)
            .Where(view => view.owner == scene.map.watcher && view.owner != null)
            .ToList();
        if (all.Count == 0 || !scene.map.mayRead)
            return;
        var next = all[(all.IndexOf(scene.map.selectedUnitView!) + 1) % all.Count];
        scene.map.moveTo(next).unawaited();
        scene.map.selectUnit(next);
    }

    /// <summary>Opens the player's next town. After the last one, the first follows again.</summary>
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

    /// <summary>Does by keyboard what a right click does with the mouse: opens the info window. Each further call shows the next of these:
    /// the selected stack, its region, the town in it.</summary>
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
