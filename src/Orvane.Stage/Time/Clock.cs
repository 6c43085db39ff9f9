namespace Orvane.Stage;

/// <summary>The one clock of the stage. Calls are tied to an owner: with a node they
/// end when it leaves the stage, with any other object at `end(owner)`.</summary>
public sealed class Clock
{
    readonly List<Appointment> appointments = [];
    readonly List<Appointment> added = [];
    readonly List<Tween> tweens = [];

    /// <summary>2 plays everything twice as fast, 0 holds it.</summary>
    public float scale { get; set; } = 1;

    /// <summary>On top of the scale: somebody is in a hurry for a while.</summary>
    public float haste { get; set; } = 1;

    /// <summary>Scaled seconds since the start.</summary>
    public double now { get; private set; }

    public Appointment after(float seconds, Action call, object? owner = null) => add(new(owner) { due = now + seconds, call = call });

    /// <summary>Also while the clock is held.</summary>
    public Appointment nextFrame(Action call, object? owner = null) => add(new(owner) { due = double.NegativeInfinity, call = call });

    /// <summary>With the scaled seconds since the last frame.</summary>
    public Appointment eachFrame(Action<float> call, object? owner = null) => add(new(owner) { each = call });

    /// <summary>Ends exactly once: true when the time is over, false when the owner ended before. Leaving cancels it.</summary>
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

    /// <summary>Ends everything: whoever still waits goes on with false.</summary>
    public void endAll()
    {
        foreach (var one in appointments)
            one.cancel();
        foreach (var one in added)
            one.cancel();
        foreach (var tween in tweens)
            tween.stop();
    }

    /// <summary>Tweens made by a node play by themselves.</summary>
    public Tween play(Tween tween)
    {
        tweens.Add(tween);
        return tween;
    }

    internal void update(float seconds)
    {
        float step = seconds * scale * haste;
        now += step;
        // What is added during this frame begins with the next one.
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
            // One that has become part of another is played by that one.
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
