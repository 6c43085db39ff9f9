namespace Orvane.App;

/// <summary>Lets asynchronous code run without waiting for its end, for example after a click: `clicked = () =>
/// delete(save).unawaited()`.</summary>
static class Unawaited
{
    /// <summary>Starts the code without waiting for it. If the code throws an exception, the exception is thrown again in the next frame,
    /// so that the player is told about it. If the code is cancelled, nothing happens.</summary>
    public static async void unawaited(this Task flow)
    {
        // Leaving a war removes objects that asynchronous code may still use. The errors that this causes are only logged.
        var leaving = GM.isSeated ? GM.scenarioController.table.leaving : default;
        try
        {
            await flow;
        }
        catch (OperationCanceledException) { }
        // Exceptions on other threads are only logged, because throwing them again there would end the program.
        catch (Exception problem) when (leaving.IsCancellationRequested || SynchronizationContext.Current == null)
        {
            Debugger.LogException(problem);
        }
    }
}
