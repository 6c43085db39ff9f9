namespace Orvane.Rules;

/// <summary>Where the rules meet their partners. Every wait of a rule goes through here, so leaving the game ends them all.</summary>
public sealed class Table(IAudience audience, Func<QV_Player, ICommander> commanderOf)
{
    readonly CancellationTokenSource left = new();
    List<GameEvent> told = [];

    public CancellationToken leaving => left.Token;

    /// <summary>How heavy planning runs: on the spot, or on a worker while the window stays alive.</summary>
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    /// <summary>Notes what has just happened to the model. Never waits, so any rule may call it.</summary>
    public void tell(GameEvent happened) => told.Add(happened);

    /// <summary>Waits until the audience has seen everything told.</summary>
    public Task show()
    {
        leaving.ThrowIfCancellationRequested();
        if (told.Count == 0)
            return Task.CompletedTask;
        var happened = told;
        told = [];
        return untilLeft(audience.show(happened));
    }

    public Task show(GameEvent happened)
    {
        tell(happened);
        return show();
    }

    /// <summary>Lets a player act in a phase; over when the phase is passed.</summary>
    public Task play(QV_Phase phase, QV_Player player)
    {
        leaving.ThrowIfCancellationRequested();
        return untilLeft(commanderOf(player).play(phase));
    }

    /// <summary>Nobody decides before he has seen how things stand.</summary>
    public async Task answer(Question question, QV_Player player)
    {
        await show();
        await untilLeft(commanderOf(player).answer(question));
        if (!question.isAnswered)
            throw new InvalidOperationException($"{player.name} left a question open: {question}");
    }

    /// <summary>Planning is never abandoned: it touches the model, so leaving waits for it.</summary>
    public async Task think(Action<CancellationToken> plan)
    {
        isThinking = true;
        try
        {
            await worker(() => plan(leaving));
        }
        finally
        {
            isThinking = false;
        }
        leaving.ThrowIfCancellationRequested();
    }

    /// <summary>Planning runs on the worker: nobody else reads or changes the model, and saving waits.</summary>
    public bool isThinking { get; private set; }

    public void leave() => left.Cancel();

    Task untilLeft(Task wait) =>
        leaving.IsCancellationRequested ? Task.FromCanceled(leaving)
        : wait.IsCompletedSuccessfully ? wait
        : wait.WaitAsync(leaving);
}
