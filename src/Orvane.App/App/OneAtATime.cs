namespace Orvane.App;

/// <summary>Runs one flow at a time, and ignores requests for another until it has ended. Use it for flows that wait before they show
/// anything, since a player may click twice.</summary>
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
