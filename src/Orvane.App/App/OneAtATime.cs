namespace Orvane.App;

/// <summary>What is being done already is not begun a second time, however often somebody clicks: the second wish is dropped without
/// a word. For flows that wait before they show anything.</summary>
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
