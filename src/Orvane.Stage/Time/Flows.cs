namespace Orvane.Stage;

/// <summary>Flows that run side by side.</summary>
public static class Flows
{
    /// <summary>Over when all of them are. `Task.WhenAll` would come back
    /// by way of another thread, which a busy machine lets wait.</summary>
    public static async Task all(this IEnumerable<Task> flows)
    {
        foreach (var flow in flows.ToList())
            await flow;
    }
}
