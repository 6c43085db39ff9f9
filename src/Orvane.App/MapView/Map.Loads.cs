namespace Orvane.App;

// What the pointer carries over the map. The load does the rest.
partial class Map
{
    MapLoad? load;

    /// <summary>Where orders go: the person's commander notes them and the
    /// phase carries them out. False when nobody takes orders now.</summary>
    public Func<Func<Task>, bool>? takeOrder { get; set; }

    /// <summary>What comes before all marches now, in words; null when nothing does.</summary>
    public Func<string?>? obstacle { get; set; }

    /// <summary>A card keeps the march out of a town: whoever shows cards may point at it.</summary>
    public Action<QV_Card>? onCardInTheWay { get; set; }

    /// <summary>A march is being carried out: nothing else is picked up meanwhile.</summary>
    public bool isMoving { get; private set; }

    public bool isCarrying => load != null;

    public event Action? onMoveStartedEvent,
        onMoveEndedEvent;

    /// <summary>For whoever lets units be pulled onto the map: a counter, or a list. Null when they cannot set out.</summary>
    public Drag? carry(MapLoad? load)
    {
        if (load == null || !userInteractions)
            return null;
        putDown();
        setHovered(null);
        this.load = load;
        // A message beside the map would hide it.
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

    /// <summary>Beyond the place that the load has come to: it covers neither the way nor where it set out.</summary>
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

    /// <summary>Forgets what is being carried. The units never left their place.</summary>
    public void putDown()
    {
        if (load is not { } last)
            return;
        load = null;
        last.putDown();
        last.tip.remove();
        cursors?.setMouseCursor(CursorType.Standard);
    }

    /// <summary>A march as an order: the screen hears when it sets out and when it has arrived.</summary>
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

    internal void keepInWindow(Node note)
    {
        stage!.layout();
        var most = stage.size - note.size - new Vector2(8);
        note.position = Vector2.Clamp(note.position, new(8), Vector2.Max(new(8), most));
    }
}
