namespace Orvane.Rules;

/// <summary>Shows what has happened. `show` gets the events of one moment in their order, and its task ends when they have been shown. The
/// window animates them, a test records them.</summary>
public interface IAudience
{
    Task show(IReadOnlyList<GameEvent> happened);
}

/// <summary>For wars without a window: shows nothing and never waits.</summary>
public sealed class EmptyHall : IAudience
{
    public Task show(IReadOnlyList<GameEvent> happened) => Task.CompletedTask;
}

/// <summary>Records all events, for tests.</summary>
public sealed class Chronicle : IAudience
{
    public List<GameEvent> events { get; } = [];
    public Action<GameEvent>? whenShown { get; set; }

    public Task show(IReadOnlyList<GameEvent> happened)
    {
        events.AddRange(happened);
        foreach (var one in happened)
            whenShown?.Invoke(one);
        return Task.CompletedTask;
    }
}
