namespace Orvane.App;

/// <summary>The common beginning of all flows that nobody awaits: `clicked = () => delete(save).unawaited()`.</summary>
static class Unawaited
{
    /// <summary>What the flow throws comes out of the next frame, as the error of a click does, so the player
    /// hears of it. A cancelled wait is no error.</summary>
    public static async void unawaited(this Task flow)
    {
        // A war that is left takes things along with which its flows would go on: that is nothing to bother the player with.
        var leaving = GM.isSeated ? GM.scenarioController.table.leaving : default;
        try
        {
            await flow;
        }
        catch (OperationCanceledException) { }
        // Begun on another thread there is no frame that it could reach: it would end the program.
        catch (Exception problem) when (leaving.IsCancellationRequested || SynchronizationContext.Current == null)
        {
            Debugger.LogException(problem);
        }
    }
}
