namespace Orvane.App;

// The camera stays over the map. `zoom` is half of the visible height in units of the map.
partial class Map
{
    public const float zoomMapMin = 45,
        zoomMapExamineStack = 60,
        zoomMapExamineRegion = 100;

    // Parts of half the window's height.
    const float cameraMargin = .15f,
        usualRoomBelow = .3f,
        usualRoomBeside = .1f;

    float besideRoom = usualRoomBeside,
        beforeRoom = usualRoomBeside,
        aboveRoom = usualRoomBelow;

    // The part of the window's width that a message covers.
    float covered;

    Vector2 fittedFor;

    /// <summary>The point of the canvas in the middle of the window.</summary>
    public MapCamera camera => canvas.camera;

    public float zoom => camera.reach;

    /// <summary>1 where the map is seen from nearest, 0 for the whole of it.</summary>
    public float pMapLOD => SharedData.zoomMapMax <= zoomMapMin ? 1 : 1 - (zoom - zoomMapMin) / (SharedData.zoomMapMax - zoomMapMin);

    /// <summary>Also after every change of the window's size: its shape decides how much map fits into it.</summary>
    void fitToWindow()
    {
        if (chart.isEmpty || canvas.size.Y <= 0 || canvas.size == fittedFor)
            return;
        fittedFor = canvas.size;
        float aspect = canvas.size.X / canvas.size.Y;
        // From farthest away all of the map is seen.
        float whole = MathF.Max(chart.height, chart.width / aspect) / 2 * (1 + cameraMargin);
        SharedData.zoomMapMax = MathF.Max(zoomMapMin, MathF.Truncate(whole));
        float kept = Math.Clamp(zoom, zoomMapMin, SharedData.zoomMapMax);
        if (kept != zoom)
            camera.reach = kept;
        keepInside();
    }

    /// <summary>The nearest place to the wanted one from which not too much beyond the map is
    /// seen. Some of it is: else bars and panels would hide the regions at its edge.</summary>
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

    /// <summary>The whole map, or most of it: names make room for what matters more.</summary>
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

    /// <summary>Ends when the camera is there, or when another move has overtaken it.</summary>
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

    /// <summary>A message stands beside the map: what lies under it can be pulled out.</summary>
    public void makeRoomBeside(bool state)
    {
        (besideRoom, covered) = state ? (1f, .29f) : (usualRoomBeside, 0f);
        if (!state)
            comeInside();
    }

    /// <summary>What was pulled out from under a panel goes back with it.</summary>
    void comeInside()
    {
        var (goal, reach) = camera.goal;
        if (isLoaded && correctCameraPosition(goal, reach) is var inside && Vector2.Distance(inside, goal) > 1)
            moveTo(inside, reach).unawaited();
    }

    // Beside a panel, in units of the stage.
    const float apart = 60;

    /// <summary>A panel lies on the lower part of the map: what it hides
    /// can be pulled out, and the counter comes out by itself.</summary>
    public void makeRoomAbove(Node panel, RegionAnchorUnitView counter)
    {
        var (place, edge) = (placeAtRest(counter), panel.windowPoint(Vector2.Zero).Y);
        aboveRoom = usualRoomBelow + 2 * (1 - edge / (stage!.size.Y * stage.scale));
        if (place.X < panel.windowPoint(panel.size).X + apart * stage.scale)
            pullOut(new(0, place.Y - edge + apart * stage.scale));
    }

    /// <summary>The same for one on the right.</summary>
    public void makeRoomBefore(Node panel, RegionAnchorUnitView counter)
    {
        var (place, edge) = (placeAtRest(counter), panel.windowPoint(Vector2.Zero).X);
        beforeRoom = usualRoomBeside + 2 * (stage!.size.X - edge / stage.scale) / stage.size.Y;
        if (place.Y < panel.windowPoint(panel.size).Y + apart * stage.scale)
            pullOut(new(place.X - edge + apart * stage.scale, 0));
    }

    /// <summary>In the window, when the camera has come to where it is going.</summary>
    Vector2 placeAtRest(RegionAnchorUnitView counter) => canvas.windowCenter + (counter.position - camera.goal.center) * pixelsAtRest;

