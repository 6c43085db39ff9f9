namespace Orvane.App;

// The camera, which is kept over the map. `zoom` is half of the visible height in map units: the smaller, the nearer.
partial class Map
{
    public const float zoomMapMin = 45,
        zoomMapExamineStack = 60,
        zoomMapExamineRegion = 100;

    // How much may be seen beyond the edge of the map. `cameraMargin` is a share of the map's size; the
    // others are shares of half the window's height.
    const float cameraMargin = .15f,
        usualRoomBelow = .3f,
        usualRoomBeside = .1f;

    float besideRoom = usualRoomBeside,
        beforeRoom = usualRoomBeside,
        aboveRoom = usualRoomBelow;

    // The share of the window's width that a message covers on the left.
    float covered;

    Vector2 fittedFor;

    public MapCamera camera => canvas.camera;

    public float zoom => camera.reach;

    /// <summary>1 when the camera is as near as possible, 0 when the whole map is visible.</summary>
    public float pMapLOD => SharedData.zoomMapMax <= zoomMapMin ? 1 : 1 - (zoom - zoomMapMin) / (SharedData.zoomMapMax - zoomMapMin);

    /// <summary>Sets the largest zoom so that the whole map fits into the window. Needed after every change of the window's size.</summary>
    void fitToWindow()
    {
        if (chart.isEmpty || canvas.size.Y <= 0 || canvas.size == fittedFor)
            return;
        fittedFor = canvas.size;
        float aspect = canvas.size.X / canvas.size.Y;
        float whole = MathF.Max(chart.height, chart.width / aspect) / 2 * (1 + cameraMargin);
        SharedData.zoomMapMax = MathF.Max(zoomMapMin, MathF.Truncate(whole));
        float kept = Math.Clamp(zoom, zoomMapMin, SharedData.zoomMapMax);
        if (kept != zoom)
            camera.reach = kept;
        keepInside();
    }

    /// <summary>Returns the nearest place to the wanted one where the camera does not show too much beyond the map. It must show a little
    /// of that, because otherwise bars and panels would hide the regions at the edge.</summary>
    public Vector2 correctCameraPosition(Vector2 wanted, float? zoom = null)
    {
        float half = zoom ?? this.zoom,
            aspect = canvas.size.Y > 0 ? canvas.size.X / canvas.size.Y : 1;
        return chart.center
            + new Vector2(
                within(
                    wanted.X - chart.center.X,
                    chart.width / 2 + half * (besideRoom - aspect),
                    chart.width / 2 + half * (MathF.Max(besideRoom, beforeRoom) - aspect)
                ),
                within(wanted.Y - chart.center.Y, chart.height / 2 + half * (usualRoomBelow - 1), chart.height / 2 + half * (aboveRoom - 1))
            );

        static float within(float value, float back, float forth) => Math.Clamp(value, -MathF.Max(0, back), MathF.Max(0, forth));
    }

    /// <summary>Whether the whole map or most of it is visible. Some names are hidden then, to leave room for what matters more.</summary>
    internal bool isSeenFromAfar { get; private set; } = true;

    void lookAgainAtNames()
    {
        if (isSeenFromAfar == zoom > zoomMapExamineRegion * 1.4f)
            return;
        isSeenFromAfar = !isSeenFromAfar;
        foreach (var view in views)
            view.placeName();
    }

    void keepInside()
    {
        var right = correctCameraPosition(camera.center);
        if (Vector2.DistanceSquared(right, camera.center) > .001f)
            camera.center = right;
    }

    /// <summary>Ends when the camera has arrived, or when another move has replaced this one.</summary>
    public async Task moveTo(Vector2 place, float? zoom = null, float seconds = .4f)
    {
        wheelGoal = null;
        float goal = Math.Clamp(zoom ?? this.zoom, zoomMapMin, SharedData.zoomMapMax);
        place = correctCameraPosition(place, goal);
        if (seconds <= 0 || stage == null)
        {
            (camera.center, camera.reach) = (place, goal);
            return;
        }
        if (zoom != null)
            _ = camera.zoomTo(goal, seconds);
        await camera.moveTo(place, seconds);
    }

    public Task moveTo(QV_Region? region, float? zoom = null) =>
        regionViewFor(region) is { } view ? moveTo(view.position, zoom) : Task.CompletedTask;

    /// <summary>While a message covers the left part of the map, lets the player drag the map farther, so that the
    /// regions below the message can be seen.</summary>
    public void makeRoomBeside(bool state)
    {
        (besideRoom, covered) = state ? (1f, .29f) : (usualRoomBeside, 0f);
        if (!state)
            comeInside();
    }

