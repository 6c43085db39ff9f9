namespace Orvane.App;

// Handles clicks and movements of the pointer on the map. The map itself only selects stacks. Everything else is left to the screens, which
// are informed by events.
partial class Map
{
    const float scrollSpeedH = 800,
        scrollSpeedV = 800,
        scrollPanZonePercentH = 1,
        scrollPanZonePercentV = 1;

    /// <summary>How far the pointer may move during a slow click, in stage units. After a longer way, the player has moved the map.</summary>
    const float unsteady = 6;

    int locks;
    Vector2? pulledFrom;
    Vector2 pressedAt;
    bool hasDragged,
        isClickDue;
    RegionAnchorUnitView? pressedStack;

    // What was under the pointer when the mouse button was pressed. The map may move by itself before the button is released.
    Node? pressedNode;
    RegionView? pressedRegion;

    /// <summary>Raised when the player clicks a counter, even if it belongs to another side.</summary>
    public event Action<RegionAnchorUnitView>? onUnitStackClicked;

    /// <summary>Raised when the player selects own units. `onUnitStackDeselected` is raised when they are no longer selected.</summary>
    public event Action<QV_UnitStack>? onUnitStackSelected,
        onUnitStackDeselected;
    public event Action<QV_Structure>? onStructureClicked;
    public event Action<RegionView>? onRegionClicked;

    /// <summary>Called when the player drops units at a place where a card does not allow them.</summary>
    public Action<QV_Card>? onForbiddenByCard { get; set; }

    /// <summary>Raised when the player clicks a unit, a region or a town with the right mouse button, to get information about
    /// it.</summary>
    public event Action<object>? onInfoWanted;

    /// <summary>Raised when the pointer has moved to another region. The argument is null if there is no region under the
    /// pointer.</summary>
    public event Action<RegionView?>? onRegionHovered;

    /// <summary>Set while the developers' console is open. A click on the map then calls this with the units, the town or the region, and
    /// selects nothing. Stacks can still be dragged.</summary>
    public Action<object>? noted { get; set; }

    /// <summary>Called first when the player clicks a region or something in it. A screen can use the click, for example to place bought
    /// units there. If it returns true, nothing is selected.</summary>
    public Predicate<RegionView>? placeWanted { get; set; }

    public RegionView? regionUnderMouse { get; private set; }

    /// <summary>The counter of the selected stack. Null if no stack is selected.</summary>
    public RegionAnchorUnitView? selectedUnitView { get; private set; }

    /// <summary>The units of the selected stack that the player has chosen to move. Null if all of them should move.</summary>
    public QV_UnitStack? chosenPart { get; set; }

    /// <summary>The units that the player is dragging, or else the selected ones. Null if there are none.</summary>
    QV_UnitStack? marching =>
        load is March march ? march.units
        : selectedUnitView is not { } chosen ? null
        : chosenPart is { isEmpty: false } part ? part
        : chosen.units;

    /// <summary>Makes the map ignore the mouse until the returned object is disposed. Call this while something is shown over the
    /// map.</summary>
    public IDisposable holdInput()
    {
        locks++;
        setHovered(null);
        return new Lock(this);
    }

    public bool userInteractions => locks == 0 && isLoaded && stage?.screens.top?.isModal != true;

    sealed class Lock(Map map) : IDisposable
    {
        bool released;

        public void Dispose()
        {
            if (released)
                return;
            released = true;
            map.locks--;
        }
    }

    void listen()
    {
        pressed = onDown;
        released = onUp;
        pointerMoved = _ => onMoved();
        wheeled = steps =>
        {
            if (userInteractions)
                onZoom(steps, stage!.pointer.at);
            return true;
        };
        dragged = () => pressedStack is { stage: not null } view && isMovable(view) ? this.march(view.units) : null;
        accepts = drag => load != null && load == drag.load && userInteractions;
        dropped = letGo;
        left = () => setHovered(null);
    }

