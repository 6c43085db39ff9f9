namespace Orvane.Stage;

/// <summary>A function that the clock will call, either once after some time or in each frame.</summary>
public sealed class Appointment
{
    readonly object? owner;
    readonly int life;

    internal double due;
    internal Action? call;
    internal Action<float>? each;
    internal TaskCompletionSource<bool>? waiting;
    internal CancellationToken leaving;

    internal Appointment(object? owner)
    {
        this.owner = owner;
        life = (owner as Node)?.life ?? 0;
    }

    public bool isOver { get; private set; }

    public void cancel()
    {
        if (isOver)
            return;
        isOver = true;
        waiting?.TrySetResult(false);
    }

    internal void endWith(object ended)
    {
        if (ReferenceEquals(owner, ended))
            cancel();
    }

    internal void run(double now, float step)
    {
        if (leaving.IsCancellationRequested)
        {
            isOver = true;
            waiting?.TrySetCanceled(leaving);
        }
        else if (owner is Node node && node.life != life)
            cancel();
        else if (each != null)
            each(step);
        else if (due <= now)
        {
            isOver = true;
            waiting?.TrySetResult(true);
            call?.Invoke();
        }
    }
}
