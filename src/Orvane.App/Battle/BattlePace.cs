namespace Orvane.App;

/// How fast a fight is told. Each wait ends early when somebody presses Return or clicks on the field.
sealed class BattlePace(Node owner)
{
    TaskCompletionSource hurried = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// All dice of a step were rolled at one press, or a computer rolls them.
    public bool isQuick { get; set; }

    public async Task pause(float seconds)
    {
        if (owner.stage is not { } stage)
            return;
        if (hurried.Task.IsCompleted)
            hurried = new(TaskCreationOptions.RunContinuationsAsynchronously);
        await Task.WhenAny(stage.clock.wait(seconds, owner), hurried.Task);
    }

    public void hurry() => hurried.TrySetResult();
}
