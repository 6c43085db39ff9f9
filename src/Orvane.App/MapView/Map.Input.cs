namespace Orvane.App;

// Handles clicks and movements of the pointer on the map. The map itself only selects stacks. Everything else is left to the screens, which
// are informed by events.
partial class Map
{
    const float scrollSpeedH = 800,
        scrollSpeedV = 800,
        scrollPanZonePercentH = 1,
        scrollPanZonePercentV = 1;

    int locks;

    // What the player has pressed with the mouse button for selecting. Null if the map did not react to the press.
    Aim? aim;

    // Where the pointer was when it last moved the map. Null if the player has pressed a stack and may drag it instead.
    Vector2? pulledFrom;

    /// <summary>A place on the map at which the player has pressed the mouse button. It is remembered because the map may move by itself
    /// before the button is released.</summary>
    /// <param name="thing">The counter, the town or the mark under the pointer. Null if there is none.</param>
    /// <param name="place">The place of the pointer in the window, in pixels.</param>
    sealed record Aim(Node? thing, RegionView? region, Vector2 place);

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
        dragged = lift;
        accepts = drag => load != null && load == drag.load && userInteractions;
        dropped = letGo;
        left = () => setHovered(null);
    }

    internal T? under<T>()
        where T : Node
    {
        for (var node = stage!.pointer.top; node != null && node != this; node = node.parent)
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
        (aim, pulledFrom) = (null, null);
        if (!userInteractions)
            return;
        var mode = InputManager.selectionMode(press.button);
        if (mode == SelectionModeType.Alternative && mayRead)
            askAbout();
        if (mode != SelectionModeType.Main)
            return;
        Node? thing = under<NumberDisc>()
            ?? under<RegionAnchorUnitView>()
            ?? under<RegionAnchorStructureView>()
            ?? (Node?)under<ProductionMark>();
        aim = new(thing, getRegionViewTouched(stage!.pointer.at, regionUnderMouse), stage.pointer.at);
        if (thing is not RegionAnchorUnitView stack || !isMovable(stack))
            pulledFrom = aim.place;
    }

    /// <summary>Called when the player begins to drag something on the map. If it is not a stack that can move now, the player moves the
    /// map.</summary>
    Drag? lift()
    {
        if (aim == null || pulledFrom != null)
            return null;
        // Since the press, the turn of another player may have begun.
        var drag =
            aim.thing is RegionAnchorUnitView { stage: not null } stack && isMovable(stack) && !mustWait(stack)
                ? this.march(stack.units)
                : null;
        // The pointer has already moved since the press. The map must follow it from there, otherwise it would lag behind the pointer.
        if (drag == null)
            pulledFrom = aim.place;
        return drag;
    }

    void onMoved()
    {
        if (pulledFrom is not { } from || stage!.pointer.held != this)
            return;
        wheelGoal = null;
        pulledFrom = stage.pointer.at;
        onDragMap(stage.pointer.at - from);
    }

    /// <summary>A click counts only when the mouse button is released, because the player may want to drag a stack or to move the
    /// map.</summary>
    void onUp(Press press)
    {
        // The war may have changed since the press, so the thing may have left the map.
        if (aim is { thing: null or { stage: not null } } && stage!.pointer.isClicking && userInteractions)
            choose(aim);
    }

    void choose(Aim aim)
    {
        if (aim.thing is NumberDisc number)
        {
            number.chosen?.Invoke();
            return;
        }
        if (!mayRead)
            return;
        if (noted != null)
        {
            note(aim);
            return;
        }
        if (sc.players.current is not { isComputer: false } player)
            return;
        // The second click of a double click is ignored, because the first one may already have used the place.
        if (placeWanted != null && (stage!.pointer.isDoubleClick || aim.region is { } place && placeWanted(place)))
            return;

        sayHowToMarch(aim, player);
        switch (aim.thing)
        {
            case RegionAnchorUnitView stack:
                if (mustWait(stack))
                    return;
                onUnitStackClicked?.Invoke(stack);
                if (stack.owner == watcher)
                    selectUnit(stack);
                break;
            case RegionAnchorStructureView { structure: { } town }:
                unSelectUnit();
                if (player.owns(town))
                    sc.structures.currentSelected = town;
                onStructureClicked?.Invoke(town);
                break;
            case ProductionMark built:
                unSelectUnit();
                onUnitStackSelected?.Invoke(built.units);
                break;
            default:
                if (aim.region != null)
                    onRegionClicked?.Invoke(aim.region);
                unSelectUnit();
                break;
        }
    }

    /// <summary>New players often click the place to which the selected stack should march. Tells them what to do instead. Says nothing if
    /// the click selects or opens something of their own, if they cannot drag the stack yet, or if they have chosen a part of it: then its
    /// panel says how to send that part.</summary>
    void sayHowToMarch(Aim aim, QV_Player player)
    {
        bool isOwn = aim.thing switch
        {
            RegionAnchorUnitView stack => stack.owner == watcher,
            RegionAnchorStructureView { structure: { } town } => player.owns(town),
            _ => aim.thing != null,
        };
        if (
            !isOwn
            && selectedUnitView is { } chosen
            && chosenPart is not { isEmpty: false }
            && !comesAfterHighlighted(chosen)
            && aim.region is { isReached: true } goal
            && goal != chosen.regionView
        )
            tell(goal, L.str("March_DragHere"));
    }

    void note(Aim aim)
    {
        object? about = aim.thing switch
        {
            RegionAnchorUnitView stack => stack.units,
            RegionAnchorStructureView { structure: { } town } => town,
            _ => aim.region?.region,
        };
        if (about != null)
            noted!(about);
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
