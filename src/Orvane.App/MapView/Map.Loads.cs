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

    /// <summary>Places the tip beyond the load, as seen from its start, so that it covers neither the path nor the start.</summary>
    void placeTip(MapLoad load, Vector2 at)
    {
        const float apart = 26;
        stage!.layout();
        var size = load.tip.size;
        var way = load.origin is { } origin ? at - windowPlace(origin) / stage.scale : Vector2.One;
        load.tip.position = new(
            way.X < 0 ? at.X - apart - size.X : at.X + apart,
            way.Y < -MathF.Abs(way.X) / 2 ? at.Y - apart - size.Y : at.Y + apart
        );
        keepInWindow(load.tip);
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
