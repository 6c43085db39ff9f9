namespace Orvane.App;

// Lets the player drag units over the map. The `MapLoad` that is dragged decides what happens when they are dropped.
partial class Map
{
    MapLoad? load;

    /// <summary>Called with each order that the player gives on the map. The current phase carries it out later. Returns false when no
    /// orders are accepted now.</summary>
    public Func<Func<Task>, bool>? takeOrder { get; set; }

    /// <summary>Returns a text that says what the player must do before units can move, for example finish playing cards. Null if nothing
    /// prevents them.</summary>
    public Func<string?>? obstacle { get; set; }

    /// <summary>Called when the player drags units to a town that a card has closed. The card can then be highlighted.</summary>
    public Action<QV_Card>? onCardInTheWay { get; set; }

    /// <summary>Whether a move of units is being carried out. If the player orders other moves meanwhile, they follow one after the
    /// other.</summary>
    public bool isMoving { get; private set; }

    int waiting;

    /// <summary>Whether a move is being carried out and another one, which the player has already ordered, waits for its end.</summary>
    public bool isAwaited => isMoving && waiting > 0;

    public bool isCarrying => load != null;

    public event Action? onMoveStartedEvent,
        onMoveEndedEvent;

    /// <summary>Lets the player drag these units over the map. Null if they cannot be dragged now.</summary>
    public Drag? carry(MapLoad? load)
    {
        if (load == null || !userInteractions)
            return null;
        putDown();
        setHovered(null);
        this.load = load;
        // The text beside the pointer is in front of all screens, because messages would otherwise cover it.
        stage!.overlay.add(load.tip);
        load.pickedUp();
        return new(load)
        {
            ghost = load.picture,
            moved = follow,
            ended = drag =>
            {
                if (this.load == drag.load)
                    putDown();
            },
        };
    }

    void follow(Drag drag)
    {
        if (load == null || load != drag.load)
            return;
        bool isHere = stage!.pointer.top?.isInside(this) == true;
        if (isHere)
            load.over(camera.toMap(drag.at));
        else
            load.leftMap();
        if (load.picture is { } picture && drag.target is { } target && target != this)
            picture.allowed = true;
        placeTip(load, drag.at / stage.scale);
    }

    /// <summary>Places the text about the dragged units beyond the pointer, as seen from where they started, so that it does not cover
    /// their path. If there is enough room, it does not cover the counters and the town under the pointer either.</summary>
    void placeTip(MapLoad load, Vector2 at)
    {
        const float apart = 26,
            gap = 6;
        stage!.layout();
        var size = load.tip.size;
        var way = load.origin is { } origin ? at - windowPlace(origin) / stage.scale : Vector2.One;
        bool isBefore = way.X < 0,
            isAbove = way.Y < -MathF.Abs(way.X) / 2;
        Vector2 place = new(isBefore ? at.X - apart - size.X : at.X + apart, isAbove ? at.Y - apart - size.Y : at.Y + apart);

        Rect[] landmarks = [.. load.landmarks.Where(node => node.visible).Select(placeOnStage)];
        Array.Sort(landmarks, (one, other) => isBefore ? other.right.CompareTo(one.right) : one.x.CompareTo(other.x));
        var beside = place;
        foreach (var thing in landmarks)
            if (thing.meets(new(beside, size)))
                beside.X = isBefore ? thing.x - gap - size.X : thing.right + gap;
        if (beside.X >= 0 && beside.X + size.X <= stage.size.X)
            place = beside;
        load.tip.position = place;
        keepInWindow(load.tip);
    }

    Rect placeOnStage(Node node)
    {
        Vector2 corner = node.windowPoint(Vector2.Zero) / stage!.scale,
            end = node.windowPoint(node.size) / stage.scale;
        return new(corner, end - corner);
    }

    bool letGo(Drag drag)
    {
        if (load == null || load != drag.load)
            return false;
        bool isAccepted = load.letGo(camera.toMap(drag.at));
        // A stack that is dropped on its own counter stays there. It is then selected, as after a click.
        if (drag.source == this && noted == null && under<RegionAnchorUnitView>() is { } stack && stack == aim?.thing)
            selectUnit(stack);
        return isAccepted;
    }

    /// <summary>Ends the dragging of units. Nothing has to be moved back, because units change their place only when an order is carried
    /// out.</summary>
    public void putDown()
    {
        if (load is not { } last)
            return;
        load = null;
        last.putDown();
        last.tip.remove();
        cursors?.setMouseCursor(CursorType.Standard);
    }

    /// <summary>Passes a move on as an order, and raises events when the move begins and ends. Returns false when no orders are accepted
    /// now.</summary>
    internal bool orderMove(Func<Task> move)
    {
        if (takeOrder?.Invoke(carryOut) != true)
            return false;
        waiting++;
        return true;

        async Task carryOut()
        {
            waiting--;
            isMoving = true;
            onMoveStartedEvent?.Invoke();
            try
            {
                await move();
            }
            finally
            {
                isMoving = false;
                onMoveEndedEvent?.Invoke();
            }
        }
    }

    internal void keepInWindow(Node note, Edges panels = default)
    {
        var free = new Rect(Vector2.Zero, stage!.size).shrink(panels).grow(-8);
        note.position = Vector2.Clamp(note.position, free.corner, Vector2.Max(free.corner, free.corner + free.size - note.size));
    }
}
