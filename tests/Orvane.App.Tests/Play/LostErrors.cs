using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Orvane.App.Tests;

/// <summary>Collects errors of tasks that nobody awaited, so that no test and no war played by hand overlooks them.</summary>
static class LostErrors
{
    static readonly ConcurrentQueue<string> lost = [];

    [ModuleInitializer]
    internal static void listen() => TaskScheduler.UnobservedTaskException += (_, error) => lost.Enqueue($"{error.Exception}");

    /// <summary>The errors since the last call. Collects garbage first, because only then are such errors known.</summary>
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