    /// <summary>Moves the camera back if it shows too much beyond the map now that a panel has closed.</summary>
    void comeInside()
    {
        var (goal, reach) = camera.goal;
        if (isLoaded && correctCameraPosition(goal, reach) is var inside && Vector2.Distance(inside, goal) > 1)
            moveTo(inside, reach).unawaited();
    }

    // The distance to keep from a panel, in stage units.
    const float apart = 60;

    /// <summary>Call this when a panel covers the lower part of the map. The player can then drag the map farther up, and if the panel
    /// hides the counter, the camera moves at once.</summary>
    public void makeRoomAbove(Node panel, RegionAnchorUnitView counter)
    {
        var (place, edge) = (placeAtRest(counter), panel.windowPoint(Vector2.Zero).Y);
        aboveRoom = usualRoomBelow + 2 * (1 - edge / (stage!.size.Y * stage.scale));
        if (place.X < panel.windowPoint(panel.size).X + apart * stage.scale)
            pullOut(new(0, place.Y - edge + apart * stage.scale));
    }

    /// <summary>Call this when a panel covers the right part of the map. The player can then drag the map farther to the left, and if the
    /// panel hides the counter, the camera moves at once.</summary>
    public void makeRoomBefore(Node panel, RegionAnchorUnitView counter)
    {
        var (place, edge) = (placeAtRest(counter), panel.windowPoint(Vector2.Zero).X);
        beforeRoom = usualRoomBeside + 2 * (stage!.size.X - edge / stage.scale) / stage.size.Y;
        if (place.Y < panel.windowPoint(panel.size).Y + apart * stage.scale)
            pullOut(new(place.X - edge + apart * stage.scale, 0));
    }

    /// <summary>Whether the panel hides the counter, or leaves too little room beside it.</summary>
    public bool isHiddenBy(Node panel, RegionAnchorUnitView counter) =>
        new Rect(panel.windowPoint(Vector2.Zero), panel.size * stage!.scale).grow(apart * stage.scale).contains(placeAtRest(counter));

    /// <summary>Returns where the counter will be when the camera has stopped moving, in pixels of the window.</summary>
    Vector2 placeAtRest(RegionAnchorUnitView counter) => canvas.windowCenter + (counter.position - camera.goal.center) * pixelsAtRest;

    float pixelsAtRest => stage!.size.Y * stage.scale / (2 * camera.goal.reach);

    /// <summary>Moves the camera by this many pixels. Negative numbers mean that nothing is hidden.</summary>
    void pullOut(Vector2 hidden)
    {
        if (hidden.X > 0 || hidden.Y > 0)
            moveTo(camera.goal.center + hidden / pixelsAtRest, camera.goal.reach).unawaited();
    }

    bool isBelowPanel(Vector2 place)
    {
        const float apart = .07f;
        // Distances from the edges are compared in halves of the window's height, like `aboveRoom`.
        var (at, window) = (windowPlace(place) / stage!.scale, stage.size);
        return (window.Y - at.Y) * 2 / window.Y < aboveRoom - usualRoomBelow + 2 * apart
            || (window.X - at.X) * 2 / window.Y < beforeRoom - usualRoomBeside + 2 * apart;
    }

    /// <summary>Call this when the panel of `makeRoomAbove` has closed.</summary>
    public void endRoomAbove()
    {
        aboveRoom = usualRoomBelow;
        comeInside();
    }

    public void endRoomBefore()
    {
        beforeRoom = usualRoomBeside;
        comeInside();
    }

    /// <summary>If the whole map is visible, moves it into the part of the window that the message leaves free.</summary>
    public void showAllBesideMessage()
    {
        if (zoom >= SharedData.zoomMapMax - 1)
            fitCamera(views, 0).unawaited();
    }

    /// <summary>Shows the whole map.</summary>
    public Task resetCamera(float seconds = .4f) => moveTo(chart.center, SharedData.zoomMapMax, seconds);

    /// <summary>Shows where the watching player's land borders on that of other players. Without such a border, shows the player's land.
    /// Without any land, or if the whole map is readable in this window, shows all of it.</summary>
    public Task showFront(float seconds = .4f)
    {
        RegionView[] own = [.. views.Where(view => view.isLand && view.owner != null && view.owner == watcher)];
        RegionView[] front = [.. lines.Where(isFront).SelectMany(border => border.sides).Distinct()];
        bool allIsReadable = SharedData.zoomMapMax <= canvas.size.Y / (2 * canvas.usualZoom);
        return own.Length == 0 || allIsReadable ? resetCamera(seconds) : fitCamera(front.Length > 0 ? front : own, .3f, seconds);

        bool isFront(BorderView border) =>
            border.sides.Any(view => view.owner == watcher)
            && border.sides.Any(view => view.owner != watcher && sc.players.with(view.owner) != null);
    }