    internal T? under<T>()
        where T : Node => around<T>(stage!.pointer.top);

    T? around<T>(Node? node)
        where T : Node
    {
        for (; node != null && node != this; node = node.parent)
            if (node is T found)
                return found;
        return null;
    }

    bool isMovable(RegionAnchorUnitView view) =>
        userInteractions && view.owner == watcher && watcher != null && watcher == sc.players.current?.nationSide;

    /// <summary>Returns the region that the player means when pointing at this pixel of the window. `lastTouched` is checked first, because
    /// the pointer is mostly still over the same region.</summary>
    public RegionView? getRegionViewTouched(Vector2 pixel, RegionView? lastTouched = null) => meantAt(camera.toMap(pixel), lastTouched);

    /// <summary>Converts a place on the map to the coordinates in which the rules store the places of units.</summary>
    internal static Vector3 groundAt(Vector2 place) => new(place.X, -place.Y, RegionAnchorUnit.regionAnchorUnitViewDepthLevel);

    internal Vector3 groundUnderPointer => groundAt(camera.toMap(stage!.pointer.at));

    /// <summary>Returns the region at a place on the map, which is given in map units and not in pixels. Null if there is none.</summary>
    internal RegionView? regionAt(Vector2 place) => views.FirstOrDefault(view => view.containsPoint(place));

    /// <summary>Returns the region that the player means when pointing at this place. A counter, a town or a name may extend over a border.
    /// Pointing at it then means the region to which it belongs.</summary>
    /// <param name="last">The region that is checked first, because it is the most likely one.</param>
    internal RegionView? meantAt(Vector2 place, RegionView? last = null)
    {
        Node? thing = under<RegionAnchorUnitView>() ?? under<RegionAnchorStructureView>() ?? (Node?)under<RegionName>();
        return thing?.covers(thing.ownPoint(windowPlace(place))) == true
                ? thing switch
                {
                    RegionAnchorUnitView counter => counter.regionView,
                    RegionAnchorStructureView town => town.regionView,
                    _ => ((RegionName)thing).regionView,
                }
            : last?.containsPoint(place) == true ? last
            : regionAt(place);
    }

    void onDown(Press press)
    {
        hasDragged = isClickDue = false;
        pulledFrom = null;
        pressedStack = null;
        if (!userInteractions)
            return;
        var mode = InputManager.selectionMode(press.button);
        if (mode == SelectionModeType.Alternative && mayRead)
            askAbout();
        if (mode != SelectionModeType.Main)
            return;
        pulledFrom = pressedAt = stage!.pointer.at;
        (pressedNode, pressedRegion) = (stage.pointer.top, getRegionViewTouched(pressedAt, regionUnderMouse));
        if (noted != null)
        {
            note();
            return;
        }
        // The player may now drag a stack. At any other place, the click counts only when the mouse button is released, because the player
        // may just want to move the map.
        isClickDue = placeWanted != null || under<RegionAnchorUnitView>() == null;
        if (!isClickDue)
            choose();
    }

    void choose()
    {
        if (!mayRead || sc.players.current is not { isComputer: false })
            return;
        // The second press of a double click is ignored, because the first one may already have used the place.
        if (placeWanted != null && (stage!.pointer.isDoubleClick || pressedRegion is { } place && placeWanted(place)))
            return;

        if (around<RegionAnchorUnitView>(pressedNode) is { } stack)
        {
            pulledFrom = null;
            if (comesAfterHighlighted(stack))
            {
                if (
                    sc.phases.current is ZUN_MovementPhase { notMovedUnits: { } waiting }
                    && waiting.Any(one => anchorUnitView(one) == stack)
                )
                    tellWhoIsFirst(stack.regionView);
                return;
            }
            pressedStack = stack;
            onUnitStackClicked?.Invoke(stack);
        }
        else if (around<RegionAnchorStructureView>(pressedNode) is { structure: { } town })
        {
            unSelectUnit();
            if (sc.players.current.owns(town))
                sc.structures.currentSelected = town;
            onStructureClicked?.Invoke(town);
        }
        else if (around<ProductionMark>(pressedNode) is { } built)
        {
            unSelectUnit();
            onUnitStackSelected?.Invoke(built.units);
        }
        else
        {
            if (pressedRegion != null)
                onRegionClicked?.Invoke(pressedRegion);
            unSelectUnit();
        }
    }

