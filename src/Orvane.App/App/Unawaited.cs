namespace Orvane.App;

/// <summary>Starts a flow that nobody awaits: `clicked = () => delete(save).unawaited()`.</summary>
static class Unawaited
{
    /// <summary>An error in the flow is thrown in the next frame, like the error of a click, so that the player is
    /// told. A cancelled wait is no error.</summary>
    public static async void unawaited(this Task flow)
    {
        // Leaving a war removes objects that its running flows still use. The errors that this causes are only logged.
        var leaving = GM.isSeated ? GM.scenarioController.table.leaving : default;
        try
        {
            await flow;
        }
        catch (OperationCanceledException) { }
        // On other threads there is no frame that could handle the error: it would end the program.
        catch (Exception problem) when (leaving.IsCancellationRequested || SynchronizationContext.Current == null)
        {
            Debugger.LogException(problem);
        }
    }
}