    /// <summary>Shows all these regions with some room around them. Without any regions the camera stays.</summary>
    public Task fitCamera(IEnumerable<RegionView> views, float margin = .15f, float seconds = .4f)
    {
        Rect? all = null;
        foreach (var view in views)
            all = all?.with(view.bounds) ?? view.bounds;
        if (all is not { } area || canvas.size.Y <= 0)
            return Task.CompletedTask;
        // Only the part of the window that no message covers counts.
        float aspect = canvas.size.X / canvas.size.Y,
            reach = MathF.Max(area.height, area.width / (aspect * (1 - covered))) / 2 * (1 + margin);
        return moveTo(area.center - new Vector2(reach * aspect * covered, 0), reach, seconds);
    }

    /// <summary>Shows all these regions in the part of the window that panels leave free. Zooms out only if there is too little room.</summary>
    /// <param name="panels">The width of the panels at each edge of the window, in stage units.</param>
    public Task fitBetween(Edges panels, IReadOnlyList<RegionView> views)
    {
        var all = views.Select(view => view.bounds).Aggregate((one, other) => one.with(other));
        var (window, free) = (stage!.size, new Rect(Vector2.Zero, stage.size).shrink(panels));
        float needed = MathF.Max(all.height / free.height, all.width / free.width) * window.Y / 2,
            reach = MathF.Min(MathF.Max(zoom, needed), SharedData.zoomMapMax);
        return moveTo(all.center + (window / 2 - free.center) * 2 * reach / window.Y, reach);
    }

    const float calm = .8f;

    (Vector2 center, float zoom)? leftAt;
    int timesLed;

    /// <summary>Moves the camera to something that happens elsewhere, and remembers where the player was looking.</summary>
    internal Task leadTo(IEnumerable<RegionView> way)
    {
        rememberPlace();
        timesLed++;
        return fitCamera(way, .6f);
    }

    /// <summary>Remembers where the camera is before it is moved without the player, so that the next phase can return there. Several
    /// such moves in a row count as one.</summary>
    internal void rememberPlace() => leftAt ??= camera.goal;

    /// <summary>Returns to the remembered place, unless the player has moved the camera since then.</summary>
    internal Task comeBack()
    {
        if (leftAt is not { } before)
            return Task.CompletedTask;
        leftAt = null;
        return moveTo(before.center, before.zoom);
    }

    /// <summary>Returns to the remembered place after `calm` seconds, unless the camera is led elsewhere before. Without this wait, the
    /// camera would swing to and fro in the turns of others. These are real seconds, however fast the game runs.</summary>
    internal async Task comeBackWhenCalm()
    {
        var (before, since) = (timesLed, stage!.seconds);
        while (leftAt != null && stage.seconds - since < calm)
            if (!await stage.clock.wait(0, this) || timesLed != before)
                return;
        await comeBack();
    }

    /// <summary>Whether the place is visible and at least `room` stage units away from the edge of the window.</summary>
    public bool isInView(Vector2 place, float room = 90) => camera.view.grow(-room / camera.zoom).contains(place);

    /// <summary>Converts a place on the map to pixels of the window.</summary>
    public Vector2 windowPlace(Vector2 place) => camera.toWindow(place);

    float? wheelGoal;
    Vector2 wheelAt;

    /// <summary>Zooms by steps of the mouse wheel. The point of the map under this pixel stays there.</summary>
    public void onZoom(float steps, Vector2 pixel)
    {
        float step = (SharedData.inverseMapZoom ? 1 : -1) * SharedData.zoomMouseSensibility / 100 * steps;
        wheelGoal = Math.Clamp((wheelGoal ?? zoom) * MathF.Exp(step), zoomMapMin, SharedData.zoomMapMax);
        wheelAt = pixel;
        leftAt = null;
    }

    void followWheel(float seconds)
    {
        if (wheelGoal is not { } goal)
            return;
        float next = float.Lerp(zoom, goal, 1 - MathF.Exp(-14 * seconds));
        if (MathF.Abs(next - goal) < .15f)
            (next, wheelGoal) = (goal, null);
        camera.zoomAt(wheelAt, next);
        keepInside();
    }

    /// <summary>Moves the map as if it were dragged by this many pixels of the window.</summary>
    public void onDragMap(Vector2 pixels)
    {
        leftAt = null;
        camera.center = correctCameraPosition(camera.center + camera.toMap(Vector2.Zero) - camera.toMap(pixels));
    }
}
