namespace Orvane.Stage;

/// <summary>Decides which part of the map is visible. If it is moved again while it is still moving, the earlier movement ends.</summary>
public sealed class MapCamera
{
    readonly MapCanvas canvas;
    Tween? moving,
        zooming;
    Vector2 middle;
    float half = 450;

    internal MapCamera(MapCanvas canvas) => this.canvas = canvas;

    /// <summary>Raised each time the visible part of the map has changed, also in every frame of a movement.</summary>
    public event Action? changed;

    /// <summary>The place on the map that is in the middle of the visible part. Setting it ends a movement of the camera.</summary>
    public Vector2 center
    {
        get => middle;
        set
        {
            moving?.stop();
            place(value, half);
        }
    }

    /// <summary>Half of the height of the visible part, in map units. So the map becomes smaller when this number becomes larger. Setting
    /// it ends a running zoom.</summary>
    public float reach
    {
        get => half;
        set
        {
            zooming?.stop();
            place(middle, value);
        }
    }

    Vector2 nextMiddle;
    float nextHalf;

    /// <summary>Where the camera will be when its present movement has ended: the middle of the visible part, and half of its
    /// height.</summary>
    public (Vector2 center, float reach) goal =>
        (moving is { isOver: false } ? nextMiddle : middle, zooming is { isOver: false } ? nextHalf : half);

    /// <summary>How many stage units a map unit is long at the current zoom.</summary>
    public float zoom => canvas.size.Y > 0 ? canvas.size.Y / (2 * reach) : StageRoot.height / (2 * reach);

    /// <summary>The visible part of the map.</summary>
    public Rect view
    {
        get
        {
            var half = canvas.size / (2 * zoom);
            return new(center - half, 2 * half);
        }
    }

    internal Matrix3x2 matrix =>
        Matrix3x2.CreateTranslation(-center) * Matrix3x2.CreateScale(zoom) * Matrix3x2.CreateTranslation(canvas.size / 2);

    /// <summary>Converts a place in the window, in pixels, to a place on the map.</summary>
    public Vector2 toMap(Vector2 pixel) => (canvas.ownPoint(pixel) - canvas.size / 2) / zoom + center;

    public Vector2 toWindow(Vector2 point) => canvas.windowPoint((point - center) * zoom + canvas.size / 2);

    public Tween moveTo(Vector2 goal, float seconds = .4f, Ease ease = Ease.CubicOut)
    {
        moving?.stop();
        nextMiddle = goal;
        return moving = play("center", seconds, ease, () => center, (from, part) => place(Vector2.Lerp(from, goal, part), reach));
    }

    public Tween zoomTo(float goal, float seconds = .4f, Ease ease = Ease.CubicOut)
    {
        zooming?.stop();
        nextHalf = goal;
        return zooming = play("reach", seconds, ease, () => reach, (from, part) => place(center, between(from, goal, part)));
    }

    /// <summary>Changes the zoom, and keeps the point of the map that is under this pixel in its place. `goal` is the new value of `reach`.
    /// If `seconds` is 0, this happens at once.</summary>
    public void zoomAt(Vector2 pixel, float goal, float seconds = 0, Ease ease = Ease.CubicOut)
    {
        moving?.stop();
        zooming?.stop();
        var held = toMap(pixel);
        void hold(float next)
        {
            // The middle moves so that the point under the pixel stays in its place.
            place(held + (center - held) * (next / reach), next);
        }
        if (seconds <= 0)
            hold(goal);
        else
            (nextHalf, zooming) = (goal, play("reach", seconds, ease, () => reach, (from, part) => hold(between(from, goal, part))));
    }

    /// <summary>Moves and zooms the camera so that the whole area is visible.</summary>
    public void show(Rect area, float seconds = 0)
    {
        float wide = canvas.size.Y > 0 ? canvas.size.X / canvas.size.Y : 16 / 9f;
        float goal = MathF.Max(area.height, area.width / wide) / 2;
        if (seconds > 0)
        {
            moveTo(area.center, seconds);
            zoomTo(goal, seconds);
            return;
        }
        moving?.stop();
        zooming?.stop();
        place(area.center, goal);
    }

    // Returns the value of `reach` during a smooth zoom. `part` is how much of the zoom is done, from 0 to 1. The value changes by the same
    // factor in each step, because the zoom then seems to have an even speed.
    static float between(float from, float to, float part) => from * MathF.Pow(to / from, part);

    Tween play<T>(string what, float seconds, Ease ease, Func<T> start, Action<T, float> set) =>
        canvas.play(new Change<T>(canvas, what, seconds, ease, start, set));

    void place(Vector2 nextCenter, float nextReach)
    {
        nextReach = MathF.Max(nextReach, .01f);
        if (nextCenter == middle && nextReach == half || !float.IsFinite(nextCenter.X + nextCenter.Y + nextReach))
            return;
        middle = nextCenter;
        half = nextReach;
        canvas.cameraMoved();
        changed?.Invoke();
    }
}
