using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Orvane.App.Tests;

/// <summary>What a flow has thrown and nobody has heard: no test and no war by hand passes over it.</summary>
static class LostErrors
{
    static readonly ConcurrentQueue<string> lost = [];

    [ModuleInitializer]
    internal static void listen() => TaskScheduler.UnobservedTaskException += (_, error) => lost.Enqueue($"{error.Exception}");

    /// <summary>Since the last call. They are known only when the memory is tidied.</summary>
    public static IReadOnlyList<string> all()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        List<string> found = [];
        while (lost.TryDequeue(out string? error))
            found.Add(error);
        return found;
    }

    public static void tell()
    {
        if (all() is [var first, ..])
            throw new InvalidOperationException($"Nobody has heard this error: {first}");
    }
}
