namespace Orvane.App;

// Dragging units over the map. Their `MapLoad` decides what happens.
partial class Map
{
    MapLoad? load;

    /// <summary>Receives the orders. The player's commander notes them, and the phase carries them out. False
    /// when nobody accepts orders now.</summary>
    public Func<Func<Task>, bool>? takeOrder { get; set; }

    /// <summary>Returns what must be done before anything can march, as text for the player. Null when there is nothing.</summary>
    public Func<string?>? obstacle { get; set; }

    /// <summary>Called when a card keeps a march out of a town, so that the card can be pointed out.</summary>
    public Action<QV_Card>? onCardInTheWay { get; set; }

    /// <summary>Whether a march is being carried out. Nothing else can be picked up meanwhile.</summary>
    public bool isMoving { get; private set; }

    public bool isCarrying => load != null;

    public event Action? onMoveStartedEvent,
        onMoveEndedEvent;

    /// <summary>Starts dragging units onto the map, from a counter or from a list. Null when they cannot move now.</summary>
    public Drag? carry(MapLoad? load)
    {
        if (load == null || !userInteractions)
            return null;
        putDown();
        setHovered(null);
        this.load = load;
        // The tip is in the overlay, because a message next to the map would hide it otherwise.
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

    /// <summary>Places the tip beyond the load, as seen from its start, so that it covers neither the path nor the start. It also leaves the
    /// counters and the town at the goal visible, if there is room beside them.</summary>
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

    bool letGo(Drag drag) => load != null && load == drag.load && load.letGo(camera.toMap(drag.at));

    /// <summary>Ends the dragging. The units never left their place.</summary>
    public void putDown()
    {
        if (load is not { } last)
            return;
        load = null;
        last.putDown();
        last.tip.remove();
        cursors?.setMouseCursor(CursorType.Standard);
    }

    /// <summary>Gives a march as an order, and raises events when it begins and ends. False when nobody accepts orders now.</summary>
    internal bool orderMove(Func<Task> move) =>
        takeOrder?.Invoke(async () =>
        {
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
        }) == true;

    internal void keepInWindow(Node note, Edges panels = default)
    {
        stage!.layout();
        var free = new Rect(Vector2.Zero, stage.size).shrink(panels).grow(-8);
        note.position = Vector2.Clamp(note.position, free.corner, Vector2.Max(free.corner, free.corner + free.size - note.size));
    }
}
