using System.Collections.Concurrent;

namespace Orvane.Stage;

/// <summary>Brings every `await` back to the thread that draws. What was posted runs at the start of the next frame, in order.</summary>
public sealed class FrameLoop : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback call, object? state)> posted = new();

    public override void Post(SendOrPostCallback call, object? state) => posted.Enqueue((call, state));

    public override void Send(SendOrPostCallback call, object? state) =>
        throw new NotSupportedException("Nobody may wait for the frame loop: post instead.");

    public override SynchronizationContext CreateCopy() => this;

    public void post(Action call) => posted.Enqueue((static state => ((Action)state!)(), call));

    /// <summary>A flow that goes on at once after each wait ends within the same
    /// frame; one that never waits must not hold up the picture for ever.</summary>
    internal void run()
    {
        for (int left = 10_000; left > 0 && posted.TryDequeue(out var next); left--)
            next.call(next.state);
    }

    /// <summary>While this is held, waits started here come back to this loop.</summary>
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
