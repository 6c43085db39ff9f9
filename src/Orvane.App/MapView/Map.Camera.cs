namespace Orvane.App;

// Moves the camera, which shows a part of the map. `zoom` is half of the height of that part in map units, so the map becomes larger when
// `zoom` becomes smaller.
partial class Map
{
    public const float zoomMapMin = 45,
        zoomMapExamineStack = 60,
        zoomMapExamineRegion = 100;

    // How far the camera may show the area beyond the edges of the map. `cameraMargin` is a share of the map's size. The other numbers are
    // shares of half the window's height.
    const float cameraMargin = .15f,
        usualRoomBelow = .3f,
        usualRoomBeside = .1f;

    float besideRoom = usualRoomBeside,
        beforeRoom = usualRoomBeside,
        aboveRoom = usualRoomBelow;

    // The part of the window's width that a message covers at the left edge, from 0 to 1.
    float covered;

    Vector2 fittedFor;

    public MapCamera camera => canvas.camera;

    public float zoom => camera.reach;

    /// <summary>How close the camera is: 1 at the smallest distance, 0 when the whole map is visible.</summary>
    public float pMapLOD => SharedData.zoomMapMax <= zoomMapMin ? 1 : 1 - (zoom - zoomMapMin) / (SharedData.zoomMapMax - zoomMapMin);

    /// <summary>Sets the largest allowed `zoom`, at which the whole map fits into the window. Must be called again when the size of the
    /// window changes.</summary>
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

    /// <summary>Returns the allowed camera position that is nearest to the wanted one. The camera may show only a little of the area beyond
    /// the map. Some of that is necessary, because bars and panels would otherwise always cover the regions at the edges.</summary>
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

    /// <summary>Whether the map is zoomed out so far that most of it is visible. Some names are hidden then, because there is too little
    /// room for all of them.</summary>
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

    /// <summary>Moves the camera to a place on the map. Ends when the camera has arrived, or when another movement of the camera has
    /// replaced this one.</summary>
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

    /// <summary>While a message or other panels cover the left or right part of the map, the player can drag the map farther than usual, to
    /// see the regions behind them. Set this when the panels open, and end it when they close.</summary>
    /// <param name="panels">What covers the map. Several things can do so at the same time.</param>
    public void makeRoomBeside(object panels, bool state)
    {
        _ = state ? covering.Add(panels) : covering.Remove(panels);
        (besideRoom, covered) = covering.Count > 0 ? (1f, .29f) : (usualRoomBeside, 0f);
        if (!state)
            comeInside();
    }

    readonly HashSet<object> covering = [];

    /// <summary>Moves the camera back over the map. Needed when a panel has closed, because the camera may show more of the area beyond the
    /// map only while a panel covers it.</summary>
    void comeInside()
    {
        var (goal, reach) = camera.goal;
        if (isLoaded && correctCameraPosition(goal, reach) is var inside && Vector2.Distance(inside, goal) > 1)
            moveTo(inside, reach).unawaited();
    }

    // The smallest distance between a counter and a panel, in stage units.
    const float apart = 60;

    /// <summary>Moves the map up if a panel at the lower edge of the window covers the counter. While the panel is open, the player can
    /// drag the map farther up than usual.</summary>
    public void makeRoomAbove(Node panel, RegionAnchorUnitView counter)
    {
        var (place, edge) = (placeAtRest(counter), panel.windowPoint(Vector2.Zero).Y);
        endsRoomAbove = false;
        aboveRoom = usualRoomBelow + 2 * (1 - edge / (stage!.size.Y * stage.scale));
        if (place.X < panel.windowPoint(panel.size).X + apart * stage.scale)
            pullOut(new(0, place.Y - edge + apart * stage.scale));
    }

    /// <summary>Moves the map to the left if a panel at the right edge of the window covers the counter. While the panel is open, the
    /// player can drag the map farther to the left than usual.</summary>
    public void makeRoomBefore(Node panel, RegionAnchorUnitView counter)
    {
        var (place, edge) = (placeAtRest(counter), panel.windowPoint(Vector2.Zero).X);
        beforeRoom = usualRoomBeside + 2 * (stage!.size.X - edge / stage.scale) / stage.size.Y;
        if (place.Y < panel.windowPoint(panel.size).Y + apart * stage.scale)
            pullOut(new(place.X - edge + apart * stage.scale, 0));
    }

