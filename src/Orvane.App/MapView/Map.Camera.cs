namespace Orvane.App;

// The camera stays within a box a little larger than the map. `zoom` is half of the visible height in units of the map.
partial class Map
{
    const float cameraMargin = .15f, boxMargin = .75f;

    Vector2 mapSize, fittedFor;

    /// The point of the canvas in the middle of the window.
    public MapCamera camera => canvas.camera;

    public float zoom => camera.reach;

    /// 1 where the map is seen from nearest, 0 for the whole of it.
    public float pMapLOD => SharedData.zoomMapMax <= SharedData.zoomMapMin ? 1 : 1 - (zoom - SharedData.zoomMapMin) / (SharedData.zoomMapMax - SharedData.zoomMapMin);

    /// Also after every change of the window's size: its shape decides how much map fits into it.
    void fitToWindow()
    {
        if (sc.current is not { mapWidth: > 0, mapHeight: > 0 } scenario || canvas.size.Y <= 0 || canvas.size == fittedFor) return;
        fittedFor = canvas.size;
        float aspect = canvas.size.X / canvas.size.Y, width = scenario.mapWidth, height = scenario.mapHeight;
        var box = width / height < aspect ? new Vector2(height * aspect, height) : new(width, width / aspect);
        mapSize = box * (1 + boxMargin);
        SharedData.zoomMapMax = MathF.Max(SharedData.zoomMapMin, MathF.Truncate(box.Y * (1 + cameraMargin) / 2));
        float kept = Math.Clamp(zoom, SharedData.zoomMapMin, SharedData.zoomMapMax);
        if (kept != zoom) camera.reach = kept;
        keepInside();
    }

    /// The nearest place to the wanted one from which nothing beyond the box is seen.
    public Vector2 correctCameraPosition(Vector2 wanted, float? zoom = null)
    {
        float half = zoom ?? this.zoom, aspect = canvas.size.Y > 0 ? canvas.size.X / canvas.size.Y : 1;
        return new(within(wanted.X, mapSize.X / 2 - half * aspect), within(wanted.Y, mapSize.Y / 2 - half));

        static float within(float value, float most) => most <= 0 ? 0 : Math.Clamp(value, -most, most);
    }

    /// The whole map, or most of it: names make room for what matters more.
    internal bool isSeenFromAfar { get; private set; } = true;

    void lookAgainAtNames()
    {
        if (isSeenFromAfar == zoom > SharedData.zoomMapExamineRegion * 1.4f) return;
        isSeenFromAfar = !isSeenFromAfar;
        foreach (var view in views) view.placeName();
    }

    void keepInside()
    {
        var right = correctCameraPosition(camera.center);
        if (Vector2.DistanceSquared(right, camera.center) > .001f) camera.center = right;
    }

    /// Ends when the camera is there, or when another move has overtaken it.
    public async Task moveTo(Vector2 place, float? zoom = null, float seconds = .4f)
    {
        wheelGoal = null;
        float goal = Math.Clamp(zoom ?? this.zoom, SharedData.zoomMapMin, SharedData.zoomMapMax);
        place = correctCameraPosition(place, goal);
        if (seconds <= 0 || stage == null)
        {
            (camera.center, camera.reach) = (place, goal);
            return;
        }
        if (zoom != null) _ = camera.zoomTo(goal, seconds);
        await camera.moveTo(place, seconds);
    }

    public Task moveTo(QV_Region? region, float? zoom = null) => regionViewFor(region) is { } view ? moveTo(view.position, zoom) : Task.CompletedTask;

    /// The whole map.
    public Task resetCamera(float seconds = .4f) => moveTo(Vector2.Zero, SharedData.zoomMapMax, seconds);

    /// All of these, with some room around them; without any the camera stays.
    public Task fitCamera(IEnumerable<RegionView> views, float margin = .15f, float seconds = .4f)
    {
        Rect? all = null;
        foreach (var view in views) all = all?.with(view.bounds) ?? view.bounds;
        if (all is not { } area || canvas.size.Y <= 0) return Task.CompletedTask;
        float aspect = canvas.size.X / canvas.size.Y;
        return moveTo(area.center, MathF.Max(area.height, area.width / aspect) / 2 * (1 + margin), seconds);
    }

    /// Whether the place can be seen without moving the camera, `room` pixels from the edge.
    public bool isInView(Vector2 place, float room = 90) => camera.view.grow(-room / camera.zoom).contains(place);

    /// In pixels of the window: where a message about a place belongs.
    public Vector2 windowPlace(Vector2 place) => camera.toWindow(place);

    float? wheelGoal;
    Vector2 wheelAt;

    /// The point under the pointer stays under it.
    public void onZoom(float steps, Vector2 pixel)
    {
        float step = (SharedData.inverseMapZoom ? 1 : -1) * SharedData.zoomMouseSensibility / 100 * steps;
        wheelGoal = Math.Clamp((wheelGoal ?? zoom) * MathF.Exp(step), SharedData.zoomMapMin, SharedData.zoomMapMax);
        wheelAt = pixel;
    }

    void followWheel(float seconds)
    {
        if (wheelGoal is not { } goal) return;
        float next = float.Lerp(zoom, goal, 1 - MathF.Exp(-14 * seconds));
        if (MathF.Abs(next - goal) < .15f) (next, wheelGoal) = (goal, null);
        camera.zoomAt(wheelAt, next);
        keepInside();
    }

    /// By pixels of the window, as if the map were pulled.
    public void onDragMap(Vector2 pixels)
    {
        camera.center = correctCameraPosition(camera.center + camera.toMap(Vector2.Zero) - camera.toMap(pixels));
    }
}
