namespace Orvane.App;

/// <summary>The waits between the events of a fight. Each ends early when the player presses Return
/// or Space, or clicks on the field.</summary>
sealed class BattlePace
{
    // All waits belong to this node, so that `hurry` can end them. They run on the clock of the stage, because timers
    // on other threads are late on a busy machine.
    readonly Node waits = new() { touchable = false };

    public BattlePace(Node owner) => owner.add(waits);

    /// <summary>Whether dice and titles are shown more quickly: the player has rolled all dice of a step at once, a computer player rolls
    /// them, or animations are switched off.</summary>
    public bool isQuick { get; set; }

    public Task pause(float seconds) => waits.stage?.clock.wait(seconds, waits) ?? Task.CompletedTask;

    public void hurry() => waits.stage?.clock.end(waits);
}
