namespace Orvane.App;

/// <summary>Runs an action that the player has started. Other actions are ignored until it has ended. This is needed if the action does not
/// show anything at once, because the player may click again.</summary>
sealed class OneAtATime
{
    bool isBusy;

    public async Task run(Func<Task> flow)
    {
        if (isBusy)
            return;
        isBusy = true;
        try
        {
            await flow();
        }
        finally
        {
            isBusy = false;
        }
    }
}
