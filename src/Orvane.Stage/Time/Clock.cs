namespace Orvane.Stage;

/// <summary>The clock of the stage. A call can have an owner: if this is a node, the call ends when the node leaves the stage; for any
/// other object, it ends with `end(owner)`.</summary>
public sealed class Clock
{
    readonly List<Appointment> appointments = [];
    readonly List<Appointment> added = [];
    readonly List<Tween> tweens = [];

    /// <summary>The speed of the clock. 2 plays everything twice as fast, 0 pauses it.</summary>
    public float scale { get; set; } = 1;

    /// <summary>Another factor besides `scale`, to play everything faster for a while.</summary>
    public float haste { get; set; } = 1;

    /// <summary>Scaled seconds since the start.</summary>
    public double now { get; private set; }

    public Appointment after(float seconds, Action call, object? owner = null) => add(new(owner) { due = now + seconds, call = call });

    /// <summary>Makes the call in the next frame, even while the clock is paused.</summary>
    public Appointment nextFrame(Action call, object? owner = null) => add(new(owner) { due = double.NegativeInfinity, call = call });

    /// <summary>Makes the call in each frame, with the scaled seconds since the last one.</summary>
    public Appointment eachFrame(Action<float> call, object? owner = null) => add(new(owner) { each = call });

    /// <summary>Waits for a number of scaled seconds. True when they are over, false if the owner has ended
    /// before. `leaving` cancels the wait.</summary>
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

    /// <summary>Ends all calls and tweens. Code that is waiting continues with false.</summary>
    public void endAll()
    {
        foreach (var one in appointments)
            one.cancel();
        foreach (var one in added)
            one.cancel();
        foreach (var tween in tweens)
            tween.stop();
    }

    /// <summary>Plays a tween. Those from methods of a node, such as `moveTo`, play without this.</summary>
    public Tween play(Tween tween)
    {
        tweens.Add(tween);
        return tween;
    }

    internal void update(float seconds)
    {
        float step = seconds * scale * haste;
        now += step;
        // Calls that are added from now on begin with the next frame.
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
            // A tween that has become part of another one is advanced by that one.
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
