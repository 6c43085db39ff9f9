namespace Orvane.App;

/// <summary>The pauses between the events of a fight. The player can end each of them early with Return, Space or a click on the
/// battlefield.</summary>
sealed class BattlePace
{
    // All pauses are animations of this invisible node, so that `hurry` can end them together. Animations use the clock of the window.
    // Timers on other threads would be late on a busy machine.
    readonly Node waits = new() { touchable = false };

    public BattlePace(Node owner) => owner.add(waits);

    /// <summary>Whether dice and titles are shown more quickly. That is so if the player has rolled all dice of a step at once, if a
    /// computer player rolls them, or if animations are switched off.</summary>
    public bool isQuick { get; set; }

    public Task pause(float seconds) => waits.stage?.clock.wait(seconds, waits) ?? Task.CompletedTask;

    public void hurry() => waits.stage?.clock.end(waits);
}
