namespace Orvane.Stage;

public partial class Node
{
    List<Tween>? changing;
    List<Tween>? waiting;

    public Tween moveTo(Vector2 goal, float seconds, Ease ease = Ease.CubicOut) =>
        change("position", seconds, ease, () => position, (from, part) => position = Vector2.Lerp(from, goal, part));

    public Tween scaleTo(Vector2 goal, float seconds, Ease ease = Ease.CubicOut) =>
        change("scale", seconds, ease, () => scale, (from, part) => scale = Vector2.Lerp(from, goal, part));

    public Tween scaleTo(float goal, float seconds, Ease ease = Ease.CubicOut) => scaleTo(new Vector2(goal), seconds, ease);

    public Tween turnTo(float degrees, float seconds, Ease ease = Ease.CubicOut) =>
        change("rotation", seconds, ease, () => rotation, (from, part) => rotation = float.Lerp(from, degrees, part));

    public Tween sizeTo(Vector2 goal, float seconds, Ease ease = Ease.CubicOut) =>
        change("size", seconds, ease, () => size, (from, part) => size = Vector2.Lerp(from, goal, part));

    public Tween fadeTo(float goal, float seconds, Ease ease = Ease.Linear) =>
        change("alpha", seconds, ease, () => alpha, (from, part) => alpha = float.Lerp(from, goal, part));

    /// <summary>Animates the node: it becomes larger and smaller a few times, and then has its old size again.</summary>
    public Tween punch(float strength = .2f, float seconds = .4f, int swings = 3) =>
        change(
            "scale",
            seconds,
            Ease.Linear,
            () => scale,
            (from, part) => scale = from * (1 + strength * (1 - part) * MathF.Sin(part * swings * MathF.Tau))
        );

    /// <summary>Animates the node: it trembles for a moment, and then has its old place again.</summary>
    public Tween shake(float strength = 8, float seconds = .4f) =>
        change(
            "position",
            seconds,
            Ease.Linear,
            () => position,
            (from, part) =>
                position = from + strength * (1 - part) * new Vector2(MathF.Sin(part * seconds * 97), MathF.Cos(part * seconds * 71))
        );

    /// <summary>Starts an animation in the next frame. If the node is not on a stage yet, the animation waits for that.</summary>
    public Tween play(Tween tween)
    {
        if (stage != null)
            stage.clock.play(tween);
        else
            (waiting ??= []).Add(tween);
        return tween;
    }

    /// <summary>Stops all animations that change this node. If one of them belongs to a sequence, the whole sequence is stopped.</summary>
    public void stopTweens()
    {
        if (changing == null)
            return;
        foreach (var tween in changing)
            tween.outermost.stop();
        changing.Clear();
    }

    internal void takeOver<T>(Change<T> next)
    {
        foreach (var other in (Tween[])[.. changing ?? []])
            // A new animation stops older ones of the same property. Animations in the same sequence are an exception, because they run one
            // after another.
            if (other is IChange { isRunning: true } running && running.changes == next.changes && other.outermost != next.outermost)
                other.stop();
    }

    Tween change<T>(string what, float seconds, Ease ease, Func<T> start, Action<T, float> set)
    {
        var next = new Change<T>(this, what, seconds, ease, start, set);
        changing ??= [];
        changing.RemoveAll(tween => tween.isOver || tween.outermost.isOver);
        changing.Add(next);
        return play(next);
    }

    void startWaiting()
    {
        if (waiting == null)
            return;
        foreach (var tween in waiting)
            stage!.clock.play(tween);
        waiting = null;
    }
}