    void note()
    {
        if (!mayRead)
            return;
        if (under<RegionAnchorUnitView>() is { } stack)
        {
            pressedStack = stack;
            pulledFrom = null;
            noted!(stack.units);
        }
        else if ((under<RegionAnchorStructureView>()?.structure ?? (object?)getRegionViewTouched(stage!.pointer.at)?.region) is { } pressed)
            noted!(pressed);
    }

    void askAbout()
    {
        object? about =
            under<RegionAnchorUnitView>() is { units: { isEmpty: false } own, owner: { } owner } && owner == watcher
                ? own[0]
                : (object?)under<RegionAnchorStructureView>()?.structure
                    ?? (getRegionViewTouched(stage!.pointer.at) is { region.playable: true } view ? view.region : null);
        if (about != null)
            onInfoWanted?.Invoke(about);
    }

    void onMoved()
    {
        if (pulledFrom is not { } from || stage!.pointer.held != this)
            return;
        var now = stage.pointer.at;
        wheelGoal = null;
        hasDragged |= Vector2.Distance(now, pressedAt) > unsteady * stage.scale;
        onDragMap(now - from);
        pulledFrom = now;
    }

    void onUp(Press press)
    {
        pulledFrom = null;
        if (hasDragged && !stage!.pointer.isClicking)
            return;
        if (isClickDue && userInteractions)
            choose();
        selectPressed();
    }

    /// <summary>Selects the stack on which the mouse button was pressed, if the pointer is still on its counter or has just slipped off
    /// it.</summary>
    void selectPressed()
    {
        if (
            noted == null
            && pressedStack is { stage: not null } stack
            && stack.owner == watcher
            && (stage!.pointer.isClicking || under<RegionAnchorUnitView>() == stack)
        )
            selectUnit(stack);
    }

    public void selectUnit(RegionAnchorUnitView stack)
    {
        if (selectedUnitView != stack)
            unSelectUnit();
        selectedUnitView = stack;
        stack.setSelected(true);
        stack.regionView.setChosen(true);
        onUnitStackSelected?.Invoke(stack.units);
    }

    public void unSelectUnit()
    {
        if (selectedUnitView is not { } last)
            return;
        selectedUnitView = null;
        if (load is March { isLedByKeys: true })
            putDown();
        last.setSelected(false);
        last.regionView.setChosen(false);
        onUnitStackDeselected?.Invoke(last.units);
    }

    void eachFrame(float seconds)
    {
        if (!isLoaded)
            return;
        // The player moves the map at the usual speed, also while everything else is shown faster.
        seconds /= stage!.clock.haste;
        followWheel(seconds);
        comeBackFromPanel();
        chosenReach.follow(isMoving && load == null || !mayRead ? null : marching);
        foresee();
        // The text about a march that is drawn with the keyboard is in front of all screens, so it would cover an open menu.
        if (load is March { isLedByKeys: true } march)
            march.tip.visible = userInteractions;
        if (!userInteractions)
        {
            setHovered(null);
            return;
        }
        pan(seconds);
        placeKeyTip();
        if (load == null)
            setHovered(
                stage!.pointer.top?.isInside(this) == true && stage.pointer.held == null
                    ? getRegionViewTouched(stage.pointer.at, regionUnderMouse)
                    : null
            );
    }

    void setHovered(RegionView? view)
    {
        if (view == regionUnderMouse)
            return;
        regionUnderMouse?.setPointedAt(false);
        regionUnderMouse = view;
        if (load == null)
            view?.setPointedAt(true);
        onRegionHovered?.Invoke(view);
    }
}
