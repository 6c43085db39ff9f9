using System.Collections.Concurrent;

namespace Orvane.Stage;

/// <summary>Makes code after an `await` continue on the thread that draws. Posted calls run in order,
/// at the latest in the next frame.</summary>
public sealed class FrameLoop : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback call, object? state)> posted = new();

    public override void Post(SendOrPostCallback call, object? state) => posted.Enqueue((call, state));

    public override void Send(SendOrPostCallback call, object? state) =>
        throw new NotSupportedException("Nobody may wait for the frame loop: post instead.");

    public override SynchronizationContext CreateCopy() => this;

    public void post(Action call) => posted.Enqueue((static state => ((Action)state!)(), call));

    /// <summary>Runs all posted calls, even those that are posted in the meantime, so that code which need not really wait finishes in the
    /// same frame. The limit keeps code that never ends from stopping the picture.</summary>
    internal void run()
    {
        for (int left = 10_000; left > 0 && posted.TryDequeue(out var next); left--)
            next.call(next.state);
    }

    /// <summary>Makes code that waits continue on this loop, until the result is disposed.</summary>
    public Held hold()
    {
        var before = Current;
        SetSynchronizationContext(this);
        return new(before);
    }

    public readonly struct Held(SynchronizationContext? before) : IDisposable
    {
        public void Dispose() => SetSynchronizationContext(before);
    }
}
