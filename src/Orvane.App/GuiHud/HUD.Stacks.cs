namespace Orvane.App;

// The selected stack, information about things on the map, and the buttons and keys for both.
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
            // The info window changes now and not when the mouse button goes down: it may grow, and would cover
            // what the player is about to select or drag.
            if (map.selectedUnitView is { } chosen)
                turnInfo(units[0], chosen);
            // The card table is where the units would be shown, and the click may be an answer to a card.
            if (scene.cards.isOpen || scene.phaseScreen is GUIPhaseReinforcements { isOpen: true, isChoosing: true })
                return;
            stack.show(units);
            if (map.selectedUnitView is { } counter)
                bringOut(counter);
        };
        // Waits a moment, because another stack may be selected at once.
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
            // An open window may grow with its new page.
            if (scene.showInfo(about))
                makeRoomForInfo();
        };
        map.onStructureClicked += openTown;
        map.onRegionClicked += view => turnInfo(view.region, map.highlightedUnitView);
        map.onStructureClicked += town => turnInfo(town, map.highlightedUnitView);
        map.onStructureClicked += town => sayCardsFirst(map.regionViewFor(sc.regions.withStructure(town)));
        map.onUnitStackClicked += counter => sayCardsFirst(counter.regionView);
    }

    /// <summary>Turns the info window to another page. It may grow, so the map moves until the selected stack, or the one that a
    /// lesson points at, is not below it.</summary>
    void turnInfo(object? about, RegionAnchorUnitView? counter)
    {
        info.turnTo(about);
        if (counter != null)
            bringOut(counter);
    }

    /// <summary>Makes sure that the counter is neither below the info window nor below the panel of the stack. If possible, the panel goes to
    /// the other edge of the window: then the counter stays below the pointer, and the player can drag it at once. Otherwise the map
    /// moves. Two rounds, because moving it out from below one may put it below the other.</summary>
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

    // Lessons are shown at the upper edge. While units are bought, the log opens there.
    bool isUpperEdgeFree => sc.phases.current is ZUN_MovementPhase && !scene.messages.isOpen && !log.isUnfolded;

    /// <summary>Called when the info window has been opened or closed.</summary>
    void makeRoomForInfo()
    {
        var map = scene.map;
        reopenInfo.visible = !info.isShown;
        if (!info.isShown)
            map.endRoomBefore();
        else if ((map.selectedUnitView ?? map.highlightedUnitView) is { } counter)
            bringOut(counter);
    }

    /// <summary>Tells the player why a click on the map has no effect while a card may be played.</summary>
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
        // Keys may lead a march to the upper end of the map, where the map cannot move its regions out from below the panel.
        if (stack.isAbove && scene.map.headByKeys is { } head)
        {
            stack.isAbove = false;
            scene.map.moveTo(head.position).unawaited();
        }
        // While the player drags a stack that was picked up on the map, both panels are hidden, so
        // that it can also go to regions below them.
        bool isAside = scene.map.isCarrying && stage!.pointer.carried is { } drag && !drag.source.isInside(stack);
        foreach (Node panel in (ReadOnlySpan<Node>)[stack, info])
            (panel.alpha, panel.touchable) = (isAside ? 0 : 1, !isAside);
    }

    /// <summary>Shows the regions in the colours of the sides that hold them, until the button is pressed again.</summary>
    void showSideColors()
    {
        sideColors.chosen = !sideColors.chosen;
        foreach (var view in scene.map.views)
            view.showSideColor(sideColors.chosen);
    }

    // If another screen is open, a click on a town may be the answer to its question. The purchase is an exception: the player
    // may want to see which units guard the town. Screens that are folded away ask nothing.
    bool mayOpenTowns => scene.openScreens.All(screen => screen is GUIPhasePurchase or { hidden: true });

    void openTown(QV_Structure town)
    {
        if (sc.players.current is not { isComputer: false } player || !player.owns(town) || !mayOpenTowns)
            return;
        info.close();
        scene.open(new GUIStructureInfos(scene, town));
    }

    /// <summary>Closes the unfolded log, the info window or the panel of the selected stack: the first of them that
    /// is open. False when none is open.</summary>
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
            // The hint of the first lesson has opened by itself, so the key must still do what the player pressed it for.
            return info.page != null || !hasTaughtToAsk;
        }
        if (!stack.visible)
            return false;
        scene.map.unSelectUnit();
        stack.close();
        return true;
    }

    /// <summary>Selects the next of all the player's stacks, including those that have moved. For players without a mouse.</summary>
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

    /// <summary>Shows what a right click would show, for players without a mouse: first the selected stack, then
    /// its region, then the town there.</summary>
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
