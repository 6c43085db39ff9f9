namespace Orvane.Stage;

/// <summary>Helps with asynchronous methods that run at the same time.</summary>
public static class Flows
{
    /// <summary>Waits until all these asynchronous methods have finished. `Task.WhenAll` is not used, because it continues on another
    /// thread first, which causes a delay on a busy computer.</summary>
    public static async Task all(this IEnumerable<Task> flows)
    {
        foreach (var flow in flows.ToList())
            await flow;
    }
}