    /// <summary>Whether the panel covers the counter or is too close to it.</summary>
    public bool isHiddenBy(Node panel, RegionAnchorUnitView counter) =>
        new Rect(panel.windowPoint(Vector2.Zero), panel.size * stage!.scale).grow(apart * stage.scale).contains(placeAtRest(counter));

    /// <summary>Returns where the counter will be in the window when the camera has stopped moving, in pixels.</summary>
    Vector2 placeAtRest(RegionAnchorUnitView counter) => canvas.windowCenter + (counter.position - camera.goal.center) * pixelsAtRest;

    float pixelsAtRest => stage!.size.Y * stage.scale / (2 * camera.goal.reach);

    /// <summary>Moves the map so that a counter comes out from behind a panel. `hidden` is how many pixels of it the panel covers in each
    /// direction. If both numbers are 0 or less, the map stays where it is.</summary>
    void pullOut(Vector2 hidden)
    {
        if (hidden.X > 0 || hidden.Y > 0)
            moveTo(camera.goal.center + hidden / pixelsAtRest, camera.goal.reach).unawaited();
    }

    bool isBelowPanel(Vector2 place)
    {
        const float apart = .07f;
        // All distances are in halves of the window's height, because `aboveRoom` and `beforeRoom` are too.
        var (at, window) = (windowPlace(place) / stage!.scale, stage.size);
        return (window.Y - at.Y) * 2 / window.Y < aboveRoom - usualRoomBelow + 2 * apart
            || (window.X - at.X) * 2 / window.Y < beforeRoom - usualRoomBeside + 2 * apart;
    }

    /// <summary>Ends what `makeRoomAbove` has begun. Call this when the panel at the lower edge of the window has closed. The map moves back
    /// only when the pointer has left it. Otherwise it could move just when the player clicks the next stack.</summary>
    public void endRoomAbove() => endsRoomAbove = true;

    bool endsRoomAbove;

    void comeBackFromPanel()
    {
        if (!endsRoomAbove || isUnderPointer)
            return;
        endsRoomAbove = false;
        aboveRoom = usualRoomBelow;
        comeInside();
    }

    public void endRoomBefore()
    {
        beforeRoom = usualRoomBeside;
        comeInside();
    }

    /// <summary>If the whole map is visible, moves it to the right of the open message.</summary>
    public void showAllBesideMessage()
    {
        if (zoom >= SharedData.zoomMapMax - 1)
            fitCamera(views, 0).unawaited();
    }

    /// <summary>Shows the whole map.</summary>
    public Task resetCamera(float seconds = .4f) => moveTo(chart.center, SharedData.zoomMapMax, seconds);

    /// <summary>Moves the camera to where the player's land meets that of other players. If there is no such border, shows the player's
    /// whole land. Shows the whole map if the player has no land, or if the window is so large that everything is readable.</summary>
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

    /// <summary>Moves the camera so that all these regions are visible, with some room around them. `margin` is the size of that room, as a
    /// share of their own size. Does nothing if there are no regions.</summary>
    /// <param name="first">A counter that stays visible if there is not enough room for all regions, because a message covers a part of the
    /// window.</param>
    public Task fitCamera(IEnumerable<RegionView> views, float margin = .15f, float seconds = .4f, RegionAnchorUnitView? first = null)
    {
        Rect? all = null;
        foreach (var view in views)
            all = all?.with(view.bounds) ?? view.bounds;
        if (all is not { } area || canvas.size.Y <= 0)
            return Task.CompletedTask;
        // If a message covers the left part of the window, only the rest of it can be used.
        float aspect = canvas.size.X / canvas.size.Y,
            needed = MathF.Max(area.height, area.width / (aspect * (1 - covered))) / 2 * (1 + margin),
            reach = MathF.Min(needed, SharedData.zoomMapMax);
        var middle = area.center;
        if (first != null)
        {
            float farthest = reach * (aspect * (1 - covered) - 2 * apart / stage!.size.Y);
            middle.X = Math.Clamp(middle.X, first.position.X - farthest, first.position.X + farthest);
        }
        return moveBesideMessage(middle, reach, seconds);
    }

