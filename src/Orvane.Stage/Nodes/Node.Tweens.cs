using Microsoft.Xna.Framework;
using Vector2 = System.Numerics.Vector2;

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

    /// <summary>Swings about its size and comes to rest as it was.</summary>
    public Tween punch(float strength = .2f, float seconds = .4f, int swings = 3) =>
        change(
            "scale",
            seconds,
            Ease.Linear,
            () => scale,
            (from, part) => scale = from * (1 + strength * (1 - part) * MathF.Sin(part * swings * MathF.Tau))
        );

    /// <summary>Trembles and comes to rest where it was.</summary>
    public Tween shake(float strength = 8, float seconds = .4f) =>
        change(
            "position",
            seconds,
            Ease.Linear,
            () => position,
            (from, part) =>
                position = from + strength * (1 - part) * new Vector2(MathF.Sin(part * seconds * 97), MathF.Cos(part * seconds * 71))
        );

    /// <summary>Starts with the next frame; on a node without a stage as soon as it has one.</summary>
    public Tween play(Tween tween)
    {
        if (stage != null)
            stage.clock.play(tween);
        else
            (waiting ??= []).Add(tween);
        return tween;
    }

    /// <summary>Also those that have not begun yet.</summary>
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
        // Whoever waited for the end of one may start the next at once.
        foreach (var other in (Tween[])[.. changing ?? []])
            // Within one sequence the parts follow each other and may all come round again.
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
