namespace Orvane.Rules;

/// <summary>Sees what happened at one moment, in order. The window animates it; a test writes it down; nobody is fine too.</summary>
public interface IAudience
{
    Task show(IReadOnlyList<GameEvent> happened);
}

/// <summary>Nobody watches.</summary>
public sealed class EmptyHall : IAudience
{
    public Task show(IReadOnlyList<GameEvent> happened) => Task.CompletedTask;
}

/// <summary>Writes everything down.</summary>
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