    /// <summary>Moves the camera to one of the player's stacks. If a lesson shows the path of this stack, its whole path is visible.
    /// Aircraft fly far, so all regions that they can reach are visible.</summary>
    public Task moveTo(RegionAnchorUnitView stack)
    {
        if (stack == highlightedUnitView && highlightArrow != null)
            return fitCamera(highlightedWay, .6f);
        if (stack.units.mainMoveDomain == DomainType.Air && March.planOf(stack.units, this)?.reach().Keys is { Count: > 0 } goals)
            return fitCamera([stack.regionView, .. goals.Select(regionViewFor).OfType<RegionView>()], first: stack);
        return moveBesideMessage(stack.position, zoomMapExamineRegion);
    }

    /// <summary>Moves the camera so that this place is in the middle of the window. If a message covers the left part of the window, the
    /// place is in the middle of the rest.</summary>
    Task moveBesideMessage(Vector2 place, float zoom, float seconds = .4f)
    {
        float reach = MathF.Min(zoom, SharedData.zoomMapMax);
        return moveTo(place - new Vector2(reach * canvas.size.X / canvas.size.Y * covered, 0), reach, seconds);
    }

    /// <summary>Moves the camera so that no panel covers these regions. Zooms out only if there is too little room between the
    /// panels.</summary>
    /// <param name="panels">The width of the panels at each edge of the window, in stage units.</param>
    public Task fitBetween(Edges panels, IReadOnlyList<RegionView> views)
    {
        Rect all = default;
        foreach (var view in views)
            all = all.with(view.bounds);
        var (window, free) = (stage!.size, new Rect(Vector2.Zero, stage.size).shrink(panels));
        float needed = MathF.Max(all.height / free.height, all.width / free.width) * window.Y / 2,
            reach = MathF.Min(MathF.Max(zoom, needed), SharedData.zoomMapMax);
        return moveTo(all.center + (window / 2 - free.center) * 2 * reach / window.Y, reach);
    }

    const float calm = .8f;

    (Vector2 center, float zoom)? leftAt;
    int timesLed;

    /// <summary>Moves the camera to an event in another part of the map. Remembers where it was before, so that `comeBack` can return
    /// there.</summary>
    internal Task leadTo(IEnumerable<RegionView> way)
    {
        rememberPlace();
        timesLed++;
        return fitCamera(way, .6f);
    }

    /// <summary>Remembers where the camera is, before the program moves it. `comeBack` can then return there. If the camera is moved
    /// several times in a row, only the first place counts.</summary>
    internal void rememberPlace() => leftAt ??= camera.goal;

    /// <summary>Moves the camera back to where the player was looking before the program moved it. Does nothing if the player has moved the
    /// camera since.</summary>
    internal Task comeBack()
    {
        if (leftAt is not { } before)
            return Task.CompletedTask;
        leftAt = null;
        return moveTo(before.center, before.zoom);
    }

    /// <summary>Moves the camera back to where the player was looking, but only when there has been nothing else to show for almost a
    /// second. Otherwise the camera would move to and fro all the time in the turns of other players. The time does not depend on the speed
    /// of the game.</summary>
    internal async Task comeBackWhenCalm()
    {
        var (before, since) = (timesLed, stage!.seconds);
        while (leftAt != null && stage.seconds - since < calm)
            if (!await stage.clock.wait(0, this) || timesLed != before)
                return;
        await comeBack();
    }

    /// <summary>Whether a place on the map is visible and at least `room` stage units away from the edges of the window.</summary>
    public bool isInView(Vector2 place, float room = 90) => camera.view.grow(-room / camera.zoom).contains(place);

    /// <summary>Converts a place on the map to pixels of the window.</summary>
    public Vector2 windowPlace(Vector2 place) => camera.toWindow(place);

    float? wheelGoal;
    Vector2 wheelAt;

    /// <summary>Zooms in or out when the mouse wheel is turned. The place of the map under the pointer stays where it is.</summary>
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

    /// <summary>Moves the map as if the player had dragged it by this many pixels.</summary>
    public void onDragMap(Vector2 pixels)
    {
        leftAt = null;
        camera.center = correctCameraPosition(camera.center + camera.toMap(Vector2.Zero) - camera.toMap(pixels));
    }
}
