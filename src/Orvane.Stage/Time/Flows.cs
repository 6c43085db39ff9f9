namespace Orvane.Stage;

/// <summary>For flows, which are `async` methods, that run side by side.</summary>
public static class Flows
{
    /// <summary>Waits until all flows are over. `Task.WhenAll` would return through another thread, which
    /// may take long on a busy machine.</summary>
    public static async Task all(this IEnumerable<Task> flows)
    {
        foreach (var flow in flows.ToList())
            await flow;
    }
}
