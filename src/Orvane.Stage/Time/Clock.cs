namespace Orvane.Stage;

/// <summary>Calls functions after some time or in each frame, and plays animations. A function can have an owner. If the owner is a node,
/// the function is no longer called after the node has left the stage. For any other owner, `end(owner)` stops the calls.</summary>
public sealed class Clock
{
    readonly List<Appointment> appointments = [];
    readonly List<Appointment> added = [];
    readonly List<Tween> tweens = [];

    /// <summary>The speed of the clock. 2 plays everything twice as fast, 0 pauses it.</summary>
    public float scale { get; set; } = 1;

    /// <summary>A second factor for the speed of the clock. It is multiplied by `scale`, and is used to play everything faster for a
    /// while.</summary>
    public float haste { get; set; } = 1;

    /// <summary>The time of the clock in seconds. It runs faster or slower than real time, depending on `scale` and `haste`.</summary>
    public double now { get; private set; }

    public Appointment after(float seconds, Action call, object? owner = null) => add(new(owner) { due = now + seconds, call = call });

    /// <summary>Calls the function in the next frame, even while the clock is paused.</summary>
    public Appointment nextFrame(Action call, object? owner = null) => add(new(owner) { due = double.NegativeInfinity, call = call });

    /// <summary>Calls the function in each frame. Its argument is how many seconds have passed on this clock since the previous
    /// frame.</summary>
    public Appointment eachFrame(Action<float> call, object? owner = null) => add(new(owner) { each = call });

    /// <summary>Waits until so many seconds have passed on this clock, and then returns true. Returns false if the owner disappears
    /// earlier. If `leaving` is cancelled, the wait ends with an exception.</summary>
    public Task<bool> wait(float seconds, object? owner = null, CancellationToken leaving = default) =>
        add(
            new(owner)
            {
                due = now + seconds,
                waiting = new(TaskCreationOptions.RunContinuationsAsynchronously),
                leaving = leaving,
            }
        ).waiting!.Task;

    public void end(object owner)
    {
        foreach (var one in appointments)
            one.endWith(owner);
        foreach (var one in added)
            one.endWith(owner);
        foreach (var tween in tweens)
            tween.endWith(owner);
    }

    /// <summary>Cancels all calls and animations. Code that waits for one of them continues and gets false.</summary>
    public void endAll()
    {
        foreach (var one in appointments)
            one.cancel();
        foreach (var one in added)
            one.cancel();
        foreach (var tween in tweens)
            tween.stop();
    }

    /// <summary>Plays an animation. Animations that come from methods of a node, such as `moveTo`, are played without this call.</summary>
    public Tween play(Tween tween)
    {
        tweens.Add(tween);
        return tween;
    }

    internal void update(float seconds)
    {
        float step = seconds * scale * haste;
        now += step;
        // Calls that are added after this line are made in the next frame at the earliest.
        appointments.AddRange(added);
        added.Clear();
        appointments.RemoveAll(static one => one.isOver);
        foreach (var one in appointments)
            if (!one.isOver)
                one.run(now, step);
        playTweens(step);
    }

    void playTweens(float step)
    {
        int count = tweens.Count;
        for (int i = 0; i < count; i++)
            // If an animation has become part of a sequence, the sequence plays it, so it is skipped here.
            if (!tweens[i].isPart)
                tweens[i].advance(step);
        tweens.RemoveAll(static tween => tween.isOver || tween.isPart);
    }

    Appointment add(Appointment one)
    {
        added.Add(one);
        return one;
    }
}
