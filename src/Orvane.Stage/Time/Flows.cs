namespace Orvane.Stage;

/// Flows that run side by side.
public static class Flows
{
    /// Over when all of them are. `Task.WhenAll` would come back by way of another thread, which a busy machine lets wait.
    public static async Task all(this IEnumerable<Task> flows)
    {
        foreach (var flow in flows.ToList())
            await flow;
    }
}