    float pixelsAtRest => stage!.size.Y * stage.scale / (2 * camera.goal.reach);

    /// <summary>By so many pixels.</summary>
    void pullOut(Vector2 hidden)
    {
        if (hidden.X > 0 || hidden.Y > 0)
            moveTo(camera.goal.center + hidden / pixelsAtRest, camera.goal.reach).unawaited();
    }

    bool isBelowPanel(Vector2 place)
    {
        const float apart = .07f;
        // In halves of the window's height.
        var (at, window) = (windowPlace(place) / stage!.scale, stage.size);
        return (window.Y - at.Y) * 2 / window.Y < aboveRoom - usualRoomBelow + 2 * apart
            || (window.X - at.X) * 2 / window.Y < beforeRoom - usualRoomBeside + 2 * apart;
    }

    /// <summary>The panel is gone.</summary>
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

    /// <summary>Whoever looks at all of it sees all of it beside a message too.</summary>
    public void showAllBesideMessage()
    {
        if (zoom >= SharedData.zoomMapMax - 1)
            fitCamera(views, 0).unawaited();
    }

    /// <summary>The whole map, or as much of it as the window takes.</summary>
    public Task resetCamera(float seconds = .4f) => moveTo(chart.center, SharedData.zoomMapMax, seconds);

    /// <summary>Where the watching player meets his opponents; else his country; else all.</summary>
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

    /// <summary>All of these, with some room around them; without any the camera stays.</summary>
    public Task fitCamera(IEnumerable<RegionView> views, float margin = .15f, float seconds = .4f)
    {
        Rect? all = null;
        foreach (var view in views)
            all = all?.with(view.bounds) ?? view.bounds;
        if (all is not { } area || canvas.size.Y <= 0)
            return Task.CompletedTask;
        // Beside a message, in the part of the window that is left.
        float aspect = canvas.size.X / canvas.size.Y,
            reach = MathF.Max(area.height, area.width / (aspect * (1 - covered))) / 2 * (1 + margin);
        return moveTo(area.center - new Vector2(reach * aspect * covered, 0), reach, seconds);
    }

    const float calm = .8f;

    (Vector2 center, float zoom)? leftAt;
    int timesLed;

    /// <summary>Others' moves lead the camera away from where the player was looking.</summary>
    internal Task leadTo(IEnumerable<RegionView> way)
    {
        rememberPlace();
        timesLed++;
        return fitCamera(way, .6f);
    }

    /// <summary>So does a screen that needs another part of the map. The next phase brings it back.</summary>
    internal void rememberPlace() => leftAt ??= camera.goal;

    /// <summary>His own turn brings it back, unless he has moved it himself since then.</summary>
    internal Task comeBack()
    {
        if (leftAt is not { } before)
            return Task.CompletedTask;
        leftAt = null;
        return moveTo(before.center, before.zoom);
    }

    /// <summary>In the others' turns it would else swing to and fro between what
    /// they do. In seconds of the player, however fast they pass.</summary>
    internal async Task comeBackWhenCalm()
    {
        var (before, since) = (timesLed, stage!.seconds);
        while (leftAt != null && stage.seconds - since < calm)
            if (!await stage.clock.wait(0, this) || timesLed != before)
                return;
        await comeBack();
    }

    /// <summary>Whether the place can be seen without moving the camera, `room` pixels from the edge.</summary>
    public bool isInView(Vector2 place, float room = 90) => camera.view.grow(-room / camera.zoom).contains(place);

    /// <summary>In pixels of the window: where a message about a place belongs.</summary>
    public Vector2 windowPlace(Vector2 place) => camera.toWindow(place);

    float? wheelGoal;
    Vector2 wheelAt;

    /// <summary>The point under the pointer stays under it.</summary>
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

    /// <summary>By pixels of the window, as if the map were pulled.</summary>
    public void onDragMap(Vector2 pixels)
    {
        leftAt = null;
        camera.center = correctCameraPosition(camera.center + camera.toMap(Vector2.Zero) - camera.toMap(pixels));
    }
}
