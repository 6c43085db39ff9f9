namespace Orvane.App;

// What players do on the map. The screens hear of it; the map only remembers what is chosen.
partial class Map
{
    const float scrollSpeedH = 800,
        scrollSpeedV = 800,
        scrollPanZonePercentH = 1,
        scrollPanZonePercentV = 1;

    int locks;
    Vector2? pulledFrom;
    bool hasDragged;
    RegionAnchorUnitView? pressedStack;

    /// <summary>A counter was pressed, whoever it belongs to.</summary>
    public event Action<RegionAnchorUnitView>? onUnitStackClicked;

    /// <summary>The player's own units that are the chosen ones now, until they are deselected.</summary>
    public event Action<QV_UnitStack>? onUnitStackSelected,
        onUnitStackDeselected;
    public event Action<QV_Structure>? onStructureClicked;
    public event Action<RegionView>? onRegionClicked;

    /// <summary>A march was let go where a card does not let it in.</summary>
    public Action<QV_Card>? onForbiddenByCard { get; set; }

    /// <summary>The right button asks for all that is known of a region or a structure.</summary>
    public event Action<object>? onInfoWanted;

    /// <summary>The pointer came onto another region, or left them all.</summary>
    public event Action<RegionView?>? onRegionHovered;

    /// <summary>Somebody writes down what is pressed: a unit's counter, a town or
    /// a region. It is not chosen then, but stacks can still be pulled.</summary>
    public Action<object>? noted { get; set; }

    /// <summary>A screen that waits for a place takes the click, whatever stands there in the region. Nothing is chosen then.</summary>
    public Predicate<RegionView>? placeWanted { get; set; }

    public RegionView? regionUnderMouse { get; private set; }

    /// <summary>The counter whose units are chosen.</summary>
    public RegionAnchorUnitView? selectedUnitView { get; private set; }

    /// <summary>Some of its units, where only they are to go.</summary>
    public QV_UnitStack? chosenPart { get; set; }

    /// <summary>Whoever is about to march: lifted already, or only chosen.</summary>
    QV_UnitStack? marching =>
        load is March march ? march.units
        : selectedUnitView is not { } chosen ? null
        : chosenPart is { isEmpty: false } part ? part
        : chosen.units;

    /// <summary>Stops presses, pans and hovering until it is disposed. Whoever shows something over the map holds one.</summary>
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
        dragged = () => pressedStack is { } view && isMovable(view) ? this.march(view.units) : null;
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

    /// <summary>The region under a pixel of the window; the one asked last is the likeliest.</summary>
    public RegionView? getRegionViewTouched(Vector2 pixel, RegionView? lastTouched = null)
    {
        var place = camera.toMap(pixel);
        return lastTouched?.containsPoint(place) == true ? lastTouched : regionAt(place);
    }

    /// <summary>Where units stand that are put down at a place on the canvas.</summary>
    internal static Vector3 groundAt(Vector2 place) => new(place.X, -place.Y, RegionAnchorUnit.regionAnchorUnitViewDepthLevel);

    internal Vector3 groundUnderPointer => groundAt(camera.toMap(stage!.pointer.at));

    /// <summary>By a place on the canvas.</summary>
    internal RegionView? regionAt(Vector2 place) => views.FirstOrDefault(view => view.containsPoint(place));

    /// <summary>Counters and towns may reach over a border: whoever points at one means its region.</summary>
    /// <param name="last">The likeliest.</param>
    internal RegionView? meantAt(Vector2 place, RegionView? last = null)
    {
        var counter = under<RegionAnchorUnitView>();
        Node? thing = counter ?? (Node?)under<RegionAnchorStructureView>();
        return thing != null && thing.area.contains(thing.ownPoint(windowPlace(place)))
                ? counter?.regionView ?? ((RegionAnchorStructureView)thing).regionView
            : last?.containsPoint(place) == true ? last
            : regionAt(place);
    }

    void onDown(Press press)
    {
        hasDragged = false;
        pulledFrom = null;
        pressedStack = null;
        if (!userInteractions)
            return;
        var mode = InputManager.selectionMode(press.button);
        if (mode == SelectionModeType.Alternative && mayRead)
            askAbout();
        if (mode != SelectionModeType.Main)
            return;
        pulledFrom = stage!.pointer.at;
        if (noted != null)
        {
            note();
            return;
        }
        if (!mayRead || sc.players.current is not { isComputer: false })
            return;
        if (placeWanted != null && meantAt(camera.toMap(stage.pointer.at)) is { } place && placeWanted(place))
            return;

        if (under<RegionAnchorUnitView>() is { } stack)
        {
            if (highlightedUnitView != null && highlightedUnitView != stack)
                return;
            pressedStack = stack;
            pulledFrom = null;
            onUnitStackClicked?.Invoke(stack);
        }
        else if (under<RegionAnchorStructureView>() is { structure: { } town })
        {
            unSelectUnit();
            if (sc.players.current.owns(town))
                sc.structures.currentSelected = town;
            onStructureClicked?.Invoke(town);
        }
        else if (under<ProductionMark>() is { } built)
        {
            unSelectUnit();
            onUnitStackSelected?.Invoke(built.units);
        }
        else
        {
            if (getRegionViewTouched(stage.pointer.at, regionUnderMouse) is { } view)
                onRegionClicked?.Invoke(view);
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
        hasDragged = true;
        onDragMap(now - from);
        pulledFrom = now;
    }

    void onUp(Press press)
    {
        pulledFrom = null;
        if (
            noted != null
            || pressedStack is not { stage: not null } stack
            || hasDragged
            || stack.owner != watcher
            || under<RegionAnchorUnitView>() != stack
        )
            return;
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
        followWheel(seconds);
        chosenReach.follow(isMoving || !mayRead ? null : marching);
        foresee();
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
