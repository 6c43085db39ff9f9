using System.Collections.Concurrent;

namespace Orvane.Stage;

/// <summary>Makes sure that asynchronous code continues on the main thread after an `await`. It continues in the next frame at the
/// latest.</summary>
public sealed class FrameLoop : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback call, object? state)> posted = new();

    public override void Post(SendOrPostCallback call, object? state) => posted.Enqueue((call, state));

    public override void Send(SendOrPostCallback call, object? state) =>
        throw new NotSupportedException("Nobody may wait for the frame loop: post instead.");

    public override SynchronizationContext CreateCopy() => this;

    public void post(Action call) => posted.Enqueue((static state => ((Action)state!)(), call));

    /// <summary>Runs all waiting calls, and also the calls that these add. So code that has nothing left to wait for finishes in the same
    /// frame. The number of calls is limited, because code that never ends would otherwise stop the whole program.</summary>
    internal void run()
    {
        for (int left = 10_000; left > 0 && posted.TryDequeue(out var next); left--)
            next.call(next.state);
    }

    /// <summary>Until the returned object is disposed, all code that is started continues on this loop after an `await`.</summary>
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
