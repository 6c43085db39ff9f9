namespace Orvane.Rules;

/// Where the rules meet their partners. Every wait of a rule goes through here, so leaving the game ends them all.
public sealed class Table(IAudience audience, Func<QV_Player, ICommander> commanderOf)
{
    readonly CancellationTokenSource left = new();
    List<GameEvent> told = [];

    public CancellationToken leaving => left.Token;

    /// How heavy planning runs: on the spot, or on a worker while the window stays alive.
    public Func<Action, Task> worker { get; init; } =
        work =>
        {
            work();
            return Task.CompletedTask;
        };

    /// Notes what has just happened to the model. Never waits, so any rule may call it.
    public void tell(GameEvent happened) => told.Add(happened);

    /// Waits until the audience has seen everything told.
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

    /// Lets a player act in a phase; over when the phase is passed.
    public Task play(QV_Phase phase, QV_Player player)
    {
        leaving.ThrowIfCancellationRequested();
        return untilLeft(commanderOf(player).play(phase));
    }

    /// Nobody decides before he has seen how things stand.
    public async Task answer(Question question, QV_Player player)
    {
        await show();
        await untilLeft(commanderOf(player).answer(question));
        if (!question.isAnswered)
            throw new InvalidOperationException($"{player.name} left a question open: {question}");
    }

    /// Planning is never abandoned: it touches the model, so leaving waits for it.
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

    /// Planning runs on the worker: nobody else reads or changes the model, and saving waits.
    public bool isThinking { get; private set; }

    public void leave() => left.Cancel();

    Task untilLeft(Task wait) =>
        leaving.IsCancellationRequested ? Task.FromCanceled(leaving)
        : wait.IsCompletedSuccessfully ? wait
        : wait.WaitAsync(leaving);
}
