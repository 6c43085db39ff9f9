namespace Orvane.App;

/// <summary>How fast a fight is told. Each wait ends early when somebody presses Return or clicks on the field.</summary>
sealed class BattlePace
{
    // The waits are tied to it. They end on the game's own thread: on a busy machine other threads come late.
    readonly Node waits = new() { touchable = false };

    public BattlePace(Node owner) => owner.add(waits);

    /// <summary>All dice of a step were rolled at one press, or a computer rolls them.</summary>
    public bool isQuick { get; set; }

    public Task pause(float seconds) => waits.stage?.clock.wait(seconds, waits) ?? Task.CompletedTask;

    public void hurry() => waits.stage?.clock.end(waits);
}
